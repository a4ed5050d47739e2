/*
 * Checks which answer `useLoading` keeps when loads overlap, and what stays on the page when a
 * refresh fails.
 */
import { expect, test } from 'vitest'
import { useLoading } from './loading'

test('a late answer or failure does not replace a newer answer', async () => {
  // Keeps the callbacks of each request, so that the test can settle the requests in any order.
  const asked: { answer: (value: string) => void; fail: () => void }[] = []
  const loading = useLoading(() => new Promise<string>((answer, fail) => asked.push({ answer, fail })))
  const loads = [loading.load(), loading.load(), loading.load()]
  asked[2].answer('new')
  await loads[2]
  asked[0].answer('old')
  // `load` swallows this failure, because it isn't an `Interrupted`. So `Promise.all` below
  // doesn't reject.
  asked[1].fail()
  await Promise.all(loads)
  expect([loading.state, loading.value]).toEqual(['ready', 'new'])
})

test('a value that is read again replaces the old one, unless the reading fails', async () => {
  const answers = [Promise.resolve('old'), Promise.reject(new Error('broken')), Promise.resolve('new')]
  const loading = useLoading(() => answers.shift()!)
  await loading.load()
  // `refresh` awaits the new value before it assigns anything, so a failure leaves both state and
  // value untouched.
  await expect(loading.refresh()).rejects.toThrow('broken')
  expect([loading.state, loading.value]).toEqual(['ready', 'old'])
  await loading.refresh()
  expect(loading.value).toBe('new')
})
