/**
 * People tap twice where once is enough. The second tap is held back if the first one has brought something else under the
 * finger, such as "提交" where the sheet with "确认" was, or the next row of a list.
 */

interface Point {
  x: number
  y: number
  /**
   * The control, sheet or page that was tapped here. It is `undefined` if it was just leaving the screen. Such a tap has no
   * effect, so people try again.
   */
  target?: unknown
}

interface Tap {
  x: number
  y: number
  time: number
  byFinger: boolean
  /** Where the finger came down, and where the browser clicked. The browser may move a click onto a small button nearby. */
  points: Point[]
  isHeldBack: boolean
}

/** Selectors of the possible targets, the smallest first. Each tap turns a wheel, so all items of a wheel count as one. */
const targets = [
  '.van-picker-column',
  '.van-field__right-icon, a, button, .van-cell, [role=button], [role=radio], [role=checkbox], [role=switch], [role=tab]',
  '[role=dialog], .page',
]
/**
 * Each of these selectors counts as one button, even if the page draws a new one. People tap "后退" again to go further back.
 * "重新加载" is drawn anew after each failure.
 */
const lastingButtons = ['.page > header [aria-label=后退]', '[role=alert] :is(button, [role=button])']

/** The button or cell at this place, or else the sheet or page. */
function targetAt(x: number, y: number): unknown {
  // People also tap while work is going on. They mean what lies under the loading indicator.
  const element = document.elementsFromPoint(x, y).find((one) => !one.closest('.busy'))
  if (!element || element.closest('[class*="-leave-"]')) return undefined
  const lasting = lastingButtons.find((selector) => element.closest(selector))
  return lasting ?? targets.map((selector) => element.closest(selector)).find(Boolean) ?? element
}
const pointOf = ({ clientX: x, clientY: y }: MouseEvent): Point => ({ x, y, target: targetAt(x, y) })
const hasNewTarget = ({ x, y, target }: Point) => target !== undefined && targetAt(x, y) !== target

let previousTap: Tap | undefined
let tap: Tap | undefined

/** The browser counts taps that follow each other. iPhones always count one, so for a finger the time decides too. */
function isRepeated(clickCount: number) {
  if (!tap || !previousTap || Math.hypot(tap.x - previousTap.x, tap.y - previousTap.y) > 30) return false
  return clickCount > 1 || (tap.byFinger && tap.time - previousTap.time < 400)
}

/**
 * Whether this tap would reach something that an earlier one has brought. Each event of a tap asks again, because the screen
 * may change between two events.
 */
function hitsNewTarget(clickCount: number) {
  if (!isRepeated(clickCount) || !previousTap!.points.some(hasNewTarget)) return false
  // A third tap is compared with the first one too.
  tap!.points = previousTap!.points
  return true
}

function onPointerDown(event: PointerEvent) {
  previousTap = tap
  // Only this event tells a finger from a mouse. In the click of a finger, some iPhones say "mouse" and others nothing.
  const byFinger = event.pointerType === 'touch'
  tap = { x: event.clientX, y: event.clientY, time: event.timeStamp, byFinger, points: [pointOf(event)], isHeldBack: false }
  tap.isHeldBack = hitsNewTarget(0)
  stopIfHeldBack(event)
}

/** The keys for identity numbers react to touches, not to clicks. A control gets all events of a touch or none. */
function stopIfHeldBack(event: Event) {
  if (tap?.isHeldBack) event.stopPropagation()
}

/** The finger scrolls, which is no tap. */
const onPointerCancel = () => (tap = undefined)

function holdBack(event: MouseEvent) {
  if (!hitsNewTarget(event.detail)) return false
  event.preventDefault()
  event.stopImmediatePropagation()
  return true
}

let wasPressed = false

/** This event is held back too, because it would give the focus to a field. */
function onMouseDown(event: MouseEvent) {
  wasPressed = true
  holdBack(event)
}

function onClick(event: MouseEvent) {
  // Keys, screen readers and labels click without a press. Their clicks always count.
  if (!wasPressed || !event.detail) return
  wasPressed = false
  if (!holdBack(event) && tap) tap.points = [...tap.points, pointOf(event)]
}

export function startTaps() {
  const listen = document.addEventListener.bind(document)
  const passive = { capture: true, passive: true }
  listen('pointerdown', onPointerDown, passive)
  for (const type of ['pointerup', 'touchstart', 'touchend']) listen(type, stopIfHeldBack, passive)
  listen('pointercancel', onPointerCancel, passive)
  listen('mousedown', onMouseDown, { capture: true })
  listen('click', onClick, { capture: true })
  // A map zooms in at a double click.
  listen('dblclick', holdBack, { capture: true })
}
