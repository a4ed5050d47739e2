/*
 * Runs the field rules on texts that must pass and texts that must be refused, then checks the
 * functions that read ages, birth dates and both forms of an identity number. Results that depend
 * on the current day are checked with a fixed clock, which is reset after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import * as rules from './rules'

/**
 * Nine o'clock at +08:00 is 01:00 UTC, so both have the same calendar day. Only `Date` is faked;
 * timers keep running.
 */
const today = (day: string) => vi.useFakeTimers({ now: new Date(`${day}T09:00:00+08:00`), toFake: ['Date'] })
afterEach(() => void vi.useRealTimers())

/**
 * In the first identity number, the weighted sum is 200, and 200 % 11 = 2 selects "X". In the
 * valid credit code, the sum is 2821 = 91 × 31, so the check value is (31 - 0) % 31 = 0.
 * Lower-case letters and "O" are not in the credit code's alphabet.
 */
const cases: [name: string, rule: (text: string) => boolean, passes: string[], refuses: string[]][] = [
  [
    'identity number',
    rules.checkIdCardString,
    // The last number belongs to a person who was born today
    ['11010119900307168X', '11010119900307168x', '110101900307168', '110101202405010016'],
    // The faults: a wrong check character, an unknown province, 30 February, a birth date in the future, 16 characters
    ['110101199003071681', '160101199003071689', '110101199002301682', '110101202405020011', '1101011990030716'],
  ],
  ['credit code', rules.CheckSocialCreditCode, ['91990101KELYAR0120'], ['91990101KELYAR0121', '91990101kelyar0120', '91990101KELOAR0120']],
  [
    'special characters',
    rules.charactersSpecialCheck,
    ['长宁路18号-2', '阿布·买买提', '100%'],
    ['长宁路（18号）', '长宁路18号。', '3#楼', '长宁 路'],
  ],
  ['mobile number', rules.mobile, ['13800000001', '19912345678'], ['12800000001', '1380000000', '138000000011']],
  ['e-mail address', rules.email, ['chen.xiaoyu+a@mail.example.com'], ['chen@example', '@example.com', 'chen xiaoyu@example.com']],
  [
    'web address',
    rules.webAddress,
    ['www.example.com', 'https://example.com:8080/a?b=1', '晨光.中国'],
    ['example', 'http://', 'www.example.com/a b'],
  ],
  ['landline with its area code', rules.telephone, ['010-12345678', '0990-1234567'], ['010-1234567', '09901234567', '0990-1234567-1']],
  [
    'landline as written',
    rules.fixedLine,
    ['2300001', '0990-2300001', '09902300001', '010-12345678-801'],
    ['230000', '0990-23000a1', '13-2300001'],
  ],
  ['postcode', rules.postcode, ['830000', '010010'], ['140000', '820000', '83000', '8300001']],
  ['amount with six decimals', rules.amount(6), ['5', '0.5', '10.123456'], ['0', '05', '10.1234567', '1.', '-5']],
  ['1 to 99', rules.upTo99, ['1', '99'], ['0', '01', '100']],
  ['two to five Chinese characters', rules.twoToFiveChinese, ['商住', '商住两用房'], ['商', '商住两用房屋', '商住A']],
  ['one line', rules.oneLine(4), ['商住两用'], ['商住两用房', '商\n住']],
]

test.each(cases)('%s', (_, rule, passes, refuses) => {
  // The table relies on this day: a birth on 2024-05-01 passes, and one on 2024-05-02 is in the
  // future.
  today('2024-05-01')
  // Comparing the filtered list with an empty one makes a failure show the texts concerned.
  expect(passes.filter((text) => !rule(text))).toEqual([])
  expect(refuses.filter((text) => rule(text))).toEqual([])
})

test('the age changes on the birthday', () => {
  today('2008-03-07')
  expect(rules.analyzeIDCard('11010119900307168X')).toBe(18)
  today('2008-03-06')
  expect(rules.analyzeIDCard('11010119900307168x')).toBe(17)
  // The day 1 is less than 7, but the month is past March, so no year may be subtracted.
  today('2008-12-01')
  expect(rules.analyzeIDCard('11010119900307168X')).toBe(18)
  expect([rules.analyzeIDCard(''), rules.analyzeIDCard('1101')]).toEqual([0, ''])
})

test('an identity number can be converted and read in its old and its new form', () => {
  const [old, whole] = ['110101900307168', '11010119900307168X']
  // 110101 + 19 + 900307168 gives 17 digits, and the computed "X" completes them. Any length other
  // than 15 or 18 gives `undefined`.
  expect([old, whole, '1101'].map(rules.getId18)).toEqual([whole, whole, undefined])
  expect([old, whole, '1101'].map(rules.getId15)).toEqual([old, old, undefined])
  // The digit for the sex is 8 in both forms; an even digit means 女.
  const woman = { gender: '女', birthday: '1990-03-07' }
  expect([old, whole, '1101'].map(rules.getIdCardInfo)).toEqual([woman, woman, { gender: '', birthday: '' }])
})

test('the age from a date depends only on the year', () => {
  today('2024-01-01')
  // This person is still 17 on that day, but 2024 - 2006 = 18.
  expect(rules.agesChange('2006-12-31')).toBe(18)
  // 29 February 2023 would roll over to 1 March, and the second text mixes its separators.
  expect(['2023/02/29', '2023-2/1', ''].map(rules.agesChange)).toEqual([false, false, false])
})

test('a date can be refused because it is before or after another date', () => {
  // Despite the name, `true` means that the date is accepted; a refused date gives the message.
  const refused = (value: string, operator: string, other = '2024-04-30') => rules.dateSectionChange(other, '日期不正确', value, operator)
  expect(refused('2024-05-01', '>')).toBe('日期不正确')
  expect([refused('2024-04-30', '>'), refused('2024-05-01', ''), refused('2024-05-01', '>', '')]).toEqual([true, true, true])
})
