import { nextTick, reactive, shallowReactive, toRaw } from 'vue'
import { generateUUID } from '@/app/text'
import { ask, say, toast } from '@/platform/ask'
import type { At, Check, Field, Table } from './definition'
import { dropsWhenHidden, FieldSet, fieldValue, extendAt } from './fields'
import { textOf } from './lists'
import { nameRegion } from './places'
import { isPresent, emptyTable, type FormRecord, type ZoneRow, type ZoneTable } from './records'

/** An open editor for one row. It works on a copy, which is stored only when the person taps "确认". */
export interface Editor {
  fields: FieldSet
  /** The row that is changed or looked at; `undefined` for a new row. */
  row?: ZoneRow
  readOnly: boolean
  /**
   * The values when the editor opened, as text. If they were unconfirmed, this is `undefined`, because unconfirmed values always
   * count as changed.
   */
  firstText?: string
}

const copy = <T>(value: T): T => JSON.parse(JSON.stringify(value))

const keyOf = (row?: ZoneRow) => row?.SUB_TBL_PK ?? ''

/** The current values in an editor, including the unconfirmed rows of the tables inside it. */
function valuesIn(fields: FieldSet): FormRecord {
  const tables = [...fields.tables].map(([code, table]) => [code, table.writeText()])
  return { ...toRaw(fields.data), ...Object.fromEntries(tables), unfinished: fields.unconfirmedRows }
}

/**
 * The values as text, to find out later whether the person has typed anything. The texts of codes are left out, because they may
 * change when a list has been loaded.
 */
const textOfValues = (fields: FieldSet) => {
  const { unfinished, ...values } = valuesIn(fields)
  return JSON.stringify([[...fields.fields.keys()].map((code) => values[code]), unfinished])
}

/** One sub-table of a form: its rows, their states, and the editor. */
export class TableState {
  readonly code: string
  readonly def: Table
  readonly fields: Map<string, Field>
  readonly parent: FieldSet
  readonly state = shallowReactive<{ editor?: Editor }>({})
  private zone: ZoneTable = reactive(emptyTable())
  /** Unchanged copies of the rows from saved data, by key. If one of these rows is deleted, the server must be told. */
  private savedRows = new Map<string, ZoneRow>()
  /**
   * Unconfirmed values, by the key of their row. They stay here after a tap outside the editor. For a new row the key is empty.
   */
  private readonly unconfirmed = shallowReactive<Record<string, FormRecord>>({})
  /** The saved text of a table inside a row, if this text is not a list. It stays until people store a row. */
  private unreadableText = ''

  constructor(code: string, def: Table, parent: FieldSet) {
    this.code = code
    this.def = def
    this.fields = new Map(Object.entries(def.fields) as [string, Field][])
    this.parent = parent
  }

  get rows() {
    return this.zone.zoneData.filter(isPresent)
  }

  /** Whether people can add, change or delete a row. If the result is a text, it is a message or a question for them. */
  allows(what: 'add' | 'change' | 'remove'): boolean | string {
    return !this.parent.locked(this.code) && (this.def[what]?.(this.parent.at) ?? true)
  }

  /**
   * The text that a row's card shows for a field. For a code, the text comes from the current list. If the code is not in the
   * list, the stored text is shown.
   */
  text(row: ZoneRow, code: string) {
    const { list } = this.fields.get(code)!
    const value = this.hiddenFixedValue(row, code) ?? row[code]
    if (!list) return value
    const stored = value === row[code] ? row[`${code}Name`] : ''
    // If the list is a function, each row can have different items. So the stored text is used.
    if (stored && typeof list === 'function') return stored
    return textOf(this.parent.lists.items(code, list, row, this.parent.at), value) || stored || ''
  }

  /**
   * The fixed value of a field that is hidden in the editor; `undefined` for any other field. Every row has this value, even if
   * nobody has opened the row in the editor.
   */
  private hiddenFixedValue(row: ZoneRow, code: string) {
    const { label, when, fixed } = this.fields.get(code)!
    if (fixed === undefined) return
    const at = this.rowAt(row)
    if (label !== undefined && (when?.(row, at) ?? true)) return
    return typeof fixed === 'function' ? fixed(row, at) : fixed
  }

  /** Whether a required answer is still missing in a row that was filled from other data. */
  lacksAnswer(row: ZoneRow): boolean {
    const at = this.rowAt(row)
    const fields = [...this.fields]
    const data = Object.assign(Object.fromEntries(fields.map(([code]) => [code, ''])), toRaw(row))
    return fields.some(([code, { label, must, when, fixed }]) => {
      if (!must || data[code] || label === undefined || fixed !== undefined || !(when?.(data, at) ?? true)) return false
      return typeof must === 'function' ? Boolean(must(data, at)) : true
    })
  }

