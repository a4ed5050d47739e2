/*
 * Tests list lookups and place names against simulated server replies. A refusal is set up just
 * before the request that should meet it, so the order of calls within a test matters.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { useStandIn } from '../../sandbox/standin'
import { dictionary } from './dictionaries'
import { getDataRt } from './places'

const standIn = useStandIn()
afterEach(() => void vi.useRealTimers())

const texts = async (code: string, parentCode?: string) => (await dictionary(code, { parentCode })).map(({ text }) => text)

test('a list is requested only once a day, and an outdated list is never used', async () => {
  const start = Date.now()
  // Fakes only `Date`, which decides a list's age; real timers keep running.
  const later = (seconds: number) => vi.useFakeTimers({ now: start + seconds * 1000, toFake: ['Date'] })
  later(0)
  expect(await texts('RADEDE_SC_SEX')).toEqual(['男', '女'])
  await standIn.sandbox('next', { operation: 'sc.getDictItemByDictCode', reply: 'refuse', message: '系统繁忙' })
  later(86_400)
  // At exactly 86,400 seconds the kept list still counts, so the refusal stays waiting until the
  // request one second later.
  expect(await texts('RADEDE_SC_SEX')).toEqual(['男', '女'])
  later(86_401)
  await expect(texts('RADEDE_SC_SEX')).rejects.toThrow('系统繁忙')
})

test('the places of a region are not confused with the list of all regions', async () => {
  // Comes first because, if these places were kept under the bare dictionary code, the next call
  // would return them instead of the regions.
  expect(await texts('RADEDE_SC_DISTRICT', '990000')).toContain('云屏市')
  expect(await texts('RADEDE_SC_DISTRICT')).toContain('Kelvar自治区')
  expect(await texts('RADEDE_SC_DISTRICT', '990100')).toContain('云岭区')
})

test('a place gets its names down to the street; if a code is missing, its name is empty', async () => {
  expect(await getDataRt(['990000', '990100', '990101', '990101001'])).toEqual({
    proname: 'Kelvar自治区',
    cityname: '云屏市',
    couname: '云岭区',
    streename: '红旗街道',
    showname: 'Kelvar自治区云屏市云岭区红旗街道',
  })
  // The district has a code, but without its city it gets no name.
  expect(await getDataRt(['990000', '', '990101', ''])).toMatchObject({ couname: '', showname: 'Kelvar自治区' })
  await standIn.sandbox('next', { operation: 'sc.getDictItemByDictCode', reply: 'refuse' })
  await expect(getDataRt(['990000', '990100', '', ''])).rejects.toThrow('操作失败')
})
