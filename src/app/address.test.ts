/*
 * Checks how addresses are written, read, matched to pages and copied. The tests for links and
 * copying stub the browser's globals first, because the functions read them when called.
 */
import { expect, test, vi } from 'vitest'
import { toasts } from '@/platform/ask'
import { copyUrl, GetRequest, linkTarget, pageAt, setUrlParam } from './address'
import { baseServiceConfig } from './settings'

test('a record is written as a query and read back', () => {
  expect([setUrlParam({}), setUrlParam({ serialNo: 'a1', did: 2 })]).toEqual(['', '?serialNo=a1&did=2'])
  // `decodeURIComponent` alone would throw on `%u4e91`, so that form is converted first. The `=x`
  // is lost because only the first two parts around "=" are used.
  expect(GetRequest('?serialNo=a1&name=%u4e91%E5%B2%AD=x&did')).toEqual({ serialNo: 'a1', name: '云岭', did: '' })
  expect(GetRequest('serialNo=a1')).toEqual({})
})

test('a page that the server names is found by its path, whatever its query is', () => {
  expect(pageAt('/pages/index/shixiang/enchange?ywlx=30&back=1')).toEqual(['pages/index/shixiang/enchange', { ywlx: '30', back: '1' }])
  expect(pageAt('pages/index/index')).toEqual(['pages/index/index', {}])
  // The whole text before "?" is compared, so a full URL matches no page even if it ends with a
  // page's path.
  expect([pageAt('/pages/gone/gone?a=1'), pageAt('https://example.com/pages/index/index'), pageAt('')]).toEqual([
    undefined,
    undefined,
    undefined,
  ])
})

// Dot segments are resolved before the path is compared: `/pages/mine/../../pdfs/a.html` becomes
// `/pdfs/a.html`, which is a file.
test.each([
  ['https://app.cn', { page: 'https://app.cn/' }],
  ['http://app.cn/pages/mine/jindu/jindu?a=1', { page: 'https://app.cn/pages/mine/jindu/jindu?a=1' }],
  ['http://10.0.0.5:7011/pages/mine/mine', { page: 'https://app.cn/pages/mine/mine' }],
  ['HTTPS://who@APP.cn:443/pages/mine/../../pdfs/a.html#b', { file: 'https://app.cn/pdfs/a.html' }],
  ['//app.cn/pages/mine/mine.html', { file: 'https://app.cn/pages/mine/mine.html' }],
  ['http://10.0.0.5:7011/pdfs/a.html?b', { file: 'https://app.cn/pdfs/a.html?b' }],
  ['https://app.cn.example.com/pages/mine/mine', {}],
  ['https://example.com/https://app.cn/', {}],
  ['tel:12345', {}],
])('a link to "%s" opens a page, a file or nothing', (address, opened) => {
  vi.stubGlobal('location', { origin: 'https://app.cn' })
  // Links to this address count as the main server's and come back with the app's own origin.
  baseServiceConfig.serverAddresses = ['http://10.0.0.5:7011']
  expect(linkTarget(address)).toEqual(opened)
})

test('the notice "复制成功" comes only if the address was copied', async () => {
  // The order matters: the first copy fails and must leave `toasts` empty, the second succeeds and
  // adds one notice.
  const writeText = vi.fn().mockRejectedValueOnce(new Error('not allowed')).mockResolvedValueOnce(undefined)
  vi.stubGlobal('navigator', { clipboard: { writeText } })
  vi.stubGlobal('location', { href: 'https://example.com/pages/mine/mine' })
  await copyUrl()
  expect(toasts).toEqual([])
  await copyUrl()
  expect([writeText.mock.lastCall, toasts.length]).toEqual([['https://example.com/pages/mine/mine'], 1])
})
