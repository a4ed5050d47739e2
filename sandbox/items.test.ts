/*
 * Runs the steps of an application (save, submit, revoke, delete, supplement, withdraw) against
 * the sandbox server and checks their results and what the person is told. Typically a test gets
 * an item from `open` or `filledIn`, runs a step on it through `runQuietly`, and opens the
 * application again by its serial number to see what was stored. Through `standIn.sandbox`, a test
 * puts an application into a state or decides how the server replies to the next call of an
 * operation. An item keeps the state it was opened with, so the order of opening and changing
 * matters.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { progressPath } from '@/app/page-table'
import { call } from '@/app/request'
import { login } from '@/app/session'
import { baseServiceConfig } from '@/app/settings'
import { findTopForm } from '@/forms'
import { questions } from '@/platform/ask'
import { NoReply, Refused } from '@/platform/http'
import { top } from '@/platform/pages'
import type { PageWithQuery } from '@/toolkit/application/form-page'
import { keepTyped, runAction, type Action } from '@/toolkit/application/host'
import { deleteFile, loadMaterials, uploadArgs } from '@/toolkit/application/item-materials'
import { deleteItem, itemButtons, revoke, saveItem, saveWhenReject, submitItem, supplySubmit } from '@/toolkit/application/item-steps'
import { openItem, type Item } from '@/toolkit/application/items'
import { pageForMatter } from '@/toolkit/application/matters'
import { readProgress, pendingAction } from '@/toolkit/application/progress'
import type { Form } from '@/toolkit/form'
import type { Application } from '../server/applications'
import { itemFlows } from '../server/item-flows'
import { matters as catalogue } from '../server/matters'
import type { NextReply } from './ask'
import { sample } from './samples'
import { useStandIn } from './standin'

const standIn = useStandIn()
/**
 * The ids and materials come from the sandbox server's own list, so that the tests and the server
 * agree on them. If the form is not in the list, the destructuring throws and no test in here
 * runs.
 */
const { infoflowId, materials } = itemFlows.find(({ formId }) => formId === 'GQCZ_CX')!
const quiet = () => {}
/**
 * Copies the step and replaces `done` and `next`, so that a test sees the result of the step
 * without what follows a success. The shared step objects stay unchanged.
 */
const runQuietly = (step: Action<Item>, item: Item) => runAction({ ...step, done: undefined, next: quiet }, item, quiet)
const question = '检测此事项有缓存数据，是否还原！'

beforeEach(async () => {
  // Some tests compare whole lists of applications, so nothing may be left from the test before.
  await standIn.sandbox('reset', {})
  await standIn.logIn()
})

/**
 * An empty serial number is left out of the query instead of being sent as '', and a new
 * application is begun.
 */
const open = async (serialNo = '') => (await openItem({ infoflowId, ...(serialNo && { serialNo }) }, { find: findTopForm })).host!
/**
 * Returns the live data of the section, so assigning to its fields changes the form itself.
 */
const agent = ({ form }: Item) => form.sons.SUB_GQCZ_SQWT.data

async function filledIn() {
  const item = await open()
  Object.assign(agent(item), (await sample('pledge/GQCZ_CX')).sonData.SUB_GQCZ_SQWT)
  return item
}
/**
 * The default is the first material, which a submit requires. A second upload to the same material
 * adds a file and doesn't replace the first.
 */
const upload = (item: Item, { id } = materials[0]) =>
  call('olmu.out.uploadInfoflowResource', {
    ...uploadArgs(item, id),
    ...{
      fileName: '申请书',
      fileType: 'pdf',
      contentType: 'application/pdf',
      fileContent: 'data:application/pdf;base64,JVBERg==',
      imageStr: '',
    },
  })

async function submitted() {
  const item = await filledIn()
  await upload(item)
  // Checked here, so that a failed preparation shows up at this point and not as a puzzling
  // difference later in a test.
  expect(await runQuietly(submitItem, item)).toBe(true)
  return item.keeper.serialNo
}

