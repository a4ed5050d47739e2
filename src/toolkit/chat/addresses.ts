import { baseServiceConfig, baseServiceUrl, join, onMainServer } from '@/app/settings'

/** The addresses of the chat host. A page that was loaded by https can reach only https addresses. */

const byHttps = () => globalThis.location?.protocol === 'https:'

function chatHost(path: string) {
  const { baseURL, https_switch } = baseServiceConfig.chat
  return baseURL ? join(`${https_switch || byHttps() ? 'https' : 'http'}://${baseURL}`, path) : baseServiceUrl.main(path)
}

const absolute = /^https?:\/\//i

/** Gives a complete address, because the server sometimes sends only a path on the chat host. */
export const onChatHost = (address = '') => (absolute.test(address) ? (onMainServer(address) ?? address) : chatHost(address))

/** The address of a stored file. If the server gives only a path, the store's address is put before the path. */
export const storedFile = (cdnurl: string, path: string) => onChatHost(absolute.test(path) ? path : cdnurl + path)

/** The address of one of the chat's own pictures. If the server names a CDN, the picture comes from there. */
export const chatPicture = (name: string, cdn = '') => {
  const path = join('/through/assets/addons/kefu/img', name)
  return onChatHost(cdn ? join(cdn, path) : path)
}

/** The tokens that the chat server has given to this phone. */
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
