/*
 * Runs applications through the app's own steps, from opening and typing to saving, submitting and
 * withdrawing, against the sandbox server. Opening again stands for a reload: it shows what the
 * server has saved and whether input kept on the phone is offered. The sandbox's next command
 * spoils a coming reply of one operation, and said collects the messages and questions that a
 * person would get. Before each test, the server, the login, the mode and the query are set up
 * anew.
 */
import { beforeEach, expect, test } from 'vitest'
import type { NameRecord } from '../server/names'
import { loginPath, progressPath } from '@/app/page-table'
import { call } from '@/app/request'
import { baseServiceConfig } from '@/app/settings'
import { findTopForm } from '@/forms'
import { Interrupted, LoginLapsed, NoReply, Refused } from '@/platform/http'
import { push, top } from '@/platform/pages'
import { saveAnswers } from '@/toolkit/application/handle-business'
import { keepTyped, runAction } from '@/toolkit/application/host'
import { openApplication } from '@/toolkit/application/open'
import { saveDraft, submit, withdraw } from '@/toolkit/application/registration'
import { infoflows } from '../server/applications'
import type { NextReply } from './ask'
import { sample } from './samples'
import { useStandIn } from './standin'

const standIn = useStandIn()
/**
 * Some tests shorten or replace this, and open reads it at each call.
 */
let query: Record<string, string>

beforeEach(async () => {
  await standIn.sandbox('reset', {})
  await standIn.logIn()
  // This setting belongs to the app and not to the server, so the reset doesn't touch it. One test
  // below switches it to 1.
  baseServiceConfig.znspcheck = 0
  const [{ serialNo, id }] = await standIn.sandbox<NameRecord[]>('names')
  query = { infoflowId: infoflows[0].infoflowId, serialNo, did: id, ywlx: '20' }
})

/**
 * Builds a new host with new forms each time. Input in an earlier host reaches the next one only
 * through the server or through keepTyped.
 */
const open = async () => (await openApplication(query, findTopForm)).host!
const quiet = () => {}

test('a new application is filled in from its name, and is saved automatically only once', async () => {
  // Nothing has been saved by hand, but there is an id already, so the opening itself has saved
  // the form.
  const { formDataId, form } = await open()
  expect(formDataId).not.toBe('')
  const { TQ_SCZT_GTH_JBXX: basic, TQ_SCZT_GTH_RYXX: persons } = form.sons
  const { data } = basic
  expect([data.GeTiMingChen, data.DengJiJiGuan, data.MingChengZhuJian]).toEqual(['云岭区百合水果店（个体工商户）', '990101000', query.did])
  // The form shows the birth date only if the operator is from outside the mainland. People choose this category after the
  // automatic first save. So that save must keep the hidden date.
  await basic.choose('JingYingZheSuoZaiDi', 'B')
  expect((await persons.dataProcessing()).GeTiHuJingYingZhe.zoneData).toMatchObject([{ JYZ_CSRQ_list: '1990-03-07' }])
  // The same id after another opening means that no second record was made.
  expect((await open()).formDataId).toBe(formDataId)
})

