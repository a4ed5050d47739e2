import { busy } from './ask'
import { controls, findShown, isPressedTooSoon, roleSelector, scrollArea, startFocus, textFields, topDialog } from './focus'
import { closeCover } from './pages'

/**
 * Lets people use the app with a keyboard. The kit's controls react only to taps, so here Enter and Space tap them. The arrow
 * keys move within a group of controls, and Tab stays in the dialog on top.
 */

/** The Tab key stops only once in each of these groups. */
const groups = `${roleSelector('tablist, menu')}, .van-picker-column`
const selectedItem = '[aria-selected=true], [aria-checked=true], .van-picker-column__item--selected'

/** Controls without a `tabindex` can't be chosen, so the keys skip them. */
const itemsIn = (group: HTMLElement) => findShown(group, controls).filter((item) => item.hasAttribute('tabindex'))
const tabStopIn = (group: HTMLElement) => {
  const items = itemsIn(group)
  return items.find((item) => item.matches(selectedItem)) ?? items[0]
}

/** Keeps Tab inside the dialog on top. */
function moveInDialog(event: KeyboardEvent) {
  const dialog = topDialog()
  if (!dialog) return
  const tabStops = findShown(dialog, `a[href], button:enabled, ${textFields}, iframe, [tabindex], ${groups}`).flatMap((element) => {
    const group = element.closest<HTMLElement>(groups)
    if (group) return element === group ? (tabStopIn(group) ?? []) : []
    return element.tabIndex < 0 ? [] : element
  })
  // The focused element can lie between two tab stops, for example the next row after a row was deleted.
  const lies = (position: number) => (stop: HTMLElement) => document.activeElement!.compareDocumentPosition(stop) & position
  const next = event.shiftKey
    ? (tabStops.findLast(lies(Node.DOCUMENT_POSITION_PRECEDING)) ?? tabStops.at(-1))
    : (tabStops.find(lies(Node.DOCUMENT_POSITION_FOLLOWING)) ?? tabStops[0])
  if (!next) return
  event.preventDefault()
  next.focus()
}

// ---- Keys

const arrowSteps: Record<string, number> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 }

/** In wheels and tabs, an arrow key also chooses the next item. In other groups, people choose with Enter. */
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

function stopKey(event: KeyboardEvent) {
  event.preventDefault()
  event.stopPropagation()
}

/**
 * Whether this key press must have no effect. If a key is held down, it taps only once. People also press a key twice where once
 * is enough. The second press must not reach a dialog that the first one has opened, or the button behind a closed dialog. While
 * the loading indicator shows, keys have no effect, like taps.
 */
function isHeldBack(event: KeyboardEvent, target: HTMLElement) {
  if (!target.matches(textFields)) return event.repeat || isPressedTooSoon(target) || Boolean(busy.value)
  // In a text field, Enter may send the form again. Held down, it adds lines, but only if it was pressed in this field.
  return event.key === 'Enter' && (event.repeat ? target !== pressedIn : isPressedTooSoon(target))
}

/**
 * The element that had the focus when the key was last pressed. While the key is held down, the focus can move. If the press was
 * held back, this is `undefined`. Then the key has no effect until it is pressed again.
 */
let pressedIn: HTMLElement | undefined

/** Handles Enter and Space, which act like a tap. */
function onTapKey(event: KeyboardEvent, target: HTMLElement) {
  const heldBack = isHeldBack(event, target)
  if (!event.repeat) pressedIn = heldBack ? undefined : target
  if (heldBack) stopKey(event)
  // The control kit closes a dialog when this key is pressed. Then a button gets the focus back, and the key's default action
  // would press that button.
  else if (target.matches('[role=dialog]')) event.preventDefault()
  else if (target.matches(controls) && !target.matches('button')) {
    event.preventDefault()
    target.click()
  }
}

const scrollKeys = ['ArrowUp', 'ArrowDown', 'PageUp', 'PageDown', 'Home', 'End', ' ']

/**
 * Whether the key belongs to an input method, for example because it confirms or gives up a half-written Chinese word. In Safari,
 * only the `keyCode` 229 shows that.
 */
export const isForInputMethod = (event: KeyboardEvent) => event.isComposing || event.keyCode === 229

function onKey(event: KeyboardEvent) {
  if (isForInputMethod(event)) return
  const target = event.target as HTMLElement
  if (event.key === 'Tab') moveInDialog(event)
  else if (event.key === 'Escape') {
    if (closeCover()) stopKey(event)
  } else if (event.key in arrowSteps) moveInGroup(event, target)
  else if (['Enter', ' '].includes(event.key)) onTapKey(event, target)
  // After a page has opened, no control has the focus, and these keys would scroll nothing. So the scroll area gets the focus.
  const noControlFocused = target.matches('.page, body') && !topDialog()
  if (noControlFocused && scrollKeys.includes(event.key) && !event.defaultPrevented) scrollArea()?.focus()
}

export function startKeys() {
  startFocus()
  document.addEventListener('keydown', onKey, { capture: true })
}
