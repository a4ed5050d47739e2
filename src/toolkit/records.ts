import type { RegisteredUser } from '@/app/operations/login'
import type { LoginRecord } from '@/app/session'

/** One row of a sub-table. If the value of a field is a code, the text of this code is stored as `<field>Name`. */
export interface ZoneRow {
  [field: string]: string
  SUB_TBL_PK: string
  SUB_TBL_NUM: string
  /** "1" added in the editor, "2" deleted, "3" filled in from other data or changed after it was saved. */
  cf_recordState: string
}

/** A sub-table as it is saved. It still contains deleted rows, because the server must be told which rows were deleted. */
export interface ZoneTable {
  zoneData: ZoneRow[]
  pageInfo: { isPaging: false }
}
export const emptyTable = (): ZoneTable => ({ zoneData: [], pageInfo: { isPaging: false } })
export const isPresent = (row: ZoneRow) => String(row.cf_recordState) !== '2'

/** Form data as it is saved and loaded: texts, sub-tables, and in a container the records of its forms. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the server's records, as they come
export type FormRecord = Record<string, any>

/** The app and the server write these entries of tables and rows. People can't type them. */
const added = ['pageInfo', 'SUB_TBL_PK', 'SUB_TBL_NUM', 'cf_recordState']

/**
 * Whether a saved record has the same values as `record`. Servers can add columns to the rows, write them in another order, leave
 * out empty values, and drop deleted rows.
 */
export function hasValuesOf(saved: unknown, record: unknown): boolean {
  if (Array.isArray(record)) {
    const [rows, savedRows] = [record, Array.isArray(saved) ? saved : []].map((list: ZoneRow[]) => list.filter(isPresent))
    return rows.length === savedRows.length && rows.every((row, at) => hasValuesOf(savedRows[at], row))
  }
  if (typeof record !== 'object' || !record) return String(saved ?? '') === String(record ?? '')
  return Object.entries(record).every(
    ([code, value]) => added.includes(code) || hasValuesOf((saved as FormRecord | undefined)?.[code], value),
  )
}

/** Data that all forms of one open application share. */
export interface OtherInfo {
  userInfo: RegisteredUser
  user_login_info?: LoginRecord
  serialNo: string
  infoflowId: string
  formId: string
  /** The key of the enterprise that the application is about. */
  zhujianid: string
  /**
   * The record of the approved name. The founders of the business are in `zzrinfo` if they are people, and in `fzrrinfo` if they
   * are enterprises. Each founder is a JSON text.
   */
  dinfo: Record<string, string>
  zzrinfo: string[]
  fzrrinfo: string[]
  /** The opening services that the application has ordered. */
  sealShow: boolean
  taxShow: boolean
  socialShow: boolean
  fundShow: boolean
  bankShow: boolean
  /** The basic information as it was saved. */
  jbxi: Record<string, string>
}

export const newOtherInfo = (more: Partial<OtherInfo> = {}): OtherInfo => ({
  userInfo: {},
  serialNo: '',
  infoflowId: '',
  formId: '',
  zhujianid: '',
  dinfo: {},
  zzrinfo: [],
  fzrrinfo: [],
  sealShow: false,
  taxShow: false,
  socialShow: false,
  fundShow: false,
  bankShow: false,
  jbxi: {},
  ...more,
})

/**
 * Reads a column from the record of an approved name, or from the record of a founder. Most keys of the name's record contain
 * double quotes. The keys of a founder's record don't.
 */
export const column = (record: Record<string, string>, name: string) => String(record[`"${name}"`] ?? record[name] ?? '')