test('a family member and a farmer from Taiwan are still there after a reload', async () => {
  const host = await open()
  const { TQ_SCZT_GTH_JBXX: basic, TQ_SCZT_GTH_RYXX: persons } = host.form.sons
  await basic.choose('ZuChengXingShi', '2')
  await basic.choose('JingYingZheSuoZaiDi', 'C')
  const saved = await sample('individual/TQ_SCZT_GTH_RYXX')
  persons.fill('JiaTingChengYuan', saved.JiaTingChengYuan.zoneData)
  const operators = persons.tables.get('GeTiHuJingYingZhe')!
  // The row's values are changed in its editor. They get back into the table only with confirm.
  await operators.change(operators.rows[0])
  const { fields } = operators.state.editor!
  const own = { ...saved.GeTiHuJingYingZhe.zoneData[0], JYZ_CSRQ_list: '1990-03-07', JYZ_Sfzyxq_list: '2036-01-01' }
  // The sample row brings values for another record. Putting the key of the existing row last
  // keeps this a change of that row.
  Object.assign(fields.data, own, { SUB_TBL_PK: operators.rows[0].SUB_TBL_PK })
  await fields.choose('JYZ_sf_list', 'C2')
  Object.assign(fields.data, { JYZ_TAIWAN_LIST: '台农证明18号', JYZ_TAIWANWS_LIST: '文件2026-18' })
  await operators.confirm()
  expect(standIn.said).toEqual([])
  // The action's own next step is replaced, so the test stays with the form after the save.
  expect(await runAction({ ...saveDraft, next: quiet }, host, quiet)).toBe(true)

  const draft = await open()
  const again = draft.form.sons.TQ_SCZT_GTH_RYXX
  const [operator] = again.tables.get('GeTiHuJingYingZhe')!.collect().zoneData
  expect([operator.JYZ_sf_list, operator.JYZ_TAIWAN_LIST, operator.JYZ_CSRQ_list]).toEqual(['C2', '台农证明18号', '1990-03-07'])
  expect(again.rows('JiaTingChengYuan')).toMatchObject([{ XingMing_familmember: '李思远' }])

  // If a person opens a row and confirms it without a change, there is nothing to restore.
  const members = again.tables.get('JiaTingChengYuan')!
  await members.change(members.rows[0])
  await members.confirm()
  await keepTyped(draft)
  await open()
  expect(standIn.said).toEqual([])

  // The form is still open after the save. If a saved row is deleted there, the server learns it.
  await persons.tables.get('JiaTingChengYuan')!.remove(persons.rows('JiaTingChengYuan')[0])
  // The deleted row is still sent, marked with state 2. If it were just left out, the server
  // couldn't tell that it was deleted.
  expect((await persons.dataProcessing()).JiaTingChengYuan.zoneData).toMatchObject([{ cf_recordState: '2' }])
})

test.each([
  ['isseal', 'TQ_SCZT_QYKB_KZYZ'],
  ['isreceipt', 'TQ_SCZT_QYKB_SWDJ'],
  ['isinsured', 'TQ_SCZT_QYKB_SBDJ'],
  ['isaccumulation', 'TQ_SCZT_QYKB_GJJDJ'],
  ['isbankappoint', 'TQ_SCZT_QYKB_YhYYKH'],
])('if people order only the opening service "%s", the form asks only for its details', async (service, code) => {
  await saveAnswers(query.serialNo, { [service]: '1' })
  const { form } = await open()
  // Only the parts for opening services are compared, since the form also shows other parts.
  expect(Object.keys(form.sons).filter((son) => son.startsWith('TQ_SCZT_QYKB') && form.sonShown(son))).toEqual([code])
})

test('ordered opening services are checked before a submit, but not in the smart mode', async () => {
  await standIn.sandbox('applications', { serialNo: query.serialNo, services: ['applySeal'] })
  await open()
  const { sonData } = await sample('individual/TQ_SCZT_GTHSL_WW')
  // The seal service is ordered, but its details are left empty, so a submit has something to
  // complain about.
  const S = { ...sonData, TQ_SCZT_QYKB_KZYZ: {} }
  await standIn.sandbox('applications', { serialNo: query.serialNo, formData: { M: { TQ_SCZT_GTHSL_WW: { YinCang: '' } }, S } })
  expect(await runAction({ ...submit, next: quiet }, await open(), quiet)).toBe(false)
  // If the progress list opens the application, the address doesn't say that it is an establishment. Even then, the opening
  // services are checked.
  const { infoflowId, serialNo } = query
  query = { infoflowId, serialNo }
  expect(await runAction({ ...submit, next: quiet }, await open(), quiet)).toBe(false)
  // Both submits stop at the same question, one for each way of opening the application.
  expect(standIn.said).toEqual(['是否申请刻章不能为空', '是否申请刻章不能为空'])
  const next = (reply: NextReply['reply']) => standIn.sandbox('next', { operation: 'radedeout.queryHandleBusiness', reply })
  await next('break')
  // A broken connection leaves it unknown which services were ordered, so the form doesn't open. A
  // refusal is an answer: the form opens without the services.
  await expect(open()).rejects.toThrow(NoReply)
  await next('refuse')
  expect((await open()).otherInfo.sealShow).toBe(false)
  baseServiceConfig.znspcheck = 1
  // The seal details are still missing, but in this mode the submit goes through.
  expect(await runAction({ ...submit, next: quiet }, await open(), quiet)).toBe(true)
})

