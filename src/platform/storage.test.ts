import { afterEach, expect, test, vi } from 'vitest'
import { storage } from './storage'

afterEach(() => void vi.unstubAllGlobals())

test('a browser that offers no database keeps entries in memory', async () => {
  const open = () => {
    throw new DOMException('', 'SecurityError')
  }
  vi.stubGlobal('indexedDB', { open })
  await storage.open()
  storage.set('name', '云岭')
  expect(storage.get('name')).toBe('云岭')
})
