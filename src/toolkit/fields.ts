import { reactive, ref, shallowReactive } from 'vue'
import { dayOf } from '@/app/text'
import { say } from '@/platform/ask'
import { isAddress, joinDetail, namesOfPlaces, placesOf } from './address'
import type { At, Data, Field, Item, Kind, List, Refusal, Section } from './definition'
import { Lists, textOf } from './lists'
import { nameRegion } from './places'
import type { FormRecord, ZoneRow, ZoneTable } from './records'
import { digits, mobile, wholeNumber } from './rules'
import { TableState } from './table'
import { isNumber, whenLeft } from './typed-text'

/** Counts the changes that people make in forms. Pages watch this number to know when to keep typed values. */
export const changes = ref(0)

/** Converts a saved value for its field. The server sometimes sends a number, `null` for an empty value, or a day with a time. */
export const fieldValue = (value: unknown, field?: Field) => {
  const known = typeof value === 'number' ? String(value) : (value ?? '')
  return field?.kind === 'date' ? dayOf(String(known)) : known
}

/** A field's name in messages and placeholders. A label such as "请选择地区" loses its verb there. */
export const nameOf = (label = '') => label.replace(/^请?选择/, '')

/** Whether a field is saved without its value while it is hidden. */
export const dropsWhenHidden = ({ dropHidden }: Field, data: Data, at: At) =>
  typeof dropHidden === 'function' ? dropHidden(data, at) : dropHidden

/** Returns the values of `around` together with those of `own`. Getters stay getters, so their values are always current. */
export const extendAt = (around: Partial<At>, own: Partial<At>): At => Object.create(around, Object.getOwnPropertyDescriptors(own))

/**
 * The fields and values of a form, or of one row in its editor. Methods such as `shown`, `locked` and `must` work out their
 * answer from the values each time.
 */
export class FieldSet {
  readonly sections: Section[]
  readonly data: Data = reactive({})
  /**
   * Fields in which a check found a fault. The screen checks these fields again after each change, so a fault disappears when its
   * value is right.
   */
  readonly faults: Record<string, boolean> = reactive({})
  readonly open: boolean[]
  readonly fields = new Map<string, Field>()
  readonly tables = new Map<string, TableState>()
  readonly lists: Lists
  at: At
  /** Faults from checks that compare several values, by field. These faults stay until the person changes something. */
  readonly foundFaults: Record<string, string> = reactive({})
  /** The field with the fault that was just shown to the person. The screen scrolls to this field. */
  readonly attention = shallowReactive<{ to?: { field: string } }>({})
  /** The fields whose lists were read by `at.label`, `at.codeOf` or `at.codeInList`. */
  protected askedLists = new Set<string>()
  private surroundings: Partial<At>
  private readonly lock = ref(false)

  constructor(sections: Section[], around: Partial<At>, lists = new Lists()) {
    this.sections = sections
    this.lists = lists
    this.open = reactive(sections.map(({ title, open = !title }) => open))
    this.surroundings = around
    const asked = (field: string) => this.askedLists.add(field) && this.items(field)
    this.at = extendAt(around, {
      rows: (code) => this.rows(code),
      fill: (code, rows) => this.fill(code, rows),
      label: (field, code) => textOf(asked(field), code),
      codeOf: (field, text) => asked(field).find((item) => item.text === text)?.value ?? '',
      codeInList: (field, code) => (textOf(asked(field), code) || this.listMissing(field) ? code : ''),
    })
    for (const { fields } of sections) {
      for (const [code, field] of Object.entries(fields ?? {}) as [string, Field][]) {
        this.fields.set(code, field)
        if (field.table) this.tables.set(code, new TableState(code, field.table, this))
        this.resetField(code)
      }
    }
    for (const [code, { fixed, list, table }] of this.fields) {
      if (fixed !== undefined) this.computeField(code, (own) => this.fixedValue(code) ?? own)
      if (list !== undefined && !table) {
        this.computeField(`${code}Name`, (own) => this.data[code] && (textOf(this.items(code), this.data[code]) || own))
      }
    }
  }

  /** Sets a field to its start value. A table is emptied. */
  protected resetField(code: string) {
    const { start, list, table } = this.fields.get(code)!
    if (table) return this.tables.get(code)!.clear()
    this.data[code] = (typeof start === 'function' ? start(this.at) : start) ?? ''
    if (list !== undefined) this.data[`${code}Name`] = ''
  }

  /**
   * Turns a field into a getter, so that its worked-out value is always current. If a value is written to the field, this value
   * is kept as `own`, and the function `value` can return it.
   */
  private computeField(code: string, value: (own: string) => string) {
    let own = this.data[code] ?? ''
    Object.defineProperty(this.data, code, { get: () => value(own), set: (written) => (own = written), enumerable: true })
  }

  private fixedValue(code: string) {
    const { fixed } = this.fields.get(code)!
    return typeof fixed === 'function' ? fixed(this.data, this.at) : fixed
  }