test.each([
  ['radedeout.getCFormIdWhenInit', 'refuse', Refused],
  ['radedeout.getFormData', 'break', NoReply],
  ['radedeout.getEnterpriseAllInfoById', 'refuse', Refused],
  ['radedeout.getFormData', 'script', LoginLapsed],
  ['sc.getDictItemByDictCode', 'refuse', Refused],
] as const)('without %s (%s) nothing opens and nothing is saved', async (operation, reply, error) => {
  // The changed reply is used once, for the next request of this operation.
  await standIn.sandbox('next', { operation, reply })
  await expect(open()).rejects.toThrow(error)
  const held = await standIn.sandbox<{ serialNo: string }[]>('applications')
  // The failed opening must not leave a record on the server, which would make the application
  // look as if it had begun.
  expect(held.some(({ serialNo }) => serialNo === query.serialNo)).toBe(false)
  // The login page opens a second later. Without this line, it could cover the form that the next test opens.
  if (error === LoginLapsed) await expect.poll(() => top()?.path, { timeout: 60_000 }).toBe(loginPath)
})

test.each([
  [saveDraft, 'radedeout.saveForm', 'refuse', '服务器繁忙', ['服务器繁忙']],
  [submit, 'radedeout.saveRadede', 'refuse', '', ['信息提交失败，请检查信息是否正确']],
] as const)('the app reports a refused save and keeps the form on the phone', async (action, operation, reply, message, heard) => {
  const host = await open()
  await standIn.sandbox('next', { operation, reply, message })
  // The form isn't filled in completely. Without its checks, the action gets as far as the
  // server's refusal.
  const unchecked = { ...action, collect: 0 as const, next: quiet }
  expect(await runAction(unchecked, host, quiet)).toBe(false)
  expect(standIn.said).toEqual(heard)
  await open()
  // The question at the next opening shows that the phone still has the form.
  expect(standIn.said.at(-1)).toBe('检测此事项有缓存数据，是否还原！')
})

test('unsaved input is offered at the next opening, but only if something was typed', async () => {
  const host = await open()
  // The form has values that were filled in automatically. They don't count as typed.
  await keepTyped(host)
  await open()
  expect(standIn.said).toEqual([])
  host.form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo = '长宁路18号'
  await keepTyped(host)
  const again = await open()
  expect(standIn.said).toEqual(['检测此事项有缓存数据，是否还原！'])
  // The question is answered with yes unless a test sets confirms.
  expect(again.form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo).toBe('长宁路18号')
})

test('unsaved input is offered again if the person only closes the question, but not after "取消"', async () => {
  const host = await open()
  host.form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo = '长宁路18号'
  await keepTyped(host)
  // The first opening asks, and closing the question keeps the input. The second asks again, and
  // the refusal discards it. So the third has nothing to ask, and even its yes restores nothing.
  // That makes two questions for three openings.
  for (const answer of [undefined, false, true]) {
    standIn.confirms = answer
    expect((await open()).form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo).toBe('')
  }
  expect(standIn.said).toHaveLength(2)
})

test('if people leave the form while it loads, nothing is asked, and their unsent input stays on the phone', async () => {
  const host = await open()
  host.form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo = '长宁路18号'
  await keepTyped(host)
  // If the question did appear, this answer would discard the input, and the last opening would
  // have nothing to offer.
  standIn.confirms = false
  // The opening isn't awaited, so the move to another page falls into the middle of it.
  const opening = open()
  await push(progressPath)
  await expect(opening).rejects.toThrow(Interrupted)
  expect(standIn.said).toEqual([])
  await open()
  expect(standIn.said).toEqual(['检测此事项有缓存数据，是否还原！'])
})

test('a new application is not saved if somebody else has logged in while its form was loading', async () => {
  // The form's code is fetched after the opening has begun, so this is a moment at which the login
  // can change on the way.
  const opening = openApplication(query, async (code) => {
    await standIn.logIn('xinren')
    return findTopForm(code)
  })
  await expect(opening).rejects.toThrow(LoginLapsed)
  // The name must not get a record under the other person's login.
  const held = await standIn.sandbox<{ serialNo: string }[]>('applications')
  expect(held.some(({ serialNo }) => serialNo === query.serialNo)).toBe(false)
})

