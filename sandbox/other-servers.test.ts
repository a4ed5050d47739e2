/*
 * Checks that the app understands servers that write the same answers differently. One long run,
 * from a new name to a submitted application, is done first with the usual answers and its result
 * is kept. Then it is repeated once for each way of writing, with `fetch` replaced by a version
 * that rewrites the replies, and must give an equal result. The table at the end needs no such
 * run: it feeds single replies to `call` and compares the value read from them.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import type { Application } from '../server/applications'
import type { OperationCode } from '@/app/operations'
import { call, valueOrThrow } from '@/app/request'
import { login } from '@/app/session'
import { baseServiceConfig } from '@/app/settings'
import { findTopForm } from '@/forms'
import { nameInfo, openForm } from '@/pages/index/matter/declare/commonly/handle/handle.form'
import { individualName } from '@/pages/index/matter/declare/personal/permanage/individual-name'
import { top } from '@/platform/pages'
import { getQueryDjhNameList, getQueryUrl } from '@/toolkit/application/establishment'
import { saveHandleBusiness } from '@/toolkit/application/handle-business'
import { runAction } from '@/toolkit/application/host'
import { openApplication } from '@/toolkit/application/open'
import { saveDraft, submit } from '@/toolkit/application/registration'
import { compose } from '@/toolkit/names/composer'
import { readName } from '@/toolkit/names/record'
import { sample } from './samples'
import { useStandIn } from './standin'

/**
 * Gets one value and the key it stands under, and returns what the other server would write
 * instead. Returning the value itself leaves it unchanged.
 */
type Way = (value: unknown, name: string) => unknown

/**
 * Accepts `2026-01-05` and `2026-01-05 09:30:00`. For milliseconds, ` 00:00:00` is appended to
 * both and the text is cut to 19 characters: the bare day keeps the midnight, while the other
 * loses the addition again.
 */
const isDay = (value: unknown): value is string => typeof value === 'string' && /^\d{4}-\d\d-\d\d( \d\d:\d\d:\d\d)?$/.test(value)
const isEmptyList = (value: unknown) => Array.isArray(value) && !value.length
/**
 * Values without an entry stay as they are. The lookup needs `??`, because with `||` the text
 * 'false' would remain a text.
 */
const truths: Record<string, boolean> = { true: true, false: false }

/** Other servers can write the same answers in these ways. */
const ways: Record<string, Way> = {
  'an empty value as null': (value) => (value === '' ? null : value),
  'an empty list not at all': (value) => (isEmptyList(value) ? undefined : value),
  'an empty list as null': (value) => (isEmptyList(value) ? null : value),
  'an empty list as a text': (value) => (isEmptyList(value) ? '' : value),
  'times in milliseconds': (value) => (isDay(value) ? Date.parse(`${`${value} 00:00:00`.slice(0, 19)}+08:00`) : value),
  'days with a time': (value) => (isDay(value) && value.length === 10 ? `${value} 00:00:00.0` : value),
  'true and false as truth values': (value) => truths[String(value)] ?? value,
  'truth values as texts': (value) => (typeof value === 'boolean' ? String(value) : value),
}

/** Rewrites a value and all values inside it, also those in JSON texts. */
function written(value: unknown, way: Way, name = ''): unknown {
  // A text that begins with a quote, a bracket or a brace is taken for JSON. It is parsed,
  // rewritten and made a text again, so that the result packed inside a reply changes too. Such a
  // text that is not valid JSON would throw here.
  if (typeof value === 'string' && /^["[{]/.test(value)) return JSON.stringify(written(JSON.parse(value), way, name))
  // The entries are rewritten first, and then the list as a whole is handed over, since some ways
  // act on empty lists.
  if (Array.isArray(value))
    return way(
      value.map((entry) => written(entry, way)),
      name,
    )
  if (typeof value !== 'object' || value === null) return way(value, name)
  // A key whose value became undefined disappears when the reply is turned into JSON, which is how
  // an empty list is left out entirely.
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, written(entry, way, key)]))
}

/** These operations fail if the list in their reply is missing. So their replies are not rewritten. */
const unchangedReplies = ['radedeout.queryZzfl', 'radedeout.queryArchiveDoc']
/**
 * Taken when the module loads, before `answerIn` puts its stub in place. If the stub looked up the
 * global `fetch` itself, it would call itself without end.
 */
const fetched = globalThis.fetch

function answerIn(way: Way) {
  vi.stubGlobal('fetch', async (url: string, request?: RequestInit) => {
    const reply = await fetched(url, request)
    // The code is read from the form-encoded body. A request without a code gets its reply back
    // unread.
    const code = new URLSearchParams(String(request?.body)).get('serviceCode')
    return code && !unchangedReplies.includes(code) ? new Response(JSON.stringify(written(await reply.json(), way))) : reply
  })
}

const standIn = useStandIn()
const quiet = () => {}

