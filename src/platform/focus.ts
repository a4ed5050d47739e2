import { nextTick, watch } from 'vue'
import { covers, topPage } from './pages'

/**
 * A screen reader reads where the focus is. So a dialog or a new page takes the focus, and the control that led there gets
 * it back afterwards.
 */

/** Makes "[role=tab], [role=menu]" of "tab, menu". */
export const roleSelector = (roles: string) => roles.replace(/\w+/g, '[role=$&]')
export const controls = roleSelector('button, radio, checkbox, switch, tab, menuitemradio')
export const textFields = 'input, textarea, select'

/** An element that was removed from the document isn't shown either. */
const isShown = (element: Element) => element.getClientRects().length > 0
export const findShown = (root: ParentNode, selector: string) => [...root.querySelectorAll<HTMLElement>(selector)].filter(isShown)

const pageOnTop = () => findShown(document, '.page')[0]

// ---- Where the person is

/** The control that was focused or tapped last. Taps count too, because an iPhone doesn't focus a tapped button. */
let lastUsed: HTMLElement | undefined
/** The same for each page that is still open. */
const lastUsedOnPage = new WeakMap<Element, HTMLElement>()

function rememberUse(element: HTMLElement) {
  lastUsed = element
  const page = element.closest('.page')
  if (page && page !== element) lastUsedOnPage.set(page, element)
}

/** Some pages have no title of their own. */
const nameOf = (element: HTMLElement) => {
  if (!element.matches('.page')) return element.innerText
  return element.querySelector<HTMLElement>('h1, h2, h3')?.innerText ?? document.title
}

/** An element that can't have the focus by itself gets these attributes while it has the focus. */
const focusAttributes = {
  tabindex: () => '-1',
  role: () => 'group',
  'aria-label': nameOf,
}

/** Gives the focus without scrolling. An element that has it already is read out again. */
function focus(element: HTMLElement) {
  if (element === document.activeElement) element.blur()
  if (!element.matches(`[tabindex], a[href], button, iframe, ${textFields}`)) {
    const missing = Object.entries(focusAttributes).filter(([name]) => !element.hasAttribute(name))
    for (const [name, valueFor] of missing) element.setAttribute(name, valueFor(element))
    element.addEventListener('blur', () => missing.forEach(([name]) => element.removeAttribute(name)), { once: true })
  }
  element.focus({ preventScroll: true })
}

/** Focuses the page's control that was used last, or else the page. A text field would bring up the phone's keyboard. */
function focusPage() {
  const page = pageOnTop()
  const control = page && lastUsedOnPage.get(page)
  if (control && isShown(control) && !control.matches(textFields)) focus(control)
  else if (page) focus(page)
}

/** An element that is gone or covered by another page can't have the focus. Then the page gets it. */
const focusOrPage = (element?: HTMLElement) => (element && isShown(element) ? focus(element) : focusPage())

const nothingFocused = () => !document.activeElement || document.activeElement === document.body

const focusedField = () => (document.activeElement?.matches(textFields) ? (document.activeElement as HTMLElement) : undefined)

/** The element that gets the focus after a dialog that opens now. A text field that has lost the focus doesn't get it again. */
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

/** Called when a dialog may have come or gone. Its place among the others is known only after the next tick. */
export async function followDialogs() {
  await nextTick()
  const shown = shownDialogs()
  while (openDialogs.length && !shown.includes(openDialogs.at(-1)!.dialog)) {
    const { dialog, returnTo } = openDialogs.pop()!
    if (nothingFocused() || dialog.contains(document.activeElement)) focusOrPage(returnTo)
  }
  const dialog = shown.at(-1)
  if (!dialog || openDialogs.some((open) => open.dialog === dialog)) return
  openDialogs.push({ dialog, returnTo: elementToReturnTo() })
  if (!dialog.contains(document.activeElement)) focus(dialog)
}

/** The person goes on at this element, at once or when the dialogs over it are closed. */
export function goOnAt(element: HTMLElement) {
  const above = openDialogs.find(({ dialog }) => !dialog.contains(element))
  if (above) above.returnTo = element
  else focus(element)
}

// ---- Elements that are removed while the person is there

/** The first element from this node on, in one direction, that passes the test. */
function findSibling(from: Node | null, direction: 'nextSibling' | 'previousSibling', test: (element: HTMLElement) => boolean) {
  for (let node = from; node; node = node[direction]) if (node instanceof HTMLElement && test(node)) return node
}

/**
 * The element at which the person goes on after `element` was removed as a part of `removed`. That is the same button in the
 * row that took the place of a deleted one, the table or dialog around it, or else the element before it.
 */
function replacementFor(element: HTMLElement, removed: HTMLElement, { target, previousSibling, nextSibling }: MutationRecord) {
  const next = findSibling(nextSibling, 'nextSibling', () => true)
  if (next?.tagName === removed.tagName && next.className === removed.className) {
    const sameButton = findShown(next, `button, ${controls}`).find(({ textContent }) => textContent === element.textContent)
    if (sameButton) return sameButton
  }
  const parent = target as HTMLElement
  const surrounding = parent.closest<HTMLElement>('[data-table], [data-document], [role=dialog]')
  // A page that has gone is followed by another one, which takes the focus by itself.
  const page = parent.closest<HTMLElement>('.page')
  if (surrounding || !page) return surrounding ?? undefined
  const previous = findSibling(previousSibling, 'previousSibling', isShown)
  // A control or field before it doesn't get the focus, because the person doesn't want to press it or type there.
  if (!previous || previous.matches(`button, ${controls}, ${textFields}`)) return parent.matches('.scroll') ? page : parent
  // If a list stands before it, the person goes on at the last row.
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
  // A closed dialog gives the focus back by itself, and a person who is typing stays in the field. Any other element may have
  // kept the focus only because an iPhone doesn't focus a tapped button.
  if (openDialogs.every(({ dialog }) => dialog.isConnected) && lastUsed && lastUsed !== lastUsedBefore && !focusedField())
    focusOrPage(lastUsed)
}

export function startFocus() {
  const { dataset } = document.documentElement
  document.addEventListener('focusin', ({ target }) => rememberUse(target as HTMLElement))
  const onClick = ({ target }: Event) => {
    const control = target instanceof Element && target.closest<HTMLElement>(`a[href], button, ${textFields}, ${controls}`)
    if (control) rememberUse(control)
  }
  document.addEventListener('click', onClick, { capture: true })
  // The ring round the focus is only for people who use the keyboard.
  document.addEventListener('pointerdown', () => void (dataset.pointer = ''), { capture: true })
  document.addEventListener('keydown', () => void delete dataset.pointer, { capture: true })
  new MutationObserver(onRemovals).observe(document.body, { childList: true, subtree: true })

  watch(covers, followDialogs, { flush: 'post' })
  // A page is read out by its name, which some pages get only when they are loaded.
  const pageWithName = () => (topPage.value?.isMounted && (topPage.value.title || topPage.value.loaded) ? topPage.value : undefined)
  const focusNewPage = async (page: unknown) => {
    // The page is drawn only after the next tick.
    await nextTick()
    const focused = nothingFocused() ? lastUsed : (document.activeElement as HTMLElement)
    // The tab bar keeps the focus, and so does a field in which the person types already.
    if (page && !(focused && isShown(focused))) focusPage()
  }
  watch(pageWithName, focusNewPage, { flush: 'post' })
}