  /** Whether all fields are read-only. */
  get detailDisabled() {
    return this.lock.value
  }
  set detailDisabled(on: boolean) {
    this.lock.value = on
  }

  // ---- Worked out from the values

  kind(code: string): Kind {
    const { kind, list } = this.fields.get(code)!
    return (typeof kind === 'function' ? kind(this.at) : kind) ?? (list === undefined ? 'text' : 'select')
  }

  shown(code: string) {
    const field = this.fields.get(code)
    return !field?.when || field.when(this.data, this.at)
  }

  sectionShown(section: Section) {
    return !section.when || section.when(this.data, this.at)
  }

  /** Whether a field is hidden now, and is therefore saved without its value. */
  private dropped(code: string) {
    const field = this.fields.get(code)
    if (!field || !dropsWhenHidden(field, this.data, this.at)) return false
    const section = this.sections.find(({ fields = {} }) => code in fields)!
    return !this.sectionShown(section) || !this.shown(code)
  }

  locked(code: string) {
    const { lock } = this.fields.get(code)!
    return this.detailDisabled || this.kind(code) === 'locked' || this.fixedValue(code) !== undefined || Boolean(lock?.(this.data, this.at))
  }

  /** The greatest length of a field's value. */
  max(code: string) {
    return this.fields.get(code)!.max ?? 100
  }

  must(code: string): string | false {
    const { must, label, table } = this.fields.get(code)!
    const needed = typeof must === 'function' ? must(this.data, this.at) : must
    return needed === true ? `${nameOf(label ?? table?.title)}不能为空` : needed || false
  }

  /** The list of a field in the form or in one of its tables. The tables' lists are needed to look up codes for new rows. */
  private listOf(code: string): List | undefined {
    const inTables = () => [...this.tables.values()].map(({ fields }) => fields.get(code)).find(Boolean)
    return (this.fields.get(code) ?? inTables())?.list
  }

  protected listMissing(code: string) {
    return this.lists.missing(code, this.listOf(code))
  }

  items(code: string): readonly Item[] {
    return this.lists.items(code, this.listOf(code), this.data, this.at)
  }

  rows(code: string): ZoneRow[] {
    const table = this.tables.get(code)
    if (!table) return this.surroundings.rows?.(code) ?? []
    return this.dropped(code) ? [] : table.rows
  }

  fill(code: string, rows: Partial<ZoneRow>[]) {
    this.tables.get(code)?.fill(rows)
  }

  // ---- Loading

  /** Loads all lists at the same time, including the lists of the tables' fields. */
  loadLists() {
    const load = (fields: object): Promise<unknown>[] =>
      (Object.entries(fields) as [string, Field][]).flatMap(([code, { list, table }]) =>
        table ? load(table.fields) : [this.lists.load(code, list, this.data, this.at)],
      )
    return Promise.all(this.sections.flatMap(({ fields }) => load(fields ?? {})))
  }

  /** If only the codes of places were saved, adds the names of these places. This includes the places in table rows. */
  async complete() {
    for (const [code, { parts }] of this.fields) {
      if (parts) await nameRegion(this.data, code, parts)
      if (isAddress(this.kind(code))) this.data[code] ||= namesOfPlaces(placesOf(this.data, code))
    }
    for (const table of this.tables.values()) await table.complete()
  }

  // ---- Changing

  /** Stores a chosen or typed value. `parts` are other values that belong to this value, such as a region's codes. */
  async choose(code: string, value: string, parts: Data = {}) {
    const { data } = this
    if (data[code] === value) return void Object.assign(data, parts)
    const next: Data = { ...parts, [code]: value }
    // Keeps the text of the chosen item, in case the list can't be loaded later.
    if (this.fields.get(code)!.list !== undefined) next[`${code}Name`] = textOf(this.items(code), value)
    const before = Object.fromEntries(Object.keys(next).map((name) => [name, data[name]]))
    Object.assign(data, next)
    try {
      await this.changed(code, value, before)
    } catch (error) {
      if (data[code] === value) Object.assign(data, before)
      throw error
    }
    // A switch goes back to its old value if people don't confirm its question.
    if (data[code] === value) this.foldAsSwitched(code)
  }

  /** Unfolds the section with this switch beside its title if the switch is on, otherwise folds it. */
  protected foldAsSwitched(code: string) {
    const index = this.sections.findIndex((section) => section.switch === code)
    if (index >= 0) this.open[index] = this.data[code] === this.items(code)[1].value
  }

  private cleaned(code: string, text: string, isChanged: boolean) {
    const kind = this.kind(code)
    const rules = this.fields.get(code)!.checks?.flat() ?? []
    // A field for any whole number would take a copied mobile number as a number of people. There the hyphens stay, so the rule
    // refuses them.
    const isCount = rules.includes(digits) || rules.includes(wholeNumber)
    return whenLeft(text, kind, { isChanged, mayHoldMobile: rules.includes(mobile) || (kind === 'digits' && !isCount) })
  }

