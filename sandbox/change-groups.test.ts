/*
 * Checks that switching change groups on and off leaves the saved data as it was, and that
 * switching off a changed group brings the registered values back. One test runs through a list of
 * changes to a company and to a business: it undoes each change once before it is saved and once
 * after the application is reopened. `filed` supplies the people and their keys for comparison,
 * and `standIn.said` shows whether the person was told anything. That array is emptied on the way,
 * because later steps expect it to be empty.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { findTopForm } from '@/forms'
import { runAction } from '@/toolkit/application/host'
import { saveItem } from '@/toolkit/application/item-steps'
import { openItem, type Item } from '@/toolkit/application/items'
import { ownEnterpriseRecord } from '@/toolkit/application/registered'
import type { Form } from '@/toolkit/form'
import type { ZoneTable } from '@/toolkit/records'
import { itemFlows } from '../server/item-flows'
import { tradingCompany } from '../server/registered-company'
import { useStandIn } from './standin'

const standIn = useStandIn()
const quiet = () => {}

beforeEach(async () => {
  await standIn.sandbox('reset', {})
  // Some registers have the paid-in amount only in the form for the values after the change. There, the amount can be a number.
  const [shareholder] = tradingCompany.TQ_SUB_SCZT_BG_GDZRR.TQ_SUB_GDZRR.zoneData
  // A copy made before the two amounts are changed. It is assigned back after each test, because
  // the register is a module object that later tests share.
  const registered = { ...shareholder }
  shareholder.ShiJiaoChuZiEZZRZS = '299.5'
  // The field holds JSON as text, so the amount is replaced inside the string: "0" becomes the
  // number 299.5, matching the '299.5' above. If the text isn't found, `replace` changes nothing
  // and gives no error.
  shareholder.ChuZiQingKuangZRRZS = registered.ChuZiQingKuangZRRZS.replace('"ShiJiaoEZRRGD":"0"', '"ShiJiaoEZRRGD":299.5')
  onTestFinished(() => void Object.assign(shareholder, registered))
})

async function open(formId: string, serialNo = '') {
  const { infoflowId } = itemFlows.find((flow) => flow.formId === formId)!
  return (await openItem({ infoflowId, ...(serialNo && { serialNo }) }, { find: findTopForm, firstValues: ownEnterpriseRecord })).host!
}
/**
 * Returns a newly opened item, so the caller sees what was saved. The old item must not be used
 * any further.
 */
async function save(item: Item) {
  await runAction({ ...saveItem, done: undefined, next: quiet }, item, quiet)
  return open(item.formId, item.keeper.serialNo)
}
/**
 * Goes by the ending of the field code, so it works for both forms without a list of their groups.
 */
const on = ({ data }: Form) => Object.keys(data).filter((code) => code.endsWith('_new') && data[code] === '1')

/** The people in the saved form after the change, with their keys. Deleted people are left out. */
async function filed(form: Form) {
  // Reads the data to be saved, not the tables on the screen, so deleted rows are still there with
  // the state '2' and have to be filtered out. A form without one of the two sons just adds no
  // rows.
  const { sonData } = (await form.dataSave()) as { sonData: Record<string, Record<string, ZoneTable>> }
  const rows = ['TQ_SUB_SCZT_BG_GDZRR', 'TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR'].flatMap((code) =>
    Object.values(sonData[code] ?? {}).flatMap(({ zoneData }) => zoneData),
  )
  const people = rows.filter((row) => row.cf_recordState !== '2')
  return people.map((row) => [row.TouZiRenMingChenZZRZS ?? row.XingMingXZZYRYZS, row.SUB_TBL_PK])
}

/**
 * `at` counts from 0. The row must be opened with `change` first, because the values go into the
 * editor, and they reach the table with `confirm`.
 */
const confirmRow = async (form: Form, code: string, at: number, values: Record<string, string>) => {
  const table = form.tables.get(code)!
  await table.change(table.rows[at])
  for (const [field, value] of Object.entries(values)) await table.state.editor!.fields.choose(field, value)
  await table.confirm()
}
const removeFirst = ({ tables }: Form, code: string) => tables.get(code)!.remove(tables.get(code)!.rows[0])

