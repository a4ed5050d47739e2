import { afterEach, expect, test, vi } from 'vitest'
import { pause } from './ask'
import { loadImage, openFile } from './pictures'

afterEach(() => vi.useRealTimers())

test('if the browser is set to show no pictures, people don’t wait for a picture for ever', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('Image', class {})
  const failed = vi.fn()
  loadImage('data:image/png;base64,').catch(failed)
  await vi.advanceTimersByTimeAsync(30_000)
  expect(failed).toHaveBeenCalled()
})

/** The numbers say how many seconds the reply takes, and then each part of the file. */
test.each([
  ['is slow', 'opened', [50, 50, 50, 50]],
  ['gets no reply', 'failed', [1000]],
  ['stops half-way', 'failed', [1, 1, 1000]],
])('a download that %s counts as %s', async (_, end, [reply, ...parts]) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.stubGlobal('document', { createElement: () => ({ click() {} }) })
  const content = new ReadableStream({
    async pull(stream) {
      const seconds = parts.shift()
      if (!seconds) return stream.close()
      await pause(seconds * 1000)
      stream.enqueue(new Uint8Array(9))
    },
  })
  vi.stubGlobal('fetch', () => pause(reply * 1000).then(() => new Response(content)))
  const opening = openFile('/a.pdf', 'a.pdf')
  await vi.advanceTimersByTimeAsync(300_000)
  expect(await opening).toBe(end)
})
