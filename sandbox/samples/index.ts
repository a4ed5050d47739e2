import type { FormRecord } from '../../src/toolkit/records'

/** One saved record a form: it feeds the drafts of the forms page, the robot and the tests. */
const files = import.meta.glob<{ records: Record<string, FormRecord> }>('./*.ts')

/** The sample record of "family/code". */
export async function sample(name: string): Promise<FormRecord> {
  const [family, code] = name.split('/')
  const records = (await files[`./${family}.ts`]?.())?.records
  return structuredClone(records?.[code] ?? {})
}
