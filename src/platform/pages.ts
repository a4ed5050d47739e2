import { computed, inject, onUnmounted, reactive, shallowReactive, shallowRef, type InjectionKey } from 'vue'
import { browserEntry, entry, startHistory, takeBrowserEntry, travel, write, type Entry, type PageEntry } from './history'
import { Interrupted } from './http'

/** One page in the page table. */
export interface PageInfo {
  path: string
  title: string
  /** The page's text and icon in the tab bar. Missing if the page isn't in the tab bar. */
  tab?: { text: string; icon: string }
  /** False if the title bar has no back button, because people leave the page with the page's own buttons. */
  back?: false
  noTitleBar?: true
}

export type Query = Record<string, string>

interface BarButton {
  icon: string
  label: string
  tap: () => void
}

type Hook = () => unknown

export interface Page extends PageEntry {
  /** A value from the code that opened the page. It is only in memory, so it is gone after a reload. */
  secret: unknown
  title: string
  buttons: BarButton[]
  /** True if the page has ever been on top. Pages are built only then, so a reload builds one page and not the whole stack. */
  opened: boolean
  /** The page's hooks run only after its component is mounted. */
  isMounted: boolean
  loaded: boolean
  hooks: Record<'load' | 'show' | 'hide', Hook[]>
}

let table = new Map<string, PageInfo>()
let home = ''
let base = '/'

export const stack = shallowRef<Page[]>([])
export const top = (): Page | undefined => stack.value.at(-1)
export const topPage = computed(top)

/** The query with which a link or another app has started this app. */
export const launch: Query = {}

// ---- Covers, such as pickers and row editors, lie over a page. Back closes them first.

interface Cover {
  page?: string
  close: () => void
}
export const covers = shallowReactive<Cover[]>([])

/** Adds a cover over one page, or over every page if `page` is empty. The returned function removes the cover. */
export function cover(close: () => void, page = top()?.id): () => void {
  const mine: Cover = { page, close }
  covers.push(mine)
  // At the first entry of the history, back would leave the app instead of closing the cover. So a second entry is added.
  queue = queue.then(() => {
    if (entry.stack.length && !entry.at && covers.includes(mine)) write('pushState', { ...entry, at: 1 })
  })
  return () => {
    const at = covers.indexOf(mine)
    if (at >= 0) covers.splice(at, 1)
  }
}

const topCover = () => covers.findLast((one) => !one.page || one.page === top()?.id)

/** Closes the cover on top, as back does. Gives false if there is none. */
export function closeCover(): boolean {
  const over = topCover()
  over?.close()
  return Boolean(over)
}

// ---- The open pages

const newId = () => Math.random().toString(36).slice(2, 10)
const infoOf = (path: string) => table.get(path)
const clean = (path: string) => path.replace(/^\/+/, '')

function open(kept: PageEntry, secret?: unknown): Page {
  return reactive({
    ...kept,
    secret,
    title: infoOf(kept.path)?.title ?? '',
    buttons: [],
    opened: false,
    isMounted: false,
    loaded: false,
    hooks: { load: [], show: [], hide: [] },
  }) as Page
}

let shown: Page | undefined

/** Shows this list as the stack. Pages that are open already stay as they are, and the others are created. */
function show(list: PageEntry[], secret?: unknown) {
  const living = new Map(stack.value.map((page) => [page.id, page]))
  const next = list.map((kept) => living.get(kept.id) ?? open(kept, kept === list.at(-1) ? secret : undefined))
  if (shown && shown !== next.at(-1)) hide()
  next.at(-1)!.opened = true
  stack.value = next
  for (let at = covers.length - 1; at >= 0; at--) {
    if (covers[at].page && !next.some((page) => page.id === covers[at]?.page)) covers[at].close()
  }
  void loadAndShow()
}

function hide() {
  if (shown) runHooks(shown, 'hide')
  shown = undefined
}

let onHookFailed: (error: unknown) => void = () => {}

async function runHooks(page: Page, when: keyof Page['hooks']) {
  for (const hook of [...page.hooks[when]]) {
    try {
      await hook()
    } catch (error) {
      onHookFailed(error)
    }
  }
}

const loading = new WeakSet<Page>()

/**
 * Loads the top page only once, then runs its `show` hooks. If the load is interrupted, for example because the login has expired,
 * the page is loaded again when it is next shown.
 */
async function loadAndShow() {
  const page = top()
  if (!page?.isMounted || document.hidden || loading.has(page)) return
  if (!page.loaded) {
    loading.add(page)
    try {
      for (const hook of [...page.hooks.load]) await hook()
      page.loaded = true
    } catch (error) {
      if (!(error instanceof Interrupted)) page.loaded = true
      onHookFailed(error)
    } finally {
      loading.delete(page)
    }
    if (!page.loaded) return
  }
  if (page !== top() || page === shown) return
  shown = page
  await runHooks(page, 'show')
}

/**
 * Ends the load of a page that people have left, before it asks something or opens another page. If they come back to the page, it
 * is loaded again.
 */
export function endIfLeft(page?: Page) {
  if (page !== top()) throw new Interrupted()
}

// ---- Opening pages, and going back

const address = (kept: PageEntry) => (kept.path === home ? base : base + kept.path)

/** Starts a new stack at the current entry. A page that isn't in the tab bar gets the home page beneath it. */
function startStack(run: number, at: number, page: PageEntry) {
  const bottom = infoOf(page.path)?.tab ? page : newPageEntry(home)
  write('replaceState', { run, at, stack: [bottom] })
  if (bottom !== page) write('pushState', { run, at: at + 1, stack: [bottom, page] })
}

