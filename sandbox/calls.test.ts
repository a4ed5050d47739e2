import { expect, test, vi } from 'vitest'
import { loginPath } from '@/app/page-table'
import { getUserInfo } from '@/app/profile'
import { recogniseCard } from '@/app/recognition'
import { call, myRequest, type CallOptions } from '@/app/request'
import { dropOldSession, lastLogin, login, readSession, startSession } from '@/app/session'
import { baseServiceConfig, baseServiceUrl } from '@/app/settings'
import { LoginLapsed, NoReply } from '@/platform/http'
import { top } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { deleteFile } from '@/toolkit/application/item-materials'
import { openChat } from '@/toolkit/chat/opening'
import { geocode } from '@/toolkit/services/premises'
import { paramquery } from '@/toolkit/services/restrictions'
import { useStandIn } from './standin'

const standIn = useStandIn()
/**
 * The argument is fixed, so two of these calls at the same time are equal questions. The test that
 * counts requests relies on this.
 */
const ask = () => call('psout.queryUgRelation', { USER_ID: 'geren' })

test('if the login expires during several calls, the person is told only once, the login page opens, and the account is remembered', async () => {
  await standIn.logIn()
  for (const operation of ['psout.queryUgRelation', 'psout.getReginfo'] as const)
    await standIn.sandbox('next', { operation, reply: 'loginPage' })
  // Waits for both calls even if they fail. `Promise.all` would throw at the first failure, before
  // the second call could repeat the message.
  await Promise.allSettled([ask(), getUserInfo()])
  expect([login.value, lastLogin()?.userId]).toEqual([undefined, 'geren'])
  // The calls don't wait for the login page, so its path is polled. The messages are checked after
  // that, when a late second one would show up too.
  await expect.poll(() => top()?.path, { timeout: 60_000 }).toBe(loginPath)
  expect(standIn.said).toEqual(['登录账户已过期，请重新登录'])
})

// The flag tells whether the login ends. A login page from the first four services gives `NoReply`
// and leaves the login alone; from the deletion of a file, it means that the login has lapsed.
test.each([
  ['the version service', false, () => myRequest({ url: baseServiceUrl.getNewVersion() })],
  ['the map', false, () => geocode('中山路1号')],
  ['card recognition', false, () => recogniseCard('portrait', '')],
  ['customer service', false, openChat],
  ['the deletion of a file', true, () => deleteFile({ name: '', mime_type: '', url: '', delete_url: 'files/delete' })],
])('if %s answers with a login page, the login ends: %s', async (_, ends, ask) => {
  await standIn.logIn()
  // The current `fetch` is kept before it is replaced, because the replacement passes calls under
  // `mobile()` on to it and would otherwise call itself without end.
  const send = globalThis.fetch
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    const known = String(url).startsWith(baseServiceUrl.mobile())
    return known ? send(url, init) : new Response('<form action="/psout/jsp/vordex/psout/network/login.jsp">')
  })
  // Turns the error into a value, so that its class and the login can both be checked. If the call
  // succeeds, its result is no instance of either class, and the test fails.
  const error = await ask().catch((thrown: unknown) => thrown)
  expect(error).toBeInstanceOf(ends ? LoginLapsed : NoReply)
  expect(!login.value).toBe(ends)
})

test.each([
  ['loginPage', LoginLapsed],
  ['script', LoginLapsed],
  ['break', NoReply],
] as const)('a reply of the kind "%s" throws an error', async (reply, error) => {
  await standIn.logIn()
  await standIn.sandbox('next', { operation: 'psout.queryUgRelation', reply })
  await expect(ask()).rejects.toThrow(error)
})

const getState = (options?: CallOptions) => call('radedeout.getBizState', { serialNo: '1' }, options)
test.each([
  ['radedeout.getBizState', 'loginPage', getState],
  ['radedeout.getBizState', 'script', getState],
  ['radedeout.getBizState', 'loginPage', () => getState({ quiet: true })],
  // This one sends no login.
  ['sc.getDictItemByDictCode', 'loginPage', () => call('sc.getDictItemByDictCode', { dictCode: 'x' })],
] as const)('if %s hears late that an earlier login has expired ("%s"), the current login stays', async (operation, reply, ask) => {
  await standIn.logIn()
  await standIn.sandbox('next', { operation, reply })
  // The call is deliberately not awaited yet: it starts under the old login, and the new session
  // begins before its reply is handled. With the two steps swapped, the reply would concern the
  // present login and end it.
  const asked = ask()
  startSession({ ...login.value!, sessionId: 'present' })
  await expect(asked).rejects.toThrow(LoginLapsed)
  expect([login.value?.sessionId, standIn.said]).toEqual(['present', []])
})

