/*
 * Checks the HTML made from typed text, and the one-line form of records in both directions.
 */
import { expect, test } from 'vitest'
import { readRecord, recordText, toHtml } from './wording'

const expression = [
  { title: '[微笑]', picture: 'http://chat/smile.svg' },
  { title: '[大笑]', picture: 'http://chat/laugh.svg' },
]
const smile = '<img class="emoji" src="http://chat/smile.svg">'
const anchor = (link: string) => `<a target="_blank" title="${link}" class="link" href="${link}">${link}</a>`

// A code in brackets that matches no emoji title stays as text and is escaped like the rest.
test.each([
  ['看 http://a.cn/b?c=1 吧', `看 ${anchor('http://a.cn')}/b?c=1 吧`],
  ['https://a.cn?b=1&c=2#d-3。', `${anchor('https://a.cn?b=1&amp;c=2#d-3')}。`],
  ['HTTP://a.cn http://A.cn', 'HTTP://a.cn http://A.cn'],
  ['[微笑][你好][微笑]', `${smile}[你好]${smile}`],
  ['[<b>]<img src=x onerror="a()">', '[&lt;b&gt;]&lt;img src=x onerror=&quot;a()&quot;&gt;'],
  ['   ', '   '],
])('"%s" as HTML', (text, html) => expect(toHtml(text, expression)).toBe(html))

test('a record is written as one line of text and read again', () => {
  const record = { 业务: '设立登记', 状态: '草稿' }
  expect(recordText(record)).toBe('业务=设立登记#状态=草稿#')
  expect(readRecord(recordText(record))).toEqual(record)
  // `a=1=2` splits into three parts, of which the first two count. `nothing` has no equals sign
  // and is dropped, while `b=` gives an empty value.
  expect(readRecord('a=1=2#nothing#b=')).toEqual({ a: '1', b: '' })
})
