/*
 * Checks the exact decimal arithmetic for contributions and the rule for paid-in amounts.
 */
import { expect, test } from 'vitest'
import { paidIn, percent, sum } from './contributions'

test('amounts add up exactly, and any other text counts as 0', () => {
  expect([sum(['0.1', '0.2']), sum(['100', '0.000001']), sum(['10', '', 'x', '90']), sum([])]).toEqual(['0.3', '100.000001', '100', '0'])
  // In floating point, 0.29 times 100 falls just below 29 and would round down to 28.
  expect([percent('29', '100'), percent('1', '3'), percent('0.07', '0.1'), percent('1', '0')]).toEqual(['29', '33', '70', ''])
  expect(['0', '0.5', '-1', 'x'].map((text) => paidIn(text))).toEqual([true, true, false, false])
})
