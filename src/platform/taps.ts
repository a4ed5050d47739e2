/**
 * People tap twice where once is enough. The second tap is held back if the first one has brought something else under the
 * finger, such as "提交" where the sheet with "确认" was, or the next row of a list.
 */

/** A place, and what lay there when it was tapped. */
interface Spot {
  x: number
  y: number
  /** Undefined if it was just leaving the screen: such a tap has no effect, and people try again. */
  met?: unknown
}

interface Tap {
  x: number
  y: number
  time: number
  finger: boolean
  /** Where the finger came down, and where the browser clicked: it moves a click onto a small button beside the finger. */
  spots: Spot[]
  held: boolean
}

/** What a tap can be meant for, the narrowest first. Each tap turns a wheel, so all items of a wheel count as one. */
const parts = [
  '.van-picker-column',
  'a, button, .van-cell, [role=button], [role=radio], [role=checkbox], [role=switch], [role=tab]',
  '[role=dialog], .page',
]
/** "后退" counts as the same button on every page, for people who want to go further back. */
const pageBack = '.page > header [aria-label=后退]'

/** The button or cell at this place, or else the sheet or page. */
function lyingAt(x: number, y: number): unknown {
  const on = document.elementFromPoint(x, y)
  if (!on || on.closest('[class*="-leave-"]')) return undefined
  if (on.closest(pageBack)) return pageBack
  return parts.map((part) => on.closest(part)).find(Boolean) ?? on
}
const spotAt = ({ clientX: x, clientY: y }: MouseEvent): Spot => ({ x, y, met: lyingAt(x, y) })
const isChanged = ({ x, y, met }: Spot) => met !== undefined && lyingAt(x, y) !== met

let before: Tap | undefined
let tap: Tap | undefined

/** The browser counts taps that follow each other. iPhones always say one, so for a finger the time decides too. */
function isSecond(count: number) {
  if (!tap || !before || Math.hypot(tap.x - before.x, tap.y - before.y) > 30) return false
  return count > 1 || (tap.finger && tap.time - before.time < 400)
}

/** Each event of a tap asks again, because what the first tap opens may come between them. */
function strays(count: number) {
  if (!isSecond(count) || !before!.spots.some(isChanged)) return false
  // A third tap is compared with the first one too.
  tap!.spots = before!.spots
  return true
}

function down(event: PointerEvent) {
  before = tap
  // Only this event tells a finger from a mouse: some iPhones call a finger's click "mouse", others say nothing.
  const finger = event.pointerType === 'touch'
  tap = { x: event.clientX, y: event.clientY, time: event.timeStamp, finger, spots: [spotAt(event)], held: false }
  tap.held = strays(0)
  follow(event)
}

/** The keys for identity numbers hear touches, not clicks. A control gets all events of a touch or none. */
function follow(event: Event) {
  if (tap?.held) event.stopPropagation()
}

/** The finger scrolls, which is no tap. */
const cancel = () => (tap = undefined)

function holdBack(event: MouseEvent) {
  const held = strays(event.detail)
  if (held) {
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  return held
}

let pressed = false

/** Held back too, because it would give the focus to a field. */
function press(event: MouseEvent) {
  pressed = true
  holdBack(event)
}

function click(event: MouseEvent) {
  // Keys, screen readers and labels click without a press. Their clicks always count.
  if (!pressed || !event.detail) return
  pressed = false
  if (!holdBack(event) && tap) tap.spots = [...tap.spots, spotAt(event)]
}

export function startTaps() {
  const hear = document.addEventListener.bind(document)
  const passive = { capture: true, passive: true }
  hear('pointerdown', down, passive)
  for (const type of ['pointerup', 'touchstart', 'touchend']) hear(type, follow, passive)
  hear('pointercancel', cancel, passive)
  hear('mousedown', press, { capture: true })
  hear('click', click, { capture: true })
}