test('if a person restores input and then undoes it by hand, it is not offered again', async () => {
  // Opens the application, notes the address that it shows, types another one and keeps it on the
  // phone.
  const retype = async (text: string) => {
    const host = await open()
    const { data } = host.form.sons.TQ_SCZT_GTH_JBXX
    const before = data.JingYingChangSuo
    data.JingYingChangSuo = text
    await keepTyped(host)
    return before
  }
  // Each result is the address before typing, so it shows what the step before has left. The
  // second and third openings restore input. The third step empties the address as the server has
  // it, so the fourth opening has nothing to offer.
  expect([await retype('长宁路18号'), await retype('长宁路19号'), await retype(''), await retype('')]).toEqual([
    '',
    '长宁路18号',
    '长宁路19号',
    '',
  ])
  expect(standIn.said).toHaveLength(2)

  // The server has saved the address, but the reply got lost. If the person now empties the address, this is a change. So the
  // form is offered again.
  const host = await open()
  host.form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo = '长宁路18号'
  // With this reply, the server does save the form, but the app never hears of it.
  await standIn.sandbox('next', { operation: 'radedeout.saveForm', reply: 'lost' })
  await expect(runAction({ ...saveDraft, next: quiet }, host, quiet)).rejects.toThrow(NoReply)
  await keepTyped(host)
  // The first opening shows the address, and it is emptied. The second shows it empty, which must
  // come from the phone, because the server still has the address.
  expect([await retype(''), await retype('')]).toEqual(['长宁路18号', ''])
})

test('if only the answer to a save got lost, the saved values are offered once and not again', async () => {
  const host = await open()
  host.form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo = '长宁路18号'
  await standIn.sandbox('next', { operation: 'radedeout.saveForm', reply: 'lost' })
  await expect(runAction({ ...saveDraft, next: quiet }, host, quiet)).rejects.toThrow(NoReply)
  await keepTyped(host)

  // This server writes the columns of a row in its own order, with one more, and without the empty ones.
  const { sonData: S, ...main } = await host.form.dataProcessing()
  const operators = S.TQ_SCZT_GTH_RYXX.GeTiHuJingYingZhe
  // Adds a column, drops the empty ones and turns the order around. The comparison between kept
  // and saved values must not take any of this for typed input.
  const columns = Object.entries({ ...operators.zoneData[0], ID: '7' }).filter(([, value]) => value)
  operators.zoneData = [Object.fromEntries(columns.reverse())]
  await standIn.sandbox('applications', { serialNo: query.serialNo, formData: { M: { TQ_SCZT_GTHSL_WW: main }, S } })
  // This opening asks. Keeping the form again finds no difference from the server, so the opening
  // after it is silent.
  await keepTyped(await open())
  await open()
  expect(standIn.said).toEqual(['检测此事项有缓存数据，是否还原！'])
})

test('values in an open row editor are kept too, but undone input is not kept', async () => {
  const host = await open()
  const { TQ_SCZT_GTH_JBXX: basics, TQ_SCZT_GTH_RYXX: people } = host.form.sons
  basics.data.JingYingChangSuo = '长宁路18号'
  await keepTyped(host)
  basics.data.JingYingChangSuo = ''
  // Keeping the form after the address is empty again must also remove what the first call had
  // kept.
  await keepTyped(host)
  const operators = people.tables.get('GeTiHuJingYingZhe')!
  await open()
  expect(standIn.said).toEqual([])

  await operators.change(operators.rows[0])
  await operators.state.editor!.fields.choose('JYZ_YDDH_list', '13900001111')
  // The editor is still open here, and its new phone number hasn't been confirmed.
  await keepTyped(host)
  const again = (await open()).form.sons.TQ_SCZT_GTH_RYXX.tables.get('GeTiHuJingYingZhe')!
  // The input was offered, but the row in the table keeps its old number until somebody confirms
  // the editor. The typed number appears when the row is opened again.
  expect([standIn.said.length, again.rows[0].JYZ_YDDH_list]).toEqual([1, operators.rows[0].JYZ_YDDH_list])
  await again.change(again.rows[0])
  expect(again.state.editor!.fields.data.JYZ_YDDH_list).toBe('13900001111')
})

test('if the server sends no form or no state, the application stays closed and the kept input is not lost', async () => {
  const host = await open()
  host.form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo = '长宁路18号'
  await keepTyped(host)
  const { infoflowId, serialNo } = query
  // Without the other two values, the address doesn't say that this is an establishment, as if the
  // progress list had opened it.
  query = { infoflowId, serialNo }
  for (const [state, operation] of [
    ['WaitSign', 'radedeout.getBizState'],
    ['WaitSign', 'radedeout.getFormData'],
    ['DraftOut', 'radedeout.getFormData'],
  ] as const) {
    // The state is set for each case, because what the app asks for and expects depends on it.
    await standIn.sandbox('applications', { serialNo, state })
    await standIn.sandbox('next', { operation, reply: 'empty' })
    await expect(open()).rejects.toThrow(Refused)
  }
  // The three failed openings have neither replaced nor discarded the kept address.
  expect((await open()).form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo).toBe('长宁路18号')
})

