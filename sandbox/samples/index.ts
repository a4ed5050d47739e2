import { findForm, formNames } from '@/forms'
import type { Field, Son } from '@/toolkit/definition'
import type { FormRecord } from '@/toolkit/records'

/** The sample record of a form. The drafts on the forms page, the robot and the tests use it. */
interface Sample {
  record: FormRecord
  /** The fields that nobody fills in, because their values come from elsewhere. */
  given?: string[]
  /** The values that a new form begins with, if there are any. */
  first?: FormRecord
  /** The query that the forms page needs to open the form, such as "kind=GS". */
  query?: string
}
const files = import.meta.glob<Sample>('./*/*.ts')

const read = async (name: string): Promise<Sample> => (await files[`./${name}.ts`]?.()) ?? { record: {} }

/** A copy of a form's sample record. An example of `name` is "company/TQ_SCZT_NZGSSL_WW". */
export const sample = async (name: string): Promise<FormRecord> => JSON.parse(JSON.stringify((await read(name)).record))

/** The values that a new form begins with. */
export const begun = async (name: string): Promise<FormRecord> => (await read(name)).first ?? {}

/** The values of a record by field code. In the record, some values have other names, and some tables are texts. */
function byField(record: FormRecord, fields: Record<string, Field>): FormRecord {
  const found = { ...record }
  for (const [code, { savedAs = code, table, parts }] of Object.entries(fields)) {
    // If the text of a region isn't saved, it is put together from the names of its places.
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

/** The forms in a container. Two forms can have the same code, but not the same name, because a name includes the folder. */
async function sonsOf(name: string): Promise<[code: string, name: string, isReadOnly: boolean][]> {
  const sons: Record<string, Son> = Object.assign({}, ...(await findForm(name))!.sections.map(({ forms }) => forms))
  const editions = await Promise.all(formNames.map(async (one) => [await findForm(one), one] as const))
  const names = new Map(editions)
  return Object.entries(sons).map(([code, { form, operation }]) => [code, names.get(form)!, operation === 3])
}

/** The values that a person would enter to get the sample record. */
export async function entered(name: string): Promise<FormRecord> {
  const { sections } = (await findForm(name))!
  const record = byField(await sample(name), Object.assign({}, ...sections.map(({ fields }) => fields)))
  for (const [code, son, isReadOnly] of await sonsOf(name)) record.sonData[code] = isReadOnly ? {} : await entered(son)
  return record
}

export const queryOf = async (name: string) => (await read(name)).query ?? ''

/** The fields that nobody fills in, including those of the forms in a container. */
export async function givenIn(name: string): Promise<string[]> {
  const { given = [] } = await read(name)
  const sons = await sonsOf(name)
  return [...given, ...(await Promise.all(sons.map(([code, son, isReadOnly]) => (isReadOnly ? [code] : givenIn(son))))).flat()]
}

/** A copy of the record with another company type. If `type` is empty, the record itself is returned. */
export const ofType = (type: string, record: FormRecord): FormRecord =>
  type ? JSON.parse(JSON.stringify(record, (code, value) => (code === 'QiYeLeiXing' ? type : value))) : record

/** A copy of the record with `count` rows in each sub-table, to measure long forms. */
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
