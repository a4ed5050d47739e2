import { reactive, shallowReactive } from 'vue'
import type { At, Data, Field, Item, Kind, List, Section } from './definition'
import { Lists, textOf } from './lists'
import { placeNames } from './places'
import { emptyTable, type ZoneRow, type ZoneTable } from './records'
import { TableState } from './table'

/** The first fault of a check: where it stands and what to say. */
export interface Fault {
  field: string
  words: string
}

/** The endings that the codes and names of an address down to the street have after their prefix. */
const levels = ['pro', 'city', 'cou', 'str']
export const prefixOf = (code: string) => code.replace(/show$/, '')

/**
 * Values with their fields: a form, or one row in its editor. What shows, what is locked and what is required
 * is worked out from the values whenever it is read.
 */
export class FieldSet {
  readonly sections: Section[]
  readonly data: Data = reactive({})
  /** Fields that a check has marked. The screen shows what is wrong with them now, so a mark goes as soon as all is well. */
  readonly faults: Record<string, string> = reactive({})
  readonly open: boolean[]
  readonly fields = new Map<string, Field>()
  readonly tables = new Map<string, TableState>()
  readonly lists: Lists
  readonly at: At
  /** Where the last whole check found its first fault; the screen goes there. */
  readonly attention = shallowReactive<{ fault?: Fault }>({})
  private isLocked: () => boolean

  constructor(sections: Section[], at: object, lists: Lists, isLocked: () => boolean) {
    this.sections = sections
    this.lists = lists
    this.isLocked = isLocked
    this.open = reactive(sections.map(({ title, open }) => open ?? !title))
    this.at = Object.assign(Object.create(at), {
      table: (code: string) => this.rows(code),
      fill: (code: string, rows: Partial<ZoneRow>[]) => this.tables.get(code)?.fill(rows),
      label: (field: string, code: string) => textOf(this.items(field), code),
      known: (field: string, code: string) =>
        textOf(this.items(field), code) || this.lists.failed(field, this.listOf(field)) ? code : '',
    })
    for (const section of sections) {
      for (const [code, field] of Object.entries(section.fields ?? {}) as [string, Field][]) {
        this.fields.set(code, field)
        if (field.table) this.tables.set(code, new TableState(code, field.table, this))
        else this.data[code] = field.start ?? ''
      }
    }
  }

  get detailDisabled() {
    return this.isLocked()
  }

  // ---- What follows from the values

  kind(code: string): Kind {
    const { kind = 'text' } = this.fields.get(code)!
    return typeof kind === 'function' ? kind(this.at) : kind
  }

  shown(code: string) {
    const field = this.fields.get(code)
    return !field?.when || field.when(this.data, this.at)
  }

  sectionShown(section: Section) {
    return !section.when || section.when(this.data, this.at)
  }

  locked(code: string) {
    const field = this.fields.get(code)!
    return this.detailDisabled || this.kind(code) === 'locked' || this.fixedValue(code) !== undefined || Boolean(field.lock?.(this.data, this.at))
  }

  must(code: string): string | false {
    const { must, label } = this.fields.get(code)!
    const needed = typeof must === 'function' ? must(this.data, this.at) : must
    return needed ? (typeof needed === 'string' ? needed : `${label}不能为空`) : false
  }

  private fixedValue(code: string) {
    const { fixed } = this.fields.get(code)!
    return typeof fixed === 'function' ? fixed(this.data, this.at) : fixed
  }

  value(code: string): string {
    return this.fixedValue(code) ?? this.data[code]
  }

  /** The list of a field, or of one in the form's tables: rows made from other data have codes too. */
  private listOf(code: string): List | undefined {
    const inTables = () => [...this.tables.values()].map(({ def }) => def.fields[code]).find(Boolean)
    return (this.fields.get(code) ?? inTables())?.list
  }

  items(code: string): readonly Item[] {
    return this.lists.items(code, this.listOf(code), this.data, this.at)
  }

  /** The text of a coded value: from its list, else the one that came with the data. */
  label(code: string) {
    const value = this.value(code)
    return value && (textOf(this.items(code), value) || this.data[`${code}Name`] || '')
  }

  rows(code: string) {
    return this.tables.get(code)?.rows ?? []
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

  /** Completes what was saved without its texts: labels of codes, names of places, joined addresses. */
  async complete() {
    for (const [code, field] of this.fields) {
      if (!field.table) this.data[code] = this.value(code)
      if (field.parts) await this.nameRegion(code, field.parts)
      if (this.kind(code) === 'address' && !this.data[code]) this.data[code] = this.addressText(code)
      if (field.list && !field.table) this.data[`${code}Name`] = this.label(code)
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
    const { data, at } = this
    const field = this.fields.get(code)!
    const before = data[code]
    data[code] = value
    if (field.list) data[`${code}Name`] = value && textOf(this.items(code), value)
    await field.chosen?.(data, at, before)
    this.heard(code, value)
  }

  /** A container listens to choices of its forms. */
  heard: (code: string, value: string) => void = () => {}

  empty(table: string) {
    this.tables.get(table)?.take(emptyTable())
  }

  // ---- Checking

  /** What is wrong with a field now, in words. */
  fault(code: string): string {
    const field = this.fields.get(code)!
    const value = String(this.value(code) ?? '')
    if (field.table) return ''
    if (!value.trim()) return this.must(code) || ''
    const words = field.checks?.find(([test]) => !test(value, this.data, this.at))?.[1] ?? ''
    return typeof words === 'function' ? words(value) : words
  }

  /** Checks one field and marks it. */
  check(code: string): string {
    return (this.faults[code] = this.fault(code))
  }

  /** Checks all that shows, marks every fault and gives the first. */
  verify(): Fault | undefined {
    let first: Fault | undefined
    for (const section of this.sections) {
      const checked = section.checkHidden || this.sectionShown(section)
      for (const code of Object.keys(section.fields ?? {})) {
        const words = checked && this.shown(code) ? this.check(code) : ''
        if (words) first ??= { field: code, words }
        else this.faults[code] = ''
      }
    }
    return this.attend(first)
  }

  /** Unfolds the section of a fault, and the screen goes there. */
  attend(fault?: Fault) {
    this.attention.fault = fault
    if (fault) this.open[this.sections.findIndex(({ fields }) => fields && fault.field in fields)] = true
    return fault
  }

  // ---- Collecting

  /** A field's value as it is saved. */
  saved(code: string): string | ZoneTable {
    const field = this.fields.get(code)
    if (field?.table) return this.tables.get(code)!.collect()
    if (field?.dropHidden && !this.shown(code)) return ''
    return (field && this.fixedValue(code)) ?? this.data[code]
  }

  /** Full addresses follow the detail that may have been typed after the place was chosen. */
  joinAddresses() {
    for (const code of this.fields.keys()) {
      const prefix = prefixOf(code)
      if (this.kind(code) === 'address' && this.fields.has(`${prefix}hidden`)) {
        this.data[`${prefix}hidden`] = this.data[code] + (this.data[prefix.slice(0, -1)] ?? '')
      }
    }
  }
}