  /** The fields that a row's card shows. */
  get columns() {
    return this.def.columns ?? [...this.fields.keys()].filter((code) => this.fields.get(code)!.label)
  }

  // ---- Loading and saving

  /**
   * Rows from the register have no keys. If the server already has a row for the same person or enterprise, the new row gets the
   * key of that row. Two equal columns, such as name and number, are enough. If the table defines no `columns`, all filled-in
   * fields have to be equal.
   */
  private knownKeys(rows: ZoneRow[]) {
    const alike = rows.flatMap((row) => {
      const filled = row.SUB_TBL_PK ? [] : this.columns.filter((code) => row[code])
      const needed = this.def.columns ? 2 : filled.length
      return [...this.savedRows]
        .map(([key, was]) => ({ row, key, equal: filled.filter((code) => row[code] === was[code]).length }))
        .filter(({ equal }) => equal && equal >= needed)
    })
    const given = new Set(rows.map(keyOf))
    const keys = new Map<ZoneRow, string>()
    for (const { row, key } of alike.sort((a, b) => b.equal - a.equal)) {
      if (keys.has(row) || given.has(key)) continue
      keys.set(row, key)
      given.add(key)
    }
    return keys
  }

  /** Replaces the table's rows. If a row has no key, it gets a key. Such rows are numbered from 1. */
  private takeRows(rows: object[], saved: boolean) {
    const keys = new Set<string>()
    let keyless = 0
    const asTexts = (row: object) =>
      Object.fromEntries(Object.entries(row).map(([code, value]) => [code, fieldValue(value, this.fields.get(code))])) as ZoneRow
    const texts = rows.map(asTexts)
    const knownKeys = this.knownKeys(texts)
    this.zone.zoneData = texts.map((row) => {
      const { SUB_TBL_PK: key } = row
      if (!key) return { ...row, SUB_TBL_NUM: String(++keyless), SUB_TBL_PK: knownKeys.get(row) ?? generateUUID(), cf_recordState: '3' }
      // Two rows must not have the same key, because deleting one row would also delete the other row.
      if (keys.has(key)) return { ...row, SUB_TBL_PK: generateUUID() }
      keys.add(key)
      if (!saved) return row
      // On the server, this row is perhaps deleted or changed. So the restored row is marked as changed.
      if (this.savedRows.has(key)) return { ...row, cf_recordState: '3' }
      this.savedRows.set(key, { ...row })
      return row
    })
  }

  /**
   * Replaces all rows. `saved` means that the new rows come from saved data. If the server has a row that is not among the new
   * rows, that row is marked as deleted.
   */
  fill(rows: Partial<ZoneRow>[], saved = false) {
    const known = this.zone.zoneData.filter(({ SUB_TBL_PK: key }) => this.savedRows.has(key))
    this.takeRows(rows, saved)
    const keys = this.zone.zoneData.map(keyOf)
    const gone = known.filter((row) => !keys.includes(keyOf(row)))
    this.zone.zoneData.unshift(...gone.map((row) => ({ ...row, cf_recordState: '2' })))
  }

  /** Must be called when the server has saved the rows. If one of them is deleted after that, the server must be told. */
  markSaved() {
    for (const row of this.zone.zoneData) this.savedRows.set(keyOf(row), { ...row })
  }

  /** Removes all rows and unconfirmed values. */
  clear() {
    for (const key of Object.keys(this.unconfirmed)) delete this.unconfirmed[key]
    this.fill([])
  }

  /** Adds the names of places to rows that have only the codes. */
  async complete() {
    for (const [code, { parts }] of this.fields) {
      if (parts) for (const row of this.zone.zoneData) await nameRegion(row, code, parts)
    }
  }

  /**
   * A row is saved with the text of each code. This function adds the texts that are missing. If `anew` is true, it also updates
   * the others.
   */
  async nameCodes(anew = false) {
    for (const [code, { list }] of this.fields) {
      const again = anew && typeof list !== 'function'
      const rows = this.zone.zoneData.filter((row) => row[code] && (again || !row[`${code}Name`]))
      if (list === undefined || !rows.length) continue
      await this.parent.lists.load(code, list, this.parent.data, this.parent.at)
      for (const row of rows) row[`${code}Name`] = this.text(row, code)
    }
  }

  private writeHiddenFixedValues() {
    for (const row of this.rows) {
      for (const [code, { list }] of this.fields) {
        const value = this.hiddenFixedValue(row, code)
        if (value === undefined || value === row[code]) continue
        if (list) row[`${code}Name`] = this.text(row, code)
        row[code] = value
      }
    }
  }

