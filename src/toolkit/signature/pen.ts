/** A pen that writes thick where the finger is slow and thin where it is fast. */

interface Point {
  x: number
  y: number
}
/** The position of a finger, and its time in milliseconds. */
export interface Touch extends Point {
  time: number
}

const size = 1.5
const [thinnest, thickest] = [0.5, 4]
/** The pen's speed is measured over the last part of the line. This is the length of that part. */
const stretch = 60

const apart = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y)
const middle = (one: Point, other: Point) => ({ x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 })

/** The time that the finger needed for the last part of a line. The newest touch comes first in `line`. */
function recentTime(line: readonly Touch[]) {
  let [way, at] = [0, 0]
  for (; at < line.length - 1 && way <= stretch; at++) way += apart(line[at], line[at + 1])
  return line[0].time - line[at].time
}

/** A vector that points from one point to another. Its length is half the width of the pen. */
function halfWidthVector(from: Point, to: Point, width: number): Point {
  const scale = width / (2 * Math.sqrt(apart(from, to) ** 2 + 0.0001))
  return { x: (to.x - from.x) * scale, y: (to.y - from.y) * scale }
}

/** The SVG path of a band from the first point to the last. The band has round ends. */
function band([a, b, c]: Point[], widthA: number, widthC: number): string {
  const u = halfWidthVector(a, b, widthA)
  const f = halfWidthVector(c, b, widthC)
  const pa = { x: u.y, y: -u.x }
  const pc = { x: -f.y, y: f.x }
  /** Adds `p` to the point, or subtracts `p` if `times` is -1. Then subtracts `back`, and gives the result as text. */
  const at = (point: Point, p: Point, times: 1 | -1, back: Point = { x: 0, y: 0 }) =>
    [point.x + times * p.x - back.x, point.y + times * p.y - back.y].map((one) => Math.round(one * 10) / 10).join()
  return [
    `M${at(a, pa, 1)}`,
    `C${at(b, pa, 1)} ${at(b, pc, 1)} ${at(c, pc, 1)}`,
    `C${at(c, pc, 1, f)} ${at(c, pc, -1, f)} ${at(c, pc, -1)}`,
    `C${at(b, pc, -1)} ${at(b, pa, -1)} ${at(a, pa, -1)}`,
    `C${at(a, pa, -1, u)} ${at(a, pa, 1, u)} ${at(a, pa, 1)}`,
  ].join('')
}

/**
 * Draws the part that the newest touch adds to a line. Gives the outlines to fill, and the pen's new width. The newest touch
 * comes first in `line`. `before` is the pen's earlier width.
 */
export function write(line: readonly Touch[], before: number): { outlines: string[]; width: number } {
  const [newest, last, earlier] = line
  if (!last) return { outlines: [], width: before }
  const start = earlier ? middle(earlier, last) : last
  const end = middle(last, newest)
  const bend = earlier ? last : middle(start, end)
  const [time, chord] = [recentTime(line), apart(start, end)]
  const width = time || chord ? Math.min(time / chord + thinnest, thickest) * size : before

  const samples = [0, 0.25, 0.5, 0.75, 1].map((t) => {
    const along = (axis: 'x' | 'y') => (1 - t) ** 2 * start[axis] + 2 * t * (1 - t) * bend[axis] + t ** 2 * end[axis]
    return { x: along('x'), y: along('y') }
  })
  // The width changes in fifths, so the last of the five samples has not quite reached the new width. The next part begins with
  // the new width.
  const widthAt = (sample: number) => before + ((width - before) * sample) / 5
  return { outlines: [band(samples.slice(0, 3), widthAt(0), widthAt(2)), band(samples.slice(2), widthAt(2), widthAt(4))], width }
}