/**
 * Shows the pages of the browser's current entry. An entry from before the last relaunch is out of date, so only the lowest page
 * of its stack is shown. This page is always in the tab bar.
 */
function showBrowserEntry() {
  const { run, at, stack } = browserEntry()
  if (run === entry.run) takeBrowserEntry()
  else write('replaceState', { run: entry.run, at, stack: stack.slice(0, 1) })
  show(entry.stack)
}

let queue: Promise<unknown> = Promise.resolve()

/** Called when the person has gone back or forward. */
function onPersonMoved() {
  const { at } = browserEntry()
  const over = at < entry.at && topCover()
  if (over) {
    queue = queue.then(() => travel(entry.at))
    over.close()
  } else if (at < entry.at && entry.stack.length === 1) {
    // No other page lies below this one, so back must leave the app. Going back is repeated until the app is left.
    write('replaceState', { ...entry, at })
    history.back()
  } else showBrowserEntry()
}

/** Steps run one after another. A step is dropped if the page that asked for it is no longer on top. */
function step(work: () => unknown): Promise<void> {
  const from = top()?.id
  const done = queue.then(async () => {
    if (top()?.id === from) await work()
  })
  queue = done.catch(() => {})
  return done
}

const newPageEntry = (path: string, query: Query = {}): PageEntry => {
  const known = clean(path)
  if (!infoOf(known)) throw new Error(`no such page: ${path}`)
  return { id: newId(), path: known, query: { ...query } }
}

export const push = (path: string, query?: Query, secret?: unknown) =>
  step(() => {
    write('pushState', { ...entry, at: entry.at + 1, stack: [...entry.stack, newPageEntry(path, query)] })
    show(entry.stack, secret)
  })

export const replace = (path: string, query?: Query, secret?: unknown) =>
  step(() => {
    write('replaceState', { ...entry, stack: [...entry.stack.slice(0, -1), newPageEntry(path, query)] })
    show(entry.stack, secret)
  })

async function restart(next: PageEntry, secret?: unknown) {
  const bottom = entry.at + 1 - entry.stack.length
  await travel(bottom)
  startStack(entry.run + 1, bottom, next)
  show(entry.stack, secret)
}

export const back = (count = 1) =>
  step(async () => {
    if (count >= entry.stack.length) return restart(newPageEntry(home))
    await travel(entry.at - count)
    showBrowserEntry()
  })

/** Closes every page and opens this one. */
export const relaunch = (path: string, query?: Query, secret?: unknown) => step(() => restart(newPageEntry(path, query), secret))

/** Goes to a page of the tab bar. If that page is already at the bottom of the stack, it stays as it was left. */
export const switchTab = (path: string) =>
  step(() => {
    const bottom = entry.stack[0]
    return restart(bottom.path === clean(path) ? bottom : newPageEntry(path))
  })

/**
 * Closes every page and loads the app anew, at the home page. So work that is still running ends. Until then it can't open any page,
 * because the steps that it asks for wait forever.
 */
export function startAnew() {
  const closing = queue.then(() => restart(newPageEntry(home)))
  queue = new Promise(() => {})
  return closing.finally(() => location.reload())
}

/** After a logout, back and forward must not lead to an earlier page. */
export const dropEarlierPages = () => write('replaceState', { ...entry, run: entry.run + 1 })

// ---- For pages

export const pageKey: InjectionKey<Page> = Symbol('page')

export function usePage(): Page {
  const page = inject(pageKey)
  if (!page) throw new Error('not inside a page')
  return page
}

const hook = (when: keyof Page['hooks']) => (work: Hook) => {
  const hooks = usePage().hooks[when]
  hooks.push(work)
  onUnmounted(() => hooks.splice(hooks.indexOf(work), 1))
}

const onLoadHook = hook('load')
/** Runs `work` when the page is loaded. The `onShow` hooks wait until `work` has ended, even if it is asynchronous. */
export const onLoad = (work: (query: Query, secret: unknown) => unknown) => {
  const page = usePage()
  onLoadHook(() => work(page.query, page.secret))
}
export const onShow = hook('show')
export const onHide = hook('hide')

/** Runs whenever the person comes back to the page, but not when the page is first shown. */
export const onReturn = (work: Hook) => {
  let wasShown = false
  onShow(() => {
    if (wasShown) return work()
    wasShown = true
  })
}

/** The page's frame calls this when the component is mounted. */
export const pageMounted = (page: Page) => {
  page.isMounted = true
  void loadAndShow()
}

export const pageInfo = infoOf

interface PagesOptions {
  table: PageInfo[]
  home: string
  base: string
  /** Called with the error of a hook. The person already knows about an expired login, but not about any other error. */
  failed: (error: unknown) => void
}

export function startPages(options: PagesOptions) {
  table = new Map(options.table.map((info) => [info.path, info]))
  ;({ home, base, failed: onHookFailed } = options)
  startHistory(address, onPersonMoved)
  document.addEventListener('visibilitychange', () => (document.hidden ? hide() : void loadAndShow()))

  const query = Object.fromEntries(new URLSearchParams(location.search))
  Object.assign(launch, query)
  const old = history.state as Entry | null
  if (old?.stack?.every((one) => infoOf(one.path)) && !location.search) {
    takeBrowserEntry()
  } else {
    const path = clean(location.pathname.slice(base.length - 1))
    startStack(Date.now(), 0, infoOf(path) ? newPageEntry(path, query) : newPageEntry(home))
  }
  show(entry.stack)
}
