import { shallowReactive } from 'vue'
import { Interrupted, wordsOf } from '@/platform/http'
import { endIfLeft, top } from '@/platform/pages'

export interface Loading<T> {
  state: 'loading' | 'ready' | 'failed'
  value?: T
  /** The reason for the last failure. */
  words: string
  /** Loads the value, or loads it again. The old value stays until the new value has arrived. */
  load: () => Promise<void>
  /**
   * Reads the value again, for example when people come back to the page. If that fails, the page keeps the old value, and the error
   * is thrown. `read` is used in place of the function that fetched the first value.
   */
  refresh(read?: () => Promise<T>): Promise<void>
}

/**
 * Fetches a value for a page to show. After a failure the page offers to load again. Only an `Interrupted` is also
 * thrown, so that the page's own load fails too and runs again when the page is next shown.
 *
 * If `fetch` gives `undefined`, `ifNothing` runs. It usually opens another page, so it is left out if people have left this one.
 */
export function useLoading<T>(fetch: () => Promise<T>, ifNothing?: () => unknown): Loading<T> {
  let newest = 0
  const loading = shallowReactive<Loading<T>>({
    state: 'loading',
    words: '',
    async load() {
      const mine = ++newest
      const page = top()
      if (loading.state === 'failed') loading.state = 'loading'
      try {
        const value = await fetch()
        if (value === undefined && ifNothing) {
          endIfLeft(page)
          await ifNothing()
        }
        if (mine === newest) Object.assign(loading, { state: 'ready', value })
      } catch (error) {
        if (mine === newest) Object.assign(loading, { state: 'failed', words: wordsOf(error) || '加载失败，请稍后重试' })
        if (error instanceof Interrupted) throw error
      }
    },
    async refresh(read = fetch) {
      Object.assign(loading, { state: 'ready', value: await read() })
    },
  })
  return loading
}
