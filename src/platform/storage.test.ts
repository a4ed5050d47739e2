import { expect, test, vi } from 'vitest'
import { storage } from './storage'

test('if the browser has no database, entries are kept in memory', async () => {
  const open = () => {
    throw new DOMException('', 'SecurityError')
  }
  vi.stubGlobal('indexedDB', { open })
  await storage.open()
  storage.set('name', '云岭')
  expect(storage.get('name')).toBe('云岭')
})

test('if an entry is too large for a note, it is still stored, and its older note is removed', () => {
  const notes = new Map<string, string>()
  vi.stubGlobal('document', { hidden: true })
  vi.stubGlobal('localStorage', {
    removeItem: (name: string) => notes.delete(name),
    setItem(name: string, text: string) {
      if (text.length > 100) throw new DOMException('', 'QuotaExceededError')
      notes.set(name, text)
    },
  })
  storage.set('picture', 'small')
  expect([...notes.values()]).toEqual(['"small"'])
  storage.set('picture', 'x'.repeat(200))
  expect(storage.get('picture')).toHaveLength(200)
  expect(notes.size).toBe(0)
})
