import { shallowReactive } from 'vue'
import { LoginLapsed, wordsOf } from '@/platform/http'

export interface Paged<Row> {
  rows: Row[]
  /** What the foot of the list says; "failed" offers to try the same page again. */
  status: 'loadmore' | 'loading' | 'nomore' | 'failed'
  /** Why it failed. */
  words: string
  /** Begins anew, for another question. */
  restart: () => Promise<void>
  /** Appends the next page. One page at a time is asked for, and none after the last. */
  more: () => Promise<void>
}

/** A long list, read page by page as the person goes down. What an earlier question still answers is dropped. */
export function usePaged<Row>(fetch: (start: number, limit: number) => Promise<Row[]>, limit = 10): Paged<Row> {
  let question = 0
  const list = shallowReactive<Paged<Row>>({
    rows: [],
    status: 'loadmore',
    words: '',
    async restart() {
      question++
      Object.assign(list, { rows: [], status: 'loadmore' })
      await next()
    },
    async more() {
      if (list.status === 'loading' || list.status === 'nomore') return
      await next().catch(() => {})
    },
  })

  async function next() {
    const mine = question
    list.status = 'loading'
    try {
      const rows = await fetch(list.rows.length, limit)
      if (mine !== question) return
      list.rows = [...list.rows, ...rows]
      list.status = rows.length < limit ? 'nomore' : 'loadmore'
    } catch (error) {
      if (mine === question) Object.assign(list, { status: 'failed', words: wordsOf(error) || '加载失败，请稍后重试' })
      // The page's own load runs again after the next login.
      if (error instanceof LoginLapsed) throw error
    }
  }
  return list
}
