import { nextTick, watch } from 'vue'
import { covers, topPage } from './pages'

/**
 * A screen reader reads out the element that has the focus. So a new dialog or page takes the focus. Afterwards, the control that
 * opened it gets the focus back.
 */

/** Turns "tab, menu" into "[role=tab], [role=menu]". */
export const roleSelector = (roles: string) => roles.replace(/\w+/g, '[role=$&]')
export const controls = roleSelector('button, radio, checkbox, switch, tab, menuitemradio')
export const textFields = 'input, textarea, select'

/** False for hidden elements, and for elements that were removed from the document. */
const isShown = (element: Element) => element.getClientRects().length > 0
export const findShown = (root: ParentNode, selector: string) => [...root.querySelectorAll<HTMLElement>(selector)].filter(isShown)

const pageOnTop = () => findShown(document, '.page')[0]
/** The part of the page on top that scrolls. On some pages, such as the chat, this is an inner part. */
export const scrollArea = () => findShown(document, '.page > .scroll, .inner-scroll').at(-1)

// ---- Where the person is

/** The control that was focused or tapped last. Taps count too, because an iPhone doesn't focus a tapped button. */
let lastUsed: HTMLElement | undefined
/** The control that was used last on each open page. */
const lastUsedOnPage = new WeakMap<Element, HTMLElement>()

function rememberUse(element: HTMLElement) {
  lastUsed = element
  const page = element.closest('.page')
  if (page && page !== element) lastUsedOnPage.set(page, element)
}

/** The name that a screen reader reads out. If a page has no heading, this is the document's title. */
const nameOf = (element: HTMLElement) => {
  if (!element.matches('.page')) return element.innerText
  return element.querySelector<HTMLElement>('h1, h2, h3')?.innerText ?? document.title
}

/** If an element can't have the focus by itself, it gets these attributes while it is focused. */
const focusAttributes = {
  tabindex: () => '-1',
  role: () => 'group',
  'aria-label': nameOf,
}

/** The element that the app has focused, and the time. It is `undefined` as soon as the person has moved the focus. */
let focusedByApp: { element: HTMLElement; time: number } | undefined

/**
 * Whether a key is pressed within 0.4 seconds after the app has focused the element. Nobody can have read what it is by then. Each
 * such press starts the 0.4 seconds again.
 */
export function isPressedTooSoon(element: HTMLElement) {
  if (focusedByApp?.element !== element || performance.now() - focusedByApp.time > 400) return false
  focusedByApp.time = performance.now()
  return true
}

/** Focuses an element without scrolling. If the element already has the focus, the screen reader reads it out again. */
function focus(element: HTMLElement) {
  focusedByApp = { element, time: performance.now() }
  if (element === document.activeElement) element.blur()
  // An inner part that scrolls can have the focus, but it has no name.
  if (!element.matches(`[tabindex]:not(.inner-scroll), a[href], button, iframe, ${textFields}`)) {
    const missing = Object.entries(focusAttributes).filter(([name]) => !element.hasAttribute(name))
    for (const [name, valueFor] of missing) element.setAttribute(name, valueFor(element))
    element.addEventListener('blur', () => missing.forEach(([name]) => element.removeAttribute(name)), { once: true })
  }
  element.focus({ preventScroll: true })
}

/**
 * Focuses the control that was used last on the page. If there is none, the page itself is focused. Text fields are left out,
 * because they would open the phone's keyboard.
 */
function focusPage() {
  const page = pageOnTop()
  const control = page && lastUsedOnPage.get(page)
  if (control && isShown(control) && !control.matches(textFields)) focus(control)
  else if (page) focus(page)
}

/** Focuses the element. If the element is gone or covered by another page, the page on top gets the focus. */
const focusOrPage = (element?: HTMLElement) => (element && isShown(element) ? focus(element) : focusPage())

const nothingFocused = () => !document.activeElement || document.activeElement === document.body

const focusedField = () => (document.activeElement?.matches(textFields) ? (document.activeElement as HTMLElement) : undefined)

/**
 * Called when a dialog opens. Gives the element that gets the focus after the dialog is closed. A text field is chosen only if it
 * has the focus.
 */
const elementToReturnTo = () => focusedField() ?? (lastUsed?.matches(textFields) ? undefined : lastUsed)

// ---- Dialogs

/** The open dialogs from the lowest to the top one, each with the element that gets the focus when the dialog is closed. */
const openDialogs: { dialog: HTMLElement; returnTo?: HTMLElement }[] = []

export const topDialog = () => openDialogs.at(-1)?.dialog

const zIndexOf = (element: HTMLElement) => Number(getComputedStyle(element).zIndex) || 0
const shownDialogs = () =>
  findShown(document, '[role=dialog]')
    .filter(({ className }) => !className.includes('-leave-'))
    .sort((one, other) => zIndexOf(one) - zIndexOf(other))

