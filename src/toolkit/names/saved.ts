import { nameOfRow, readProgress } from '@/toolkit/application/progress'
import { readName, type NameRecord } from './record'

type Texts = Record<string, unknown>

const hasAllOf = (stored: Texts, sent: Texts) =>
  Object.entries(sent).every(([key, value]) => !value || String(stored[key]) === String(value))

/** Finds a saved name on the server if the answer to its first save got lost. Saving the name again would store it twice. */
export async function findSaved(sent: { info: Texts; extendInfo: Texts }): Promise<NameRecord | undefined> {
  for (const row of (await readProgress()).filter(({ ENT_NAME }) => ENT_NAME === sent.info.enterpriseName)) {
    const id = nameOfRow(row)
    const stored = id ? await readName(id) : undefined
    if (stored && hasAllOf(stored.info, sent.info) && hasAllOf(stored.extendInfo, sent.extendInfo)) return stored
  }
}
