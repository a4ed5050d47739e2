import { expect, test } from 'vitest'
import { useLoading } from './loading'

test('a late answer or failure does not replace a newer answer', async () => {
  const asked: { answer: (value: string) => void; fail: () => void }[] = []
  const loading = useLoading(() => new Promise<string>((answer, fail) => asked.push({ answer, fail })))
  const loads = [loading.load(), loading.load(), loading.load()]
  asked[2].answer('new')
  await loads[2]
  asked[0].answer('old')
  asked[1].fail()
  await Promise.all(loads)
  expect([loading.state, loading.value]).toEqual(['ready', 'new'])
})
