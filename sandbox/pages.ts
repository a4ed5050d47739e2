import { homePath, pageTable } from '@/app/page-table'
import { explain } from '@/platform/ask'
import { startPages } from '@/platform/pages'

/** Provides a browser history in memory, so that tests without a browser can see which page the app opens. */
export function startPagesInMemory() {
  const entries: unknown[] = [null]
  let at = 0
  let arrive: (event: { state: unknown }) => void = () => {}
  const history = {
    get state() {
      return entries[at]
    },
    pushState: (state: unknown) => void entries.splice(++at, Infinity, state),
    replaceState: (state: unknown) => void (entries[at] = state),
    go(by: number) {
      at += by
      setTimeout(() => arrive({ state: entries[at] }))
    },
  }
  Object.assign(globalThis, {
    history,
    location: { pathname: '/', search: '', origin: '' },
    document: { hidden: false, addEventListener: () => {} },
    addEventListener: (_: string, listen: typeof arrive) => (arrive = listen),
  })
  startPages({ table: pageTable, home: homePath, base: '/', failed: explain })
}
