import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { findTopForm } from '@/forms'
import premises from '@/forms/change/TQ_SUB_SCZTBG_GTH_JYCS'
import { Refused } from '@/platform/http'
import { keepTyped, runAction } from '@/toolkit/application/host'
import { saveItem } from '@/toolkit/application/item-steps'
import { openItem, type Item } from '@/toolkit/application/items'
import { ownEnterpriseRecord } from '@/toolkit/application/registered'
import { withdraw, type Registration } from '@/toolkit/application/registration'
import { Form } from '@/toolkit/form'
import type { FormRecord } from '@/toolkit/records'
import { itemFlows } from '../server/item-flows'
import { teaHouse } from '../server/registered-business'
import { sample } from './samples'
import { useStandIn } from './standin'

const standIn = useStandIn()
/**
 * The destructuring throws while the file loads if the server's list has no flow for this form, so
 * no test would run.
 */
const { infoflowId } = itemFlows.find(({ formId }) => formId === 'TQ_SCZT_GTHBG')!
const quiet = () => {}

beforeEach(async () => {
  await standIn.sandbox('reset', {})
  await standIn.logIn('gehu')
})

/**
 * An empty serial number is left out of the request altogether, because spreading '' adds no key.
 * So `open()` asks by the flow alone, and `open(serialNo)` asks for one saved application.
 */
const open = async (serialNo = '') =>
  (await openItem({ infoflowId, ...(serialNo && { serialNo }) }, { find: findTopForm, firstValues: ownEnterpriseRecord })).host!

/**
 * Maps the switch of each group in the main form to the son that holds its new values. The
 * switching test runs once per entry, so an added entry also needs sample values under its son's
 * code.
 */
const groups = {
  JingYingZheXinXi_new: 'TQ_SCZT_GTH_JYZXXBG',
  JingYingFanWei_new: 'TQ_SUB_SCZT_BG_JYFW',
  JingYingChangSuo_new: 'TQ_SUB_SCZTBG_GTH_JYCS',
}
/**
 * The result follows the order of `groups`, not the order of switching, so tests can compare it
 * with a fixed array.
 */
const on = ({ data }: Form) => Object.keys(groups).filter((code) => data[code] === '1')

test('a change by an enterprise begins with the registered values, a change by a person with an empty form', async () => {
  const { form } = await open()
  expect(form.data).toMatchObject({ BianGengQianMingChen: '云岭区山岚茶庄（个体工商户）', ZuChengXingShi_YName: '个人经营' })
  expect(form.rows('JingYingZheXinXi_Y')[0]).toMatchObject({ XingMing_YuanList: '陈晓雨', JYZ_JZD: 'Kelvar自治区云屏市云岭区' })
  // The last `true` shows that a form without any change still passes verification. Such a form
  // leads to a question, not to a refusal.
  expect([on(form), form.sons.TQ_SUB_SCZT_BG_JYFW_Y.detailDisabled, await form.dataVerification()]).toEqual([[], true, true])
  await standIn.logIn()
  expect((await open()).form.data.BianGengQianMingChen).toBe('')
})

test.each(['radedeout.queryOtherUrl', 'radedeout.loadformData'] as const)(
  'if %s is refused, a change doesn’t begin with an empty form',
  async (operation) => {
    // The server applies this to the next call of the operation, so it must be set before `open`.
    // If the refusal were swallowed, the person would see blank fields in place of the registered
    // values.
    await standIn.sandbox('next', { operation, reply: 'refuse' })
    await expect(open()).rejects.toThrow(Refused)
  },
)

/**
 * Runs the save step with its follow-ups replaced, then opens the application again by its serial
 * number. Callers must go on with the returned item: it shows what was saved, while the old one
 * still holds the form as it was typed.
 */
const save = async (item: Item) => {
  await runAction({ ...saveItem, done: undefined, next: quiet }, item, quiet)
  return open(item.keeper.serialNo)
}
/**
 * Tables are recognised by their `zoneData` and go through `fill`; other values are assigned
 * directly. A null value would throw at `value.zoneData`, so the record must hold none.
 */
