import { shallowReactive } from 'vue'
import type { At, Data, Item, List } from './definition'
import { dictionary } from './dictionaries'
import { below } from './tree'

/** An empty dictionary counts as a failure, because people could not choose anything from it. */
function notEmpty(items: Item[]) {
  if (!items.length) throw new Error('empty dictionary')
  return items
}

interface Loaded {
  items: readonly Item[]
  failed: boolean
}

/**
 * The option lists of one form and of its tables. Each list is fetched when it is first needed. If a list can't be loaded, it is
 * empty, and can be loaded again later.
 */
export class Lists {
  private loaded = shallowReactive(new Map<string, Loaded>())
  private underWay = new Map<string, Promise<void>>()

  private key(field: string, list: List) {
    if (typeof list === 'string') return list
    return typeof list === 'object' && 'code' in list ? JSON.stringify(list) : field
  }

  private ask(list: List, data: Data, at: At) {
    if (typeof list === 'function') return list(data, at)
    if (typeof list === 'string') return dictionary(list).then(notEmpty)
    if (!('code' in list)) return list
    const { code, all, parentCode } = list
    const items = dictionary(code, list)
    if (!all) return items
    // The server returns the whole tree, even if only a part was requested. So that part is picked out here.
    return items.then(notEmpty).then((found) => (parentCode ? below(found, parentCode, { key: 'value', parent: 'parentCode' }) : found))
  }

  /**
   * Loads a list. If the list is a function, it is called each time. If the result is a text, it says why there are no items yet.
   */
  async load(field: string, list: List | undefined, data: Data, at: At): Promise<string | void> {
    if (list === undefined) return
    const key = this.key(field, list)
    if (typeof list !== 'function') {
      if (this.loaded.get(key)?.failed === false) return
      if (this.underWay.has(key)) return this.underWay.get(key)
    }
    const found = this.ask(list, data, at)
    if (found instanceof Promise) return this.fetch(key, found)
    this.loaded.delete(key)
    if (typeof found === 'string') return found
  }

  /** Uses only the answer to the newest request, because an older request was made for other values. */
  private fetch(key: string, items: Promise<readonly Item[]>) {
    const take = (loaded: Loaded) => {
      if (this.underWay.get(key) !== done) return
      this.underWay.delete(key)
      this.loaded.set(key, loaded)
    }
    const done: Promise<void> = items.then(
      (items) => take({ items, failed: false }),
      () => take({ items: [], failed: true }),
    )
    this.underWay.set(key, done)
    return done
  }

  /** The current items of a list. If the list has to be fetched first, it is empty until the answer arrives. */
  items(field: string, list: List | undefined, data: Data, at: At): readonly Item[] {
    if (list === undefined) return []
    const key = this.key(field, list)
    const loaded = this.loaded.get(key)
    if (loaded || this.underWay.has(key)) return loaded?.items ?? []
    const found = this.ask(list, data, at)
    if (found instanceof Promise) void this.fetch(key, found)
    return Array.isArray(found) ? found : []
  }

  /** Whether nobody can say what the list contains, because it failed to load or is still loading. */
  missing(field: string, list: List | undefined) {
    if (list === undefined) return false
    const key = this.key(field, list)
    return this.underWay.has(key) || this.loaded.get(key)?.failed === true
  }

  get anyFailed() {
    return [...this.loaded.values()].some(({ failed }) => failed)
  }
}

export const textOf = (items: readonly Item[], value?: string) => items.find((item) => item.value === value)?.text ?? ''
