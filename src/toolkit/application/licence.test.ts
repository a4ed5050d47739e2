import { expect, test } from 'vitest'
import { isUrl } from './licence'

test.each([
  ['http://127.0.0.1:7011/pdfs/a.pdf', true],
  ['ftp://192.168.1.10', true],
  ['https://证照.云屏-市.中国/执照?id=1', true],
  ['192.168.1.10/a.pdf', false],
  ['http://10.0.0.255/a.pdf', false],
  ['https://example.c0m', false],
  ['mailto:a@example.com', false],
  ['尚未生成', false],
  [undefined, false],
])('%s is a web address: %s', (text, is) => expect(isUrl(text)).toBe(is))
