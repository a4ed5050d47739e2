/*
 * Checks that entries survive a silent database, a full `localStorage` and a restart between a
 * change and its completed write. `restart` loads the module anew, while the stubbed notes and
 * database stay, as they do when a real app is closed. A test decides when a write is completed by
 * calling its `oncomplete`.
 */
import { beforeEach, expect, test, vi } from 'vitest'

let storage: typeof import('./storage').storage
let notes: Record<string, string>

/** Starts the app again, with an empty memory. */
async function restart() {
  // Without this, the import would give the same module again, with its old memory.
  vi.resetModules()
  ;({ storage } = await import('./storage'))
}

beforeEach(async () => {
  await restart()
  // The methods are on the prototype, so `Object.entries` finds only the notes, as with the real
  // `localStorage`.
  notes = Object.create({
    getItem: (name: string) => notes[name] ?? null,
    removeItem: (name: string) => delete notes[name],
    setItem(name: string, text: string) {
      if (text.length > 100) throw new DOMException('', 'QuotaExceededError')
      notes[name] = text
    },
  }) as typeof notes
  vi.stubGlobal('localStorage', notes)
})

/**
 * Gives the browser a database with one entry. It doesn't answer requests of the kind `silent` until `answerLate` is called. Each
 * write waits in `writes` until the test completes it.
 */
function useDatabase(silent?: 'open' | 'getAll') {
  const late: (() => void)[] = []
  const writes: { oncomplete: () => void }[] = []
  const request = (kind: string, result: unknown) => {
    const asked = { result, onsuccess: () => {} }
    // Other requests answer in a microtask, after the caller has set its `onsuccess`.
    if (kind === silent) late.push(() => asked.onsuccess())
    else queueMicrotask(() => asked.onsuccess())
    return asked
  }
  const read = { getAllKeys: () => request('getAllKeys', ['name']), getAll: () => request('getAll', ['"云岭"']) }
  const store = { ...read, put() {}, delete() {}, clear() {} }
  const transaction = (_: string, mode?: string) => {
    const begun = { objectStore: () => store, commit() {}, oncomplete() {} }
    // Only writes pass a mode, so the transaction that reads the entries isn't listed.
    if (mode) writes.push(begun)
    return begun
  }
  vi.stubGlobal('indexedDB', { open: () => request('open', { transaction }) })
  return { writes, answerLate: () => late.forEach((answer) => answer()) }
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
    const { writes, answerLate } = useDatabase(silent)
    notes['app-note:name'] = '"山岚"'
    const opening = storage.open()
    await vi.advanceTimersByTimeAsync(10_000)
    await opening
    vi.useRealTimers()
    storage.set('name', '晨光')
    // The wait has already failed by now, so this answer must not connect the database after all.
    answerLate()
    await new Promise((resolve) => setTimeout(resolve))
    storage.set('other', '远山')
    expect(storage.get('name')).toBe('晨光')
    expect(writes).toEqual([])
    expect(notes).toEqual({ 'app-note:name': '"山岚"' })
  },
)

test('if an entry is too large for a note, it is still stored, and its older note is removed', async () => {
  useDatabase()
  await storage.open()
  storage.set('picture', 'small')
  expect(notes).toEqual({ 'app-note:picture': '"small"' })
  // With its quotes, the text has 202 characters, and a note here holds 100.
  storage.set('picture', 'x'.repeat(200))
  expect(storage.get('picture')).toHaveLength(200)
  expect(notes).toEqual({})
})

test('a change stays noted until the database has it, and the next start repeats it', async () => {
  const { writes } = useDatabase()
  await storage.open()
  for (const name of ['晨光', '远山', '晨光']) storage.set('name', name)
  // The first and third writes have the same text. The note must still stay, because only the
  // newest write of an entry may drop it.
  writes[0].oncomplete()
  expect(notes).toEqual({ 'app-note:name': '"晨光"' })

  await restart()
  await storage.open()
  expect(storage.get('name')).toBe('晨光')
  // This is the write with which the second start repeated the note.
  writes.at(-1)!.oncomplete()
  expect(notes).toEqual({})
})

test('if the database never removes all entries, the next start removes them, but not what was stored later', async () => {
  const { writes } = useDatabase()
  await storage.open()
  storage.clear()
  storage.set('other', '远山')
  // The first write, which removes everything, stays incomplete. So the note for `other` is kept
  // too, or the repeated removal would lose that entry.
  writes[1].oncomplete()

  await restart()
  await storage.open()
  expect(storage.keys()).toEqual(['other'])
})