/** Called when a dialog was perhaps opened or closed. The order of the dialogs is known only after the next tick. */
async function followDialogs() {
  await nextTick()
  const shown = shownDialogs()
  while (openDialogs.length && !shown.includes(openDialogs.at(-1)!.dialog)) {
    const { dialog, returnTo } = openDialogs.pop()!
    const focused = document.activeElement
    // A click beside a row's editor closes the editor and focuses the scroll area around the form.
    const clickedBeside = returnTo && focused !== returnTo && focused?.contains(returnTo)
    if (nothingFocused() || clickedBeside || dialog.contains(focused)) focusOrPage(returnTo)
  }
  const dialog = shown.at(-1)
  if (!dialog || openDialogs.some((open) => open.dialog === dialog)) return
  openDialogs.push({ dialog, returnTo: elementToReturnTo() })
  if (!dialog.contains(document.activeElement)) focus(dialog)
}

/** Focuses this element. If dialogs lie over the element, it gets the focus when they are closed. */
export function goOnAt(element: HTMLElement) {
  const above = openDialogs.find(({ dialog }) => !dialog.contains(element))
  if (!above) return focus(element)
  above.returnTo = element
  // If a message opens next, it gives the focus back to this element too.
  lastUsed = element
}

// ---- Elements that are removed while they have the focus

/** Checks this node, then its siblings in one direction. Gives the first element that passes the test. */
function findSibling(from: Node | null, direction: 'nextSibling' | 'previousSibling', test: (element: HTMLElement) => boolean) {
  for (let node = from; node; node = node[direction]) if (node instanceof HTMLElement && test(node)) return node
}

/**
 * The element that gets the focus after `element` was removed. `removed` is the whole part of the page that was removed. If
 * `removed` was a row, the next row gets the focus. Its buttons don't, because a second press would delete that row too.
 * Otherwise the table or dialog around `removed` gets the focus. If there is none, the element before `removed` is focused.
 */
function replacementFor(element: HTMLElement, removed: HTMLElement, { target, previousSibling, nextSibling }: MutationRecord) {
  const next = findSibling(nextSibling, 'nextSibling', () => true)
  if (next?.tagName === removed.tagName && next.className === removed.className) {
    const buttons = findShown(next, `button, ${controls}`)
    if (buttons.some(({ textContent }) => textContent === element.textContent)) return next
  }
  const parent = target as HTMLElement
  const surrounding = parent.closest<HTMLElement>('[data-table], [data-document], [role=dialog]')
  // If a whole page was removed, the next page takes the focus by itself.
  const page = parent.closest<HTMLElement>('.page')
  if (surrounding || !page) return surrounding ?? undefined
  const previous = findSibling(previousSibling, 'previousSibling', isShown)
  // A control or field before the removed part doesn't get the focus, because the person doesn't want to use it. Instead, the
  // element around both gets the focus. If this is the scroll area, the page is focused, because it shows no focus ring.
  if (!previous || previous.matches(`button, ${controls}, ${textFields}`)) return parent.matches('.scroll') ? page : parent
  // If a list comes before the removed part, its last row gets the focus.
  return findShown(previous, `button, ${controls}`).at(-1)?.parentElement ?? previous
}

function onRemovals(records: MutationRecord[]) {
  const lastUsedBefore = lastUsed
  for (const record of records) {
    for (const removed of record.removedNodes) {
      if (!(removed instanceof HTMLElement)) continue
      const orReplacement = (element?: HTMLElement) =>
        element && !element.isConnected && removed.contains(element) ? replacementFor(element, removed, record) : element
      lastUsed = orReplacement(lastUsed)
      for (const open of openDialogs) open.returnTo = orReplacement(open.returnTo)
    }
  }
  // Focuses the replacement of a removed control. Another element can still have the focus, because an iPhone doesn't move the
  // focus to a tapped button. There are two exceptions. A closed dialog gives the focus back by itself, and a field keeps the
  // focus while the person types.
  if (openDialogs.every(({ dialog }) => dialog.isConnected) && lastUsed && lastUsed !== lastUsedBefore && !focusedField())
    focusOrPage(lastUsed)
}

export function startFocus() {
  const { dataset } = document.documentElement
  document.addEventListener('focusin', ({ target }) => {
    if (target !== focusedByApp?.element) focusedByApp = undefined
    rememberUse(target as HTMLElement)
  })
  const onClick = ({ target }: Event) => {
    const control = target instanceof Element && target.closest<HTMLElement>(`a[href], button, ${textFields}, ${controls}`)
    if (control) rememberUse(control)
  }
  document.addEventListener('click', onClick, { capture: true })
  // The ring around the focus is only for people who use the keyboard.
  document.addEventListener('pointerdown', () => void (dataset.pointer = ''), { capture: true })
  document.addEventListener('keydown', () => void delete dataset.pointer, { capture: true })
  new MutationObserver(onRemovals).observe(document.body, { childList: true, subtree: true })

  watch(covers, followDialogs, { flush: 'post' })
  // A screen reader reads out the page's name. Some pages get their name only when they are loaded, so this waits for the name.
  const pageWithName = () => (topPage.value?.isMounted && (topPage.value.title || topPage.value.loaded) ? topPage.value : undefined)
  const focusNewPage = async (page: unknown) => {
    // The page is drawn only after the next tick.
    await nextTick()
    const focused = nothingFocused() ? lastUsed : (document.activeElement as HTMLElement)
    // The focus doesn't move if it is in the tab bar, or if the person is already typing in a field of the new page.
    if (page && !(focused && isShown(focused))) focusPage()
  }
  watch(pageWithName, focusNewPage, { flush: 'post' })
}
