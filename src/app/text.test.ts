import { expect, test } from 'vitest'
import {
  finishedNumber,
  generateUUID,
  getCityListText,
  getListText,
  paramToUnicode,
  plainNumber,
  timetostring,
  trimTyped,
  urlsencode,
} from './text'

test.each([
  [{ name: '云岭（东）、a' }, '{"name":"\\u4e91\\u5cad\\uff08\\u4e1c\\uff09、a"}'],
  ['{"name":"云"}', '{"name":"\\u4e91"}'],
])('%j is escaped for the server', (value, text) => expect(paramToUnicode(value)).toBe(text))

test("percent-encoding is the server's own", () => expect(urlsencode('a b*~云')).toBe('a+b%2A~%E4%BA%91'))

test.each([
  ['2024-03-05 07:08:09.0', undefined, '2024-03-05 07:08:09'],
  ['2024-03-05', 'YYYYmmdd', '20240305'],
  ['2024-03-05', 'Y-m-d', '2024-3-5'],
  ['2024-03-05', 'YYYY年mm月dd日', '2024年03月05日'],
])('%s as %s', (date, pattern, text) => expect(timetostring(date, pattern)).toBe(text))

test('getListText finds only a value of the same type; for getCityListText, a number also matches its text', () => {
  const list = [
    { value: '0', text: '无' },
    { value: '1', text: '有' },
  ]
  expect([getListText(list, 'value', 'text', 1), getCityListText(list, 'value', 'text', 1)]).toEqual(['', { resultData: '有', index: 1 }])
})

test('serial numbers have the form that the server expects', () => {
  expect(generateUUID()).toMatch(/^[0-9a-f]{12}4[0-9a-f]{3}[89ab][0-9a-f]{15}$/)
})

test.each([
  // typed, as a whole number while and after it is typed, as an amount after it is typed
  ['1.5', '1.5', '1.5', '1.5'],
  ['12.00', '12.00', '12', '12.00'],
  [' ￥1,000.50元', '1000.50', '1000.50', '1000.50'],
  ['１２万元', '12', '12', '12'],
  ['12。', '12。', '12', '12'],
  ['1.2E+03', '1.2E+03', '1.2E+03', '1.2E+03'],
  ['1.2 亿元', '1.2 亿元', '1.2 亿元', '1.2 亿元'],
  ['1·5', '1·5', '1·5', '1·5'],
  ['120m2', '120m2', '120m2', '120m2'],
  ['10万～20万', '10万～20万', '10万～20万', '10万～20万'],
  ['1元/2', '1元/2', '1元/2', '1元/2'],
  ['500万元（实缴100万元）', '500万元（实缴100万元）', '500万元（实缴100万元）', '500万元（实缴100万元）'],
  ['注册资本（万元）：500', '500', '500', '500'],
  ['(010) 1234-5678', '01012345678', '01012345678', '0101234-5678'],
])('no different number remains of %j', (typed, ...left) =>
  expect([plainNumber(typed, false), finishedNumber(typed, false), finishedNumber(typed, true)]).toEqual(left),
)

test.each([
  ['云岭区⼭岚茶庄（个体⼯商⼾）', '云岭区山岚茶庄（个体工商户）'],
  ['⻓⻘⻋(⻰)', '长青车(龙)'],
  ['\u200b陈晓\u2060雨\ufeff', '陈晓雨'],
  ['می\u200cخواهم', 'می\u200cخواهم'],
])('a copied %j is read as it looks', (copied, text) => expect(trimTyped(copied)).toBe(text))
