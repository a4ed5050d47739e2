import { expect, test, vi } from 'vitest'
import { http, NoReply, Refused } from './http'

test('a file that is too large for the server is refused: its answer was not lost', async () => {
  vi.stubGlobal('fetch', async () => new Response('<html>', { status: 413 }))
  await expect(http({ url: '/' })).rejects.toBeInstanceOf(Refused)
})

test('a server that keeps silent is given up after a minute, but not while a long file may still be on its way', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', (_: string, { signal }: RequestInit) => new Promise((_, reject) => (signal!.onabort = reject)))
  const after = async (length: number) => {
    const begun = Date.now()
    const answer = http({ url: '/', form: { file: 'x'.repeat(length) } }).catch((error: unknown) => [error, Date.now() - begun])
    await vi.runAllTimersAsync()
    return answer
  }
  expect(await after(10)).toEqual([expect.any(NoReply), 60_000])
  // Two minutes are enough for it at 0.4 Mbit/s.
  expect(await after(6_000_000)).toEqual([expect.any(NoReply), 180_000])
  vi.useRealTimers()
})
