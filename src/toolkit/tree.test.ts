/*
 * Runs the tree functions on one small flat list of codes. The first test builds trees and looks
 * up paths in them; the second passes the choices from one `toggle` on to `mark` and to the next
 * `toggle`.
 */
import { expect, test } from 'vitest'
import { below, mark, pathTo, toggle, treeOf, type Choice } from './tree'

const item = (value: string, parentCode = '') => ({ value, text: value, parentCode })
const shape = { key: 'value', parent: 'parentCode' } as const
const types = [
  item('1000'),
  item('1100', '1000'),
  item('a', '1100'),
  item('b', '1100'),
  item('c', '1100'),
  item('1200', '1000'),
  item('5000'),
]

// `below` leaves out 1000 itself, so 1100 and 1200 find no parent in its result and become roots.
test('a flat list becomes a tree; in the tree below one item, its children are the roots', () => {
  expect(treeOf(types, shape).map(({ value }) => value)).toEqual(['1000', '5000'])
  const tree = treeOf(below(types, '1000', shape), shape)
  expect([tree.map(({ value }) => value), pathTo(tree, 'b').map(({ value }) => value), pathTo(tree, '5000')]).toEqual([
    ['1100', '1200'],
    ['1100', 'b'],
    [],
  ])
  // If a child comes before its parent in the list, the child is left out.
  expect(below([item('a', '1100'), item('1100', '1000')], '1000', shape).map(({ value }) => value)).toEqual(['1100'])
})

// Below `top`, four items are chosen (a, b, c and 1100) and there are four leaves (a, b, c and
// 1200), so its mark is "all".
test('a tap on an inner node also chooses its leaves, and each node has a mark for the choices below it', () => {
  const [top] = treeOf(types, shape)
  const [limited] = top.children!
  const values = (chosen: Choice[]) => chosen.map(({ value }) => value)
  const all = toggle([], limited, [top], true)
  expect([values(all), all[0].path.map(({ value }) => value), mark(limited, all), mark(top, all)]).toEqual([
    ['a', 'b', 'c', '1100'],
    ['1000', '1100'],
    'all',
    'all',
  ])
  // 1100 is already chosen, so this tap removes it together with its three leaves.
  expect(toggle(all, limited, [top], true)).toEqual([])
  // With two of three leaves chosen, a strict tap on 1100 drops both and keeps only 1100.
  const two = toggle(toggle([], limited.children![0], [top, limited], true), limited.children![1], [top, limited], true)
  expect([mark(limited, two), values(toggle(two, limited, [top], true))]).toEqual(['some', ['1100']])
  expect(values(toggle([], limited, [top]))).toEqual(['1100'])
})
