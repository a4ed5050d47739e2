import { findForm, formNames } from '@/forms'
import type { Field, Son } from '@/toolkit/definition'
import type { FormRecord } from '@/toolkit/records'

/** One saved record a form: it feeds the drafts of the forms page, the robot and the tests. */
interface Sample {
  record: FormRecord
  /** The record's fields that come from elsewhere: nobody fills them in. */
  given?: string[]
  /** What a new one begins with, if it isn't empty. */
  first?: FormRecord
  /** How the forms page has to open the form, where that matters: "kind=GS". */
  query?: string
}
const files = import.meta.glob<Sample>('./*/*.ts')

const read = async (name: string): Promise<Sample> => (await files[`./${name}.ts`]?.()) ?? { record: {} }

/** The sample record of "family/code". */
export const sample = async (name: string): Promise<FormRecord> => JSON.parse(JSON.stringify((await read(name)).record))

/** What the form begins with when it is new. */
export const begun = async (name: string): Promise<FormRecord> => (await read(name)).first ?? {}

/** The fields of a record by the codes under which a person finds them: some are saved under another name, or as text. */
function byField(record: FormRecord, fields: Record<string, Field>): FormRecord {
  const found = { ...record }
  for (const [code, { savedAs = code, table, parts }] of Object.entries(fields)) {
    // A region whose text isn't saved is known by the names of its places.
    const value = record[savedAs] ?? parts?.flatMap((part, at) => (at % 2 ? record[part] : [])).join('')
    if (!table || !value) found[code] = value
    else {
      const names = Object.entries(table.asText ?? {})
      const rows: FormRecord[] = typeof value === 'string' ? JSON.parse(value) : value.zoneData
      const renamed = (row: FormRecord) => (names.length ? Object.fromEntries(names.map(([name, field]) => [field, row[name]])) : row)
      found[code] = { zoneData: rows.map((row) => byField(renamed(row), table.fields as Record<string, Field>)) }
    }
  }
  return found
}

/** The forms of a container by their codes: of two editions the one that stands there; and whether one is only looked at. */
async function sonsOf(name: string): Promise<[code: string, name: string, looked: boolean][]> {
  const sons: Record<string, Son> = Object.assign({}, ...(await findForm(name))!.sections.map(({ forms }) => forms))
  const editions = await Promise.all(formNames.map(async (one) => [await findForm(one), one] as const))
  const names = new Map(editions)
  return Object.entries(sons).map(([code, { form, operation }]) => [code, names.get(form)!, operation === 3])
}

/** A sample as a person enters it. */
export async function entered(name: string): Promise<FormRecord> {
  const { sections } = (await findForm(name))!
  const record = byField(await sample(name), Object.assign({}, ...sections.map(({ fields }) => fields)))
  for (const [code, son, looked] of await sonsOf(name)) record.sonData[code] = looked ? {} : await entered(son)
  return record
}

export const queryOf = async (name: string) => (await read(name)).query ?? ''

/** What nobody fills in, in the forms of a container too. */
export async function givenIn(name: string): Promise<string[]> {
  const { given = [] } = await read(name)
  const sons = await sonsOf(name)
  return [...given, ...(await Promise.all(sons.map(([code, son, looked]) => (looked ? [code] : givenIn(son))))).flat()]
}

/** The same record of a company of another type. */
export const ofType = (type: string, record: FormRecord): FormRecord =>
  type ? JSON.parse(JSON.stringify(record, (code, value) => (code === 'QiYeLeiXing' ? type : value))) : record

/** The same record with so many rows in each sub-table: long forms are measured with it. */
export function withRows(record: FormRecord, count: number): FormRecord {
  const fill = (value: FormRecord): FormRecord => {
    if (!value || typeof value !== 'object' || Array.isArray(value)) return value
    if (!Array.isArray(value.zoneData)) return Object.fromEntries(Object.entries(value).map(([name, entry]) => [name, fill(entry)]))
    const zoneData = value.zoneData.length
      ? Array.from({ length: count }, (_, at) => ({ ...value.zoneData[0], SUB_TBL_PK: `row${at}`, SUB_TBL_NUM: String(at + 1) }))
      : []
    return { ...value, zoneData }
  }
  return fill(record)
}
