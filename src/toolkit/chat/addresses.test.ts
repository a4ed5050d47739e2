/*
 * Checks how the chat's addresses are made from the settings, the page's own origin and what the
 * server sends. The first table covers the socket's address, and the last test covers files,
 * pictures and uploads. Both set the shared settings and a stubbed `location`, because the
 * encryption follows from the page's protocol as well as from the server's wish.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { baseServiceConfig } from '@/app/settings'
import { chatPicture, onChatHost, socketAddress, storedFile, uploadAddress } from './addresses'

const tokens = { kefu_token: '5|a', kefu_tourists_token: 'b' }
/**
 * In a socket address each "|" becomes "~", so the token "5|a" is expected as "5~a". An upload
 * address keeps the "|".
 */
const query = 'webstock?modulename=index&token=5~a&kefu_tourists_token=b'

afterEach(() => {
  Object.assign(baseServiceConfig, { host: '', serverAddresses: [], chat: { baseURL: '', https_switch: false, expression: [] } })
})

test.each([
  ['the app’s own host', 'https://app.cn', '', false, 'wss://app.cn/'],
  ['the app’s own host without encryption, whatever the server prefers', 'http://app.cn:80', '', true, 'ws://app.cn:80/'],
  ['another host', 'http://app.cn', 'chat.cn:99/k', false, 'ws://chat.cn:99/k/'],
  ['another host with encryption, if the server prefers that', 'http://app.cn', 'chat.cn', true, 'wss://chat.cn/'],
  ['another host with encryption, as a page from https needs it', 'https://app.cn', 'chat.cn', false, 'wss://chat.cn/'],
])('the connection goes to %s', (_, origin, baseURL, wss, host) => {
  vi.stubGlobal('location', { origin, protocol: `${origin.split(':')[0]}:` })
  baseServiceConfig.chat.baseURL = baseURL
  expect(socketAddress(wss, tokens, '晨光&token=x')).toBe(`${host}${query}&username=%E6%99%A8%E5%85%89%26token%3Dx`)
  // Without tokens and a name, no empty parameters are added.
  expect(socketAddress(wss, {}, '')).toBe(`${host}webstock?modulename=index`)
})

test('an internal address of the server is replaced by the address that the app can reach', () => {
  vi.stubGlobal('location', { origin: 'https://app.cn', protocol: 'https:' })
  baseServiceConfig.serverAddresses = ['http://10.0.0.5:7011']
  expect([
    storedFile('http://10.0.0.5:7011/through/assets', '/uploads/a.jpg'),
    storedFile('https://files.cn', '/a.jpg'),
    storedFile('https://files.cn', 'https://other.cn/a.jpg'),
    onChatHost('through/tool'),
    onChatHost('HTTPS://other.cn/tool'),
    chatPicture('/face/smile.svg'),
    chatPicture('more.png', 'https://files.cn/'),
    uploadAddress('http://10.0.0.5:7011/upload', tokens),
  ]).toEqual([
    'https://app.cn/through/assets/uploads/a.jpg',
    'https://files.cn/a.jpg',
    'https://other.cn/a.jpg',
    'https://app.cn/through/tool',
    'HTTPS://other.cn/tool',
    'https://app.cn/through/assets/addons/kefu/img/face/smile.svg',
    'https://files.cn/through/assets/addons/kefu/img/more.png',
    'https://app.cn/upload/webstock?modulename=index&token=5|a&kefu_tourists_token=b',
  ])
})
