import { nextTick, watch } from 'vue'
import { covers, topPage } from './pages'

/**
 * A screen reader reads where the focus is. So a dialog or a new page takes the focus, and the control that led there gets
 * it back afterwards.
 */
export const roles = (names: string) => names.replace(/\w+/g, '[role=$&]')
export const controls = roles('button, radio, checkbox, switch, tab, menuitemradio')
export const textFields = 'input, textarea, select'

const isShown = (element: Element) => element.getClientRects().length > 0
export const findShown = (root: ParentNode, what: string) => [...root.querySelectorAll<HTMLElement>(what)].filter(isShown)

const pageOnTop = () => findShown(document, '.page')[0]

// ---- Where the person is

/** The control that was focused or tapped last: an iPhone gives no focus to a button that is tapped. */
let current: HTMLElement | undefined
/** The same for each page that is still open. */
const lastOnPage = new WeakMap<Element, HTMLElement>()

function follow(element: HTMLElement) {
  current = element
  const page = element.closest('.page')
  if (page && page !== element) lastOnPage.set(page, element)
}

/** Some pages have no title of their own. */
const nameOf = (element: HTMLElement) => {
  if (!element.matches('.page')) return element.innerText
  return element.querySelector<HTMLElement>('h1, h2, h3')?.innerText ?? document.title
}

/** Attributes that an element without a role of its own has only while it holds the focus. */
const marks = {
  tabindex: () => '-1',
  role: () => 'group',
  'aria-label': nameOf,
}

/** Gives the focus without scrolling. An element that has it already is read out again. */
function focus(element: HTMLElement) {
  if (element === document.activeElement) element.blur()
  if (!element.matches(`[tabindex], a[href], button, iframe, ${textFields}`)) {
    const added = Object.entries(marks).filter(([mark]) => !element.hasAttribute(mark))
    for (const [mark, value] of added) element.setAttribute(mark, value(element))
    element.addEventListener('blur', () => added.forEach(([mark]) => element.removeAttribute(mark)), { once: true })
  }
  element.focus({ preventScroll: true })
}

/** The page's control that was used last, or else the page. A text field would bring up the phone's keyboard. */
function focusPage() {
  const page = pageOnTop()
  const last = page && lastOnPage.get(page)
  if (last?.isConnected && isShown(last) && !last.matches(textFields)) focus(last)
  else if (page) focus(page)
}

/** An element that is gone or covered by another page can't have the focus again. */
const focusAgain = (element?: HTMLElement) => (element?.isConnected && isShown(element) ? focus(element) : focusPage())

const nothingFocused = () => [document.body, null].includes(document.activeElement as HTMLElement | null)

const focusedField = () => (document.activeElement?.matches(textFields) ? (document.activeElement as HTMLElement) : undefined)

/** Where the person goes on after a dialog that opens now. A text field that has lost the focus doesn't get it again. */
const placeToReturn = () => focusedField() ?? (current?.matches(textFields) ? undefined : current)

// ---- Dialogs

/** The open dialogs from the lowest to the top one, each with the element that has the focus once the dialog is closed. */
const held: { dialog: HTMLElement; next?: HTMLElement }[] = []

export const topDialog = () => held.at(-1)?.dialog

const height = (element: HTMLElement) => Number(getComputedStyle(element).zIndex) || 0
const dialogs = () =>
  findShown(document, '[role=dialog]')
    .filter(({ className }) => !className.includes('-leave-'))
    .sort((one, other) => height(one) - height(other))

/** Called when a dialog may have come or gone. Its place among the others is known only after the next tick. */
export async function followDialogs() {
  await nextTick()
  const open = dialogs()
  while (held.length && !open.includes(held.at(-1)!.dialog)) {
    const { dialog, next } = held.pop()!
    if (nothingFocused() || dialog.contains(document.activeElement)) focusAgain(next)
  }
  const dialog = open.at(-1)
  if (!dialog || held.some((one) => one.dialog === dialog)) return
  held.push({ dialog, next: placeToReturn() })
  if (!dialog.contains(document.activeElement)) focus(dialog)
}

/** The person goes on at this element, at once or when the dialogs over it are closed. */
export function goOnAt(element: HTMLElement) {
  const above = held.find(({ dialog }) => !dialog.contains(element))
  if (above) above.next = element
  else focus(element)
}

// ---- Elements that go while the person is there

/**
 * Where the person goes on: the same button in the row that took the place of a deleted one, the table or dialog around it,
 * or else what stands before it.
 */
function heirOf(element: HTMLElement, gone: HTMLElement, { target, previousSibling, nextSibling }: MutationRecord) {
  let next = nextSibling
  while (next && !(next instanceof HTMLElement)) next = next.nextSibling
  if (next?.isConnected && next.tagName === gone.tagName && next.className === gone.className) {
    const same = findShown(next, `button, ${controls}`).find(({ textContent }) => textContent === element.textContent)
    if (same) return same
  }
  const place = target as HTMLElement
  const around = place.closest<HTMLElement>('[data-table], [data-document], [role=dialog]')
  // A page that has gone is followed by another one, which takes the focus by itself.
  if (around || !place.closest('.page')) return around ?? undefined
  let before = previousSibling
  while (before && !(before instanceof HTMLElement && isShown(before))) before = before.previousSibling
  // Nobody wants to press the control beside it, or to type there.
  if (!(before instanceof HTMLElement) || before.matches(`button, ${controls}, ${textFields}`)) return place
  // Of a list, that is its last row.
  return findShown(before, `button, ${controls}`).at(-1)?.parentElement ?? before
}

function followRemovals(records: MutationRecord[]) {
  const before = current
  for (const record of records) {
    for (const gone of record.removedNodes) {
      if (!(gone instanceof HTMLElement)) continue
      const after = (element?: HTMLElement) =>
        element && !element.isConnected && gone.contains(element) ? heirOf(element, gone, record) : element
      current = after(current)
      for (const one of held) one.next = after(one.next)
    }
  }
  // A dialog that has gone gives the focus back by itself, and whoever types goes on typing. Any other element may have kept
  // the focus only because an iPhone gives none to a button that is tapped.
  if (held.every(({ dialog }) => dialog.isConnected) && current && current !== before && !focusedField()) focusAgain(current)
}

export function startFocus() {
  const { dataset } = document.documentElement
  document.addEventListener('focusin', ({ target }) => follow(target as HTMLElement))
  const tapped = ({ target }: Event) => {
    const control = target instanceof Element && target.closest<HTMLElement>(`a[href], button, ${textFields}, ${controls}`)
    if (control) follow(control)
  }
  document.addEventListener('click', tapped, { capture: true })
  // The ring round the focus is for people who go by keys.
  document.addEventListener('pointerdown', () => void (dataset.pointer = ''), { capture: true })
  document.addEventListener('keydown', () => void delete dataset.pointer, { capture: true })
  new MutationObserver(followRemovals).observe(document.body, { childList: true, subtree: true })

  watch(covers, followDialogs, { flush: 'post' })
  // A page is read out by its name, which some pages get only when they are loaded.
  const named = () => (topPage.value?.isMounted && (topPage.value.title || topPage.value.loaded) ? topPage.value : undefined)
  const arrive = async (page: unknown) => {
    // The page is drawn only then.
    await nextTick()
    const focused = nothingFocused() ? current : (document.activeElement as HTMLElement)
    // The tab bar keeps the focus, and so does a field in which the person types already.
    if (page && !(focused?.isConnected && isShown(focused))) focusPage()
  }
  watch(named, arrive, { flush: 'post' })
}