test('a form is saved, opened again, submitted with its material, and revoked', async () => {
  const item = await filledIn()
  expect(submitItem.holdBack!(item, { licenseInformation: '0' })).toContain('获取证照信息')
  expect(await runQuietly(saveItem, item)).toBe(true)
  // This is a second host for the same application. The name it shows must come from the server,
  // because `said` below holds no question about restoring input.
  const again = await open(item.keeper.serialNo)
  expect([agent(again).WTDLR, again.form.operation]).toEqual(['陈晓雨', 2])
  expect(await runQuietly(submitItem, again)).toBe(false)
  // `lacks` names the material that stopped the submit. The same item can be submitted again after
  // the upload, without being reopened.
  expect([standIn.said, again.lacks.id]).toEqual([[`${materials[0].name}不能为空`], materials[0].id])
  await upload(again)
  expect(await runQuietly(submitItem, again)).toBe(true)
  const sent = await open(item.keeper.serialNo)
  expect([sent.bizState, sent.form.detailDisabled]).toEqual(['WaitAccept', true])
  expect(await runQuietly(revoke, sent)).toBe(true)
  expect((await open(item.keeper.serialNo)).form.detailDisabled).toBe(false)
})

test.each([
  ['DraftOut', 'DRAFTOUT', 2, '上一步 暂存 删除 提交'],
  ['WaitAccept', 'TODO', 3, '撤销 返回'],
  ['Supply', 'SUPPLY', 2, '返回 补齐补正原因 补齐补正提交'],
  ['NotSupply', 'SUPPLY', 2, '返回 补齐补正原因 补齐补正提交'],
  ['', 'TODO', 3, '返回 申请撤回'],
  ['', 'REJECT', 3, '返回 另存为新业务'],
  ['', 'SUSPEND', 3, '返回'],
  ['', 'COMPLETE', 3, '返回'],
  ['WaitReview', 'WAITREVIEW', 3, '返回'],
  ['', 'ARCHIVED', 3, '返回'],
  ['', 'TURNDOWN', 2, '上一步 暂存 删除 提交'],
  ['', 'EXPERTRETURN', 2, '上一步 暂存 删除 提交'],
])('in the state %s/%s', async (state, taskState, operation, texts) => {
  const serialNo = await submitted()
  // Overwrites the state on the server directly, since the steps of the app can't produce what the
  // office decides.
  await standIn.sandbox('applications', { serialNo, state, taskState })
  const item = await open(serialNo)
  const buttons = itemButtons(item).map(({ text }) => text)
  expect([item.form.operation, buttons.join(' ')]).toEqual([operation, texts])
  // Files can be added while the form can be changed, except after the office has turned the application down.
  const takesFiles = (await loadMaterials(item)).some(({ open }) => open)
  // DRAFTOUT has operation 2 and takes files. TURNDOWN also has operation 2 but takes none, and
  // every row with operation 3 takes none.
  expect(takesFiles).toBe(operation === 2 && taskState !== 'TURNDOWN')
  // The progress list says "查看" exactly when the form is read-only. If the office has sent an application back, the list says
  // what the person has to do.
  baseServiceConfig.znspcheck = 0
  const row = (await readProgress()).find(({ SERIAL_NO }) => SERIAL_NO === serialNo)!
  expect(row.HANDLE_NAME === '查看').toBe(operation === 3)
  // A draft can be changed too, but nobody has sent it back, so it must not appear as something to
  // do.
  expect(Boolean(pendingAction(row))).toBe(operation === 2 && taskState !== 'DRAFTOUT')
})

// Each step is paired with a state in which it is offered, so that only the later change by the
// office can make it fail.
test.each([
  ['saved', saveItem, 'DraftOut', 'DRAFTOUT'],
  ['deleted', deleteItem, 'DraftOut', 'DRAFTOUT'],
  ['revoked', revoke, 'WaitAccept', 'TODO'],
  ['supplemented', supplySubmit, 'Supply', 'SUPPLY'],
  ['saved as a new one', saveWhenReject, '', 'REJECT'],
])('if the office has finished an application in the meantime, the app doesn’t say that it was %s', async (_, step, state, taskState) => {
  const serialNo = await submitted()
  await standIn.sandbox('applications', { serialNo, state, taskState })
  // Opened before the office finishes the application, so the item still carries the old state.
  // Opened afterwards, it would no longer show the case under test.
  const item = await open(serialNo)
  await standIn.sandbox('applications', { serialNo, state: '', taskState: 'COMPLETE' })
  // Without its question, the step leaves only the failure message in `said`, which the next line
  // expects as the single entry.
  expect(await runQuietly({ ...step, question: undefined }, item)).toBe(false)
  expect(standIn.said).toEqual([expect.stringMatching('不能')])
})

