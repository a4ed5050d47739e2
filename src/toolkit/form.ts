import { shallowReactive } from 'vue'
import { smartMode } from '@/app/settings'
import type { Data, Field, FormDef, FormHandle, FormMode, FormOf, Refusal, Section, Son } from './definition'
import { FieldSet, fieldValue, extendAt } from './fields'
import { newOtherInfo, type FormRecord, type OtherInfo, type ZoneRow } from './records'
import { rowsIn } from './table'

export interface FormInputs {
  /** The saved record; empty for a new form. */
  model?: FormRecord | null
  /** The phone's copy, if the person has restored it. `stored` is its record without the unsaved changes. */
  kept?: { stored?: string }
  operation?: FormMode
  otherInfo?: OtherInfo
}

/**
 * All filled-in values of fields with a label. They are converted to texts, because the register sometimes sends numbers in a
 * table inside a row.
 */
const answersIn = (fields: object, data: Data): string[] =>
  (Object.entries(fields) as [string, Field][]).flatMap(([code, { label, table }]) => {
    if (table) return rowsIn(data[code]).flatMap((row) => answersIn(table.fields, row))
    return label !== undefined && data[code] ? [String(data[code])] : []
  })

/**
 * An open form. Pages use it to load, check and save the values. A container is a form with other forms inside. All these forms
 * share one `otherInfo`.
 */
export class Form<C extends string = string> extends FieldSet implements FormHandle {
  /**
   * The type includes the form's own codes, so that pages can't misspell a code. The text of a coded value has the same code with
   * "Name" added.
   */
  declare readonly data: Data<C | `${C}Name`>
  readonly def: FormDef
  readonly model: FormRecord
  private stored?: FormRecord
  readonly operation: FormMode
  readonly otherInfo: OtherInfo
  /** The forms inside a container by their codes, in the order on the screen. */
  readonly sons = shallowReactive<Record<string, Form>>({})
  /** Which forms of the container are unfolded. */
  readonly unfolded = shallowReactive<Record<string, boolean>>({})
  private readonly container?: Form
  private loading?: Promise<void>
  /** The fields whose lists were read while `prefill` filled the new form. */
  private neededLists: string[] = []

  constructor(def: FormOf<C>, { model, kept, operation = 1, otherInfo = newOtherInfo() }: FormInputs = {}, container?: Form) {
    super(def.sections, { otherInfo, operation, smart: smartMode(), otherRows: [] })
    this.def = def
    this.model = model ?? {}
    if (kept?.stored) this.stored = JSON.parse(kept.stored)
    this.operation = operation
    this.otherInfo = otherInfo
    this.container = container
    const basic = () => (container ?? this).basicInformation
    this.at = extendAt(this.at, {
      form: this.data,
      forms: (container ?? this).sons,
      get basic() {
        return basic()
      },
    })
  }

  private get basicInformation(): Data {
    return this.sons[this.def.basic ?? '']?.data ?? this.otherInfo.jbxi
  }

  get isNew() {
    return !Object.keys(this.model).length
  }

  get answers() {
    const rows = [...this.tables].flatMap(([code, table]) => this.rows(code).map((row) => answersIn(table.def.fields, row)))
    return [answersIn(Object.fromEntries(this.fields), this.data), ...rows]
  }

  // ---- The forms of a container

  private get sonSections() {
    return this.sections.flatMap(({ forms }: Section) => Object.entries(forms ?? {}) as [string, Son][])
  }

  sonShown(code: string) {
    const section = this.sections.find(({ forms = {} }) => code in forms)!
    return this.sectionShown(section) && (section.forms![code]!.when?.(this.at) ?? true)
  }

  private get shownSons() {
    return Object.entries(this.sons).flatMap(([code, son]) => (this.sonShown(code) ? [son] : []))
  }

  /** Returns this form if it has the table. Otherwise searches the forms inside it. */
  private formWithTable(code: string): Form | undefined {
    if (this.tables.has(code)) return this
    return Object.values(this.sons)
      .map((son) => son.formWithTable(code))
      .find(Boolean)
  }

  /** A form in a container also reads the tables of the container's other forms. */
  override rows(code: string): ZoneRow[] {
    if (this.tables.has(code)) return super.rows(code)
    return this.formWithTable(code)?.rows(code) ?? this.container?.rows(code) ?? []
  }

