/*
 * Checks the address that `webFormAddress` builds from a query and a fixed login. Each row pairs a
 * query with its exact address, or with `undefined` where the business type has no page.
 */
import { afterEach, expect, test } from 'vitest'
import { baseServiceConfig } from '@/app/settings'
import { webFormAddress } from './web-form'

const login = { userId: 'u1', userName: '', sessionId: 's1', isUnitsOrPerson: '0', time: '' }
baseServiceConfig.h5webviewUrl = 'https://forms.example/app/'
// The tests share one settings object and the last test empties this address, so it is put back
// after each test.
afterEach(() => (baseServiceConfig.h5webviewUrl = 'https://forms.example/app/'))

const site = 'https://forms.example/app/pages/index/shixiang'
/**
 * The login comes last, and replaces login parameters in the query however they are capitalized.
 */
const mine = 'sessionid=s1&userId=u1'
test.each([
  [{ serialNo: 'a', infoflowId: 'b', ywlx: '30' }, `${site}/alteration?serialNo=a&infoflowId=b&ywlx=30&${mine}`],
  [{ ywlx: '42', name: '甲&乙=丙' }, `${site}/kelvarsubject?ywlx=42&name=%E7%94%B2%26%E4%B9%99%3D%E4%B8%99&${mine}`],
  [{ ywlx: '70', SessionId: 'other', USERID: 'other', sessionid: 'other' }, `${site}/transfer?ywlx=70&${mine}`],
  [{ ywlx: '50' }, undefined],
  [{ ywlx: 'toString' }, undefined],
  [{}, undefined],
])('%o', (query, address) => expect(webFormAddress(query as Record<string, string>, login)).toBe(address))

test('a deployment without the site has no web forms', () => {
  baseServiceConfig.h5webviewUrl = ''
  expect(webFormAddress({ ywlx: '30' }, login)).toBeUndefined()
})
