import { computed, inject, onUnmounted, reactive, shallowReactive, shallowRef, type InjectionKey } from 'vue'
import { LoginLapsed } from './http'

/** What the page table says of one page. */
export interface PageInfo {
  path: string
  title: string
  /** Text and icons of a page that stands in the tab bar. */
  tab?: { text: string; icon: string }
  /** Pages that lead on by their own buttons have no way back in the title bar. */
  back?: false
  /** The title bar lets the page's own colour through. */
  clear?: true
}

export type Query = Record<string, string>

interface Kept {
  id: string
  path: string
  query: Query
}

export interface BarButton {
  icon: string
  label: string
  tap: () => void
}

type Hook = () => unknown

export interface Page extends Kept {
  /** What the opener hands over in memory only: gone after a reload. */
  secret: unknown
  title: string
  buttons: BarButton[]
  /** Has been on top: only then it is built, so that a reload costs one page and not the whole stack. */
  opened: boolean
  /** Its component stands and can be told what happens. */
  stands: boolean
  loaded: boolean
  hooks: Record<'load' | 'show' | 'hide' | 'unload', Hook[]>
}

/** What one entry of the browser's history stands for: the whole stack, and since which relaunch it counts. */
interface Entry {
  run: number
  at: number
  stack: Kept[]
}

let table = new Map<string, PageInfo>()
let home = ''
let base = '/'

export const stack = shallowRef<Page[]>([])
export const top = (): Page | undefined => stack.value.at(-1)
export const topPage = computed(top)

/** The query the app was started with: what another app or a link handed over. */
export const launch: Query = {}

let entry: Entry = { run: 0, at: 0, stack: [] }

// ---- What lies over a page: pickers, row editors. Back closes them first.

interface Cover {
  page?: string
  close: () => void
}
const covers = shallowReactive<Cover[]>([])

/** Tells that something lies over a page, or over every page (`''`); the answer takes it from the list again. */
export function cover(close: () => void, page = top()?.id): () => void {
  const mine: Cover = { page, close }
  covers.push(mine)
  return () => {
    const at = covers.indexOf(mine)
    if (at >= 0) covers.splice(at, 1)
  }
}

const topCover = () => covers.findLast((one) => !one.page || one.page === top()?.id)

// ---- Pages as the screen holds them

const newId = () => Math.random().toString(36).slice(2, 10)
const infoOf = (path: string) => table.get(path)
const clean = (path: string) => path.replace(/^\/+/, '')

function open(kept: Kept, secret?: unknown): Page {
  return reactive({
    ...kept,
    secret,
    title: infoOf(kept.path)?.title ?? '',
    buttons: [],
    opened: false,
    stands: false,
    loaded: false,
    hooks: { load: [], show: [], hide: [], unload: [] },
  }) as Page
}

let shown: Page | undefined

/** Makes the list the stack: pages whose id lives stay as they are, the others are created. */
function show(list: Kept[], secret?: unknown) {
  const living = new Map(stack.value.map((page) => [page.id, page]))
  const next = list.map((kept) => living.get(kept.id) ?? open(kept, kept === list.at(-1) ? secret : undefined))
  const gone = stack.value.filter((page) => !next.includes(page))
  if (shown && shown !== next.at(-1)) hide()
  next.at(-1)!.opened = true
  stack.value = next
  for (const page of gone) run(page, 'unload')
  for (let at = covers.length - 1; at >= 0; at--) {
    if (covers[at].page && !next.some((page) => page.id === covers[at]?.page)) covers[at].close()
  }
  void wake()
}

function hide() {
  if (shown) run(shown, 'hide')
  shown = undefined
}

let report: (error: unknown) => void = () => {}

async function run(page: Page, when: keyof Page['hooks']) {
  for (const hook of [...page.hooks[when]]) {
    try {
      await hook()
    } catch (error) {
      report(error)
    }
  }
}

const loading = new WeakSet<Page>()

/** Loads the top page once, then tells it that it is shown. A load that ended in a lapsed login runs again at the next show. */
async function wake() {
  const page = top()
  if (!page?.stands || document.hidden || loading.has(page)) return
  if (!page.loaded) {
    loading.add(page)
    try {
      for (const hook of [...page.hooks.load]) await hook()
      page.loaded = true
    } catch (error) {
      if (!(error instanceof LoginLapsed)) page.loaded = true
      report(error)
    } finally {
      loading.delete(page)
    }
    if (!page.loaded) return
  }
  if (page !== top() || page === shown) return
  shown = page
  await run(page, 'show')
}

// ---- The browser's history

const address = (kept: Kept) => (kept.path === home ? base : base + kept.path)

function write(how: 'pushState' | 'replaceState', next: Entry) {
  entry = next
  history[how](next, '', address(next.stack.at(-1)!))
}

let travelling: (() => void) | undefined

/** A framed page adds steps of its own to the browser's history; where the browser can, only the app's own count. */
function go(by: number) {
  const own = globalThis.navigation
  const target = own?.currentEntry && own.entries()[own.currentEntry.index + by]
  if (!target) return history.go(by)
  for (const end of Object.values(own.traverseTo(target.key))) end.catch(() => {})
}

