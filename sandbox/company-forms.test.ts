import { expect, test } from 'vitest'
import { getUserInfo } from '@/app/profile'
import { baseServiceConfig } from '@/app/settings'
import agent from '@/forms/company/SUB_SCZT_NZDJ_JBRXX'
import liaison from '@/forms/company/TQ_SUB_SCZT_QYSL_LLY'
import type { FormDef } from '@/toolkit/definition'
import { Form, type FormInputs } from '@/toolkit/form'
import { newOtherInfo } from '@/toolkit/records'
import { sample } from './samples'
import { useStandIn } from './standin'

const standIn = useStandIn()

async function open(def: FormDef, inputs: FormInputs = {}) {
  const form = new Form(def, inputs)
  await form.load()
  return form
}

test.each([
  ['geren', { JBR_NAME: '陈晓雨', JBR_ZJLX: '10', JBR_ZJHM: '11010119900307168X' }],
  // An enterprise is nobody's agent; the domicile stays open for typing.
  ['qiye', { JBR_NAME: '', JBR_ZJLX: '', JBR_ZJHM: '' }],
])('the agent of a new application by %s', async (account, agentRecord) => {
  await standIn.logIn(account)
  const otherInfo = newOtherInfo({ ...(await getUserInfo()), jbxi: { QiYeDaLei: 'GT' } })
  const form = await open(agent, { otherInfo })
  expect(await form.dataSave()).toMatchObject(agentRecord)
  form.data.WeiTuoDaiLiRenZhuSuo = ''
  expect([await form.dataVerification(), standIn.heard]).toEqual([false, ['委托代理人住所不能为空']])
})

/** An identity number of somebody who is as old as that today, one day later or earlier. */
function born(years: number, days = 0) {
  const now = new Date()
  const day = new Date(now.getFullYear() - years, now.getMonth(), now.getDate() + days)
  const number = `110101${[day.getFullYear(), day.getMonth() + 1, day.getDate()].map((part) => String(part).padStart(2, '0')).join('')}001`
  const sum = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2].reduce((total, power, at) => total + power * Number(number[at]), 0)
  return number + '10X98765432'[sum % 11]
}

test.each([
  [{ ZhengJianHaoMaLLYZS: born(18) }, undefined],
  [{ ZhengJianHaoMaLLYZS: born(18, 1) }, '年龄需大于18岁'],
  [{ XingMingLLYZS: '' }, '请填写姓名'],
  [{ ZhengJianHaoMaLLYZS: '' }, '证件号码格式错误'],
  [{ ZhengJianLeiXingLLYZS: '20', ZhengJianHaoMaLLYZS: 'K118' }, undefined],
  [{ GuDingDianHuaLLYZS: '010-5550118' }, '固定电话电话格式错误'],
])('a liaison with %o', async (values, words) => {
  baseServiceConfig.znspcheck = 0
  const form = await open(liaison)
  const table = form.tables.get('LianLuoYuanXinXi')!
  const [whole] = (await sample('company/TQ_SUB_SCZT_QYSL_LLY')).LianLuoYuanXinXi.zoneData
  await table.add()
  Object.assign(table.state.editor!.fields.data, whole, values)
  await table.confirm()
  expect([standIn.heard, table.rows.length, table.may('add')]).toEqual(words ? [[words], 0, true] : [[], 1, false])
})
