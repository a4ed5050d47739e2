/**
 * Writes the entries of the browser's history and moves between them. Changes in this file have to be tried on an iPhone, because
 * Safari handles the history in its own way and the browser tests run only in Chromium.
 */

/** One page in an entry's stack. */
export interface PageEntry {
  id: string
  path: string
  query: Record<string, string>
}

/** The state of one entry in the browser's history. `run` changes with each relaunch, and `at` is the entry's position. */
export interface Entry {
  run: number
  at: number
  stack: PageEntry[]
}

/** The app's current entry. People see the last page of its stack. */
export let entry: Entry = { run: 0, at: 0, stack: [] }

/** The browser's current entry. It can differ from `entry`, because the browser moves before it tells the app. */
export const browserEntry = () => (history.state as Entry | null) ?? entry

/** Makes the browser's current entry the app's current entry, too. */
export function takeBrowserEntry() {
  entry = browserEntry()
}

let addressOf: (page: PageEntry) => string

export function write(how: 'pushState' | 'replaceState', next: Entry) {
  entry = next
  history[how](next, '', addressOf(next.stack.at(-1)!))
}

/** A page in a frame adds entries to the browser's history. They are skipped if the browser has the Navigation API. */
function moveInHistory(by: number) {
  const own = globalThis.navigation
  const target = own?.currentEntry && own.entries()[own.currentEntry.index + by]
  if (!target) return history.go(by)
  for (const end of Object.values(own.traverseTo(target.key))) end.catch(() => {})
}

let onArrival: (() => void) | undefined

/**
 * Goes to another entry of the app in the browser's history. This can need several tries, because people can press back while the
 * browser moves.
 */
export async function travel(to: number) {
  for (let tries = 0; browserEntry().at !== to && tries < 5; tries++) {
    await new Promise<void>((resolve) => {
      const late = setTimeout(resolve, 1500)
      onArrival = () => {
        clearTimeout(late)
        resolve()
      }
      moveInHistory(to - browserEntry().at)
    })
  }
  onArrival = undefined
}

let onPersonMoved: () => void

let isCorrecting = false

/**
 * Called after each move in the browser's history. The correction for Safari comes first, because everything else relies on
 * `history.state`. If `travel` has moved, it goes on. Any other move is the person's.
 */
function onPopState({ state }: PopStateEvent) {
  // After a page in a frame has gone back, Safari before 26.2 can mix up two entries. `history.state` still belongs to the entry
  // that was left, and `replaceState` would change that entry. Adding it again and going back once more corrects both.
  isCorrecting = !isCorrecting && state && state.at !== browserEntry().at
  if (isCorrecting) {
    write('pushState', { ...entry, at: state.at + 1 })
    return history.back()
  }
  if (onArrival) return onArrival()
  onPersonMoved()
}

/** `address` gives a page's address. `personMoved` is called when the person has gone back or forward. */
export function startHistory(address: (page: PageEntry) => string, personMoved: () => void) {
  addressOf = address
  onPersonMoved = personMoved
  addEventListener('popstate', onPopState)
}
