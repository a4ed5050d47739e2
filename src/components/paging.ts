import { shallowReactive } from 'vue'
import { Interrupted, wordsOf } from '@/platform/http'

export interface Paged<Row> {
  rows: Row[]
  /** Decides what is shown at the end of the list. After "failed", people can load the same page again. */
  status: 'loadmore' | 'loading' | 'nomore' | 'failed'
  /** The reason for the last failure. */
  words: string
  /** Begins again with an empty list, for example after the filters have changed. */
  restart: () => Promise<void>
  /** Appends the next page. Does nothing while a page is loading, or after the last page. */
  more: () => Promise<void>
}

/** A long list, loaded page by page as the person scrolls down. After a restart, late answers to earlier requests are ignored. */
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
      // The page's own load must fail too. Otherwise it wouldn't run again, for example after the next login.
      if (error instanceof Interrupted) throw error
    }
  }
  return list
}
