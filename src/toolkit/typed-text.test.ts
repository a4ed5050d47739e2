/*
 * Passes typed and pasted samples through the cleaning functions and compares what remains.
 */
import { expect, test } from 'vitest'
import { trimTyped, whenLeft, whileTyped } from './typed-text'

/**
 * The tables below list their results in this order: first as `digits`, then as `amount`.
 */
const leftOf = (typed: string) => [whenLeft(typed, 'digits'), whenLeft(typed, 'amount')]

// Of these kinds, only `text` may hold an identity number, so only there does the final x become a
// capital.
test.each([
  ['text', '11010119900307168X'],
  ['username', '11010119900307168x'],
  ['password', '11010119900307168x'],
] as const)('an identity number typed into a field of the kind "%s"', (kind, kept) =>
  expect(whileTyped('11010119900307168x', kind)).toBe(kept),
)

// "万元整" counts as a unit only for an amount, so as `digits` that text stays whole.
test.each([
  // typed, as a whole number, as an amount in 万元
  ['1.5', '1.5', '1.5'],
  ['12.00', '12', '12.00'],
  ['12。', '12', '12'],
  ['1,234,567', '1234567', '1234567'],
  ['１２，０００ 人', '12000', '12000'],
  ['500名', '500', '500'],
  ['注册资本（万元）：￥1 000.50', '1000.50', '1000.50'],
  ['营业面积\t120㎡', '120', '120'],
  ['人民币 50 万元整', '人民币 50 万元整', '50'],
])('a number remains of %j', (typed, ...left) => expect(leftOf(typed)).toEqual(left))

// In "1.234,567" the number ends after 1.234, and the rest, ",567", is no known unit, so the whole
// text is returned.
test.each([
  ...['1.2万平方米', '6个月', '5-10人', '5，10人', '50000元', '120万美元', '1.2 亿元', '1.2E+03', '1·5', '10万～20万', '500(100)'],
  ...['500万元（实缴100万元）', '300\t200', '港币300', '0990-2300001', '1.234,567', '-5', '无'],
])('%j stays as typed, because a different number would remain', (typed) => expect(leftOf(typed)).toEqual([typed, typed]))

test('a unit stays while people type, because it can become another unit', () => expect(whileTyped('120万', 'amount')).toBe('120万'))

// U+200C stays because the Persian word is spelled with it.
test.each([
  ['云岭区⼭岚茶庄（个体⼯商⼾）', '云岭区山岚茶庄（个体工商户）'],
  ['⻓⻘⻋(⻰)', '长青车(龙)'],
  ['\u200b陈晓\u2060雨\ufeff', '陈晓雨'],
  ['می\u200cخواهم', 'می\u200cخواهم'],
])('a copied %j is read as it looks', (copied, text) => expect(trimTyped(copied)).toBe(text))