  /**
   * Stores a text while the person types it. A number is stored as if they had left the field. So it is right even if they never
   * leave the field, for example because the app is closed.
   */
  type = (code: string, text: string) => this.choose(code, isNumber(this.kind(code)) ? this.cleaned(code, text, true) : text)

  /** Cleans a typed value when the person leaves the field. `entered` is the value with which they came into the field. */
  async leaveField(code: string, entered?: string) {
    const value = this.data[code] ?? ''
    await this.choose(code, this.cleaned(code, value, value !== entered && value !== this.at.before?.[code]))
  }

  /** Runs after the person has changed a value, or the rows of a table. */
  async changed(code: string, value = '', replaced: Data = {}) {
    this.attention.to = undefined
    this.forgetFoundFaults()
    await this.fields.get(code)!.onChange?.(this.data, this.at, replaced)
    this.onChange(code, value)
    changes.value++
  }

  protected forgetFoundFaults() {
    for (const field of Object.keys(this.foundFaults)) delete this.foundFaults[field]
  }

  /** A container sets this function on its forms, to react to their changes. */
  onChange: (code: string, value: string) => void = () => {}

  // ---- Checking

  /**
   * The message for a field's current fault, or an empty text. If people can't change the value on this screen, its rules are not
   * checked. But a required value must not be empty.
   */
  fault(code: string): string {
    const { label, checks = [], table } = this.fields.get(code)!
    if (table) {
      const button = this.tables.get(code)!.unconfirmedButton
      if (button) return `${nameOf(label ?? table.title)}中有未确认的内容，请点击“${button}”打开，再点击“确认”或“取消”`
      return this.rows(code).length ? '' : this.must(code) || ''
    }
    const value = String(this.data[code] ?? '')
    if (!value.trim()) return this.must(code) || ''
    if (label === undefined || this.locked(code)) return ''
    for (const check of checks) {
      const [rule, words = `${nameOf(label)}${rule.fault ?? '不正确'}`] = Array.isArray(check) ? check : [check]
      if (!rule(value, this.data, this.at)) return typeof words === 'function' ? words(value) : words
    }
    // People can copy a longer number. The point doesn't count.
    const isTooLong = isNumber(this.kind(code)) && value.replace('.', '').length > this.max(code)
    return isTooLong ? `${nameOf(label)}最多${this.max(code)}位数字` : ''
  }

  /**
   * The message shown beside a field or table. It comes from the field's own check or from a check of several values. A read-only
   * form shows no faults, because nobody could correct them there.
   */
  shownFault = (code: string): string =>
    this.detailDisabled ? '' : (this.faults[code] && this.fault(code)) || (this.foundFaults[code] ?? '')

  /** How many faults a section still shows. */
  faultsIn(section: Section) {
    return this.sectionShown(section)
      ? Object.keys(section.fields ?? {}).filter((code) => this.shown(code) && this.shownFault(code)).length
      : 0
  }

  /** Checks one field and remembers whether it has a fault. */
  check(code: string): string {
    const words = this.fault(code)
    this.faults[code] = Boolean(words)
    return words
  }

  /** Checks all visible fields, marks every fault and returns the first. */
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

  /** Marks a fault that a check of several values has found. */
  protected markFault(what: Refusal) {
    const [field, words] = Array.isArray(what) ? what : ['', what]
    if (words && words !== true) this.foundFaults[field] = words
  }

  /** If there is a fault, shows the message and the field to the person. Returns whether there is a fault. */
  async sayFault(what: Refusal): Promise<boolean> {
    if (!what || what === true) return Boolean(what)
    const [field, words] = Array.isArray(what) ? what : ['', what]
    this.unfoldSection('fields', field)
    if (!this.faults[field]) this.markFault(what)
    this.attention.to = { field }
    if (words) await say(words)
    return true
  }

  protected unfoldSection(part: 'fields' | 'forms', code: string) {
    const index = this.sections.findIndex((section) => code in (section[part] ?? {}))
    if (index >= 0) this.open[index] = true
  }

  // ---- Collecting

  /** Rows that are being edited or were left half-way, by table. They are kept on the phone, but not sent to the server. */
  get unconfirmedRows(): FormRecord | undefined {
    const found = [...this.tables].filter(([, { unconfirmedRows }]) => unconfirmedRows)
    return found.length ? Object.fromEntries(found.map(([code, { unconfirmedRows }]) => [code, unconfirmedRows])) : undefined
  }
  set unconfirmedRows(kept: FormRecord | undefined) {
    for (const [code, table] of this.tables) table.unconfirmedRows = kept?.[code]
  }

  /** A field's value as it is saved. */
  savedValue(code: string): string | ZoneTable {
    if (this.tables.has(code)) return this.tables.get(code)!.collect(this.dropped(code))
    return this.dropped(code) ? '' : this.data[code]
  }

  joinAddresses() {
    for (const code of this.fields.keys()) if (isAddress(this.kind(code))) joinDetail(this.data, code)
  }
}
