/**
 * Key-value storage. Entries are read and written in memory, so nobody waits for them. Each change also goes to the browser's
 * database, which has room for pictures and keeps its data if the browser is killed. In Node there is only the memory.
 */
const memory = new Map<string, string>()
const storeName = 'entries'
let database: IDBDatabase | undefined
/** Whether the stored entries were read into memory. If so and there is no `database`, the connection to it was lost later. */
let wereEntriesRead = false
let channel: BroadcastChannel | undefined
const listeners = new Set<(key?: string) => void>()

const notifyListeners = (key?: string) => listeners.forEach((listen) => listen(key))

/** Writes to the database. `keys` are the entries that `change` sets or removes. */
function write(keys: string[], change: (store: IDBObjectStore) => void) {
  try {
    const transaction = database?.transaction(storeName, 'readwrite')
    if (!transaction) return
    change(transaction.objectStore(storeName))
    // If the phone has no free space, the database reports this only later. By then, the entry can have changed again.
    transaction.onabort = () => keys.forEach((key) => note(key, memory.get(key) ?? '', true))
    transaction.commit()
  } catch {
    // The connection is lost. An iPhone closes it if the app was in the background for a long time. Every browser closes it if the
    // person clears the browser's data.
    database = undefined
  }
}

/**
 * An iPhone loses what is written to the database while a page closes. So while the app is in the background, each change is
 * also noted in `localStorage`, which writes at once. If the database stops working, all changes are noted in `localStorage`.
 * So is a change for which the phone has no free space. A note stays until the entry changes again or the app is next started.
 */
const notePrefix = 'app-note:'

function note(key: string, text: string, wasRefused = false) {
  // If the stored entries weren't read, a new value must not replace them, because it doesn't build on them. But what was removed,
  // such as the login, must not come back.
  if (!wereEntriesRead && text) return
  try {
    const { hidden } = document
    localStorage.removeItem(notePrefix + key)
    if (wasRefused || hidden || !database) localStorage.setItem(notePrefix + key, text)
  } catch {
    // The text is too large, or there is no `localStorage`. Then only the database has the change.
  }
}

const notes = () => {
  try {
    return Object.entries<string>(localStorage).filter(([name]) => name.startsWith(notePrefix))
  } catch {
    return []
  }
}

/** Changes an entry here, in the database and in other windows. Without a text, the entry is removed. */
function change(key: string, text?: string) {
  if (text === undefined) memory.delete(key)
  else memory.set(key, text)
  // The note comes after the write, because only the write can show that the database is cut off.
  write([key], (store) => (text === undefined ? store.delete(key) : store.put(text, key)))
  note(key, text ?? '')
  channel?.postMessage({ key, text })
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
      wereEntriesRead = true
      keys.forEach((key, at) => memory.set(String(key), texts[at]))
      // A note without a key: the person has removed all entries while the database didn't answer.
      if (notes().some(([name]) => name === notePrefix)) storage.clear()
      for (const [name, text] of notes()) change(name.slice(notePrefix.length), text || undefined)
    } catch {
      return
    }
    channel = new BroadcastChannel('app')
    channel.onmessage = ({ data }: MessageEvent<{ key?: string; text?: string }>) => {
      if (data.key === undefined) memory.clear()
      else if (data.text === undefined) memory.delete(data.key)
      else memory.set(data.key, data.text)
      notifyListeners(data.key)
    }
  },

  get<T>(key: string): T | undefined {
    const text = memory.get(key)
    return text === undefined ? undefined : (JSON.parse(text) as T)
  },

  set(key: string, value: unknown) {
    const text = JSON.stringify(value)
    if (memory.get(key) === text) return
    change(key, text)
  },

  remove(key: string) {
    if (memory.has(key)) change(key)
  },

  clear() {
    write([...memory.keys()], (store) => store.clear())
    // If the connection was lost, the database still has all entries, even those that were removed before. Empty notes remove
    // them at the next start.
    if (wereEntriesRead && !database) for (const key of memory.keys()) note(key, '')
    else for (const [name] of notes()) localStorage.removeItem(name)
    if (!wereEntriesRead) note('', '')
    memory.clear()
    channel?.postMessage({})
  },

  keys: () => [...memory.keys()],

  /** Bytes in use. */
  size: () => [...memory].reduce((sum, [key, text]) => sum + new TextEncoder().encode(key + text).length, 0),

  /** Calls `listen` when another window of the app has changed an entry, or has removed all entries. */
  onChange: (listen: (key?: string) => void) => listeners.add(listen),
}
