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

/** Returns the list from the phone, or fetches a new list. A list older than a day is never used. An empty list is never kept. */
export async function cached<Row>(key: string, fetch: () => Promise<Row[]>): Promise<Row[]> {
  const kept = storage.get<CachedList<Row>>(key)
  if (kept?.data && seconds() - kept.time <= day) return kept.data
  const data = await fetch()
  if (data.length) storage.set(key, { data, time: seconds() } satisfies CachedList<Row>)
  return data
}

interface Selectors {
  parentCode?: string
  /** If true, the items of all levels are returned in one list. */
  all?: boolean
  note?: string
}

/** The items of a dictionary. If only its code is given, the phone keeps the items. Otherwise they are fetched each time. */
export function dictionary(dictCode: string, { parentCode = '', all = false, note }: Selectors = {}): Promise<DictItem[]> {
  const fetch = async () => {
    const code = all ? 'sc.getAllDictItemByDictCode' : 'sc.getDictItemByDictCode'
    const answer = await call(code, { dictCode, parentCode, ...(note ? { note } : {}) })
    if (!answer.done) throw new Refused(answer.words)
    return answer.value
  }
  return parentCode || all || note || !dictCode ? fetch() : cached(dictCode, fetch)
}
