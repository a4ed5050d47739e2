import { expect, test, vi } from 'vitest'
import { useStandIn } from '../../../sandbox/standin'
import { baseServiceConfig } from '@/app/settings'
import { geocode, gisqueryarea } from './premises'

const standIn = useStandIn()
const organ = { DengJiJiGuan: '990101000', DengJiJiGuanWenZi: '云屏市云岭区市场监督管理局' }
/**
 * These values differ from both a new point and an empty one, so a kept point can be recognised.
 */
const before = { GeTiJingDu: '1', GeTiWeiDu: '2' }

/** Addresses on the sample map. The last case is a point outside the region. */
test.each([
  ['云屏市云岭区红旗街道长宁路18号', 'taken', undefined],
  ['云屏市锦溪区', 'cleared', /不在【云屏市云岭区市场监督管理局】管辖范围内.*【锦溪区市场监督管理局】/],
  [undefined, 'kept', /地图选点错误/],
])('premises at %s: the point is %s', async (address, result, words) => {
  const { lng, lat } = address ? (await geocode(address))! : { lng: 0, lat: 0 }
  // `gisqueryarea` writes into its argument, so each case needs its own copy.
  const data = { ...organ, ...before }
  await gisqueryarea(data, String(lng), String(lat))
  const expected = { taken: [String(lng), String(lat)], cleared: ['', ''], kept: ['1', '2'] }
  expect([data.GeTiJingDu, data.GeTiWeiDu]).toEqual(expected[result as keyof typeof expected])
  if (words) expect(standIn.said.join()).toMatch(words)
  else expect(standIn.said).toEqual([])
})

test('if the fence service doesn’t answer, the point stays and the person is told', async () => {
  baseServiceConfig.gisqueryarea = '/nowhere/'
  const data = { ...organ, ...before }
  await gisqueryarea(data, '100', '40')
  // The tests in this file share this object, so the path is put back for those that follow.
  baseServiceConfig.gisqueryarea = '/'
  expect([data, standIn.said]).toEqual([{ ...organ, ...before }, ['地址围栏请求失败，仍为原来的选点']])
})

/**
 * Only the next `fetch` call gets this reply.
 */
const reply = (value: unknown) => vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response(JSON.stringify(value)))

test('the organ’s code is recognised even if the fence service sends a number', async () => {
  // The form holds the code as text, so the two match only after conversion with `String`.
  reply({ code: '0', data: [{ deptCode: 990101000, deptName: '' }] })
  const data = { ...organ, ...before }
  await gisqueryarea(data, '100', '40')
  expect(data.GeTiJingDu).toBe('100')
})

// `Number('')` and `Number(null)` are both 0, so without a special case the second location would
// become the point 0, 0.
test.each([
  [
    { lng: '100.5', lat: 40 },
    { lng: 100.5, lat: 40 },
  ],
  [{ lng: '', lat: null }, undefined],
  [{ lng: '<img onerror=alert(1)>', lat: 40 }, undefined],
])('a place whose coordinates are not numbers has no point: %j', async (location, point) => {
  reply({ status: 0, result: { location } })
  expect(await geocode('红旗街道')).toEqual(point)
})
