import { afterEach, expect, test, vi } from 'vitest'
import { loadImage } from './pictures'

afterEach(() => vi.useRealTimers())

test('if the browser is set to show no pictures, people don’t wait for a picture for ever', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('Image', class {})
  const failed = vi.fn()
  loadImage('data:image/png;base64,').catch(failed)
  await vi.advanceTimersByTimeAsync(30_000)
  expect(failed).toHaveBeenCalled()
})
