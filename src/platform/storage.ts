/**
 * Key-value storage: read and written at once in memory, and written through to the browser's database,
 * which holds pictures too and survives a killed browser. In Node only the memory is there.
 */
const memory = new Map<string, string>()
const storeName = 'entries'
let database: IDBDatabase | undefined
/** An iPhone cuts the connection of an app that was long in the background, any browser when the person clears its data. */
let isCutOff = false
let channel: BroadcastChannel | undefined
const listeners = new Set<(key?: string) => void>()

const notifyListeners = (key?: string) => listeners.forEach((listen) => listen(key))

function write(change: (store: IDBObjectStore) => void) {
  try {
    const transaction = database?.transaction(storeName, 'readwrite')
    if (!transaction) return
    change(transaction.objectStore(storeName))
    transaction.commit()
  } catch {
    database = undefined
    isCutOff = true
  }
}

/**
 * An iPhone drops what is written to the database while a page closes. What changes in the background is therefore also
 * noted where a write is over at once, until the entry changes again or the app is next started; so is every change once
 * the database is cut off.
 */
const notePrefix = 'app-note:'

function note(key: string, text: string) {
  try {
    const { hidden } = document
    localStorage.removeItem(notePrefix + key)
    if (hidden || isCutOff) localStorage.setItem(notePrefix + key, text)
  } catch {
    // Too large, or not to be had here: the database alone has it.
  }
}

const notes = () => {
  try {
    return Object.entries<string>(localStorage).filter(([name]) => name.startsWith(notePrefix))
  } catch {
    return []
  }
}

/** Changes an entry everywhere; without a text it goes. */
function change(key: string, text?: string) {
  if (text === undefined) memory.delete(key)
  else memory.set(key, text)
  // In this order: the write may be the one that finds the database cut off.
  write((store) => (text === undefined ? store.delete(key) : store.put(text, key)))
  note(key, text ?? '')
  channel?.postMessage({ key, text })
}

const resultOf = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

export const storage = {
  /** Opens the database and reads it into memory. A browser that offers none keeps everything until it is closed. */
  async open() {
    try {
      const opening = indexedDB.open('app', 1)
      opening.onupgradeneeded = () => opening.result.createObjectStore(storeName)
      database = await resultOf(opening)
      const store = database.transaction(storeName).objectStore(storeName)
      const [keys, texts] = await Promise.all([resultOf(store.getAllKeys()), resultOf<string[]>(store.getAll())])
      keys.forEach((key, at) => memory.set(String(key), texts[at]))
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
    write((store) => store.clear())
    // A database that is cut off keeps everything until the next start, also what was removed before.
    if (isCutOff) for (const key of memory.keys()) note(key, '')
    else for (const [name] of notes()) localStorage.removeItem(name)
    memory.clear()
    channel?.postMessage({})
  },

  keys: () => [...memory.keys()],

  /** Bytes in use. */
  size: () => [...memory].reduce((sum, [key, text]) => sum + new TextEncoder().encode(key + text).length, 0),

  /** Tells when another window of the app has changed an entry, or cleared all of them. */
  onChange: (listen: (key?: string) => void) => listeners.add(listen),
}
