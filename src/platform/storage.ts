/**
 * Key-value storage. Entries are read and written in memory, so nobody waits for them. Each change also goes to the browser's
 * database, which has room for pictures. In Node there is only the memory.
 *
 * The database loses a change if an iPhone closes the app, if the phone is full, or if the database never answers. So each change is
 * first noted in `localStorage`, which writes at once. The note goes when the database has the change. The next start repeats what
 * is still noted.
 */
const memory = new Map<string, string>()
const storeName = 'entries'
/** `undefined` if the stored entries weren't read into memory. */
let database: IDBDatabase | undefined
/** The newest write of each entry. */
const writes = new Map<string, IDBTransaction>()
let channel: BroadcastChannel | undefined
const listeners = new Set<(key?: string) => void>()

/** A note's name is this prefix and the entry's key. */
const notePrefix = 'app-note:'

/** If `localStorage` is blocked or full, only the database has the changes. */
function tryNotes<Result>(work: () => Result) {
  try {
    return work()
  } catch {
    return undefined
  }
}

const notes = () => tryNotes(() => Object.entries<string>(localStorage).filter(([name]) => name.startsWith(notePrefix))) ?? []

function note(key: string, text: string) {
  // If the stored entries weren't read, a new value must not replace them, because it doesn't build on them. But what was removed,
  // such as the login, must not come back.
  if (!database && text) return
  tryNotes(() => {
    // If the new text is too large for a note, the older note must not stay.
    localStorage.removeItem(notePrefix + key)
    localStorage.setItem(notePrefix + key, text)
  })
}

function dropNote(key: string, text: string) {
  tryNotes(() => {
    // If the removal of all entries is still noted, the next start must also repeat what was stored after it.
    if (key && localStorage.getItem(notePrefix) !== null) return
    // The note can belong to a newer change in another window.
    if (localStorage.getItem(notePrefix + key) === text) localStorage.removeItem(notePrefix + key)
  })
}

function remember(key = '', text = '') {
  if (text) memory.set(key, text)
  else if (key) memory.delete(key)
  else memory.clear()
}

/** Changes an entry here, in the database and in other windows. Without a text, the entry is removed. Without a key, all are. */
function change(key = '', text = '') {
  remember(key, text)
  note(key, text)
  try {
    const transaction = database!.transaction(storeName, 'readwrite')
    const store = transaction.objectStore(storeName)
    if (text) store.put(text, key)
    else if (key) store.delete(key)
    else store.clear()
    writes.set(key, transaction)
    transaction.oncomplete = () => writes.get(key) === transaction && dropNote(key, text)
    transaction.commit()
  } catch {
    // There is no database, or the connection to it is lost. An iPhone closes it if the app was in the background for a long time.
  }
  channel?.postMessage({ key: key || undefined, text: text || undefined })
}

const resultOf = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
    // On some phones, the database stops answering until the browser is restarted.
    setTimeout(reject, 10_000)
  })

export const storage = {
  /**
   * Opens the database and reads it into memory. Without a database, entries are lost when the app is closed. If the database
   * doesn't answer, the next start has its entries again, except for those that were removed in between.
   */
  async open() {
    try {
      const opening = indexedDB.open('app', 1)
      opening.onupgradeneeded = () => opening.result.createObjectStore(storeName)
      const opened = await resultOf(opening)
      const store = opened.transaction(storeName).objectStore(storeName)
      const [keys, texts] = await Promise.all([resultOf(store.getAllKeys()), resultOf<string[]>(store.getAll())])
      database = opened
      keys.forEach((key, at) => memory.set(String(key), texts[at]))
    } catch {
      return
    }
    // The shortest name has no key. It removes all entries, so it must come first. The other notes are newer.
    const noted = notes().sort(([one], [other]) => one.length - other.length)
    for (const [name, text] of noted) change(name.slice(notePrefix.length), text)
    channel = new BroadcastChannel('app')
    channel.onmessage = ({ data: { key, text } }: MessageEvent<{ key?: string; text?: string }>) => {
      remember(key, text)
      listeners.forEach((listen) => listen(key))
    }
  },

  get<T>(key: string): T | undefined {
    const text = memory.get(key)
    return text === undefined ? undefined : (JSON.parse(text) as T)
  },

  set(key: string, value: unknown) {
    const text = JSON.stringify(value)
    if (memory.get(key) !== text) change(key, text)
  },

  remove(key: string) {
    if (memory.has(key)) change(key)
  },

  clear() {
    for (const [name] of notes()) localStorage.removeItem(name)
    change()
  },

  keys: () => [...memory.keys()],

  /** Bytes in use. */
  size: () => [...memory].reduce((sum, [key, text]) => sum + new TextEncoder().encode(key + text).length, 0),

  /** Calls `listen` when another window of the app has changed an entry, or has removed all entries. */
  onChange: (listen: (key?: string) => void) => listeners.add(listen),
}
