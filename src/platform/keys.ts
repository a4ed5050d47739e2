import { nextTick, watch } from 'vue'
import { closeCover, covers } from './pages'

/**
 * The app without a finger on the screen. The kit's controls know only taps: here keys tap too, arrows lead through what
 * belongs together, and the dialog on top takes the focus, holds it and gives it back.
 */
const roles = (names: string) => names.replace(/\w+/g, '[role=$&]')
const taps = roles('button, radio, checkbox, switch, tab, menuitemradio')
/** Tab stops once in each of these. */
const groups = `${roles('tablist, menu')}, .van-picker-column`
const chosen = '[aria-selected=true], [aria-checked=true], .van-picker-column__item--selected'
const typed = 'input, textarea, select'

const shows = (one: HTMLElement) => one.getClientRects().length > 0
const find = (root: ParentNode, what: string) => [...root.querySelectorAll<HTMLElement>(what)].filter(shows)

/** What can't be chosen has no place among the keys. */
const itemsIn = (group: HTMLElement) => find(group, taps).filter((item) => item.hasAttribute('tabindex'))
const stopIn = (group: HTMLElement) => {
  const items = itemsIn(group)
  return items.find((item) => item.matches(chosen)) ?? items[0]
}

// ---- Dialogs

/** Where the focus was when a dialog came up. */
const held: { dialog: HTMLElement; from: HTMLElement }[] = []

const height = (one: HTMLElement) => Number(getComputedStyle(one).zIndex) || 0
const dialogs = () =>
  find(document, '[role=dialog]')
    .filter(({ className }) => !className.includes('-leave-'))
    .sort((one, other) => height(one) - height(other))

const focus = (on: HTMLElement) => on.focus({ preventScroll: true })

/** Called when a dialog may have come or gone; where it lies is known a moment later. */
export async function followDialogs() {
  await nextTick()
  const open = dialogs()
  while (held.length && !open.includes(held.at(-1)!.dialog)) {
    const { dialog, from } = held.pop()!
    if ([document.body, null].includes(document.activeElement as HTMLElement) || dialog.contains(document.activeElement)) focus(from)
  }
  const dialog = open.at(-1)
  if (!dialog || held.some((one) => one.dialog === dialog)) return
  held.push({ dialog, from: document.activeElement as HTMLElement })
  if (!dialog.contains(document.activeElement)) focus(dialog)
}

/** Tab goes round in the dialog. */
function tab(event: KeyboardEvent) {
  const dialog = held.at(-1)?.dialog
  if (!dialog) return
  const stops = find(dialog, `a[href], button:enabled, ${typed}, iframe, [tabindex], ${groups}`).flatMap((one) => {
    const group = one.closest<HTMLElement>(groups)
    if (group) return one === group ? (stopIn(group) ?? []) : []
    return one.tabIndex < 0 ? [] : one
  })
  const at = stops.indexOf(document.activeElement as HTMLElement)
  const next = stops.at((at + (event.shiftKey ? (at < 0 ? 0 : -1) : 1)) % stops.length)
  if (!next) return
  event.preventDefault()
  next.focus()
}

// ---- Keys

const steps: Record<string, number> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 }

/** Wheels and tabs follow the arrows at once; elsewhere Enter chooses. */
function arrow(event: KeyboardEvent, target: HTMLElement) {
  const group = target.closest<HTMLElement>(groups)
  if (!group) return
  const items = itemsIn(group)
  const next = items[items.indexOf(target) + steps[event.key]]
  event.preventDefault()
  if (!next) return
  if (group.matches('[role=tablist], .van-picker-column')) next.click()
  next.focus({ preventScroll: group.matches('.van-picker-column') })
}

function press(event: KeyboardEvent) {
  const target = event.target as HTMLElement
  const enters = ['Enter', ' '].includes(event.key)
  if (enters && event.repeat && !target.matches(typed)) {
    // A key that is held down taps once.
    event.preventDefault()
    event.stopPropagation()
  } else if (event.key === 'Escape') {
    if (!closeCover()) return
    event.preventDefault()
    event.stopPropagation()
  } else if (enters && target.matches('[role=dialog]')) {
    // The kit closes a dialog at this key. Without this, the same key would press the button that has the focus again.
    event.preventDefault()
  } else if (event.key === 'Tab') tab(event)
  else if (event.key in steps) arrow(event, target)
  else if (enters && target.matches(taps) && !target.matches('button')) {
    event.preventDefault()
    target.click()
  }
}

export function startKeys() {
  document.addEventListener('keydown', press, { capture: true })
  watch(covers, followDialogs, { flush: 'post' })
}
