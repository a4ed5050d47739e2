import { expect, test } from 'vitest'
import { getUserInfo } from '@/app/profile'
import { baseServiceConfig } from '@/app/settings'
import { todayInChina } from '@/app/text'
import agent from '@/forms/company/SUB_SCZT_NZDJ_JBRXX'
import staff from '@/forms/company/TQ_SCZT_NZGSSL_BCXX'
import company from '@/forms/company/TQ_SCZT_NZGSSL_WW'
import particulars from '@/forms/company/TQ_SUB_SCZT_NZGSSL_JBXX'
import liaison from '@/forms/company/TQ_SUB_SCZT_QYSL_LLY'
import { toasts } from '@/platform/ask'
import { namesOfPlaces, partsOf, placesOf } from '@/toolkit/address'
import type { FormDef, FormMode, Item } from '@/toolkit/definition'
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
  // An enterprise can't be the agent. So the name and number stay empty, and only the domicile is required.
  ['qiye', { JBR_NAME: '', JBR_ZJLX: '', JBR_ZJHM: '' }],
])('the agent of a new application by %s', async (account, agentRecord) => {
  await standIn.logIn(account)
  const otherInfo = newOtherInfo({ ...(await getUserInfo()), jbxi: { QiYeDaLei: 'GT' } })
  const form = await open(agent, { otherInfo })
  expect(await form.dataSave()).toMatchObject(agentRecord)
  form.data.WeiTuoDaiLiRenZhuSuo = ''
  expect([await form.dataVerification(), standIn.said]).toEqual([false, ['委托代理人住所不能为空']])
})

test.each<[operation: FormMode, number: string, filed: string]>([
  [2, '11010119900307168x', '陈晓雨 13800000001'],
  // This is somebody else's draft.
  [2, '140105197511202027', '陈小雨 13900000009'],
  // This application was already submitted.
  [3, '11010119900307168X', '陈小雨 13900000009'],
])('opened in mode %i, the agent with the number %s is filed as %s', async (operation, JBR_ZJHM, filed) => {
  await standIn.logIn()
  const model = { JBR_NAME: '陈小雨', JBR_LXDH: '13900000009', JBR_ZJHM }
  const form = await open(agent, { model, operation, otherInfo: newOtherInfo(await getUserInfo()) })
  const { JBR_NAME, JBR_LXDH } = await form.dataProcessing()
  expect(`${JBR_NAME} ${JBR_LXDH}`).toBe(filed)
})

/** An identity number of somebody who reaches this age today, or some days later. */
function born(years: number, days = 0) {
  const now = todayInChina()
  // The year of birth can lack 29 February. So on that day, the age is counted from the 28th.
  const today = now.getMonth() === 1 ? Math.min(now.getDate(), 28) : now.getDate()
  const day = new Date(now.getFullYear() - years, now.getMonth(), today + days)
  const number = `110101${[day.getFullYear(), day.getMonth() + 1, day.getDate()].map((part) => String(part).padStart(2, '0')).join('')}001`
  const sum = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2].reduce((total, power, at) => total + power * Number(number[at]), 0)
  return number + '10X98765432'[sum % 11]
}

test.each([
  [{ ZhengJianHaoMaLLYZS: born(18) }, undefined],
  [{ ZhengJianHaoMaLLYZS: born(18, 1) }, '须年满18周岁'],
  [{ XingMingLLYZS: '' }, '请填写姓名'],
  [{ ZhengJianHaoMaLLYZS: '' }, '证件号码格式错误'],
  [{ ZhengJianLeiXingLLYZS: '20', ZhengJianHaoMaLLYZS: 'K118' }, undefined],
  [{ GuDingDianHuaLLYZS: '010-5550118' }, '固定电话格式错误'],
])('a liaison with %o', async (values, words) => {
  baseServiceConfig.znspcheck = 0
  const form = await open(liaison)
  const table = form.tables.get('LianLuoYuanXinXi')!
  const [whole] = (await sample('company/TQ_SUB_SCZT_QYSL_LLY')).LianLuoYuanXinXi.zoneData
  await table.add()
  Object.assign(table.state.editor!.fields.data, whole, values)
  await table.confirm()
  expect([standIn.said, table.rows.length, table.allows('add')]).toEqual(words ? [[words], 0, true] : [[], 1, false])
})

