/*
 * Runs values through the rules that `getRules` builds and compares the messages of the rules that
 * fail, so an empty array means that the value is accepted.
 */
import { expect, test } from 'vitest'
import { getRules, type DescribedField } from './named-rules'

const faults = (field: Partial<DescribedField>, value: string) =>
  getRules({ rule: '', title: '手机', ...field })
    .filter(([passes]) => !passes(value))
    .map(([, message]) => message)

test('a field described by data gets its rules in order', () => {
  // Tags and spaces alone count as empty. `unknown` adds no rule, and neither does `constructor`,
  // although plain objects inherit that name.
  expect(faults({ rule: 'required; mobile;unknown;constructor' }, '<p> </p>')).toEqual(['手机不能为空', '请填写正确手机号码'])
  expect(faults({ rule: 'required; mobile' }, '13800000001')).toEqual([])
})

test.each([
  ['time', '23:59:59', '24:00:00'],
  ['date', '2024-02-29', '2023-02-29'],
  ['qq', '10001', '01234'],
  ['chinese', '云屏', '云屏a'],
  ['username', 'chen_01', '陈晓雨'],
  ['password', 'Kelvar@26', 'Kelvar 26'],
  ['letters', 'Kelvar', 'Kelvar1'],
])('"%s" accepts %s and refuses %s', (rule, right, wrong) => {
  expect([faults({ rule }, right).length, faults({ rule }, wrong).length]).toEqual([0, 1])
})

test('too few and too many choices are refused', () => {
  const field = { type: 'checkbox', minimum: 2, maximum: 2 }
  // The empty value gets only the message about the minimum, because the maximum rule lets it
  // pass.
  expect([faults(field, ''), faults(field, 'a,b'), faults(field, 'a,b,c')]).toEqual([['最少必须选择2项'], [], ['最多只能选择2项']])
})