const enter = (form: Form, values: FormRecord) => {
  for (const [code, value] of Object.entries(values)) {
    if (value.zoneData) form.fill(code, value.zoneData)
    else form.data[code] = value
  }
}

test.each(Object.entries(groups))('%s is switched on, off, on again, and saved in between', async (group, after) => {
  const values = (await sample('change/TQ_SCZT_GTHBG')).sonData[after]
  let item = await open()
  // Reads `item` at the time of the call, so it follows each reassignment after a save. `[[],
  // false]` means that the group is off and its son has no answers; `[[group], true]` means that
  // it is on and filled.
  const stands = () => [on(item.form), item.form.sons[after].answers.flat().length > 0]
  await item.form.choose(group, '1')
  enter(item.form.sons[after], values)
  await item.form.choose(group, '0')
  item = await save(item)
  expect(stands()).toEqual([[], false])
  // The values are entered a second time because switching the group off has emptied its son.
  await item.form.choose(group, '1')
  enter(item.form.sons[after], values)
  item = await save(item)
  expect(stands()).toEqual([[group], true])
  // This time the group was already on when the form was opened, so its saved values have to go
  // too, not just freshly typed ones.
  await item.form.choose(group, '0')
  item = await save(item)
  expect(stands()).toEqual([[], false])
})

test('an unsaved change comes back with its groups switched on', async () => {
  const item = await open()
  await item.form.choose('JingYingFanWei_new', '1')
  await item.form.sons.TQ_SUB_SCZT_BG_JYFW.choose('JingYingFanWeiBGH', '茶叶零售')
  // Nothing is saved as an application here, so the next `open()` gets no serial number and still
  // has to find the typed values.
  await keepTyped(item)
  const { form } = await open()
  expect([on(form), form.sons.TQ_SUB_SCZT_BG_JYFW.data.JingYingFanWeiBGH]).toEqual([['JingYingFanWei_new'], '茶叶零售'])
})

test('if an item is switched on, its new values are required for a submit', async () => {
  const { form } = await open()
  await form.choose('cf_swithcheckboxH_ZuChengX05', '1')
  await form.choose('JingYingChangSuo_new', '1')
  // Both the composition and the premises lack values now, but one verification reports one
  // problem: first '组成形式不能为空', then, once '2' is chosen, '经营场所不能为空'. A group that is switched off
  // again is no longer required, so the last verification passes.
  await form.dataVerification()
  await form.choose('ZuChengXingShi', '2')
  await form.dataVerification()
  await form.choose('JingYingChangSuo_new', '0')
  await form.choose('JingYingZheXinXi_new', '1')
  await form.dataVerification()
  await form.choose('JingYingZheXinXi_new', '0')
  expect([await form.dataVerification(), ...standIn.said]).toEqual([
    true,
    '组成形式不能为空',
    '经营场所不能为空',
    '变更后经营者信息不能为空',
  ])
})

// A case without `words` expects the form to pass. With '0' the premises are required. With '1'
// they can stay empty, but `JingYingChangSuoNO` alone is still refused.
test.each<[values: object, words?: string]>([
  [{ BianGengHouShiFuChunWangDian: '0' }, '经营场所不能为空'],
  [{ BianGengHouShiFuChunWangDian: '1' }],
  [{ BianGengHouShiFuChunWangDian: '1', JingYingChangSuoNO: '长宁路20号' }, '经营场所不能为空'],
])('the new premises %o are refused with %s', async (values, words) => {
  const form = new Form(premises, { model: values })
  expect([await form.dataVerification(), ...standIn.said]).toEqual(words ? [false, words] : [true])
})

