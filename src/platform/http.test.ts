import { expect, test, vi } from 'vitest'
import { http, NoReply, Refused } from './http'

test('if a file is too large for the server, this is a refusal and not a missing reply', async () => {
  vi.stubGlobal('fetch', async () => new Response('<html>', { status: 413 }))
  await expect(http({ url: '/' })).rejects.toBeInstanceOf(Refused)
})

test('a request without a reply ends after a minute, but later if it carries a large file', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', (_: string, { signal }: RequestInit) => new Promise((_, reject) => (signal!.onabort = reject)))
  const after = async (length: number) => {
    const begun = Date.now()
    const answer = http({ url: '/', form: { file: 'x'.repeat(length) } }).catch((error: unknown) => [error, Date.now() - begun])
    await vi.runAllTimersAsync()
    return answer
  }
  expect(await after(10)).toEqual([expect.any(NoReply), 60_000])
  // Six megabytes get two more minutes, which are enough at 0.4 Mbit/s.
  expect(await after(6_000_000)).toEqual([expect.any(NoReply), 180_000])
  vi.useRealTimers()
})
