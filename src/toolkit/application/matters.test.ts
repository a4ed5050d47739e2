/*
 * Checks pageForMatter case by case. Each case lays its own fields over the pledge and its
 * settings over the shared baseServiceConfig, then compares the result, which is a page with its
 * query, a message or undefined.
 */
import { afterEach, expect, test } from 'vitest'
import type { MatterItem } from '@/app/operations/matters'
import { baseServiceConfig } from '@/app/settings'
import { pageForMatter } from './matters'

// The cases share one settings object. A zeqcheck of 1 left by one case would change the answers
// of the next.
afterEach(() => Object.assign(baseServiceConfig, { zeqcheck: 0, h5webviewUrl: '' }))

const person = { userId: 'u1', userName: '', sessionId: 's1', isUnitsOrPerson: '1', time: '' }
/**
 * The two addresses name different flows, so the result shows which one was read: f1 from
 * MOBILE_ITEM_URL wins, and f2 counts only when that field is empty.
 */
const pledge = {
  ITEM_NAME: '股权出质',
  ITEM_CODE: 'P1',
  FIELD: 'stock',
  MOBILE_ITEM_URL: 'f1',
  ITEM_URL: 'a.jsp?x=1&infoflowId=f2',
  DN_TASKCODE: 't1',
}
const stock = 'pages/index/shixiang/stock'
const change = { FIELD: 'radede', MOBILE_ITEM_URL: '/pages/index/shixiang/enchange?ywlx=30' }

test.each([
  ['a pledge', {}, {}, [stock, { code: 'P1', infoflowId: 'f1', back: '1' }]],
  ['a pledge that names its flow in the address', { MOBILE_ITEM_URL: '' }, {}, [stock, { code: 'P1', infoflowId: 'f2', back: '1' }]],
  [
    'a registration',
    { FIELD: 'radede', MOBILE_ITEM_URL: '/pages/index/matter/business/business?ywlx=20' },
    {},
    ['pages/index/matter/business/business', { ywlx: '20' }],
  ],
  ['a change on the web-form site', change, { h5webviewUrl: '/forms/' }, ['pages/index/shixiang/enchange', { ywlx: '30' }]],
  ['a change without a web-form site', change, {}, undefined],
  ['a matter without a name', { ITEM_NAME: '' }, {}, '此功能暂未开放'],
  ['an enterprise’s matter in the portal', {}, { zeqcheck: 1 }, '此事项为企业事项，请使用企业账号登录办理'],
  [
    'the establishment in the portal',
    { ITEM_NAME: '市场主体设立登记' },
    { zeqcheck: 1 },
    [stock, { code: 'P1', infoflowId: 'f1', back: '1', itemcity_code: 't1' }],
  ],
])('%s', (_, more, settings, way) => {
  Object.assign(baseServiceConfig, settings)
  expect(pageForMatter({ ...pledge, ...more } as MatterItem, person)).toEqual(way)
})
