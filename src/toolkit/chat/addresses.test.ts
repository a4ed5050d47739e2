import { afterEach, expect, test, vi } from 'vitest'
import { baseServiceConfig } from '@/app/settings'
import { chatPicture, onChatHost, socketAddress, storedFile, uploadAddress } from './addresses'

const tokens = { kefu_token: '5|a', kefu_tourists_token: 'b' }
const query = 'webstock?modulename=index&token=5~a&kefu_tourists_token=b'

afterEach(() => {
  Object.assign(baseServiceConfig, { host: '', serverAddresses: [], chat: { baseURL: '', https_switch: false, expression: [] } })
})

test.each([
  ['the own host as the app reaches it', 'https://app.cn', '', false, 'wss://app.cn/'],
  ['the own host in the clear, whatever the server prefers', 'http://app.cn:80', '', true, 'ws://app.cn:80/'],
  ['a host of its own', 'http://app.cn', 'chat.cn:99/k', false, 'ws://chat.cn:99/k/'],
  ['one that prefers to be secret', 'http://app.cn', 'chat.cn', true, 'wss://chat.cn/'],
  ['one that a page from https would not reach otherwise', 'https://app.cn', 'chat.cn', false, 'wss://chat.cn/'],
])('the line goes to %s', (_, origin, baseURL, wss, host) => {
  vi.stubGlobal('location', { origin, protocol: `${origin.split(':')[0]}:` })
  baseServiceConfig.chat.baseURL = baseURL
  expect(socketAddress(wss, tokens, '晨光&token=x')).toBe(`${host}${query}&username=%E6%99%A8%E5%85%89%26token%3Dx`)
  expect(socketAddress(wss, {}, '')).toBe(`${host}webstock?modulename=index`)
})

test('what the server names by its own address is reached as the app reaches the server', () => {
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
