import { reactive, shallowReactive } from 'vue'
import { say } from '@/platform/ask'
import type { At, Data, Field, Item, Kind, List, Refusal, Section } from './definition'
import { Lists, textOf } from './lists'
import { placeNames } from './places'
import type { ZoneRow, ZoneTable } from './records'
import { TableState } from './table'

/** The endings that the codes and names of an address down to the street have after their prefix. */
export const levels = ['pro', 'city', 'cou', 'str']
export const prefixOf = (code: string) => code.replace(/show$/, '')

/**
 * Values with their fields: a form, or one row in its editor. What shows, what is locked and what is required
 * is worked out from the values whenever it is read.
 */
export class FieldSet {
  readonly sections: Section[]
  readonly data: Data = reactive({})
  /** Fields that a check has marked. The screen shows what is wrong with them now, so a mark goes as soon as all is well. */
  readonly faults: Record<string, boolean> = reactive({})
  readonly open: boolean[]
  readonly fields = new Map<string, Field>()
  readonly tables = new Map<string, TableState>()
  readonly lists: Lists
  readonly at: At
  /** Where the last check found something wrong, until the person changes something; the screen goes there. */
  readonly attention = shallowReactive<{ to?: { field: string; words: string } }>({})
  private isLocked: () => boolean

  constructor(sections: Section[], at: Partial<At>, lists: Lists, isLocked: () => boolean) {
    this.sections = sections
    this.lists = lists
    this.isLocked = isLocked
    this.open = reactive(sections.map(({ title, open }) => open ?? !title))
    this.at = Object.assign(Object.create(at), {
      rows: (code: string) => this.tables.get(code)?.rows ?? at.rows?.(code) ?? [],
      fill: (code: string, rows: Partial<ZoneRow>[]) => this.fill(code, rows),
      label: (field: string, code: string) => textOf(this.items(field), code),
      known: (field: string, code: string) => (textOf(this.items(field), code) || this.lists.failed(field, this.listOf(field)) ? code : ''),
    })
    for (const { fields } of sections) {
      for (const [code, field] of Object.entries(fields ?? {}) as [string, Field][]) {
        this.fields.set(code, field)
        if (field.table) this.tables.set(code, new TableState(code, field.table, this))
        else this.data[code] = field.start ?? ''
      }
    }
    for (const [code, { fixed, list, table }] of this.fields) {
      if (fixed !== undefined) this.follow(code, (own) => this.fixedValue(code) ?? own)
      if (list !== undefined && !table) {
        this.follow(`${code}Name`, (own) => this.data[code] && (textOf(this.items(code), this.data[code]) || own))
      }
    }
  }

  /** A value that follows from others is worked out by whoever reads it. What was written there waits behind it. */
  private follow(code: string, value: (own: string) => string) {
    let own = this.data[code] ?? ''
    Object.defineProperty(this.data, code, { get: () => value(own), set: (written) => (own = written), enumerable: true })
  }

  private fixedValue(code: string) {
    const { fixed } = this.fields.get(code)!
    return typeof fixed === 'function' ? fixed(this.data, this.at) : fixed
  }

  get detailDisabled() {
    return this.isLocked()
  }

  // ---- What follows from the values

  kind(code: string): Kind {
    const { kind, list } = this.fields.get(code)!
    return (typeof kind === 'function' ? kind(this.at) : kind) ?? (list === undefined ? 'text' : 'select')
  }

  private isAddress(code: string) {
    return ['address', 'domicile'].includes(this.kind(code))
  }

  shown(code: string) {
    const field = this.fields.get(code)
    return !field?.when || field.when(this.data, this.at)
  }

  sectionShown(section: Section) {
    return !section.when || section.when(this.data, this.at)
  }

  locked(code: string) {
    const { lock } = this.fields.get(code)!
    return this.detailDisabled || this.kind(code) === 'locked' || this.fixedValue(code) !== undefined || Boolean(lock?.(this.data, this.at))
  }

  must(code: string): string | false {
    const { must, label } = this.fields.get(code)!
    const needed = typeof must === 'function' ? must(this.data, this.at) : must
    return needed ? (typeof needed === 'string' ? needed : `${label}不能为空`) : false
  }

  /** The list of a field, or of one in the form's tables: rows made from other data have codes too. */
  private listOf(code: string): List | undefined {
    const inTables = () => [...this.tables.values()].map(({ def }) => def.fields[code]).find(Boolean)
    return (this.fields.get(code) ?? inTables())?.list
  }

  items(code: string): readonly Item[] {
    return this.lists.items(code, this.listOf(code), this.data, this.at)
  }

  rows(code: string) {
    return this.tables.get(code)?.rows ?? []
  }

