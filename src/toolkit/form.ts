import { shallowReactive } from 'vue'
import { baseServiceConfig } from '@/app/settings'
import type { Data, FormDef, FormHandle, Section, Son } from './definition'
import { FieldSet } from './fields'
import { Lists } from './lists'
import { newOtherInfo, type FormRecord, type OtherInfo } from './records'

export interface FormInputs {
  /** The saved record; empty for a new form. */
  model?: FormRecord
  /** 1 new, 2 draft, 3 and 4 read-only. */
  operation?: number
  otherInfo?: OtherInfo
}

/** The contract that every form offers to its host. A container holds further forms, which share its surroundings. */
export class Form extends FieldSet implements FormHandle {
  readonly def: FormDef
  readonly model: FormRecord
  readonly operation: number
  readonly otherInfo: OtherInfo
  /** The forms inside a container by their codes, in the order on the screen. */
  readonly sons = shallowReactive<Record<string, Form>>({})
  /** Which of them are unfolded. */
  readonly unfolded = shallowReactive<Record<string, boolean>>({})
  private readonly lock: { on: boolean }
  private loading?: Promise<void>

  constructor(def: FormDef, { model = {}, operation = 1, otherInfo = newOtherInfo() }: FormInputs = {}, around?: Form) {
    const lock = shallowReactive({ on: false })
    super(def.sections, { otherInfo, operation, smart: baseServiceConfig.znspcheck === 1, others: [] }, new Lists(), () => lock.on)
    this.def = def
    this.model = model
    this.operation = operation
    this.otherInfo = otherInfo
    this.lock = lock
    Object.defineProperties(this.at, {
      form: { value: this.data, writable: true },
      forms: { value: this.sons },
      basic: { get: () => (around ?? this).basicInformation },
    })
  }

  get detailDisabled() {
    return this.lock.on
  }
  set detailDisabled(on: boolean) {
    this.lock.on = on
  }

  private get basicInformation(): Data {
    return this.sons[this.def.basic ?? '']?.data ?? this.otherInfo.jbxi
  }

  get isNew() {
    return !Object.keys(this.model).length
  }

  private get sonSections() {
    return this.sections.flatMap(({ forms }: Section) => Object.entries(forms ?? {}) as [string, Son][])
  }

  sonShown(code: string) {
    const section = this.sections.find(({ forms = {} }) => code in forms)!
    return this.sectionShown(section) && (section.forms![code]!.when?.(this.at) ?? true)
  }

  /** A new form that was filled without one of its lists: saved as it is, it might never be completed again. */
  get incomplete(): boolean {
    return (this.isNew && Boolean(this.def.prefill) && this.lists.anyFailed) || Object.values(this.sons).some((son) => son.incomplete)
  }

  /** Loads once; whoever collects or checks waits for it. */
  load(shown = true) {
    return (this.loading ??= this.loadAll(shown))
  }

  /** Only what fills a new form waits for its lists; those of a form that doesn't show come when something asks for them. */
  private async loadAll(shown: boolean) {
    const filled = this.isNew && Boolean(this.def.prefill)
    const lists = shown || filled ? this.getDataDictionaries() : undefined
    if (filled) await lists
    await this.getDetail()
  }

  async getDataDictionaries() {
    await this.loadLists()
  }

  async getDetail() {
    if (this.isNew) await this.def.prefill?.(this.data, this.at)
    else {
      this.take()
      await this.def.loaded?.(this.data, this.at)
    }
    await this.complete()
    this.lock.on = (this.def.locked ?? ((operation) => operation === 3 || operation === 4))(this.operation)
    await this.loadSons()
  }

  /** Takes the saved values, each under the name that the form knows. */
  private take() {
    const names = new Map<string, string>()
    for (const entry of this.def.saved ?? []) {
      if (Array.isArray(entry) && typeof entry[1] === 'string') names.set(entry[1], entry[0])
    }
    for (const [code, field] of this.fields) {
      const value = this.model[names.get(code) ?? code]
      if (field.table) {
        if (value?.zoneData) this.tables.get(code)!.take(value, true)
      } else if (field.take?.(this.model, this.at) ?? (value ?? '') !== '') {
        this.data[code] = String(value ?? '')
      }
    }
  }

  private async loadSons() {
    const { basic = '' } = this.def
    if (basic) this.otherInfo.jbxi = this.model.sonData?.[basic] ?? {}
    for (const [code, { form, open = false, title, operation = this.operation, heard }] of this.sonSections) {
      const son = new Form(form, { model: this.model.sonData?.[code], operation, otherInfo: this.otherInfo }, this)
      son.heard = (field, value) => heard?.[field]?.(value, this.at)
      son.unfold = () => {
        this.unfolded[code] = true
        this.unfoldSection('forms', code)
      }
      this.sons[code] = son
      this.unfolded[code] = open || !title
    }
    await Promise.all(Object.entries(this.sons).map(([code, son]) => son.load(this.sonShown(code))))
  }

  /** A container unfolds a form that holds a fault. */
  private unfold: () => void = () => {}

  /** Checks the form and says the first fault. */
  async dataVerification(): Promise<boolean> {
    await this.load()
    const wrong = this.verify() || (await this.def.verify?.(this.data, this.at))
    if (wrong) this.unfold()
    return !(await this.refused(wrong)) && this.sonsPass()
  }

  private async sonsPass() {
    for (const code of this.def.check?.(this.at) ?? Object.keys(this.sons)) {
      if (this.sonShown(code) && !(await this.sons[code].dataVerification())) return false
    }
    return true
  }

  /** Builds the record as it is saved, without any check. */
  async dataProcessing(): Promise<FormRecord> {
    this.joinAddresses()
    for (const table of this.tables.values()) await table.nameCodes()
    const keys = this.def.saved ?? [...this.fields.keys()]
    const record: FormRecord = Object.fromEntries(
      keys.map((entry) => {
        if (typeof entry === 'string') return [entry, this.saved(entry)]
        const [name, from] = entry
        return [name, typeof from === 'string' ? this.saved(from) : from(this.data, this.at)]
      }),
    )
    const codes = this.def.collect ?? Object.keys(this.sons)
    if (codes.length) {
      record.sonData = {}
      for (const code of codes) record.sonData[code] = await this.sons[code].dataProcessing()
    }
    return record
  }

  /** The saved record; with a flag it is checked first, and false when it fails. */
  async dataSave(flag = 0): Promise<FormRecord | false> {
    await this.load()
    if (flag && !(await this.dataVerification())) return false
    return this.dataProcessing()
  }
}
