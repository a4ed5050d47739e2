import { expect, test, vi } from 'vitest'
import { http, Refused } from './http'

test('a file that is too large for the server is refused: its answer was not lost', async () => {
  vi.stubGlobal('fetch', async () => new Response('<html>', { status: 413 }))
  await expect(http({ url: '/' })).rejects.toBeInstanceOf(Refused)
  vi.unstubAllGlobals()
})
