import type { ComposedName, NameHit } from '@/app/operations/names'
import { call, throwLapsed } from '@/app/request'
import { login } from '@/app/session'
import { pick, say } from '@/platform/ask'
import { NoReply, Refused } from '@/platform/http'
import type { Page, Query } from '@/platform/pages'
import type { Data } from '@/toolkit/definition'
import { Typed } from '@/toolkit/keeping/typed'
import { Composition, textOfParts, sayAndRefuse, type NameForm, type Part } from './composition'
import type { Declaration } from './declare'
import { draftOf } from './draft'
import { readName, type NameRecord } from './record'
import { loadRegions, regionName } from './regions'
import { findSaved } from './saved'
import { loadCharacters, withoutBlanks } from './words'

type Texts = Record<string, unknown>

/** The differences between the pages that compose a business name. */
export interface NameDefinition extends NameForm {
  /** `blank` is the record of a new name. `write` gives the values that the form adds to this record. */
  blank: ComposedName
  write: (data: Data, name: string) => { info: Texts; extendInfo: Texts }
  /**
   * True if the name can't be used because of this hit (a naming rule that the name triggers). By default, "forbidden" and
   * "restricted" hits have this effect.
   */
  blocks?: (hit: NameHit) => boolean
  /** If set, this message is shown instead of the server's reason if a name could not be checked. */
  checkFailed?: string
  /** The message that is shown if the server refuses to save a name and gives no reason. */
  saveFailed?: string
  /** If missing, the page only checks names and saves none. */
  declared?: Declaration
}

/** The values of these fields, which have the same codes in the record and in the form. */
export const pickValues = (data: Data, codes: string) => Object.fromEntries(codes.split(' ').map((code) => [code, data[code]]))

const saved = '名称保存成功！'
const isSerious = ({ ruleLevel }: NameHit) => ['01', '02'].includes(ruleLevel)
const places = ['province', 'city', 'district', 'addrCity', 'addrDistrict']

/** A composed name that the name service checks and saves. */
export class Composer extends Composition<NameDefinition> {
  /** The application that the name belongs to. */
  readonly serialNo: string
  private stored?: NameRecord
  /**
   * `name` is the name as the server has it. `composed` is the name that the form made from the loaded values. `name` is shown
   * until the form makes a different name.
   */
  private loaded?: { name: string; composed: string }
  private readonly typed: Typed
  /** The form's values when it was last opened or saved. If the form now has different values, these aren't saved yet. */
  private storedValues = ''

  constructor(def: NameDefinition, page: Page, serialNo: string, stored?: NameRecord) {
    const known = stored?.info.serialNo || serialNo
    super(def, { model: { ...stored?.info, ...stored?.extendInfo, serialNo: known } })
    this.stored = stored
    this.serialNo = known
    this.typed = new Typed(page)
  }

  async load() {
    await this.form.load()
    if (this.stored) await this.complete(this.stored)
    this.storedValues = this.values
    const typed = this.def.declared && (await this.typed.offer(draftOf('name', this.stored)))
    if (typed) Object.assign(this.form.data, typed, { serialNo: this.serialNo })
    return this
  }

  private async complete({ info, extendInfo }: NameRecord) {
    const { form } = this
    const { data, at } = form
    // The name of a stored place must show even if the lists here don't offer this place.
    for (const code of places) data[`${code}Name`] ||= regionName(data[code] ?? '')
    await form.lists.load('regorg', form.fields.get('regorg')!.list, data, at)
    data.regorg = at.codeInList('regorg', data.regorg)
    data.regorgName = at.label('regorg', data.regorg) || extendInfo.regorgName || extendInfo.organ || ''
    this.loaded = { name: withoutBlanks(info.enterpriseName ?? ''), composed: this.name }
  }

  get values() {
    const { fields, data } = this.form
    return JSON.stringify([...fields.keys()].map((code) => data[code]))
  }