test('an application can no longer be revoked after its licence was issued', async () => {
  const serialNo = await submitted()
  // Only `newState` is given here. It alone has to remove 撤销, which a submitted application
  // otherwise offers.
  await standIn.sandbox('applications', { serialNo, newState: 'Permit' })
  expect(itemButtons(await open(serialNo)).map(({ text }) => text)).toEqual(['返回'])
})

test('a submit without an answer counts as done only if the application’s state proves it', async () => {
  const item = await filledIn()
  await upload(item)
  // Decides how the server replies to the next call of one operation, by default the submit.
  const next = (reply: NextReply['reply'], operation: NextReply['operation'] = 'olmu.out.submit') =>
    standIn.sandbox('next', { operation, reply })
  // A refusal while the materials are queried surfaces as an exception, because the submit itself
  // was not reached. A refusal of the submit, tried next, is reported as false. In both cases the
  // item can be submitted again.
  await next('refuse', 'olmu.out.queryInfoflowResource')
  await expect(runQuietly(submitItem, item)).rejects.toThrow(Refused)
  await next('refuse')
  expect(await runQuietly(submitItem, item)).toBe(false)
  // After 'break', the state doesn't show a submitted application, so the outcome stays open and
  // NoReply is thrown. After 'lost', the state shows that the submit has arrived, so the result is
  // true although the answer is missing.
  await next('break')
  await expect(runQuietly(submitItem, item)).rejects.toThrow(NoReply)
  await next('lost')
  expect(await runQuietly(submitItem, item)).toBe(true)
  // The application is already submitted, as if from another window. So the input in this window was not sent.
  expect(await runQuietly(submitItem, item)).toBe(false)
})

test('if the server doesn’t send the state of an application, the app doesn’t report a success', async () => {
  const next = (operation: NextReply['operation'], reply: NextReply['reply']) => standIn.sandbox('next', { operation, reply })
  const serialNo = await submitted()
  await next('olmu.out.getApplyBaseAndInfoFlow', 'empty')
  const untold = await open(serialNo)
  // Without a state, the form stays open for changes, although the application was submitted.
  expect(untold.form.detailDisabled).toBe(false)
  // The application was already submitted before, so its state doesn't prove that this submit has succeeded.
  await next('olmu.out.submit', 'break')
  await expect(runQuietly(submitItem, untold)).rejects.toThrow('未能确认')

  await standIn.sandbox('applications', { serialNo, state: 'DraftOut', taskState: 'DRAFTOUT' })
  const draft = await open(serialNo)
  const remove = { ...deleteItem, question: undefined }
  // Both replies are prepared before the step runs: the deletion gets no answer, and the query for
  // the state that follows brings nothing either. So nothing proves the deletion, and the step
  // must throw.
  await next('olmu.out.deleteDrafts', 'break')
  await next('olmu.out.getApplyBaseAndInfoFlow', 'empty')
  await expect(runQuietly(remove, draft)).rejects.toThrow(NoReply)
  // This time the query for the state gets its normal reply, which shows that the draft is gone.
  await next('olmu.out.deleteDrafts', 'lost')
  expect(await runQuietly(remove, draft)).toBe(true)
})

test('if a request to withdraw gets no answer or is refused, the reason is kept', async () => {
  const serialNo = await submitted()
  await standIn.sandbox('applications', { serialNo, taskState: 'TODO' })
  // Taps 申请撤回, fills in the dialog and answers it. Without a reason, the dialog is cancelled. The
  // result is the reason that the dialog already contained when it opened.
  const ask = async (reason?: string) => {
    const item = await open(serialNo)
    const asked = itemButtons(item)
      .find(({ text }) => text === '申请撤回')!
      .tap(item, quiet)
    // The tap is not awaited yet, because it ends only after the dialog is answered, and awaiting
    // it first would wait forever. This also needs the question to be in the list as soon as `tap`
    // has been called.
    const [{ props, answer }] = questions
    const { data } = props.form as Form
    const before = data.reason
    if (reason) data.reason = reason
    answer(Boolean(reason))
    await asked
    return before
  }
  await standIn.sandbox('next', { operation: 'olmu.out.outApplyBack', reply: 'lost' })
  await ask('委托代理人已更换')
  // The request may have arrived, so the person is neither told that it succeeded nor that it
  // failed, but is led to the progress page to look.
  expect([standIn.said, top()?.path]).toEqual([['未收到服务器的答复，请在办理进度中查看是否已申请撤回'], progressPath])
  await standIn.sandbox('next', { operation: 'olmu.out.outApplyBack', reply: 'decline' })
  await ask('委托代理人已更换')
  expect(standIn.said[1]).toBe('申请撤回失败，请稍后重试')
  // Opens the dialog once more and cancels it, to read the reason kept from the declined request.
  expect(await ask()).toBe('委托代理人已更换')
})

