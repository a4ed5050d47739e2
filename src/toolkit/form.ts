import { shallowReactive } from 'vue'
import { smartMode } from '@/app/settings'
import type { Data, Field, FormDef, FormHandle, FormMode, FormOf, Refusal, Section, Son } from './definition'
import { FieldSet, fieldValue, extendAt } from './fields'
import { newOtherInfo, type FormRecord, type OtherInfo, type ZoneRow } from './records'
import { rowsIn } from './table'

export interface FormInputs {
  /** The saved record; empty for a new form. */
  model?: FormRecord | null
  operation?: FormMode
  otherInfo?: OtherInfo
}

/** The values of the fields that show a label, with those in a table inside a row, where the register may write numbers. */
const answersIn = (fields: object, data: Data): string[] =>
  (Object.entries(fields) as [string, Field][]).flatMap(([code, { label, table }]) => {
    if (table) return rowsIn(data[code]).flatMap((row) => answersIn(table.fields, row))
    return label !== undefined && data[code] ? [String(data[code])] : []
  })

/** The contract that every form offers to its host. A container holds further forms, which share its surroundings. */
export class Form<C extends string = string> extends FieldSet implements FormHandle {
  /** Pages name its codes, and the texts of coded fields. */
  declare readonly data: Data<C | `${C}Name`>
  readonly def: FormDef
  readonly model: FormRecord
  readonly operation: FormMode
  readonly otherInfo: OtherInfo
  /** The forms inside a container by their codes, in the order on the screen. */
  readonly sons = shallowReactive<Record<string, Form>>({})
  /** Which of them are unfolded. */
  readonly unfolded = shallowReactive<Record<string, boolean>>({})
  private readonly container?: Form
  private loading?: Promise<void>
  /** The fields whose lists the prefill relied on. */
  private neededLists: string[] = []

  constructor(def: FormOf<C>, { model, operation = 1, otherInfo = newOtherInfo() }: FormInputs = {}, container?: Form) {
    super(def.sections, { otherInfo, operation, smart: smartMode(), otherRows: [] })
    this.def = def
    this.model = model ?? {}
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

  /** Which form holds a table: this one, or one inside it. */
  private formWithTable(code: string): Form | undefined {
    if (this.tables.has(code)) return this
    return Object.values(this.sons)
      .map((son) => son.formWithTable(code))
      .find(Boolean)
  }

  /** From a form of a container every table of the others can be read. */
  override rows(code: string): ZoneRow[] {
    if (this.tables.has(code)) return super.rows(code)
    return this.formWithTable(code)?.rows(code) ?? this.container?.rows(code) ?? []
  }

  // ---- Loading

  /** A new form that was filled without a list that it relied on: saved as it is, it might never be completed again. */
  get incomplete(): boolean {
    return this.neededLists.some((code) => this.listFailed(code)) || Object.values(this.sons).some((son) => son.incomplete)
  }

  /** Some list did not come: fields that were answered may look empty. */
  get lacksLists(): boolean {
    return this.lists.anyFailed || this.shownSons.some((son) => son.lacksLists)
  }

  /** Loads once; whoever collects or checks waits for it. */
  load(shown = true) {
    return (this.loading ??= this.loadAll(shown))
  }

  /** Only what fills a new form waits for its lists; those of a form that doesn't show come when something asks for them. */
  private async loadAll(shown: boolean) {
    const filled = this.isNew && Boolean(this.def.prefill)
    const lists = shown || filled ? this.loadLists() : undefined
    if (filled) await lists
    await this.getDetail()
  }

  /** The lists of the form and of the forms inside it; those that have come stay. */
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
    this.detailDisabled = (this.def.locked ?? ((operation) => operation === 3 || operation === 4))(this.operation)
    for (const [at, { open }] of this.sections.entries()) if (typeof open === 'function') this.open[at] = open(this.data, this.at)
  }

  /** Begins anew with another record. Rows that the server knows of and that are not in it count as deleted. */
  async restart(model: FormRecord) {
    for (const code of this.fields.keys()) this.resetField(code)
    this.takeValues(model)
    await this.complete()
    // Other forms may list the rows by these texts.
    for (const table of this.tables.values()) await table.nameCodes()
  }

  /** Takes the saved values, each under the name that the form knows. */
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

  /** A container unfolds a form that holds a fault. */
  private unfold: () => void = () => {}

  // ---- Checking

  /** How many faults the form still shows, with those of the forms inside it. */
  get faultCount(): number {
    const own = this.sections.reduce((sum, section) => sum + super.faultsIn(section), 0)
    return this.shownSons.reduce((sum, son) => sum + son.faultCount, own)
  }

  override faultsIn(section: Section) {
    const sons = Object.keys(section.forms ?? {}).filter((code) => this.sons[code] && this.sonShown(code))
    return sons.reduce((sum, code) => sum + this.sons[code].faultCount, super.faultsIn(section))
  }

  /**
   * The form's own part of a check, then the forms inside it in the order in which they are checked. One in which a row was
   * left half-way is never passed over: the row would be missing without a word.
   */
  private get formsToCheck(): Form[] {
    const codes = this.def.check?.(this.at) ?? Object.keys(this.sons)
    const unconfirmed = Object.keys(this.sons).filter((code) => !codes.includes(code) && this.sons[code].hasUnconfirmedRow)
    return [this, ...[...codes, ...unconfirmed].filter((code) => this.sonShown(code)).flatMap((code) => this.sons[code].formsToCheck)]
  }

  private get hasUnconfirmedRow() {
    return [...this.tables.values()].some(({ unconfirmedButton }) => unconfirmedButton)
  }

  /** Marks every fault of this form alone; gives the first. */
  private ownFault(): Refusal {
    const fault = this.verify()
    const together = [this.def.verify ?? []].flat().map((check) => check(this.data, this.at))
    for (const found of together) if (!(Array.isArray(found) && this.faults[found[0]])) this.markFault(found)
    return fault ?? together.find(Boolean)
  }

  /** Marks all that is wrong and says the first of it; what asks the server comes last. */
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

  /** Builds the record as it is saved, without any check. For the phone also with the rows that are not finished. */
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

  /** The saved record; with a flag it is checked first, and false when it fails. */
  async dataSave(flag = 0): Promise<FormRecord | false> {
    await this.load()
    if (flag && !(await this.dataVerification())) return false
    await this.nameCodes()
    return this.dataProcessing()
  }

  /** What goes to the server calls every code what its list calls it now. */
  private async nameCodes(): Promise<void> {
    const own = [...this.tables.values()].map((table) => table.nameCodes(true))
    await Promise.all([...own, ...Object.values(this.sons).map((son) => son.nameCodes())])
  }
}
