/*
 * Checks that loading a picture gives up after a time, and that a JPEG keeps within its limits of
 * bytes and of pixels. The browser's `Image` and `document` are replaced by small objects.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { fitJpeg, loadImage, toJpeg } from './pictures'

afterEach(() => vi.useRealTimers())

test('if the browser is set to show no pictures, people don’t wait for a picture for ever', async () => {
  vi.useFakeTimers()
  // This image never calls `onload` or `onerror`, so only the timer can end the wait.
  vi.stubGlobal('Image', class {})
  const failed = vi.fn()
  loadImage('data:image/png;base64,').catch(failed)
  await vi.advanceTimersByTimeAsync(30_000)
  expect(failed).toHaveBeenCalled()
})

test('the quality of a photo is lowered until the server takes the photo', () => {
  const canvas = {
    getContext: () => ({ fillRect() {}, drawImage() {} }),
    toDataURL: (_: string, quality: number) => 'x'.repeat(quality * 1000),
  }
  vi.stubGlobal('document', { createElement: () => canvas })
  // Qualities 0.8 and 0.56 give about 600 and 420 bytes. The third, about 0.39, gives 294.
  expect(fitJpeg({ naturalWidth: 1, naturalHeight: 1 } as HTMLImageElement, 300).length).toBeLessThan(400)
})

test('a photo of 24 million pixels becomes a picture that phones can draw', () => {
  const canvas = { width: 0, height: 0, getContext: () => ({ fillRect() {}, drawImage() {} }), toDataURL() {} }
  vi.stubGlobal('document', { createElement: () => canvas })
  // The sides become 4729 and 3547.
  toJpeg({ naturalWidth: 5712, naturalHeight: 4284 } as HTMLImageElement, 0.1)
  expect(canvas.width * canvas.height).toBeLessThanOrEqual(4096 * 4096)
})
