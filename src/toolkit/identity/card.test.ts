/*
 * Checks how a scanned card is accepted and turned into form details: its last valid day, the
 * match of number and name with the typed ones, and the values taken over from both sides. The
 * clock is faked around each test because expiry depends on the current day in China. Tests that
 * lead to a question read it from the shared `questions` list and answer it there.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { recogniseCard } from '@/app/recognition'
import { questions } from '@/platform/ask'
import type { CardPhoto } from '@/platform/device'
import { belongsTo, emblemFault, detailsOnCard } from './card'

const photo = { cardno: '11010119900307168x', name: '陈晓雨', validdate1: '20200105', validdate2: '20260105' } as CardPhoto

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-01-05T23:00:00+08:00') }))
afterEach(() => void vi.useRealTimers())

// Days are compared as hyphenated text: 20260104 becomes 2026-01-04, which sorts before 2026-01-05
// and has expired, while 2026-01-05 itself isn't smaller and passes.
test.each([
  ['20260105', undefined],
  ['20260104', '身份证已过期'],
  ['2026-01-05 00:00:00', undefined],
  ['2026-01-04 00:00:00', '身份证已过期'],
  ['长期', undefined],
  ['', '未识别出信息，请重新识别'],
])('a card valid until "%s"', (validdate2, fault) => expect(emblemFault({ ...photo, validdate2 })).toBe(fault))

test('days get hyphens, and a card without an end keeps its “长期”', () => {
  const read = (validdate2: string) => detailsOnCard({ portrait: photo, emblem: { ...photo, validdate2 } })
  expect(read('20260105')).toMatchObject({ startDate: '2020-01-05', endDate: '2026-01-05' })
  expect(read('2026-01-05 00:00:00').endDate).toBe('2026-01-05')
  expect(read('长期').endDate).toBe('长期')
})

test('a card is complete even if the service reads only number, portrait and last day', async () => {
  vi.stubGlobal('fetch', async (_: string, { body }: RequestInit) =>
    Response.json(
      JSON.parse(body as string).getFace
        ? { result: 0, cardno: '130102198001010117', face: { image: 'FACE' } }
        : { result: 0, validdate2: '20400101' },
    ),
  )
  const [portrait, emblem] = await Promise.all(
    (['portrait', 'emblem'] as const).map(async (side) => ({ ...(await recogniseCard(side, 'PICTURE'))!, picture: 'PICTURE' })),
  )
  expect(await belongsTo(portrait, { zjNum: '130102198001010117', name: '王建国' })).toBe(true)
  // The number alone gives 19800101 as the birthday and, through its odd second last digit 1, the
  // sex. Unread values must arrive as empty strings, since `toEqual` wouldn't take undefined for
  // them.
  expect(detailsOnCard({ portrait, emblem })).toEqual({
    ...{ sex: '男', birthday: '1980-01-01', startDate: '', endDate: '2040-01-01' },
    ...{ province: '', city: '', nation: '', address: '', signOrg: '' },
  })
})

test.each([
  ['a final x in upper or lower case', { zjNum: '11010119900307168X', name: '陈晓雨' }, photo, true, ''],
  [
    'a name that was typed with another dot',
    { zjNum: '11010119900307168X', name: '阿依.努尔' },
    { ...photo, name: '阿依·努尔', sureOfName: true },
    true,
    '',
  ],
  ['a different number', { zjNum: '120101199506123113', name: '陈晓雨' }, photo, false, '证件号码与填写的证件号码不一致'],
  ['a different name that was perhaps misread', { zjNum: '11010119900307168X', name: '陈小雨' }, photo, true, '如一致请忽略'],
  [
    'a different name that was certainly read correctly',
    { zjNum: '11010119900307168X', name: '陈小雨' },
    { ...photo, sureOfName: true },
    false,
    '姓名与填写的姓名不一致',
  ],
])('%s', async (_, typed, read, taken, words) => {
  // Not awaited yet, because a case with a question settles only after the answer below.
  const done = belongsTo(read, typed)
  expect(questions.map(({ text }) => text).join()).toContain(words)
  // Every text contains the empty string, so only this count proves that nothing was asked.
  expect(questions.length).toBe(words ? 1 : 0)
  questions[0]?.answer(true)
  expect(await done).toBe(taken)
})