  /**
   * Keeps unsaved values on the phone, in case the person leaves the page or the app is closed. When the page is opened again,
   * the person can restore them.
   */
  keepTyped() {
    const changed = this.values !== this.storedValues
    if (this.def.declared) this.typed.keep(changed ? { ...this.form.data } : undefined, draftOf('name', this.stored))
  }

  /** Remembers that the form's values are saved, and removes the phone's copy of them. */
  private markStored(stored: NameRecord) {
    this.typed.drop(draftOf('name', this.stored))
    this.stored = stored
    this.storedValues = this.values
  }

  get id() {
    return this.stored?.info.id ?? ''
  }

  /** The name's parts. A loaded name is a single part until something in it changes. */
  override get shape(): Part[] {
    const parts = super.shape
    return this.loaded?.composed === textOfParts(parts) ? [[this.loaded.name]] : parts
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

  /**
   * Whether the name can be used. If not, a message says why. If `heed` is false, the objections of the name service are ignored.
   */
  async check({ heed = true } = {}): Promise<boolean> {
    const { blocks = isSerious, checkFailed, declared } = this.def
    if (!(await this.passesChecks())) return false
    const answer = await call('napout.checkRegisterName', this.record())
    if (!answer.done) return sayAndRefuse(checkFailed ?? (answer.words || '名称检查失败'))
    const { hits, readings, passed } = answer.value
    if (!heed) return true
    if (readings.length) {
      const reading = await pick<string>('reading', { readings })
      this.form.data.keyWordPinyin = reading ?? ''
      return Boolean(reading) && this.check()
    }
    if (hits.some(blocks)) {
      await pick('hits', { hits })
      return false
    }
    // If a name is only checked and not declared, it can fail without hits. So the service must say clearly that the name passed.
    return declared || hits.length || passed ? true : sayAndRefuse('名称检查失败，请稍后重试')
  }

  /** Stores the name. If this succeeds, the result is a message for the person, otherwise false. */
  async save(): Promise<string | false> {
    // Without a login, the name would be saved without its applicant.
    if (!login.value) throwLapsed()
    const record = this.record()
    const { saveFailed = '名称保存失败' } = this.def
    try {
      const answer = await call('napout.save', record)
      if (!answer.done || !answer.value.id) return sayAndRefuse((!answer.done && answer.words) || saveFailed)
      const { id, resultMsg } = answer.value
      const sent = { info: { ...record.info, id }, extendInfo: { ...record.extendInfo, enterpriseInfoId: id } }
      // Perhaps the server has added values, so the name is read again. If this reading fails, the name still counts as saved.
      this.markStored(await readName(id).catch(() => sent))
      return resultMsg || saved
    } catch (error) {
      // If no reply came, a name that has an id can simply be saved again. A new name could be stored twice, so the app first
      // looks for it on the server.
      if (this.id || !(error instanceof NoReply)) throw error
      const found = await findSaved(record).catch(() => undefined)
      if (!found) return sayAndRefuse('未收到服务器答复，名称可能已保存。请先在【业务查询】-【办理进度】中查看，以免重复保存')
      this.markStored(found)
      return saved
    }
  }

  /** Called after the server has deleted the name. The next save then stores it as a new name. */
  markDeleted() {
    const { info, extendInfo } = this.stored!
    this.markStored({ info: { ...info, id: '' }, extendInfo: { ...extendInfo, enterpriseInfoId: '' } })
  }
}

/** If a name was deleted elsewhere, the server can refuse to load it. The person reads the reason and begins a new name. */
function undefinedIfRefused(error: unknown) {
  if (!(error instanceof Refused)) throw error
  void say(error.message)
  return undefined
}

/** A new name, or the stored one that the page was opened with. */
export async function compose(def: NameDefinition, { id = '', serialNo = '' }: Query, page: Page) {
  const [stored] = await Promise.all([id ? readName(id).catch(undefinedIfRefused) : undefined, loadRegions(), loadCharacters()])
  return new Composer(def, page, serialNo, stored).load()
}
