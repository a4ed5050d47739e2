/*
 * Follows one token through its life with a faked clock and a faked `fetch`: it is requested,
 * reused from storage, and replaced when it is too old.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { gettoken } from './token'

afterEach(() => void vi.useRealTimers())

test('a token is asked for with a signature, and shared for 250 seconds', async () => {
  vi.useFakeTimers({ now: 1_700_000_000_000, toFake: ['Date'] })
  let sent = 0
  // Each call makes a new `Response`, because a body can be read only once. The counter shows
  // whether a token came from storage or from a second request.
  const send = vi.fn<typeof fetch>(async () => new Response(JSON.stringify({ code: 1, token: `t${++sent}` })))
  vi.stubGlobal('fetch', send)
  expect(await gettoken()).toBe('t1')
  expect(send.mock.calls[0][1]).toMatchObject({
    headers: {
      'x-aep-timestamp': '1700000000000',
      'x-aep-nonce': expect.stringMatching(/^[a-y2-8]{10}$/),
      'x-aep-signature': expect.stringMatching(/^[0-9a-f]{64}$/),
    },
  })
  // An age of exactly 250 seconds still counts as fresh; 251 doesn't.
  vi.setSystemTime(1_700_000_250_000)
  expect(await gettoken()).toBe('t1')
  vi.setSystemTime(1_700_000_251_000)
  expect(await gettoken()).toBe('t2')
})
