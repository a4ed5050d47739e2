import { toast } from '@/platform/ask'
import type { Query } from '@/platform/pages'
import { pageTable } from './page-table'
import { onMainServer } from './settings'

/** Writes a record as the query of an address. The values are not encoded. */
export const setUrlParam = (record: Record<string, unknown>) => {
  const pairs = Object.entries(record).map(([name, value]) => `${name}=${value}`)
  return pairs.length ? `?${pairs.join('&')}` : ''
}

const decoded = (text: string) =>
  decodeURIComponent(text.replace(/%u([\da-f]{4})/gi, (_, code) => encodeURIComponent(String.fromCharCode(parseInt(code, 16)))))

/** Reads a query into a record. The text must begin with "?". */
export const GetRequest = (text: string): Record<string, string> =>
  Object.fromEntries(
    (text.startsWith('?') ? text.slice(1).split('&') : []).map((pair) => {
      const [name, value = ''] = pair.split('=')
      return [name, decoded(value)]
    }),
  )

/** Finds a page by an address from the server, such as "/pages/…?name=value". `undefined` if the app has no such page. */
export function pageAt(address: string): [path: string, query: Query] | undefined {
  const [path, query] = address.trim().split(/(?=\?)/)
  const found = pageTable.find((page) => page.path === path.replace(/^\/+/, ''))
  return found && [found.path, GetRequest(query ?? '')]
}

const base = import.meta.env.BASE_URL

/**
 * The target of a link. `page` is a page of this app, `file` any other address on the main server. Links to other servers have
 * neither.
 */
export function linkTarget(address: string): { page?: string; file?: string } {
  const found = onMainServer(address)
  if (!found) return {}
  const { pathname } = new URL(found)
  const isPage = pathname === base || (pathname.startsWith(base) && pageAt(pathname.slice(base.length)))
  return isPage ? { page: found } : { file: found }
}

/** Copies the page's address, so that the person can send it to somebody. */
export const copyUrl = () =>
  navigator.clipboard.writeText(location.href).then(
    () => toast('复制成功，请去粘贴发送给好友吧'),
    () => {},
  )