/** The browser answers later; the next step waits until it has arrived. */
function travel(by: number) {
  return new Promise<void>((resolve) => {
    const late = setTimeout(() => travelling?.(), 1500)
    travelling = () => {
      clearTimeout(late)
      travelling = undefined
      resolve()
    }
    go(by)
  })
}

function arrived(event: PopStateEvent) {
  const state = event.state as Entry | null
  if (!state?.stack) return
  const own = travelling
  const over = topCover()
  if (!own && over && state.at < entry.at) {
    over.close()
    history.go(entry.at - state.at)
    return
  }
  if (state.run === entry.run) {
    entry = state
  } else {
    // It was written before the last relaunch: only the tab at its bottom still counts.
    const bottom = infoOf(state.stack[0].path)?.tab ? state.stack[0] : { id: newId(), path: home, query: {} }
    write('replaceState', { run: entry.run, at: state.at, stack: [bottom] })
  }
  if (!own) show(entry.stack)
  own?.()
}

let queue: Promise<unknown> = Promise.resolve()

/** Steps run one after another; one that was asked for by a page that is no longer on top is dropped. */
function step(work: () => unknown): Promise<void> {
  const from = top()?.id
  const done = queue.then(async () => {
    if (top()?.id === from) await work()
  })
  queue = done.catch(() => {})
  return done
}

const kept = (path: string, query: Query = {}): Kept => {
  const known = clean(path)
  if (!infoOf(known)) throw new Error(`no such page: ${path}`)
  return { id: newId(), path: known, query: { ...query } }
}

export const push = (path: string, query?: Query, secret?: unknown) =>
  step(() => {
    write('pushState', { ...entry, at: entry.at + 1, stack: [...entry.stack, kept(path, query)] })
    show(entry.stack, secret)
  })

export const replace = (path: string, query?: Query, secret?: unknown) =>
  step(() => {
    write('replaceState', { ...entry, stack: [...entry.stack.slice(0, -1), kept(path, query)] })
    show(entry.stack, secret)
  })

async function restart(next: Kept, secret?: unknown) {
  if (entry.stack.length > 1) await travel(1 - entry.stack.length)
  write('replaceState', { run: entry.run + 1, at: entry.at, stack: [next] })
  show(entry.stack, secret)
}

export const back = (count = 1) =>
  step(async () => {
    const left = entry.stack.length - count
    if (left < 1) return restart(kept(home))
    await travel(-count)
    show(entry.stack)
  })

/** Closes every page and opens this one alone. */
export const relaunch = (path: string, query?: Query, secret?: unknown) => step(() => restart(kept(path, query), secret))

/** Tab pages live as long as the app is open: the one that stands at the bottom of the stack is kept. */
export const switchTab = (path: string) =>
  step(() => {
    const bottom = entry.stack[0]
    return restart(bottom.path === clean(path) ? bottom : kept(path))
  })

/** After a logout no earlier page may be reached by back or forward. */
export const forget = () => write('replaceState', { ...entry, run: entry.run + 1 })

// ---- For pages

const key: InjectionKey<Page> = Symbol('page')
export const pageKey = key

export function usePage(): Page {
  const page = inject(key)
  if (!page) throw new Error('not inside a page')
  return page
}

const hook = (when: keyof Page['hooks']) => (work: Hook) => {
  const hooks = usePage().hooks[when]
  hooks.push(work)
  if (when !== 'unload') onUnmounted(() => hooks.splice(hooks.indexOf(work), 1))
}

const onLoadHook = hook('load')
/** May be asynchronous: the page is shown once it has loaded. */
export const onLoad = (work: (query: Query, secret: unknown) => unknown) => {
  const page = usePage()
  onLoadHook(() => work(page.query, page.secret))
}
export const onShow = hook('show')
export const onHide = hook('hide')
export const onUnload = hook('unload')

/** The frame tells when a page's component stands. */
export const mounted = (page: Page) => {
  page.stands = true
  void wake()
}

export const pageInfo = infoOf

export interface PagesOptions {
  table: PageInfo[]
  home: string
  base: string
  /** A hook that failed: a lapsed login has been announced already, anything else is said. */
  failed: (error: unknown) => void
}

export function startPages(options: PagesOptions) {
  table = new Map(options.table.map((info) => [info.path, info]))
  ;({ home, base, failed: report } = options)
  addEventListener('popstate', arrived)
  document.addEventListener('visibilitychange', () => (document.hidden ? hide() : void wake()))

  const query = Object.fromEntries(new URLSearchParams(location.search))
  Object.assign(launch, query)
  const old = history.state as Entry | null
  if (old?.stack?.every((one) => infoOf(one.path)) && !location.search) {
    entry = old
  } else {
    const path = clean(location.pathname.slice(base.length - 1))
    const first = infoOf(path) ? kept(path, query) : kept(home)
    const alone = first.path === home || Boolean(infoOf(first.path)?.tab)
    write('replaceState', { run: Date.now(), at: 0, stack: [alone ? first : kept(home)] })
    if (!alone) write('pushState', { ...entry, at: 1, stack: [...entry.stack, first] })
  }
  show(entry.stack)
}
