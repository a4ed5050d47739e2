import { shallowReactive } from 'vue'
import type { At, Data, Field, Item, List } from './definition'
import { dictionary } from './dictionaries'

interface Loaded {
  items: readonly Item[]
  failed: boolean
}

/** The option lists of one form and of its tables. A list that can't be loaded is an empty one that may be tried again. */
export class Lists {
  private loaded = shallowReactive(new Map<string, Loaded>())
  private underWay = new Map<string, Promise<void>>()

  private key(field: string, list: List) {
    return typeof list === 'string' ? list : typeof list === 'object' && 'code' in list ? JSON.stringify(list) : field
  }

  /** Fetches a list unless it is there; a fixed one, or one that follows from the values, needs nothing. */
  load(field: string, list: List | undefined, data: Data, at: At): Promise<void> {
    if (list === undefined || (typeof list === 'object' && !('code' in list))) return Promise.resolve()
    const key = this.key(field, list)
    const running = this.underWay.get(key)
    if (running) return running
    if (typeof list !== 'function' && this.loaded.get(key)?.failed === false) return Promise.resolve()
    const fetched = typeof list === 'function' ? list(data, at) : typeof list === 'string' ? dictionary(list) : dictionary(list.code, list)
    if (!(fetched instanceof Promise)) return Promise.resolve()
    const done = fetched
      .then(
        (items) => void this.loaded.set(key, { items, failed: false }),
        // What came for other values would be wrong here.
        () => void this.loaded.set(key, { items: [], failed: true }),
      )
      .finally(() => this.underWay.delete(key))
    this.underWay.set(key, done)
    return done
  }

  items(field: string, list: List | undefined, data: Data, at: At): readonly Item[] {
    if (list === undefined) return []
    if (typeof list === 'object' && !('code' in list)) return list
    const loaded = this.loaded.get(this.key(field, list))
    if (loaded || typeof list !== 'function') return loaded?.items ?? []
    const items = list(data, at)
    return items instanceof Promise ? [] : items
  }

  failed(field: string, list: List | undefined) {
    return list !== undefined && this.loaded.get(this.key(field, list))?.failed === true
  }

  get anyFailed() {
    return [...this.loaded.values()].some(({ failed }) => failed)
  }
}

export const textOf = (items: readonly Item[], value: string) => items.find((item) => item.value === value)?.text ?? ''

export const hasList = (field: Field) => field.list !== undefined