  /** Rows as JSON text, without their `screenOnly` fields. */
  private toText(rows: unknown) {
    return JSON.stringify(rows, (code, value) => (this.fields.get(code)?.screenOnly ? undefined : value))
  }

  /**
   * The table for saving, including deleted rows. In each row, hidden fields with `dropHidden` are emptied. If `onlyDeleted` is
   * true, only deleted rows are returned.
   */
  collect(onlyDeleted = false): ZoneTable {
    if (!this.parent.detailDisabled) this.writeHiddenFixedValues()
    const zone: ZoneTable = JSON.parse(this.toText(toRaw(this.zone)))
    if (onlyDeleted) zone.zoneData = zone.zoneData.filter((row) => !isPresent(row))
    for (const row of zone.zoneData) {
      const at = this.rowAt(row)
      for (const [code, field] of this.fields) {
        if (!row[code] || !dropsWhenHidden(field, row, at) || field.when?.(row, at)) continue
        row[code] = ''
        if (field.list) row[`${code}Name`] = ''
      }
    }
    return zone
  }

  // ---- The editor

  rowAt(row?: ZoneRow): At {
    const others = () => this.rows.filter((other) => other.SUB_TBL_PK !== row?.SUB_TBL_PK)
    return extendAt(this.parent.at, {
      form: this.parent.data,
      before: row,
      get otherRows() {
        return others()
      },
    })
  }

  /**
   * Opens the editor with the row's unconfirmed values, if there are any. If the person only looks at the row, the editor shows
   * the stored values.
   */
  private async edit(row: ZoneRow | undefined, readOnly: boolean) {
    if (this.state.editor) {
      // With a screen reader, people can reach the buttons beneath an open editor. The new editor is read out as a new dialog, so the
      // old one has to be gone from the screen first.
      this.close()
      await nextTick()
    }
    const unconfirmedValues = readOnly ? undefined : this.unconfirmed[keyOf(row)]
    const values: FormRecord = unconfirmedValues ?? row ?? {}
    const fields = new FieldSet([{ fields: this.def.fields }], this.rowAt(row && { ...row }), this.parent.lists)
    fields.detailDisabled = readOnly || this.parent.detailDisabled
    const { unfinished, ...own } = copy(values)
    Object.assign(fields.data, own)
    for (const [code, table] of fields.tables) table.readText(values[code])
    fields.unconfirmedRows = unfinished
    await fields.complete()
    this.state.editor = { fields, row, readOnly, firstText: unconfirmedValues ? undefined : textOfValues(fields) }
  }

  /** "新增" opens a new row, even if another row has unconfirmed changes. */
  async add() {
    const may = this.allows('add')
    if (typeof may === 'string') toast(may)
    else await this.edit(undefined, false)
  }
  async change(row: ZoneRow) {
    const may = this.allows('change')
    if (typeof may === 'string') toast(may)
    else await this.edit(row, !may)
  }
  look = (row: ZoneRow) => this.edit(row, true)

  cancel = () => {
    const { editor } = this.state
    if (editor && !editor.readOnly) delete this.unconfirmed[keyOf(editor.row)]
    this.state.editor = undefined
  }

  /** Closes the editor and keeps what was typed there. Only "确认" changes the row. */
  private close() {
    Object.assign(this.unconfirmed, this.openEdit)
    this.state.editor = undefined
  }

  /** Runs when the person taps outside the editor. */
  leave() {
    // The card of a changed row says that its change is unconfirmed. A new row has no card yet, so a message says where to go on.
    if ('' in this.openEdit) toast('已填写的内容会保留，点击“新增”可继续填写')
    this.close()
  }

  /** The values typed in the open editor, under the key of its row. */
  private get openEdit(): Record<string, FormRecord> {
    const { editor } = this.state
    if (!editor || editor.readOnly) return {}
    return textOfValues(editor.fields) === editor.firstText ? {} : { [keyOf(editor.row)]: valuesIn(editor.fields) }
  }

  /** Whether the row has unconfirmed changes. */
  isUnconfirmed = (row: ZoneRow) => keyOf(row) in this.unconfirmed

  /**
   * The button that opens unconfirmed values again. The form's check tells the person to tap this button. Otherwise nobody would
   * notice that these values are missing from the saved form. The values in an open editor are unconfirmed too, because a screen
   * reader can lead past "确认" to the buttons of the page.
   */
  get unconfirmedButton() {
    const keys = Object.keys(this.unconfirmedRows ?? {})
    if (this.allows('change') === true && keys.some(Boolean)) return '修改'
    if (this.allows('add') === true && keys.includes('')) return '新增'
  }

