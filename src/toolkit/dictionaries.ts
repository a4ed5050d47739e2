import type { DictItem } from '@/app/operations/dictionaries'
import { call } from '@/app/request'
import { Refused } from '@/platform/http'
import { storage } from '@/platform/storage'

/** A list kept on the phone for a day. */
interface CachedList<Row> {
  data: Row[]
  /** The time at which the list was stored, in whole seconds. */
  time: number
}
const day = 86_400
const seconds = () => Math.floor(Date.now() / 1000)

/**
 * Returns a list from the phone, or fetches and keeps it. A list older than a day is never used, and an empty list is never kept.
 */
export async function cached<Row>(key: string, fetch: () => Promise<Row[]>): Promise<Row[]> {
  const kept = storage.get<CachedList<Row>>(key)
  if (kept?.data && seconds() - kept.time <= day) return kept.data
  const data = await fetch()
  if (data.length) storage.set(key, { data, time: seconds() } satisfies CachedList<Row>)
  return data
}

interface Selectors {
  parentCode?: string
  /** Every level as one list. */
  all?: boolean
  note?: string
}

/**
 * A dictionary's items. The phone keeps them only if they were requested by the code alone. Otherwise they are fetched each time.
 */
export function dictionary(dictCode: string, { parentCode = '', all = false, note }: Selectors = {}): Promise<DictItem[]> {
  const fetch = async () => {
    const code = all ? 'sc.getAllDictItemByDictCode' : 'sc.getDictItemByDictCode'
    const answer = await call(code, { dictCode, parentCode, ...(note ? { note } : {}) })
    if (!answer.done) throw new Refused(answer.words)
    return answer.value
  }
  return parentCode || all || note || !dictCode ? fetch() : cached(dictCode, fetch)
}
