import { toast } from '@/platform/ask'

/** A record as the query of an address; its values are not encoded. */
export const setUrlParam = (record: Record<string, unknown>) => {
  const pairs = Object.entries(record).map(([name, value]) => `${name}=${value}`)
  return pairs.length ? `?${pairs.join('&')}` : ''
}

const decoded = (text: string) =>
  decodeURIComponent(text.replace(/%u([\da-f]{4})/gi, (_, code) => encodeURIComponent(String.fromCharCode(parseInt(code, 16)))))

/** The pairs of a query that begins with "?". */
export const GetRequest = (text: string): Record<string, string> =>
  Object.fromEntries(
    (text.startsWith('?') ? text.slice(1).split('&') : []).map((pair) => {
      const [name, value = ''] = pair.split('=')
      return [name, decoded(value)]
    }),
  )

/** Copies the page's address, to be sent to somebody. */
export const copyUrl = () =>
  navigator.clipboard.writeText(location.href).then(
    () => toast('复制成功，请去粘贴发送给好友吧'),
    () => {},
  )
