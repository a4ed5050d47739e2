import { nameOfRow, readProgress } from '@/toolkit/application/progress'
import { readName, type NameRecord } from './record'

type Texts = Record<string, unknown>

const holds = (stored: Texts, sent: Texts) => Object.entries(sent).every(([key, value]) => !value || String(stored[key]) === String(value))

/** The stored name after a first save whose answer got lost: saved once more, it would stand there twice. */
export async function findSaved(sent: { info: Texts; extendInfo: Texts }): Promise<NameRecord | undefined> {
  for (const row of (await readProgress()).filter(({ ENT_NAME }) => ENT_NAME === sent.info.enterpriseName)) {
    const id = nameOfRow(row)
    const stored = id ? await readName(id) : undefined
    if (stored && holds(stored.info, sent.info) && holds(stored.extendInfo, sent.extendInfo)) return stored
  }
}