test('a login is valid only on the day on which it was made', async () => {
  await standIn.logIn()
  dropOldSession()
  expect(login.value?.userId).toBe('geren')
  // Written straight to the storage, so `readSession` must load it before `dropOldSession` can
  // judge its day. Unlike a lapsed login, which leaves the account in `lastLogin()`, a login from
  // another day leaves nothing.
  storage.set('user_login_info', { ...login.value, time: '20260105' })
  readSession()
  dropOldSession()
  expect(lastLogin()).toBeUndefined()
})

test('a refused call returns the server’s message', async () => {
  await standIn.sandbox('next', { operation: 'psout.queryUgRelation', reply: 'refuse', message: '系统维护中' })
  expect(await ask()).toMatchObject({ done: false, words: '系统维护中', code: '1' })
})

// A message that is merely the name of a Java exception would tell the person nothing, so `words`
// is empty. A readable message is passed on unchanged.
test.each([
  ['java.lang.NullPointerException', 'java.lang.NullPointerException', ''],
  ['org.tremvik.next.core.BusinessException', '业务已提交，不能修改', '业务已提交，不能修改'],
])('if an application’s step is refused with the code %s and the message "%s", the server’s reason is "%s"', async (code, msg, words) => {
  await standIn.logIn()
  // The refusal sits in a JSON string inside the reply, whose own code is 0. A check of the outer
  // code alone would take this step for a success.
  const result = JSON.stringify({ status: 'fail', message: msg, error: { code, msg } })
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({ code: 0, errMsg: msg, result }))
  expect(await call('radedeout.outAutoBack', {} as never)).toMatchObject({ done: false, words })
})

test('an unknown argument does not compile, and the server refuses it', async () => {
  const args = { USER_ID: 'geren', userId: 'geren' }
  // @ts-expect-error -- other operations call this argument `userId`
  expect(await call('psout.queryUgRelation', args)).toMatchObject({ done: false })
})

// What stands in for a missing value depends on the operation: an empty result gives undefined for
// the upload, and an absent one gives an empty list for the dictionary. The first reply has no
// `code` and still succeeds.
test.each([
  ['radedeout.queryHandleBusiness', { result: '{"map":{"handleBusiness":{"applySeal":"1"}}}' }, { applySeal: '1' }],
  ['radede.uploadCerAndOcr', { code: 0, result: '{}' }, undefined],
  ['sc.getDictItemByDictCode', { code: 0 }, []],
] as const)('%s succeeds even if its reply is incomplete', async (code, reply, value) => {
  await standIn.logIn()
  // Each call gets a new `Response`, because the body of a response can be read just once.
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response(JSON.stringify(reply)))
  expect(await call(code, {} as never)).toEqual({ done: true, value })
})

test('if two equal questions are asked at the same time, only one is sent', async () => {
  const send = vi.spyOn(globalThis, 'fetch')
  await Promise.all([ask(), ask()])
  expect(send).toHaveBeenCalledTimes(1)
})

test('the encoded fields of a profile are decoded, and the plain ones of an enterprise stay as they are', async () => {
  await standIn.logIn('geren')
  expect((await getUserInfo())?.userInfo).toMatchObject({ IDCARD_NO: '11010119900307168X', EMAIL: 'geren@example.com' })
  await standIn.logIn('qiye')
  expect((await getUserInfo())?.userInfo).toMatchObject({ IDCARD_NO: '110105198510150535', EMAIL: 'qiye@example.com' })
})

test('if an e-mail address is not encoded, it stays as it is', async () => {
  await standIn.logIn()
  // The account is a person, whose profile otherwise arrives encoded. So the kind of account can't
  // decide whether to decode; the value itself has to.
  const result = JSON.stringify({ rows: [{ CONTACTOR: '陈晓雨', EMAIL: 'geren@example.com', IDCARD_NO: '11010119900307168X' }] })
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response(JSON.stringify({ code: 0, result })))
  const known = await getUserInfo()
  expect(known?.userInfo).toMatchObject({ CONTACTOR: '陈晓雨', EMAIL: 'geren@example.com', IDCARD_NO: '11010119900307168X' })
})

test.each([
  ['xianzhi', '130102198001010117', 'found', /限制记录/],
  ['geren', '11010119900307168X', 'passed', undefined],
])('restrictions of %s', async (_, number, result, words) => {
  await standIn.logIn()
  // A restriction that is found is also explained to the person, while a passed check must stay
  // silent.
  expect(await paramquery(['311', '46'], { number })).toBe(result)
  if (words) expect(standIn.said.join()).toMatch(words)
  else expect(standIn.said).toEqual([])
})

test('the parts of an address are joined by one "/", and the port is left out if it is not set', () => {
  const { host, port } = baseServiceConfig
  Object.assign(baseServiceConfig, { host: 'server', port: '', cpsprogramhost: 'face/', cpsprogramport: '', cpsprogramname: '/rec/' })
  expect([baseServiceUrl.mobile(), baseServiceUrl.face('/ocr')]).toEqual(['http://server/mobileserver/', 'http://face/rec/ocr'])
  Object.assign(baseServiceConfig, { host, port, cpsprogramhost: '', cpsprogramname: '' })
})