test('a file can be deleted from a draft, but not from a submitted application', async () => {
  const item = await filledIn()
  // Loads the list from the server at each call, so it shows what a deletion really did.
  const files = async () => (await loadMaterials(item))[0].files
  await upload(item)
  await upload(item)
  const [first, second] = await files()
  // The elements of an array are evaluated from left to right, so the list is read after the
  // deletion has finished.
  expect([await deleteFile(first), await files()]).toEqual(['删除成功', [second]])
  await runQuietly(submitItem, item)
  // This file was listed while the application was still a draft. The deletion must fail all the
  // same, because the application has been submitted since then.
  await expect(deleteFile(second)).rejects.toThrow('删除失败')
})

test('a draft stays if the person answers "取消" when asked whether to delete it', async () => {
  const item = await filledIn()
  await runQuietly(saveItem, item)
  const { serialNo } = item.keeper
  const draft = await open(serialNo)
  standIn.confirms = false
  expect(await runQuietly(deleteItem, draft)).toBe(false)
  expect([standIn.said, agent(await open(serialNo)).WTDLR]).toEqual([['是否确认删除'], '陈晓雨'])
})

test('if a form has no input, nothing is kept on the phone', async () => {
  const item = await open()
  // The item was never saved, so there is no draft to delete. The person gets a message, and the
  // step counts as not done.
  expect(await runQuietly({ ...deleteItem, question: undefined }, item)).toBe(false)
  await keepTyped(item)
  await open()
  // The message about the deletion is the only entry. A question about restoring input would stand
  // here too if `keepTyped` had stored the empty form.
  expect(standIn.said).toEqual(['该业务还没保存，不能删除。'])
})

test('an unsaved new application comes back with the same serial number, but only to the person who began it', async () => {
  const item = await filledIn()
  await keepTyped(item)
  await standIn.logIn('xinren')
  // The other person opens the same matter and gets an empty form without being asked, so not even
  // the existence of the input is revealed.
  expect([agent(await open()).WTDLR, standIn.said]).toEqual(['', []])
  await standIn.logIn()
  // The server doesn't know the application yet.
  await standIn.sandbox('next', { operation: 'olmu.out.getFormDataByserialNo', reply: 'refuse' })
  const again = await open()
  expect([standIn.said, agent(again).WTDLR, again.keeper.serialNo]).toEqual([[question], '陈晓雨', item.keeper.serialNo])
  // If the page keeps its input after a successful submit, the next application still starts empty.
  await upload(again)
  expect(await runQuietly(submitItem, again)).toBe(true)
  await keepTyped({ ...again, stored: '' })
  const next = await open()
  // The count is still 1, from the question before the submit. The new serial number shows that a
  // separate application was begun.
  expect([standIn.said.length, agent(next).WTDLR, next.keeper.serialNo === item.keeper.serialNo]).toEqual([1, '', false])
})

test('unsaved changes to a saved application are offered again', async () => {
  const item = await filledIn()
  await runQuietly(saveItem, item)
  const { serialNo } = item.keeper
  const draft = await open(serialNo)
  // The server still has the name from the save. The changed one below can therefore only come
  // from the phone.
  agent(draft).WTDLR = '李思远'
  await keepTyped(draft)
  expect([agent(await open(serialNo)).WTDLR, standIn.said]).toEqual(['李思远', [question]])
})

