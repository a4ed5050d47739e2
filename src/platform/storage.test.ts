import { beforeEach, expect, test, vi } from 'vitest'

let storage: typeof import('./storage').storage
const notes = new Map<string, string>()

beforeEach(async () => {
  vi.resetModules()
  ;({ storage } = await import('./storage'))
  notes.clear()
  vi.stubGlobal('document', { hidden: true })
  vi.stubGlobal('localStorage', {
    removeItem: (name: string) => notes.delete(name),
    setItem(name: string, text: string) {
      if (text.length > 100) throw new DOMException('', 'QuotaExceededError')
      notes.set(name, text)
    },
  })
})

/** Gives the browser a database with one entry. It doesn't answer requests of the kind `silent` until `answerLate` is called. */
function useDatabase(silent?: 'open' | 'getAll') {
  const late: (() => void)[] = []
  const put = vi.fn()
  const request = (kind: string, result: unknown) => {
    const asked = { result, onsuccess: () => {} }
    if (kind === silent) late.push(() => asked.onsuccess())
    else queueMicrotask(() => asked.onsuccess())
    return asked
  }
  const store = { getAllKeys: () => request('getAllKeys', ['name']), getAll: () => request('getAll', ['"云岭"']), put }
  const transaction = { objectStore: () => store, commit() {}, onabort() {} }
  vi.stubGlobal('indexedDB', { open: () => request('open', { transaction: () => transaction }) })
  return { put, answerLate: () => late.forEach((answer) => answer()), abort: () => transaction.onabort() }
}

test('if the browser has no database, entries are kept in memory', async () => {
  const open = () => {
    throw new DOMException('', 'SecurityError')
  }
  vi.stubGlobal('indexedDB', { open })
  await storage.open()
  storage.set('name', '云岭')
  expect(storage.get('name')).toBe('云岭')
})

test.each(['open', 'getAll'] as const)(
  'if the database does not answer "%s", the app goes on with an empty memory, and what is stored stays as it is',
  async (silent) => {
    vi.useFakeTimers()
    const { put, answerLate } = useDatabase(silent)
    notes.set('app-note:name', '"山岚"')
    const opening = storage.open()
    await vi.advanceTimersByTimeAsync(10_000)
    await opening
    vi.useRealTimers()
    storage.set('name', '晨光')
    answerLate()
    await new Promise((resolve) => setTimeout(resolve))
    storage.set('other', '远山')
    expect(storage.get('name')).toBe('晨光')
    expect(put).not.toHaveBeenCalled()
    expect([...notes]).toEqual([['app-note:name', '"山岚"']])
  },
)

test('if an entry is too large for a note, it is still stored, and its older note is removed', async () => {
  useDatabase()
  await storage.open()
  storage.set('picture', 'small')
  expect([...notes.values()]).toEqual(['"small"'])
  storage.set('picture', 'x'.repeat(200))
  expect(storage.get('picture')).toHaveLength(200)
  expect(notes.size).toBe(0)
})

test('if the database reports only later that the phone has no free space, the newest value is noted', async () => {
  vi.stubGlobal('document', { hidden: false })
  const { abort } = useDatabase()
  await storage.open()
  storage.set('name', '晨光')
  expect(notes.size).toBe(0)
  storage.set('name', '远山')
  abort()
  expect([...notes]).toEqual([['app-note:name', '"远山"']])
})
