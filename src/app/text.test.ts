/*
 * Checks the text helpers against fixed inputs and results, from escaping and dates to list
 * lookups and random serial numbers.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { dayText, generateUUID, getCityListText, getListText, paramToUnicode, timetostring, todayInChina, urlsencode } from './text'

// The mark "、" is U+3001, outside the escaped ranges, so it stays. The second value is already
// text, so it isn't quoted again.
test.each([
  [{ name: '云岭（东）、a' }, '{"name":"\\u4e91\\u5cad\\uff08\\u4e1c\\uff09、a"}'],
  ['{"name":"云"}', '{"name":"\\u4e91"}'],
])('%j is escaped for the server', (value, text) => expect(paramToUnicode(value)).toBe(text))

test("percent-encoding is the server's own", () => expect(urlsencode('a b*~云')).toBe('a+b%2A~%E4%BA%91'))

// The last row is 15:00 UTC. Summer time put China at UTC+9 that day, so a fixed offset of eight
// hours would give 23:00 on 4 May.
test.each([
  ['2024-03-05 07:08:09.0', undefined, '2024-03-05 07:08:09'],
  ['2024-03-05', 'YYYYmmdd', '20240305'],
  ['2024-03-05', 'Y-m-d', '2024-3-5'],
  ['2024-03-05', 'YYYY年mm月dd日', '2024年03月05日'],
  // Midnight in China, in a year with summer time.
  [String(Date.UTC(1990, 4, 4, 15)), undefined, '1990-05-05 00:00:00'],
])('%s as %s', (date, pattern, text) => expect(timetostring(date, pattern)).toBe(text))

test.each([
  ['2026-01-04T15:59:59Z', '2026-01-04'],
  ['2026-01-04T16:00:00Z', '2026-01-05'],
])('at %s, today is %s in China', (moment, day) => {
  vi.useFakeTimers({ now: new Date(moment), toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  expect(dayText(todayInChina())).toBe(day)
})

test('getListText finds only a value of the same type; for getCityListText, a number also matches its text', () => {
  const list = [
    { value: '0', text: '无' },
    { value: '1', text: '有' },
  ]
  // Index 0 is also the result when nothing matches, so the matching item stands second here.
  expect([getListText(list, 'value', 'text', 1), getCityListText(list, 'value', 'text', 1)]).toEqual(['', { resultData: '有', index: 1 }])
})

test('serial numbers have the form that the server expects', () => {
  expect(generateUUID()).toMatch(/^[0-9a-f]{12}4[0-9a-f]{3}[89ab][0-9a-f]{15}$/)
})
