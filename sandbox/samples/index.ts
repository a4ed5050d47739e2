import type { FormRecord } from '@/toolkit/records'

/** One saved record a form: it feeds the drafts of the forms page, the robot and the tests. */
const files = import.meta.glob<{ records: Record<string, FormRecord> }>('./*.ts')

/** The sample record of "family/code". */
export async function sample(name: string): Promise<FormRecord> {
  const [family, code] = name.split('/')
  const records = (await files[`./${family}.ts`]?.())?.records
  return structuredClone(records?.[code] ?? {})
}

/** The same record with so many rows in each sub-table: long forms are measured with it. */
export function withRows(record: FormRecord, count: number): FormRecord {
  const fill = (value: FormRecord): FormRecord => {
    if (!value || typeof value !== 'object') return value
    if (!Array.isArray(value.zoneData)) return Object.fromEntries(Object.entries(value).map(([name, entry]) => [name, fill(entry)]))
    const zoneData = value.zoneData.length
      ? Array.from({ length: count }, (_, at) => ({ ...value.zoneData[0], SUB_TBL_PK: `row${at}`, SUB_TBL_NUM: String(at + 1) }))
      : []
    return { ...value, zoneData }
  }
  return fill(record)
}
