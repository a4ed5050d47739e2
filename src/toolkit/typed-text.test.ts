import { expect, test } from 'vitest'
import { trimTyped, whenLeft, whileTyped } from './typed-text'

test.each([
  ['text', '11010119900307168X'],
  ['username', '11010119900307168x'],
  ['password', '11010119900307168x'],
] as const)('an identity number typed into a field of the kind "%s"', (kind, kept) =>
  expect(whileTyped('11010119900307168x', kind)).toBe(kept),
)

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
  ['300\t200', '300\t200', '300\t200', '300\t200'],
  ['注册资本（万元）：500', '500', '500', '500'],
  ['(010) 1234-5678', '01012345678', '01012345678', '0101234-5678'],
])('no different number remains of %j', (typed, ...left) =>
  expect([whileTyped(typed, 'digits'), whenLeft(typed, 'digits'), whenLeft(typed, 'number')]).toEqual(left),
)

test.each([
  ['云岭区⼭岚茶庄（个体⼯商⼾）', '云岭区山岚茶庄（个体工商户）'],
  ['⻓⻘⻋(⻰)', '长青车(龙)'],
  ['\u200b陈晓\u2060雨\ufeff', '陈晓雨'],
  ['می\u200cخواهم', 'می\u200cخواهم'],
])('a copied %j is read as it looks', (copied, text) => expect(trimTyped(copied)).toBe(text))