  fill(code: string, rows: Partial<ZoneRow>[]) {
    this.tables.get(code)?.fill(rows)
  }

  // ---- Loading

  /** All lists side by side, those of the tables' rows too. */
  loadLists() {
    const load = (fields: object): Promise<unknown>[] =>
      (Object.entries(fields) as [string, Field][]).flatMap(([code, { list, table }]) =>
        table ? load(table.fields) : [this.lists.load(code, list, this.data, this.at)],
      )
    return Promise.all(this.sections.flatMap(({ fields }) => load(fields ?? {})))
  }

  /** Completes places that were saved as codes alone. */
  async complete() {
    for (const [code, { parts }] of this.fields) {
      if (parts) await this.nameRegion(code, parts)
      if (this.isAddress(code)) this.data[code] ||= this.addressText(code)
    }
  }

  private async nameRegion(code: string, [province, provinceName, city, cityName, district, districtName]: string[]) {
    const { data } = this
    const codes = [data[province], data[city], data[district]]
    const names = [provinceName, cityName, districtName]
    if (names.some((name, at) => codes[at] && !data[name])) {
      const found = await placeNames(codes)
      names.forEach((name, at) => (data[name] ||= found[at]))
    }
    data[code] ||= names.map((name) => data[name]).join('')
  }

  addressText(code: string) {
    return levels.map((level) => this.data[prefixOf(code) + level] ?? '').join('')
  }

  // ---- Changing

  /** The person's own choice or input. */
  async choose(code: string, value: string) {
    if (this.data[code] === value) return
    this.data[code] = value
    // The text that was chosen stays, also if the list can't be loaded again.
    if (this.fields.get(code)!.list !== undefined) this.data[`${code}Name`] = textOf(this.items(code), value)
    await this.changed(code, value)
  }

  /** The person has changed a value, or the rows of a table. */
  async changed(code: string, value = '') {
    this.attention.to = undefined
    await this.fields.get(code)!.chosen?.(this.data, this.at)
    this.heard(code, value)
  }

  /** A container listens to the changes of its forms. */
  heard: (code: string, value: string) => void = () => {}

  // ---- Checking

  /** What is wrong with a field now, in words. */
  fault(code: string): string {
    const { label, checks = [], table } = this.fields.get(code)!
    if (table) return ''
    const value = String(this.data[code] ?? '')
    if (!value.trim()) return this.must(code) || ''
    for (const check of checks) {
      const [rule, words = `${label}${rule.fault ?? '不正确'}`] = Array.isArray(check) ? check : [check]
      if (!rule(value, this.data, this.at)) return typeof words === 'function' ? words(value) : words
    }
    return ''
  }

  /** What stands beside a field or table: its own fault, or what a check of the whole form found there. */
  told(code: string): string {
    if (this.faults[code]) return this.fault(code)
    const { to } = this.attention
    return to?.field === code ? to.words : ''
  }

  /** Checks one field and marks it. */
  check(code: string): string {
    const words = this.fault(code)
    this.faults[code] = Boolean(words)
    return words
  }

  /** Checks all that shows, marks every fault and gives the first. */
  verify() {
    let first: [field: string, words: string] | undefined
    for (const section of this.sections) {
      for (const code of Object.keys(section.fields ?? {})) {
        const words = this.sectionShown(section) && this.shown(code) ? this.check(code) : ''
        if (words) first ??= [code, words]
        else this.faults[code] = false
      }
    }
    return first
  }

  /** Tells the person what is wrong, if anything is, and shows where. */
  async refused(what: Refusal): Promise<boolean> {
    if (!what || what === true) return Boolean(what)
    const [field, words] = Array.isArray(what) ? what : ['', what]
    this.unfoldSection('fields', field)
    this.attention.to = { field, words }
    await say(words)
    return true
  }

  protected unfoldSection(part: 'fields' | 'forms', code: string) {
    const at = this.sections.findIndex((section) => code in (section[part] ?? {}))
    if (at >= 0) this.open[at] = true
  }

  // ---- Collecting

  /** A field's value as it is saved. */
  saved(code: string): string | ZoneTable {
    const field = this.fields.get(code)
    if (field?.table) return this.tables.get(code)!.collect()
    return field?.dropHidden && !this.shown(code) ? '' : this.data[code]
  }

  /** Full addresses follow the detail that may have been typed after the place was chosen. */
  joinAddresses() {
    for (const code of this.fields.keys()) {
      const prefix = prefixOf(code)
      if (this.isAddress(code) && this.fields.has(`${prefix}hidden`)) {
        this.data[`${prefix}hidden`] = this.data[code] + (this.data[prefix.slice(0, -1)] ?? '')
      }
    }
  }
}