test('if a new application is restored and then emptied by hand, it is offered again only if it has materials', async () => {
  // Opens the form, which accepts an offer to restore, sets the name, keeps the input, and returns
  // how many questions have been asked so far.
  const retype = async (name: string, brings = false) => {
    const item = await open()
    agent(item).WTDLR = name
    // After an upload, the page empties `stored`, so that the form is kept even if nothing was typed.
    if (brings) item.stored = ''
    await keepTyped(item)
    return standIn.said.length
  }
  // The calls run in order. The first finds nothing (0) and keeps a name. The second is offered it
  // (1) and empties it, so nothing stays. The third is offered nothing (still 1) but brings a
  // material. The fourth and fifth are therefore offered the form again (2, 3), although its name
  // is empty.
  expect([await retype('陈晓雨'), await retype(''), await retype('', true), await retype(''), await retype('')]).toEqual([0, 1, 1, 2, 3])
})

test('a supplement is sent with the document that the office asks for, and a rejected application is saved as a new one', async () => {
  const serialNo = await submitted()
  await standIn.sandbox('applications', { serialNo, state: 'Supply', taskState: 'SUPPLY' })
  const asked = materials.find(({ supply }) => supply)!
  // This changes an object of the shared list, so it has to be undone even if the test fails,
  // which `onTestFinished` takes care of.
  asked.required = true
  onTestFinished(() => void delete asked.required)
  const supplement = await open(serialNo)
  expect([await runQuietly(supplySubmit, supplement), standIn.said]).toEqual([false, [`${asked.name}不能为空`]])
  await upload(supplement, asked)
  expect(await runQuietly(supplySubmit, supplement)).toBe(true)
  await standIn.sandbox('applications', { serialNo, taskState: 'REJECT' })
  expect(await runQuietly(saveWhenReject, await open(serialNo))).toBe(true)
  const held = await standIn.sandbox<{ owner: string; taskState?: string }[]>('applications')
  // Takes only the applications of this account that have a task state. The empty array drops the
  // others.
  const states = held.flatMap(({ owner, taskState }) => (owner === 'geren' && taskState ? [taskState] : []))
  // The rejected application stays as it is, and the new one is added beside it as a draft.
  expect(states).toEqual(['REJECT', 'DRAFTOUT'])
})

test('the sample supplement can be sent, because its required files are there', async () => {
  await standIn.logIn('qiye')
  const held = await standIn.sandbox<Application[]>('applications')
  const { infoflowId, serialNo } = held.find(({ taskState }) => taskState === 'SUPPLY')!
  const { host } = await openItem({ infoflowId, serialNo }, { find: findTopForm })
  expect([await runQuietly(supplySubmit, host!), standIn.said]).toEqual([true, []])
})

test('in the portal, an application goes to the district of its matter', async () => {
  await standIn.logIn('qiye')
  baseServiceConfig.zeqcheck = 1
  // The setting is shared with the tests that follow, so it is set back even if this test fails.
  onTestFinished(() => void (baseServiceConfig.zeqcheck = 0))
  const matter = catalogue.find(({ ITEM_CODE }) => ITEM_CODE === 'GQCZ_CX')!
  const [, query] = pageForMatter({ ...matter, GUIDE_URL: '' }, login.value!) as PageWithQuery
  const { host } = await openItem(query, { find: findTopForm })
  // Only builds the arguments of the submit and sends nothing, so neither input nor materials are
  // needed.
  expect(submitItem.args(host!, {})).toMatchObject({ infoflowId, useDistrictCode: matter.DN_TASKCODE })
})

test('if a form is opened without a matter, it is checked, and then the person is referred to the website', async () => {
  const item = (await openItem({}, { code: () => 'GQCZ_CX', find: findTopForm })).host!
  // The first button is skipped. `more` has to be empty, because without a matter nothing can be
  // saved or deleted.
  const [, submit, ...more] = itemButtons(item)
  expect([submit.text, more]).toEqual(['提交', []])
  // The form is still empty, so the check stops here with its message. After the agent is filled
  // in, the second tap passes the check and reaches the referral. The order of the messages proves
  // that the check comes first.
  await submit.tap(item, quiet)
  Object.assign(agent(item), (await sample('pledge/GQCZ_CX')).sonData.SUB_GQCZ_SQWT)
  await submit.tap(item, quiet)
  expect(standIn.said).toEqual(['委托代理人不能为空', '该业务暂不能在手机端提交，请前往电脑端办理'])
})