test('an application with a state counts as new only if the server twice sends no form for it', async () => {
  // Each call spoils one reply, so two calls make the server send no form twice.
  const none = () => standIn.sandbox('next', { operation: 'radedeout.getFormData', reply: 'empty' })
  const host = await open()
  host.form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo = '长宁路18号'
  expect(await runAction({ ...saveDraft, next: quiet }, host, quiet)).toBe(true)
  for (const state of ['WaitSign', '', 'DraftOut']) {
    await standIn.sandbox('applications', { serialNo: query.serialNo, state })
    // After a single empty reply, the app must ask again and then show the saved address.
    await none()
    expect((await open()).form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo).toBe('长宁路18号')
  }
  await none()
  await none()
  // After two empty replies, the application begins anew: it gets an id, and the saved address is
  // not shown.
  const begun = await open()
  expect([begun.formDataId !== '', begun.form.sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo]).toEqual([true, ''])
})

test('if the saved record of a form is null, the form starts empty', async () => {
  // The first opening creates the record on the server, which the test then overwrites.
  await open()
  const S = {
    TQ_SCZT_GTH_JBXX: null,
    TQ_SCZT_GTH_RYXX: { GeTiHuJingYingZhe: { zoneData: [{ JYZ_CSRQ_list: '1990-03-07T00:00:00' }] } },
  }
  await standIn.sandbox('applications', { serialNo: query.serialNo, formData: { M: { TQ_SCZT_GTHSL_WW: null }, S } })
  const { sons } = (await open()).form
  expect(sons.TQ_SCZT_GTH_JBXX.data.JingYingChangSuo).toBe('')
  // The server's date has a time, and the form keeps only the day.
  expect(sons.TQ_SCZT_GTH_RYXX.rows('GeTiHuJingYingZhe')).toMatchObject([{ JYZ_CSRQ_list: '1990-03-07' }])
})

test('a step that the server has taken counts as done even if the answer got lost, but a refused step does not', async () => {
  // This hits the automatic save during the opening. The server has saved the form, so the opening
  // must go on.
  await standIn.sandbox('next', { operation: 'radedeout.saveForm', reply: 'lost' })
  expect((await open()).bizState).toBe('DraftOut')
  await standIn.sandbox('applications', { serialNo: query.serialNo, state: 'WaitSign' })
  const host = await open()
  await standIn.sandbox('next', { operation: 'radedeout.outAutoBack', reply: 'refuse' })
  // After a refusal, the application is still waiting for signatures, so the withdrawal must not
  // count as done.
  expect(await runAction({ ...withdraw, next: quiet }, host, quiet)).toBe(false)
  await standIn.sandbox('next', { operation: 'radedeout.outAutoBack', reply: 'lost' })
  // The server has withdrawn the application this time, so the action succeeds although no reply
  // arrived.
  expect(await runAction({ ...withdraw, next: quiet }, host, quiet)).toBe(true)
  expect((await open()).bizState).toBe('DraftOut')
})

test('an application can be withdrawn even if its saved form has no category', async () => {
  const [{ serialNo, infoflowId }] = await standIn.sandbox<{ serialNo: string; infoflowId: string }[]>('applications')
  // This is an application that the sandbox has from the start, so its form was never filled in by
  // these tests.
  query = { serialNo, infoflowId }
  expect(await runAction({ ...withdraw, next: quiet }, await open(), quiet)).toBe(true)
  expect((await open()).bizState).toBe('DraftOut')
})

test('only the owner and the parties of an application can read it', async () => {
  const [{ serialNo }] = await standIn.sandbox<{ serialNo: string }[]>('applications')
  const seen = async (account: string) => {
    await standIn.logIn(account)
    // The three requests only read, so they can run at the same time, but the login has to be
    // finished first.
    const [state, form, signers] = await Promise.all([
      call('radedeout.getBizState', { serialNo }),
      call('radedeout.getFormData', { serialNo }),
      call('radedeout.queryWaitSign', { SERIAL_NO: serialNo }),
    ])
    return [state.done && state.value, form.done && Boolean(form.value), signers.done]
  }
  expect(await seen('geren')).toEqual(['WaitSign', true, true])
  expect(await seen('qiye')).toEqual(['WaitSign', true, true])
  // An outsider gets an empty state instead of a refusal, while the form and the list of signers
  // are refused.
  expect(await seen('xinren')).toEqual(['', false, false])
})