test('if the number of local staff or of other staff is typed, the app works out the other number', async () => {
  const form = await open(staff)
  const split = () => [form.data.QiTaBenDiRenYuan, form.data.QiTaWaiDiRenShu]
  await form.choose('QiTaBenDiRenYuan', '3')
  expect(split()).toEqual(['3', ''])
  await form.choose('CongYeRenYuan', '5-10人')
  await form.choose('QiTaBenDiRenYuan', '4')
  expect(split()).toEqual(['4', ''])
  await form.choose('CongYeRenYuan', '10')
  await form.choose('QiTaBenDiRenYuan', '10')
  expect(split()).toEqual(['10', '0'])
  await form.choose('QiTaWaiDiRenShu', '1')
  expect(split()).toEqual(['9', '1'])
  await form.choose('QiTaWaiDiRenShu', '12')
  expect([split(), toasts.map(({ text }) => text)]).toEqual([['', '12'], ['其中外地人数不得超过从业人员！']])
  // The staff was the wrong number. Nobody knows yet how many of them are local.
  await form.choose('CongYeRenYuan', '100')
  Object.assign(form.data, { NvXingRenShu: '0', AnZhiXiaGangShiYeRenYuan: '0' })
  expect([await form.dataVerification(), ...standIn.said]).toEqual([false, '其中本地人员数不能为空！'])
})

test.each([
  [{}, undefined],
  [{ CongYeRenYuan: '13' }, undefined],
  [{ NvXingRenShu: '12' }, undefined],
  [{ CongYeRenYuan: '11' }, '从业人数应为本地人数和外地人数总和！'],
  [{ CongYeRenYuan: '1a' }, '从业人员必须为数字'],
  [{ NvXingRenShu: '13' }, '女性人数不能大于从业人员数！'],
  [{ AnZhiXiaGangShiYeRenYuan: '13' }, '安置下岗失业人员不得超过从业人员！'],
  [{ QiTaWaiDiRenShu: '' }, '其中外地人数不能为空！'],
])('a staff of 12 with %o', async (counts, words) => {
  const form = await open(staff, { model: { ...(await sample('company/TQ_SCZT_NZGSSL_BCXX')), ...counts } })
  expect([await form.dataVerification(), ...standIn.said]).toEqual(words ? [false, words] : [true])
})

test.each([
  [{}, undefined],
  [{ ZhuSuoJingYingChan_str: '' }, '住所区域地址请选择到街道一级'],
  [{ ZhuSuoJingYingChan_cou_hidden: '990102' }, '住所区域地址省市区应与之前保持一致'],
  [{ ZhiZhaoFuBenShu: '100' }, '请输入执照副本数1到99的整数'],
  [{ ShenLingZhiZhao: '0', ZhiZhaoFuBenShu: '' }, undefined],
  [{ ZhuSuoShiYongQiXian: '05' }, undefined],
  [{ ZhuSuoShiYongQiXian: '00' }, '请输入住所使用期限1-99之间的整数'],
  [{ YingYeMianJi: '0.00' }, '请输入正确的营业面积'],
  [{ QiYeLeiXing: '1200' }, '设立方式不能为空'],
  [{ YingYeQiXianNian: '1', YingYeQiXian: '' }, undefined],
])('the basic information of a company with %o', async (values, words) => {
  await standIn.logIn()
  const form = await open(particulars, { model: await sample('company/TQ_SUB_SCZT_NZGSSL_JBXX') })
  Object.assign(form.data, values)
  expect([await form.dataVerification(), ...standIn.said]).toEqual(words ? [false, words] : [true])
})