  // ---- Loading

  /**
   * Whether a list was missing when `prefill` filled this new form. Such a form must not be saved, because `prefill` never runs
   * for a saved form. So values that are missing now might never be added.
   */
  get incomplete(): boolean {
    return this.neededLists.some((code) => this.listMissing(code)) || Object.values(this.sons).some((son) => son.incomplete)
  }

  /** Whether a list failed to load. Some fields may then look empty although they have a value. */
  get lacksLists(): boolean {
    return this.lists.anyFailed || this.shownSons.some((son) => son.lacksLists)
  }

  /** Loads the form on the first call. Checking and saving wait until it is loaded. */
  load(shown = true) {
    return (this.loading ??= this.loadAll(shown))
  }

  /**
   * If a new form is filled from other data, its lists are loaded first. Any other form doesn't wait for its lists. If that form
   * is hidden, its lists are loaded only when they are needed.
   */
  private async loadAll(shown: boolean) {
    const filled = this.isNew && Boolean(this.def.prefill)
    const lists = shown || filled ? this.loadLists() : undefined
    if (filled) await lists
    await this.getDetail()
  }

  /**
   * Loads the lists of the form and of the visible forms inside it. If a dictionary is already loaded, it is not fetched again.
   */
  async getDataDictionaries() {
    await Promise.all([this.loadLists(), ...this.shownSons.map((son) => son.getDataDictionaries())])
  }

  async getDetail() {
    if (this.isNew) {
      this.askedLists.clear()
      await this.def.prefill?.(this.data, this.at)
      this.neededLists = this.def.prefill ? [...this.askedLists] : []
    } else {
      this.takeValues(this.model)
      this.unconfirmedRows = this.model.unfinished
    }
    await this.loadSons()
    if (!this.isNew) await this.def.loaded?.(this.data, this.at)
    await this.complete()
    this.at.before = this.stored ?? { ...this.data }
    this.detailDisabled = (this.def.locked ?? ((operation) => operation === 3 || operation === 4))(this.operation)
    for (const section of this.sections) if (section.switch) this.foldAsSwitched(section.switch)
  }

  /** Replaces all values with those of `model`. If the server has a row that `model` lacks, the row is marked as deleted. */
  async restart(model: FormRecord) {
    this.forgetFoundFaults()
    for (const code of this.fields.keys()) this.resetField(code)
    this.takeValues(model)
    await this.complete()
    this.at.before = { ...this.data }
    // The codes in the rows need their texts now, because other forms may show these texts in a list.
    for (const table of this.tables.values()) await table.nameCodes()
  }

  /** Copies the saved values into the fields. Some values have different names in the record and in the form. */
  private takeValues(model: FormRecord) {
    for (const [code, { savedAs = code, screenOnly, table, take }] of this.fields) {
      const value = model[savedAs]
      if (screenOnly) continue
      if (table) {
        if (value?.zoneData) this.tables.get(code)!.fill(value.zoneData, true)
      } else if (take?.(model, this.at) ?? (value ?? '') !== '') {
        ;(this.data as Data)[code] = String(fieldValue(value, this.fields.get(code)))
      }
    }
  }

  private async loadSons() {
    const { basic = '' } = this.def
    if (basic) this.otherInfo.jbxi = this.model.sonData?.[basic] ?? {}
    for (const [code, { form, open = false, title, operation = this.operation, onFieldChange }] of this.sonSections) {
      const son = new Form(form, { model: this.model.sonData?.[code], operation, otherInfo: this.otherInfo }, this)
      son.stored = this.stored?.sonData?.[code]
      son.onChange = (field, value) => {
        onFieldChange?.[field]?.(value, this.at)
        this.def.onFormChange?.(code, this.at)
      }
      son.unfold = () => {
        this.unfolded[code] = true
        this.unfoldSection('forms', code)
        this.unfold()
      }
      this.sons[code] = son
      this.unfolded[code] = open || !title
    }
    await Promise.all(Object.entries(this.sons).map(([code, son]) => son.load(this.sonShown(code))))
  }

  /** A container sets this function on its forms. If a form has a fault, the function unfolds this form. */
  private unfold: () => void = () => {}

