/*
 * Checks that `usePaged` drops answers from before a restart, asks for the right positions, and
 * stops after the last page.
 */
import { expect, test } from 'vitest'
import { usePaged } from './paging'

const rows = (count: number, word: string) => Array.from({ length: count }, () => word)

test('a long list loads one page at a time, and after a restart ignores late answers to earlier requests', async () => {
  const asked: { start: number; answer: (page: string[]) => void }[] = []
  const list = usePaged<string>((start) => new Promise((answer) => asked.push({ start, answer })))
  const old = list.restart()
  const next = list.restart()
  // The list is still loading, so this call sends nothing, and `asked` has only two entries.
  void list.more()
  asked[0].answer(rows(10, 'old'))
  asked[1].answer(rows(10, 'new'))
  await Promise.all([old, next])
  // Ten rows fill the limit, so another page may follow. The empty page below is shorter than the
  // limit and ends the list.
  expect([list.rows, list.status]).toEqual([rows(10, 'new'), 'loadmore'])

  const last = list.more()
  asked[2].answer([])
  await last
  await list.more()
  expect([asked.map(({ start }) => start), list.rows.length, list.status]).toEqual([[0, 0, 10], 10, 'nomore'])
})