/** Goes from a new name to a submitted application. Returns the application's state and form from the server. */
async function road() {
  // Each run uses the same serial number, so the server has to be reset before the next one
  // starts.
  await standIn.sandbox('reset', {})
  await standIn.logIn()
  const serialNo = 'a1'
  await saveHandleBusiness(serialNo)
  const begun = await compose(individualName, { serialNo }, top()!)
  const parts = { district: '990102', keyWord: '晨曦', organizationWord: '店', regorg: '990102000' }
  Object.assign(begun.form.data, { industryName: '百货', industryCode: '5211', industryCategory: 'F' })
  // The choices are awaited one by one, so that what follows from one is finished before the next
  // is made.
  for (const [code, value] of Object.entries(parts)) await begun.form.choose(code, value)
  expect(await begun.check()).toBe(true)
  expect(await begun.save()).toBeTruthy()

  const { id, name } = await compose(individualName, { id: begun.id }, top()!)
  expect(name).toBe('锦溪区晨曦百货店（个体工商户）')
  const stored = await readName(id)
  const more = await openForm(stored, { individual: true, serialNo })
  Object.assign(more.data, { businessScope: '一般项目：日用百货销售', jyfwCno: '01', jyfwCode: 'F1001,', jyfwMainCode: 'F1001' })
  const number = '11010119900307168X'
  more.fill('shareHolderList', [{ names: '陈晓雨', numberType: '10', numbers: number }])
  await valueOrThrow(call('napout.saveOtherInfo', nameInfo(more, stored.info, true)))
  const realNameList = JSON.stringify([{ name: '陈晓雨', cerNo: number }])
  await valueOrThrow(call('radede.pushNapRealName', { nameId: id, entName: name, realNameList }))
  // The person is first pushed, then marked as verified under the same number, and only then
  // checked. The submission comes after that.
  await standIn.sandbox('verified', { cerNo: number })
  await valueOrThrow(call('radede.checkNapCompleteRealNameAndFrgd', { nameId: id }))
  // The record is read again, because `stored` dates from before `napout.saveOtherInfo`.
  await valueOrThrow(call('napout.submit', nameInfo(more, (await readName(id)).info, true)))

  const approved = (await getQueryDjhNameList(login.value!.userId)).find(({ ID }) => ID === id)!
  // This must hold in each way of writing, also if the server sent milliseconds or a day with a
  // time.
  expect(approved.APPTODATE).toMatch(/^\d{4}-\d\d-\d\d$/)
  const { infoflowId } = (await getQueryUrl(approved))!
  // A function, because the application is opened twice: once to fill it in and save the draft,
  // and once more to submit what the server has kept.
  const open = async () => (await openApplication({ infoflowId, serialNo, did: id, ywlx: '20' }, findTopForm)).host!
  const first = await open()
  const { sonData } = await sample('individual/TQ_SCZT_GTHSL_WW')
  for (const [code, son] of Object.entries(first.form.sons)) {
    // Values that the form already has win over the sample. Empty ones are filtered out first,
    // otherwise they would blank the sample's values in the spread below.
    const given = Object.fromEntries(Object.entries(son.data).filter(([, value]) => value))
    await son.restart({ ...sonData[code], ...given })
  }
  expect(await runAction({ ...saveDraft, next: quiet }, first, quiet)).toBe(true)
  expect(await runAction({ ...submit, next: quiet }, await open(), quiet)).toBe(true)
  const application = (await standIn.sandbox<Application[]>('applications')).find((one) => one.serialNo === serialNo)!
  // Keys differ in each run, so they are left out.
  return JSON.parse(JSON.stringify([application.state, application.formData]).replace(/[\da-f-]{32,}/g, ''))
}

let usual: unknown
// The usual result has to exist before a test stubs `fetch`, since it is the measure for the
// rewritten runs.
beforeAll(async () => {
  baseServiceConfig.znspcheck = 0
  usual = await road()
})

test.each(Object.keys(ways))('if a server writes %s, the app still creates the same name and application', async (way) => {
  answerIn(ways[way])
  expect(await road()).toEqual(usual)
  expect(standIn.said).toEqual([])
})

const success = { status: 'success' }
// Each row has an operation, the `result` of its reply and the value that the app should read.
// 'refused' stands for an answer that is not done, while undefined is a success without a value.
// The same operation can have both: an upload answered with '17' succeeds, but with 'null' it is
// refused.
test.each<[code: OperationCode, result: unknown, value: unknown]>([
  ['radedeout.saveHandleBusiness', 'success', undefined],
  ['psout.updateUser', 'success', undefined],
  ['psout.delete', success, undefined],
  ['radedeout.upArchiveFile', '4f02-9c1e', undefined],
  ['olmu.out.uploadInfoflowResource', '17', undefined],
  ['olmu.out.uploadInfoflowResource', 'null', 'refused'],
  ['sc.getDictItemByDictCode', 'null', []],
  ['radedeout.sendAgentValCode', { map: { status: true } }, 'refused'],
  ['radedeout.paramquery', { map: { list: { list: '' } } }, []],
  ['napout.checkRegisterName', { Status: '01', Data: { resultList: '' } }, { hits: [], readings: [], passed: false }],
  ['radedeout.queryIsfullFlow', { ...success, result: '{"FULL_FLOW":1}' }, { FULL_FLOW: '1' }],
  ['olmu.out.queryInfoflowResource', success, []],
  ['olmu.out.queryInfoflowResource', {}, 'refused'],
  ['radedeout.queryArchiveDoc', { ...success, map: {} }, 'refused'],
  ['radedeout.queryZzfl', {}, 'refused'],
  [
    'olmu.out.querySupplyBySerialNo',
    { ...success, result: { limitTime: Date.parse('2026-01-05T09:30:00+08:00') } },
    { limitTime: '2026-01-05 09:30:00' },
  ],
])('%s, answered with %j', async (code, result, value) => {
  // The log-in comes before the stub, which would answer it with the row's reply as well.
  await standIn.logIn()
  // Texts are sent as they stand, so 'null' arrives as a text of four letters. Other results are
  // packed as JSON inside the JSON reply.
  const text = typeof result === 'string' ? result : JSON.stringify(result)
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ code: 0, status: true, errMsg: null, result: text })))
  const answer = await call(code, {} as never)
  expect(answer.done ? answer.value : 'refused').toEqual(value)
})
