import { baseServiceConfig, baseServiceUrl, join, onMainServer } from '@/app/settings'

/** Where the chat host answers. A page that came by https reaches nothing else. */

const byHttps = () => globalThis.location?.protocol === 'https:'

export function chatHost(path: string) {
  const { baseURL, https_switch } = baseServiceConfig.chat
  return baseURL ? join(`${https_switch || byHttps() ? 'https' : 'http'}://${baseURL}`, path) : baseServiceUrl.main(path)
}

const absolute = /^https?:\/\//i

/** An address of the server's choice, or a path on the chat host. */
export const onChatHost = (address = '') => (absolute.test(address) ? (onMainServer(address) ?? address) : chatHost(address))

/** A stored file has its path put behind the address of the store. */
export const storedFile = (cdnurl: string, path: string) => onChatHost(absolute.test(path) ? path : cdnurl + path)

/** One of the chat's own pictures; a host that spreads files may have them too. */
export const chatPicture = (name: string, spread = '') => {
  const path = join('/through/assets/addons/kefu/img', name)
  return onChatHost(spread ? join(spread, path) : path)
}

/** What the chat server handed out for this phone. */
export interface Tokens {
  kefu_token?: string
  kefu_tourists_token?: string
}

const withTokens = ({ kefu_token, kefu_tourists_token }: Tokens) =>
  (kefu_token ? `&token=${kefu_token}` : '') + (kefu_tourists_token ? `&kefu_tourists_token=${kefu_tourists_token}` : '')

const webstock = 'webstock?modulename=index'

export const uploadAddress = (uploadurl: string, tokens: Tokens) => onChatHost(join(uploadurl, webstock)) + withTokens(tokens)

export function socketAddress(wss: boolean, tokens: Tokens, userName: string) {
  const { baseURL } = baseServiceConfig.chat
  const host = baseURL ? join(`${wss || byHttps() ? 'wss' : 'ws'}://${baseURL}`, webstock) : chatHost(webstock).replace(/^http/, 'ws')
  return (host + withTokens(tokens)).replaceAll('|', '~') + (userName && `&username=${encodeURIComponent(userName)}`)
}
