/*
 * Checks how `http` sorts outcomes into returned text, `Refused` and `NoReply`, and how long it
 * waits. Each test replaces the global `fetch` first, so nothing reaches a network.
 */
import { expect, test, vi } from 'vitest'
import { http, NoReply, Refused, type Request } from './http'

test('if a file is too large for the server, this is a refusal and not a missing reply', async () => {
  vi.stubGlobal('fetch', async () => new Response('<html>', { status: 413 }))
  await expect(http({ url: '/' })).rejects.toBeInstanceOf(Refused)
})

// The null `result` in the second text doesn't count as the server's. The 500 passes without such
// a key, because only 429, 502, 503 and 504 are checked for one.
test.each([
  [504, '{"status":504,"error":"Gateway Timeout"}', false],
  [503, '{"code":503,"message":"Service Unavailable","result": null}', false],
  [503, '{"code":1,"errMsg":"系统维护中"}', true],
  [500, '{"status":500}', true],
])('a reply with the status %i and the text %s', async (status, text, isReply) => {
  vi.stubGlobal('fetch', async () => new Response(text, { status }))
  const answer = await http({ url: '/' }).catch((error: unknown) => error)
  expect(answer).toEqual(isReply ? text : expect.any(NoReply))
})

test('a request without a reply ends after a minute, but later if it carries a large file', async () => {
  vi.useFakeTimers()
  // Settles only through the abort signal, so the measured time is that of the timer in `http`.
  vi.stubGlobal('fetch', (_: string, { signal }: RequestInit) => new Promise((_, reject) => (signal!.onabort = reject)))
  const after = async (content: Partial<Request>) => {
    const begun = Date.now()
    const answer = http({ url: '/', ...content }).catch((error: unknown) => [error, Date.now() - begun])
    await vi.runAllTimersAsync()
    return answer
  }
  expect(await after({ form: { file: 'x' } })).toEqual([expect.any(NoReply), 60_000])
  // Six megabytes get two more minutes, which are enough at 0.4 Mbit/s.
  const photo = 'x'.repeat(6_000_000)
  const parts = new FormData()
  parts.append('file', new Blob([photo]))
  // 6,000,000 / 50 adds 120,000 ms to the 60,000. In the form, `file=` adds another 0.1 ms, which
  // the timer drops.
  for (const content of [{ form: { file: photo } }, { parts }]) expect(await after(content)).toEqual([expect.any(NoReply), 180_000])
  vi.useRealTimers()
})
