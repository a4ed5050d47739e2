/**
 * People tap twice where once is enough. The second tap is held back if the first one has brought something else under the
 * finger, such as "提交" where the sheet with "确认" was, or the next row of a list.
 */

interface Point {
  x: number
  y: number
  /**
   * The control, sheet or page that was tapped here. It is `undefined` if that element was just disappearing. Such a tap has no
   * effect, so people tap again. An `undefined` target doesn't hold the second tap back.
   */
  target?: unknown
}

interface Tap {
  x: number
  y: number
  time: number
  byFinger: boolean
  /** Where the finger came down, and where the browser clicked. The browser can move a click onto a small button nearby. */
  points: Point[]
  isHeldBack: boolean
}

/** Selectors of the possible targets, the smallest first. Each tap turns a wheel, so all items of a wheel count as one. */
const targets = [
  '.van-picker-column',
  '.van-field__right-icon, a, button, .van-cell, [role=button], [role=radio], [role=checkbox], [role=switch], [role=tab], [role=menuitemradio]',
  '[role=dialog], .page',
]
/**
 * A button that matches one of these selectors counts as the same button, even if the page has drawn a new one. People tap "后退"
 * again to go further back. "重新加载" is drawn anew after each failure.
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

/** The browser counts quick taps. On iPhones the count is always 1, so for a finger the time between the taps is checked too. */
function isRepeated(clickCount: number) {
  if (!tap || !previousTap || Math.hypot(tap.x - previousTap.x, tap.y - previousTap.y) > 30) return false
  return clickCount > 1 || (tap.byFinger && tap.time - previousTap.time < 400)
}

/**
 * True if this tap would reach something that an earlier tap has brought. This is checked for each event of a tap, because the
 * screen can change between two events.
 */
function hitsNewTarget(clickCount: number) {
  if (!isRepeated(clickCount) || !previousTap!.points.some(hasNewTarget)) return false
  // A third tap is compared with the first tap too.
  tap!.points = previousTap!.points
  return true
}

function onPointerDown(event: PointerEvent) {
  previousTap = tap
  // Only `pointerdown` says reliably whether a finger or a mouse tapped. When a finger taps, the later `click` event of some
  // iPhones has the `pointerType` "mouse" or none.
  const byFinger = event.pointerType === 'touch'
  tap = { x: event.clientX, y: event.clientY, time: event.timeStamp, byFinger, points: [pointOf(event)], isHeldBack: false }
  tap.isHeldBack = hitsNewTarget(0)
  stopIfHeldBack(event)
}

/** The on-screen keys for identity numbers react to touches, not to clicks. So all events of a touch are stopped, or none. */
function stopIfHeldBack(event: Event) {
  if (tap?.isHeldBack) event.stopPropagation()
}

/** The browser cancels the pointer when the finger scrolls. Scrolling is no tap. */
const onPointerCancel = () => (tap = undefined)

/** Stops an event that would reach something that an earlier tap has brought. */
export function holdBack(event: MouseEvent) {
  if (!hitsNewTarget(event.detail)) return false
  event.preventDefault()
  event.stopImmediatePropagation()
  return true
}

let uncovering: ReturnType<typeof setTimeout> | undefined

/**
 * Marks the half second after each click. Frames of outside services are covered for this time (`ServiceFrame.vue`), because the
 * app doesn't see the taps in them. Otherwise a second tap could choose something in the frame that the first one has opened.
 */
function coverFrames({ target, detail }: MouseEvent) {
  // People also tap several items quickly. If each of these clicks on the cover started the time again, none would reach the frame.
  if ((target as Element).matches('.frame-cover') && !isRepeated(detail)) return
  const { dataset } = document.documentElement
  dataset.clicked = ''
  clearTimeout(uncovering)
  uncovering = setTimeout(() => delete dataset.clicked, 500)
}

let wasPressed = false

/** This event is held back too, because it would give the focus to a field. */
function onMouseDown(event: MouseEvent) {
  wasPressed = true
  holdBack(event)
}

function onClick(event: MouseEvent) {
  coverFrames(event)
  // Keys, screen readers and labels cause clicks without a press. These clicks are never held back.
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
}