  // ---- Checking

  /** How many faults the form still shows, including those in the forms inside it. */
  get faultCount(): number {
    const own = this.sections.reduce((sum, section) => sum + super.faultsIn(section), 0)
    return this.shownSons.reduce((sum, son) => sum + son.faultCount, own)
  }

  override faultsIn(section: Section) {
    const sons = Object.keys(section.forms ?? {}).filter((code) => this.sons[code] && this.sonShown(code))
    return sons.reduce((sum, code) => sum + this.sons[code].faultCount, super.faultsIn(section))
  }

  /**
   * This form and the forms inside it, in the order of the checks. A form with an unconfirmed row is checked even if `def.check`
   * leaves it out. Otherwise the row would be missing from the saved record without any message.
   */
  private get formsToCheck(): Form[] {
    const codes = this.def.check?.(this.at) ?? Object.keys(this.sons)
    const unconfirmed = Object.keys(this.sons).filter((code) => !codes.includes(code) && this.sons[code].hasUnconfirmedRow)
    return [this, ...[...codes, ...unconfirmed].filter((code) => this.sonShown(code)).flatMap((code) => this.sons[code].formsToCheck)]
  }

  private get hasUnconfirmedRow() {
    return [...this.tables.values()].some(({ unconfirmedButton }) => unconfirmedButton)
  }

  /** Marks every fault of this form and returns the first. The forms inside it are not checked here. */
  private ownFault(): Refusal {
    const fault = this.verify()
    const together = [this.def.verify ?? []].flat().map((check) => check(this.data, this.at))
    for (const found of together) if (!(Array.isArray(found) && this.faults[found[0]])) this.markFault(found)
    return fault ?? together.find(Boolean)
  }

  /** Marks every fault and tells the person the first one. If there is no fault, the checks that ask the server run next. */
  async dataVerification(): Promise<boolean> {
    await this.load()
    const forms = this.formsToCheck
    const faults = forms.map((form) => form.ownFault())
    const first = faults.findIndex(Boolean)
    if (first >= 0) return forms[first].passes(faults[first])
    for (const form of forms) {
      if (!(await form.passes(await form.def.lastly?.(form.data, form.at)))) return false
    }
    return true
  }

  private async passes(fault: Refusal) {
    if (fault) this.unfold()
    return !(await this.sayFault(fault))
  }

  // ---- Collecting

  /**
   * Builds the record for saving, without checking the form. `withUnconfirmed` adds the unconfirmed rows. It is set only for the
   * record that the phone keeps, not for the server.
   */
  async dataProcessing(withUnconfirmed = false): Promise<FormRecord> {
    this.joinAddresses()
    for (const table of this.tables.values()) await table.nameCodes()
    const record: FormRecord = {}
    for (const [code, { savedAs = code, screenOnly }] of this.fields) if (!screenOnly) record[savedAs] = this.savedValue(code)
    for (const [name, follows] of Object.entries(this.def.saved ?? {})) record[name] = follows(this.data, this.at)
    const codes = Object.keys(this.sons)
    if (codes.length) {
      record.sonData = {}
      for (const code of codes) record.sonData[code] = await this.sons[code].dataProcessing(withUnconfirmed)
    }
    if (withUnconfirmed && this.unconfirmedRows) record.unfinished = this.unconfirmedRows
    return record
  }

  /** Returns the record for saving. If `flag` is not 0, the form is checked first. If this check fails, the result is `false`. */
  async dataSave(flag = 0): Promise<FormRecord | false> {
    await this.load()
    if (flag && !(await this.dataVerification())) return false
    await this.nameCodes()
    return this.dataProcessing()
  }

  /** Must be called when the server has saved the form's record, or has perhaps saved it. */
  markSaved() {
    for (const table of this.tables.values()) table.markSaved()
    for (const son of Object.values(this.sons)) son.markSaved()
  }

  /** Updates the texts of codes in all tables from the current lists, before the tables are sent to the server. */
  private async nameCodes(): Promise<void> {
    const own = [...this.tables.values()].map((table) => table.nameCodes(true))
    await Promise.all([...own, ...Object.values(this.sons).map((son) => son.nameCodes())])
  }
}