const company = 'TQ_SCZT_NZGSBGX'
const business = 'TQ_SCZT_GTHBG'
// An empty `changed` means that nothing is changed. `typedOver` names the person whose row is
// overwritten with somebody else: 李思远 is typed over 周文博. In the case before it, row 1 keeps its
// person and gets a new term.
test.each<[form: string, changed: string, change: (form: Form) => unknown, typedOver?: string]>([
  [company, '', quiet],
  [company, 'JingYingFanWei_new', ({ sons }) => sons.TQ_SUB_SCZT_BG_JYFW.choose('JingYingFanWeiBGH', '茶叶零售')],
  [company, 'ZhuSuo_new', ({ sons }) => sons.TQ_SUB_SCZT_WGQY_BG_ZS.choose('ZhuSuoBianGengHou', '长宁路67号')],
  [company, 'GuDongXinXi_new', ({ sons }) => sons.TQ_SUB_SCZT_BG_ZCZB.choose('ZhuCeZiBenWanYuan', '600')],
  [company, 'GuDongXinXi_new', ({ sons }) => removeFirst(sons.TQ_SUB_SCZT_BG_GDZRR, 'TQ_SUB_GDZRR')],
  [
    company,
    'ZhuYaoRenYuan_new',
    ({ sons }) => confirmRow(sons.TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR, 'XinZengZhuYaoRenYuan', 1, { RenZhiNianXianXZZYRYZS: '5' }),
  ],
  [
    company,
    'ZhuYaoRenYuan_new',
    ({ sons }) =>
      confirmRow(sons.TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR, 'XinZengZhuYaoRenYuan', 0, {
        XingMingXZZYRYZS: '李思远',
        ZhengJianHaoMaXZZYRYZS: '120101199506123113',
        MinZuXZZYRYZS: '01',
        ZhuSuoQuXZZYRYZS: '990101',
        ZhuZhiXZZYRYZS: 'Kelvar自治区云屏市云岭区',
        ZhuSuoXiangXiDiZhiXZZYRYZS: '长宁路8号',
        YiDongDianHuaXZZYRYZS: '13800000002',
      }),
    '周文博',
  ],
  [company, 'lly_new', ({ sons }) => sons.TQ_SUB_SCZT_WGQY_BG_LLY.choose('YiDongDianHuaLLYBG', '13800000004')],
  [business, '', quiet],
  [business, 'JingYingFanWei_new', ({ sons }) => sons.TQ_SUB_SCZT_BG_JYFW.choose('JingYingFanWeiBGH', '茶叶零售')],
  [business, 'JingYingChangSuo_new', ({ sons }) => sons.TQ_SUB_SCZTBG_GTH_JYCS.choose('JingYingChangSuoNO', '长宁路20号')],
])('%s: switching groups on and off changes nothing, and restores a changed "%s"', async (formId, changed, change, typedOver) => {
  await standIn.logIn(formId === company ? 'qiye' : 'gehu')
  let item = await open(formId)
  const groups = Object.keys(item.form.data).filter((code) => code.endsWith('_new'))
  const toggleOthers = async () => {
    const before = await item.form.dataSave()
    // The changed group is left out, since switching it off would undo the change. If nothing is
    // changed, every group is switched.
    for (const group of groups.filter((code) => code !== changed)) {
      await item.form.choose(group, '1')
      await item.form.choose(group, '0')
    }
    expect([await item.form.dataSave(), standIn.said]).toEqual([before, []])
  }
  await toggleOthers()
  item = await save(item)
  // Taken after a save and a reopening, so the later comparisons start from the keys in the saved
  // form.
  const registered = await filed(item.form)
  const makeChange = async () => {
    if (changed) await item.form.choose(changed, '1')
    await change(item.form)
  }
  await makeChange()
  await toggleOthers()
  if (changed) {
    await item.form.choose(changed, '0')
    // Before the change is saved, undoing it restores the keys as well as the names, and the
    // person is told exactly once.
    expect([await filed(item.form), standIn.said.length]).toEqual([registered, 1])
    // Without this, the message about the undone change would make the next `toggleOthers` fail,
    // as it expects silence.
    standIn.said.length = 0
    await makeChange()
  }
  item = await save(item)
  expect(on(item.form)).toEqual(changed ? [changed] : [])
  await toggleOthers()
  if (!changed) return

  // The change now comes from the saved application, so the registered values have to be restored
  // without the help of the form in which it was typed.
  await item.form.choose(changed, '0')
  expect(standIn.said.length).toBe(1)
  item = await save(item)
  const stands = await filed(item.form)
  expect([on(item.form), stands.map(([name]) => name)]).toEqual([[], registered.map(([name]) => name)])
  // If a row was changed to another person, its key now belongs to that person. So the restored person gets a new key.
  const anew = stands.filter(([, key], at) => key !== registered[at][1])
  // Keys are compared by position, which works because the names were just found to be in the
  // registered order. For the overwritten row this gives ['周文博']; in the other cases each person
  // keeps the old key, and the list is empty.
  expect(anew.map(([name]) => name)).toEqual(typedOver ? [typedOver] : [])
})
