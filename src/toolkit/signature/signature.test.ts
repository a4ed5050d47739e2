/*
 * Checks the pad's geometry, the pen's outlines and widths, and the lines of a printed name, with
 * numbers small enough to work out by hand. `line` turns steps into touches with running positions
 * and times. `steady` supplies twelve equal steps, more than the pen looks back over in these
 * cases.
 */
import { expect, test } from 'vitest'
import { nameLines } from './name'
import { fit, onPad } from './pad'
import { write, type Touch } from './pen'

/** A finger that moves to the right, step by step. The newest touch comes first. */
const line = (steps: [way: number, ms: number][]) => {
  const touches: Touch[] = [{ x: 0, y: 0, time: 0 }]
  for (const [way, ms] of steps) touches.unshift({ x: touches[0].x + way, y: 0, time: touches[0].time + ms })
  return touches
}
const steady = (way: number, ms: number) => Array<[number, number]>(12).fill([way, ms])

test('the first half of the first move is drawn with growing width and round ends', () => {
  const { outlines, width } = write(line([[20, 1000]]), 1)
  // The stroke ends at x = 10, halfway to the newest touch. The width goes from 1 towards 6 in
  // fifths, so the bands meet at 3 and end at 5, which puts the edges at 0.5, 1.5 and 2.5.
  expect(outlines).toEqual([
    'M0,-0.5C2.5,-0.5 2.5,-1.5 5,-1.5C6.5,-1.5 6.5,1.5 5,1.5C2.5,1.5 2.5,0.5 0,0.5C-0.5,0.5 -0.5,-0.5 0,-0.5',
    'M5,-1.5C7.5,-1.5 7.5,-2.5 10,-2.5C12.5,-2.5 12.5,2.5 10,2.5C7.5,2.5 7.5,1.5 5,1.5C3.5,1.5 3.5,-1.5 5,-1.5',
  ])
  expect(width).toBe(6)
})

// For the finger in between, four steps of 20 are needed to pass the stretch of 60, and they took
// 20 ms. 20 / 20 + 0.5 is 1.5, and times 1.5 that gives 2.25.
test.each([
  ['a touch alone', [], 2],
  ['a slow finger', steady(10, 100), 6],
  ['a fast finger', steady(30, 0), 0.75],
  ['a finger in between', steady(20, 5), 2.25],
  ['a rest longer ago than the last stretch', [[20, 5000], ...steady(20, 5)], 2.25],
  ['a finger at rest', [[0, 20]], 6],
  ['two touches at once', [[0, 0]], 2],
] as [string, [number, number][], number][])('the pen’s width after %s', (_, steps, width) =>
  expect(write(line(steps), 2).width).toBeCloseTo(width),
)

test.each([
  ['a quarter turn clockwise', true, [340, 50], [340, 250]],
  ['upright', false, [40, 50], [240, 50]],
])('people write in the direction in which the pad’s words run: %s', (_, turned, first, last) => {
  const box = { left: 40, top: 50, right: 340 }
  const at = ([clientX, clientY]: number[]) => onPad({ clientX, clientY }, box, turned)
  expect([at(first), at(last)]).toEqual([
    { x: 0, y: 0 },
    { x: 200, y: 0 },
  ])
})

test('after the phone was turned, everything written is still on the pad', () => {
  expect(fit({ width: 600, height: 200 }, { width: 300, height: 200 })).toEqual({ scale: 0.5, x: 0, y: 50 })
  expect(fit({ width: 600, height: 200 }, { width: 600, height: 200 })).toEqual({ scale: 1, x: 0, y: 0 })
})

// Seven characters measure exactly 140 and stay on one line. The eighth would make 160, so it
// starts a second line.
test.each([
  ['晨光商贸公司甲', [['晨光商贸公司甲', 90]]],
  [
    '晨光商贸公司甲乙',
    [
      ['晨光商贸公司甲', 80],
      ['乙', 105],
    ],
  ],
])('a name in print: %s', (name, lines) =>
  expect(nameLines(name, (text) => text.length * 20).map(({ text, y }) => [text, y])).toEqual(lines),
)