test.each([
  ['990101', false],
  // This district is a state farm, which has no streets.
  ['992571', true],
])('a company in district %s without a street passes the check: %s', async (district, passes) => {
  await standIn.logIn()
  const record = await sample('company/TQ_SUB_SCZT_NZGSSL_JBXX')
  const form = await open(particulars, { model: { ...record, ZhuSuoJingYingChan_cou_hidden: district, ZhuSuoJingYingChan_str: '' } })
  expect(await form.dataVerification()).toBe(passes)
})

test('a company stays in the district of its name: another district is refused at once and the form stays as it was', async () => {
  await standIn.logIn()
  const form = await open(particulars, { model: await sample('company/TQ_SUB_SCZT_NZGSSL_JBXX') })
  const before = { ...form.data }
  const choose = (district: string, code: string, street: string) => {
    const places = [
      ...placesOf(before, 'ZhuSuoJingYingChan_show').slice(0, 2),
      { text: district, value: code },
      { text: street, value: '1' },
    ]
    return form.choose('ZhuSuoJingYingChan_show', namesOfPlaces(places), partsOf('ZhuSuoJingYingChan_show', places))
  }
  await expect(choose('锦溪区', '990102', '友谊街道')).rejects.toThrow('住所区域地址省市区应与之前保持一致')
  expect(form.data).toEqual(before)
  await choose('云岭区', '990101', '振兴街道')
  expect(form.data.ZhuSuoJingYingChan_str).toBe('振兴街道')
})

test('if a company’s name has no district, any district in the city of the name can be chosen, and changed again', async () => {
  await standIn.logIn()
  const whole = await sample('company/TQ_SUB_SCZT_NZGSSL_JBXX')
  const [province, city, ...others] = placesOf(whole, 'ZhuSuoJingYingChan_show')
  const model = {
    ...whole,
    ...partsOf('ZhuSuoJingYingChan_show', [province, city]),
    ZhuSuoJingYingChan_show: namesOfPlaces([province, city]),
  }
  const form = await open(particulars, { model })
  const choose = (...places: Item[]) =>
    form.choose('ZhuSuoJingYingChan_show', namesOfPlaces(places), partsOf('ZhuSuoJingYingChan_show', places))
  await choose(province, city, { text: '锦溪区', value: '990102' }, { text: '友谊街道', value: '990102001' })
  await choose(province, city, ...others)
  await expect(choose(province, { text: '鹭川市', value: '990500' }, ...others)).rejects.toThrow('省市区应与之前保持一致')
  expect([await form.dataVerification(), form.data.ZhuSuoJingYingChan_show]).toEqual([true, whole.ZhuSuoJingYingChan_show])
})

test("a company's capital follows from its founders, and is missing without them", async () => {
  await standIn.logIn()
  const otherInfo = newOtherInfo({ formId: 'TQ_SCZT_NZGSSL_WW' })
  const form = await open(company, { model: await sample('company/TQ_SCZT_NZGSSL_WW'), operation: 2, otherInfo })
  const { TQ_SUB_SCZT_NZGSSL_GDXX: founders, TQ_SUB_SCZT_QYSL_WZCZ: capital } = form.sons
  const people = founders.tables.get('ZiRanRenGuDongXinXi')!
  const enterprises = founders.tables.get('FeiZiRanRenGuDongXinXi')!
  expect(await capital.dataSave()).toMatchObject({ TouZiZongEWanYuan: '90.9', ENT_ShiJiaoChuZiE: '10' })
  await people.remove(people.rows[0])
  expect(await capital.dataSave()).toMatchObject({ TouZiZongEWanYuan: '60.6', ENT_ShiJiaoChuZiE: '' })
  await enterprises.remove(enterprises.rows[0])
  expect(await capital.dataSave(1)).toBe(false)
  expect(standIn.said).toEqual(['认缴出资额（所有股东累计认缴出资总和）不能为空'])
})
