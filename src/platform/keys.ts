import { controls, findShown, roles, startFocus, textFields, topDialog } from './focus'
import { closeCover } from './pages'

/**
 * The app by keyboard. The kit's controls react only to taps, so here Enter and Space tap them. Arrows move within a group
 * of controls, and Tab stays in the dialog on top.
 */
/** Tab stops only once in each of these groups. */
const groups = `${roles('tablist, menu')}, .van-picker-column`
const selectedItem = '[aria-selected=true], [aria-checked=true], .van-picker-column__item--selected'

/** Controls without a `tabindex` can't be chosen, so the keys skip them. */
const itemsIn = (group: HTMLElement) => findShown(group, controls).filter((item) => item.hasAttribute('tabindex'))
const stopIn = (group: HTMLElement) => {
  const items = itemsIn(group)
  return items.find((item) => item.matches(selectedItem)) ?? items[0]
}

/** Keeps Tab inside the dialog on top. */
function moveInDialog(event: KeyboardEvent) {
  const dialog = topDialog()
  if (!dialog) return
  const stops = findShown(dialog, `a[href], button:enabled, ${textFields}, iframe, [tabindex], ${groups}`).flatMap((one) => {
    const group = one.closest<HTMLElement>(groups)
    if (group) return one === group ? (stopIn(group) ?? []) : []
    return one.tabIndex < 0 ? [] : one
  })
  const at = stops.indexOf(document.activeElement as HTMLElement)
  // If the focus is on none of the stops, Shift+Tab leads to the last one.
  const before = at < 0 ? -1 : at - 1
  const next = stops.at((event.shiftKey ? before : at + 1) % stops.length)
  if (!next) return
  event.preventDefault()
  next.focus()
}

// ---- Keys

const arrowSteps: Record<string, number> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 }

/** Wheels and tabs follow the arrows at once; elsewhere Enter chooses. */
function moveInGroup(event: KeyboardEvent, target: HTMLElement) {
  const group = target.closest<HTMLElement>(groups)
  if (!group) return
  const items = itemsIn(group)
  const next = items[items.indexOf(target) + arrowSteps[event.key]]
  event.preventDefault()
  if (!next) return
  if (group.matches('[role=tablist], .van-picker-column')) next.click()
  next.focus({ preventScroll: group.matches('.van-picker-column') })
}

function onKey(event: KeyboardEvent) {
  const target = event.target as HTMLElement
  const enters = ['Enter', ' '].includes(event.key)
  if (enters && event.repeat && !target.matches(textFields)) {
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
  } else if (event.key === 'Tab') moveInDialog(event)
  else if (event.key in arrowSteps) moveInGroup(event, target)
  else if (enters && target.matches(controls) && !target.matches('button')) {
    event.preventDefault()
    target.click()
  }
}

export function startKeys() {
  startFocus()
  document.addEventListener('keydown', onKey, { capture: true })
}
