import { nameOfRow, readProgress } from '@/toolkit/application/progress'
import { readName, type NameRecord } from './record'

type Texts = Record<string, unknown>

const hasAllOf = (stored: Texts, sent: Texts) =>
  Object.entries(sent).every(([key, value]) => !value || String(stored[key]) === String(value))

/** If the answer to the first save of a name got lost, this finds the saved name. Saving it again would store it twice. */
export async function findSaved(sent: { info: Texts; extendInfo: Texts }): Promise<NameRecord | undefined> {
  for (const row of (await readProgress()).filter(({ ENT_NAME }) => ENT_NAME === sent.info.enterpriseName)) {
    const id = nameOfRow(row)
    const stored = id ? await readName(id) : undefined
    if (stored && hasAllOf(stored.info, sent.info) && hasAllOf(stored.extendInfo, sent.extendInfo)) return stored
  }
}
