import { expect, test, vi } from 'vitest'
import { http, NoReply, Refused, type Request } from './http'

test('if a file is too large for the server, this is a refusal and not a missing reply', async () => {
  vi.stubGlobal('fetch', async () => new Response('<html>', { status: 413 }))
  await expect(http({ url: '/' })).rejects.toBeInstanceOf(Refused)
})

test('a request without a reply ends after a minute, but later if it carries a large file', async () => {
  vi.useFakeTimers()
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
  for (const content of [{ form: { file: photo } }, { parts }]) expect(await after(content)).toEqual([expect.any(NoReply), 180_000])
  vi.useRealTimers()
})
