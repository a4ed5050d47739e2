import type { NameHit } from '../../app/operations/napout'
import { call } from '../../app/request'
import { pick, say } from '../../platform/ask'
import { Refused } from '../../platform/http'
import type { Data, FormDef } from '../definition'
import { Form } from '../form'
import { readName, type NameRecord } from './record'
import { loadRegions, regionName } from './regions'
import { loadCharacters } from './words'

/** What a name is made of, in order; a part that is still missing has a hint. */
export type Part = [text: string, hint?: string]

type Texts = Record<string, unknown>

/** What tells the pages apart on which a business name is composed. */
export interface NameDefinition {
  form: FormDef
  parts: (data: Data) => Part[]
  /** Faults of the whole name, told before and after those of the fields. */
  first?: (name: string) => string | false
  last: (name: string) => string | false
  /** The record of a new name, and what the form writes into it. */
  blank: { info: Texts; extendInfo: Texts; [more: string]: unknown }
  write: (data: Data, name: string) => { info: Texts; extendInfo: Texts }
  /** Whether a hit stands against the name; usually when it is forbidden or restricted. */
  blocks?: (hit: NameHit) => boolean
  /** Said in place of the server's reason when a name could not be checked. */
  checkFailed?: string
  /** Without it, names are only tried out here. */
  declared?: Declaration
}

/** What the pages say differently on which a name is declared. */
export interface Declaration {
  /** Said first to whoever begins a new name. */
  notice?: string
  /** What the person commits to. */
  commitment: string
  /** Said after the save, in place of the server's words. */
  saved?: string
  /** "保存" keeps the name in spite of what stands against it. */
  savesAnyway?: true
  /** Tells the next page what kind of business it is. */
  query?: Record<string, string>
  /** The title of what is said about a deletion. */
  deletion?: string
}

/** Values that the record keeps under the codes of the form. */
export const values = (data: Data, codes: string) => Object.fromEntries(codes.split(' ').map((code) => [code, data[code]]))

const textOf = (parts: Part[]) => parts.map(([text]) => text).join('')
const serious = ({ ruleLevel }: NameHit) => ['01', '02'].includes(ruleLevel)
const places = ['province', 'city', 'district', 'addrCity', 'addrDistrict']

/** A business name while it is composed: its form, its full text, its record and what the name service says of it. */
export class Composer {
  readonly def: NameDefinition
  readonly form: Form
  /** The application that the name belongs to. */
  readonly serialNo: string
  private stored?: NameRecord
  /** A loaded name stands as it was stored until one of its parts changes. */
  private loaded?: { name: string; composed: string }

  constructor(def: NameDefinition, serialNo: string, stored?: NameRecord) {
    this.def = def
    this.stored = stored
    this.serialNo = stored?.info.serialNo || serialNo
    this.form = new Form(def.form, { model: { ...stored?.info, ...stored?.extendInfo, serialNo: this.serialNo } })
  }

  async load() {
    const { form, stored } = this
    await form.load()
    if (!stored) return this
    const { data, at } = form
    for (const code of places) data[`${code}Name`] ||= regionName(data[code] ?? '')
    await form.lists.load('regorg', form.fields.get('regorg')!.list, data, at)
    data.regorg = at.known('regorg', data.regorg)
    data.regorgName = at.label('regorg', data.regorg)
    this.loaded = { name: stored.info.enterpriseName ?? '', composed: this.name }
    return this
  }

  get id() {
    return this.stored?.info.id ?? ''
  }

  /** The parts as they stand, or a loaded name in one piece. */
  get shape(): Part[] {
    const parts = this.def.parts(this.form.data)
    return this.loaded?.composed === textOf(parts) ? [[this.loaded.name]] : parts
  }

  get name() {
    return textOf(this.shape)
  }

  /** What to do next: the first field that is still empty or wrong; nothing when the name can be checked. */
  get next(): string {
    const { form } = this
    for (const section of form.sections) {
      for (const [code, field] of Object.entries(section.fields ?? {})) {
        const words = form.sectionShown(section) && form.shown(code) && form.fault(code)
        if (words) return (!form.value(code) && field!.placeholder) || words
      }
    }
    return ''
  }

  record() {
    const { blank, write } = this.def
    const { info, extendInfo } = write(this.form.data, this.name)
    return {
      ...blank,
      ...(this.id ? { state: 3 } : {}),
      info: { ...blank.info, ...this.stored?.info, ...info },
      extendInfo: { ...blank.extendInfo, ...this.stored?.extendInfo, ...extendInfo },
    }
  }

  /** The checks that need no server; the person is told the first fault. */
  private async sound() {
    const { first, last } = this.def
    const early = first?.(this.name)
    if (early) await say(early)
    if (early || !(await this.form.dataVerification())) return false
    const late = last(this.name)
    if (late) await say(late)
    return !late
  }

  /** Asks the name service; what stands against the name is shown. Without `hits`, nothing can stand against it. */
  async check({ hits: heed = true } = {}): Promise<boolean> {
    const { blocks = serious, checkFailed } = this.def
    while (await this.sound()) {
      const answer = await call('napout.checkRegisterName', this.record())
      if (!answer.done) {
        await say(checkFailed ?? (answer.words || '名称检查失败'))
        return false
      }
      const { hits, readings } = answer.value
      if (!heed) return true
      if (readings.length) {
        const reading = await pick<string>('reading', { readings })
        this.form.data.keyWordPinyin = reading ?? ''
        if (!reading) return false
        continue
      }
      if (!hits.some(blocks)) return true
      await pick('hits', { hits })
      return false
    }
    return false
  }

  /** Stores the name; gives the server's words about it, or nothing when it refused. */
  async save(): Promise<string | undefined> {
    const { info, extendInfo, ...rest } = this.record()
    const answer = await call('napout.save', { info, extendInfo, ...rest })
    if (!answer.done) {
      await say(answer.words || '名称保存失败')
      return
    }
    const { id, resultMsg } = answer.value
    this.stored = { info: { ...info, id }, extendInfo: { ...extendInfo, enterpriseInfoId: id } }
    // The server may have added to it; without that the name is saved all the same.
    this.stored = await readName(id).catch(() => this.stored)
    return resultMsg
  }

  /** After the server has deleted the name, it is a new one again. */
  forget() {
    const { info, extendInfo } = this.stored!
    this.stored = { info: { ...info, id: '' }, extendInfo: { ...extendInfo, enterpriseInfoId: '' } }
  }
}

/** The server may no longer know a name that was deleted elsewhere: it is composed anew. */
function unknown(error: unknown) {
  if (!(error instanceof Refused)) throw error
  return undefined
}

/** A new name, or the stored one that the page was opened with. */
export async function compose(def: NameDefinition, { id = '', serialNo = '' }: Record<string, string>) {
  const [stored] = await Promise.all([id ? readName(id).catch(unknown) : undefined, loadRegions(), loadCharacters()])
  return new Composer(def, serialNo, stored).load()
}