test('an unconfirmed family member prevents the submit, although the family can stay empty', async () => {
  const { form } = await open()
  const family = form.sons.TQ_SCZT_GTHJTCYBGBADJ.tables.get('JiaTiCheYuanXinXi')!
  await family.add()
  await family.state.editor!.fields.choose('JiaTingXingMing_Lie', '陈大山')
  // `leave` keeps the typed row as unconfirmed content, which blocks the submit. `cancel` further
  // down discards the row, and the empty family then passes.
  family.leave()
  expect([await form.dataVerification(), standIn.said[0]]).toEqual([false, expect.stringContaining('未确认的内容')])
  await family.add()
  family.cancel()
  expect(await form.dataVerification()).toBe(true)
})

test('a change of the family alone counts as a change, even if its last member is deleted', async () => {
  // This is the same object as `teaHouse`, not a copy, so a family added to it counts as
  // registered. It is deleted even if the test fails, or later tests would start with a registered
  // family.
  const register: Record<string, object> = teaHouse
  onTestFinished(() => void delete register.TQ_SCZT_GTHJTCYBGBADJ)
  const { TQ_SCZT_GTHJTCYBGBADJ: filed } = (await sample('change/TQ_SCZT_GTHBG')).sonData
  const family = (form: Form) => form.sons.TQ_SCZT_GTHJTCYBGBADJ.tables.get('JiaTiCheYuanXinXi')!
  /** Whether the app finds no change, and asks if the person still wants to submit. */
  const asks = async (form: Form) => {
    // Empties the shared array in place, so that words from an earlier verification don't count.
    standIn.said.length = 0
    await form.dataVerification()
    return standIn.said.length > 0
  }
  let item = await open()
  enter(item.form.sons.TQ_SCZT_GTHJTCYBGBADJ, filed)
  item = await save(item)
  expect([family(item.form).rows.length, await asks(item.form)]).toEqual([1, false])
  // No family is registered yet, so one member is a change, and deleting that member leads back to
  // no change.
  await family(item.form).remove(family(item.form).rows[0])
  expect(await asks(item.form)).toBe(true)

  // Now the same member is registered, and the results are reversed: keeping the member changes
  // nothing, and deleting the member is the change.
  register.TQ_SCZT_GTHJTCYBGBADJ = filed
  const { form } = await open()
  expect([family(form).rows.length, await asks(form)]).toEqual([1, true])
  await family(form).remove(family(form).rows[0])
  expect(await asks(form)).toBe(false)
})

// A missing `BianGengHouShiFuChunWangDian` and '0' count as equal. `otherwise` is spread last, so
// '长宁路20号' replaces the registered '长宁路18号', and one differing field is enough to prevent the
// question.
test.each([
  [{}, true],
  [{ BianGengHouShiFuChunWangDian: '0' }, true],
  [{ BianGengHouShiFuChunWangDian: '1' }, false],
  [{ WangLuoDiZhi: 'www.example.com' }, false],
  [{ JingYingChangSuoNO: '长宁路20号' }, false],
])('if the registered premises are entered again with %o, the app says that nothing changes: %s', async (otherwise, asked) => {
  const { form } = await open()
  await form.choose('JingYingChangSuo_new', '1')
  const again = { JingYingChangSuoNO_show: 'Kelvar自治区云屏市云岭区红旗街道', JingYingChangSuoNO: '长宁路18号' }
  enter(form.sons.TQ_SUB_SCZTBG_GTH_JYCS, { ...again, ...otherwise })
  await form.dataVerification()
  expect(standIn.said).toEqual(asked ? ['未变更任何事项，是否仍要提交？'] : [])
})

test('if a change is withdrawn, its category and name are sent, although their fields have other codes in this form', async () => {
  const { form, keeper, otherInfo } = await open()
  // The cast hides from the compiler that just three parts of a `Registration` are given. If
  // `withdraw.args` comes to read another part, it gets undefined here.
  const host = { form, keeper, otherInfo } as unknown as Registration
  expect(withdraw.args(host, {})).toMatchObject({ opetype: 'GT', ywType: '30', nameId: 'c1b0a9f8e7d64c5ba4f3e2d1c0b9a8f7' })
})