  /**
   * The key under which a row's unconfirmed values are kept. With `asText`, rows are stored without their keys, so the row's number
   * is used.
   */
  private keptKey = (row: ZoneRow) => (this.def.asText ? row.SUB_TBL_NUM : keyOf(row))

  get unconfirmedRows(): Record<string, FormRecord> | undefined {
    const values = { ...this.unconfirmed, ...this.openEdit }
    const rows = this.rows.filter((row) => keyOf(row) in values)
    const found = Object.fromEntries(rows.map((row) => [this.keptKey(row), values[keyOf(row)]]))
    if ('' in values) found[''] = values['']
    return Object.keys(found).length ? found : undefined
  }
  set unconfirmedRows(kept: Record<string, FormRecord> | undefined) {
    for (const [key, values] of Object.entries(kept ?? {})) {
      const row = this.rows.find((row) => this.keptKey(row) === key)
      this.unconfirmed[row ? keyOf(row) : key] = values
    }
  }

  async confirm() {
    const { editor } = this.state
    if (!editor || editor.readOnly) return
    const { fields, row } = editor
    const { accept, verify } = this.def
    const refused = await this.sayRowFault(fields, accept)
    const fault = fields.verify()
    if (refused || (await fields.sayFault(fault)) || (await this.sayRowFault(fields, verify))) return
    if (this.state.editor !== editor) return
    if (row && !this.rows.includes(row)) {
      this.cancel()
      return void (await say('该条信息已被删除，本次修改未保存'))
    }
    this.store(fields, row)
    this.cancel()
    await this.parent.changed(this.code)
  }

  /**
   * Checks a copy of the row. If the copy passes, it replaces the values in the editor, because the person may have typed
   * unchecked values during the check.
   */
  private async sayRowFault(fields: FieldSet, check?: Check) {
    const row = copy(toRaw(fields.data))
    if (await fields.sayFault(await check?.(row, fields.at))) return true
    Object.assign(fields.data, row)
    return false
  }

  private store(fields: FieldSet, row?: ZoneRow) {
    this.unreadableText = ''
    fields.joinAddresses()
    const values: FormRecord = { ...toRaw(fields.data) }
    for (const [code, field] of fields.fields) {
      values[code] = field.table ? fields.tables.get(code)!.writeText() : fields.savedValue(code)
      if (field.list) values[`${code}Name`] = values[code] && fields.data[`${code}Name`]
    }
    const stored = copy(values) as ZoneRow
    if (row) {
      // The values in the editor can be older than the last deletion of a row. So the key and the number come from the table.
      const { SUB_TBL_PK, SUB_TBL_NUM } = row
      Object.assign(stored, { SUB_TBL_PK, SUB_TBL_NUM })
      if (this.savedRows.has(SUB_TBL_PK)) stored.cf_recordState = '3'
      this.zone.zoneData[this.zone.zoneData.indexOf(row)] = stored
    } else {
      this.zone.zoneData.push({ ...stored, SUB_TBL_PK: generateUUID(), SUB_TBL_NUM: String(this.rows.length + 1), cf_recordState: '1' })
    }
  }

  async remove(row: ZoneRow) {
    const may = this.allows('remove')
    if (typeof may === 'string' && !(await ask(may))) return
    const { zoneData } = this.zone
    delete this.unconfirmed[keyOf(row)]
    if (this.savedRows.has(row.SUB_TBL_PK)) row.cf_recordState = '2'
    else zoneData.splice(zoneData.indexOf(row), 1)
    this.rows.forEach((one, at) => (one.SUB_TBL_NUM = String(at + 1)))
    await this.parent.changed(this.code)
  }

  // ---- A table that is kept as text in a field of the row around it

  readText(text = '') {
    const names = Object.entries(this.def.asText ?? {})
    const list = listIn(text)
    this.unreadableText = list ? '' : text
    const entries = list ?? []
    if (!names.length) return this.fill(entries)
    this.fill(entries.map((entry) => Object.fromEntries(names.map(([name, field]) => [field, entry[name] ?? '']))))
  }

  writeText() {
    const names = Object.entries(this.def.asText ?? {})
    const entries = names.length ? this.rows.map((row) => Object.fromEntries(names.map(([name, field]) => [name, row[field]]))) : this.rows
    return entries.length ? this.toText(entries) : this.unreadableText
  }
}

/** The list in a JSON text. If the text is not a list, this is `undefined`. */
function listIn(text: string): ZoneRow[] | undefined {
  try {
    const entries = JSON.parse(text || '[]')
    return Array.isArray(entries) ? entries : undefined
  } catch {
    return undefined
  }
}

/** The rows in a JSON text. If the text is not a list, there are no rows. */
export const rowsIn = (text = '') => listIn(text) ?? []
