/**
 * Key-value storage: read and written at once in memory, and written through to the browser's database,
 * which holds pictures too and survives a killed browser. In Node only the memory is there.
 */
const memory = new Map<string, string>()
const storeName = 'entries'
let database: IDBDatabase | undefined
let channel: BroadcastChannel | undefined
const listeners = new Set<(key?: string) => void>()

const heard = (key?: string) => listeners.forEach((listen) => listen(key))

function write(change: (store: IDBObjectStore) => void) {
  if (!database) return
  const transaction = database.transaction(storeName, 'readwrite')
  change(transaction.objectStore(storeName))
  transaction.commit()
}

export const storage = {
  /** Opens the database and reads it into memory. A browser that offers none keeps everything until it is closed. */
  async open() {
    if (typeof indexedDB === 'undefined') return
    await new Promise<void>((resolve) => {
      const request = indexedDB.open('app', 1)
      request.onupgradeneeded = () => request.result.createObjectStore(storeName)
      request.onerror = () => resolve()
      request.onsuccess = () => {
        database = request.result
        const cursor = database.transaction(storeName).objectStore(storeName).openCursor()
        cursor.onerror = () => resolve()
        cursor.onsuccess = () => {
          if (!cursor.result) return resolve()
          memory.set(String(cursor.result.key), cursor.result.value)
          cursor.result.continue()
        }
      }
    })
    channel = new BroadcastChannel('app')
    channel.onmessage = ({ data }: MessageEvent<{ key?: string; text?: string }>) => {
      if (data.key === undefined) memory.clear()
      else if (data.text === undefined) memory.delete(data.key)
      else memory.set(data.key, data.text)
      heard(data.key)
    }
  },

  get<T>(key: string): T | undefined {
    const text = memory.get(key)
    return text === undefined ? undefined : (JSON.parse(text) as T)
  },

  set(key: string, value: unknown) {
    const text = JSON.stringify(value)
    if (memory.get(key) === text) return
    memory.set(key, text)
    write((store) => store.put(text, key))
    channel?.postMessage({ key, text })
  },

  remove(key: string) {
    if (!memory.delete(key)) return
    write((store) => store.delete(key))
    channel?.postMessage({ key })
  },

  clear() {
    memory.clear()
    write((store) => store.clear())
    channel?.postMessage({})
  },

  keys: () => [...memory.keys()],

  /** Bytes in use. */
  size: () => [...memory].reduce((sum, [key, text]) => sum + new TextEncoder().encode(key + text).length, 0),

  /** Tells when another window of the app has changed an entry, or cleared all of them. */
  onChange: (listen: (key?: string) => void) => listeners.add(listen),
}
