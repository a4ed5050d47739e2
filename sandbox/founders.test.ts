import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { baseServiceConfig } from '@/app/settings'
import founders, { paidInTotal, subscribedTotal } from '@/forms/company/TQ_SUB_SCZT_NZGSSL_GDXX'
import { Form } from '@/toolkit/form'
import { newOtherInfo, type FormRecord } from '@/toolkit/records'
import { sample } from './samples'
import { table } from './samples/table'
import { anyId, useStandIn, withoutEmpty } from './standin'

const standIn = useStandIn()

beforeEach(async () => {
  baseServiceConfig.znspcheck = 0
  await standIn.logIn()
})

async function open(model: FormRecord, QiYeLeiXing = '') {
  const form = new Form(founders, { model, operation: 2, otherInfo: newOtherInfo({ serialNo: 'test', jbxi: { QiYeLeiXing } }) })
  await form.load()
  return form
}
const people = (...amounts: string[]) => table(...amounts.map((ChuZiEWanYuanZRRGDZS) => ({ ChuZiEWanYuanZRRGDZS })))
const enterprises = (...amounts: string[]) => table(...amounts.map((ChuZiEWanYuanFZRRGDZS) => ({ ChuZiEWanYuanFZRRGDZS })))
const times = (count: number) => Array<string>(count).fill('1')

const none = '股东信息至少一条数据'
const onePerson = '自然人独资只能增加一条自然人投资人信息'
const one = '自然人独资或法人独资类型只能增加一条投资人信息'

test.each<[type: string, people: number, enterprises: number, words: string]>([
  ['', 0, 0, none],
  ['', 0, 1, ''],
  ['1190', 0, 2, none],
  ['1151', 1, 0, ''],
  ['1151', 1, 1, onePerson],
  ['1151', 2, 0, onePerson],
  ['1152', 1, 0, none],
  ['1152', 0, 1, ''],
  ['1152', 0, 2, one],
  ['1152', 1, 1, one],
  ['5150', 1, 1, one],
  ['1110', 1, 0, ''],
  ['1190', 1, 0, '您选择的企业类型为有限责任公司，股东（发起人）个数应大于1个！'],
  ['1190', 49, 1, ''],
  ['1190', 50, 1, '您选择的企业类型为有限责任公司，股东（发起人）个数不能超过50个！'],
  ['1130', 2, 1, '您选择的企业类型为有限责任公司(自然人投资或控股)，股东（发起人）只能为自然人'],
  ['1220', 1, 0, '您选择的企业类型为股份有限公司，股东（发起人）个数应不少于2个！'],
  ['1220', 200, 0, ''],
  ['1220', 200, 1, '您选择的企业类型为股份有限公司，股东（发起人）个数不能超过200个！'],
  ['4540', 1, 0, ''],
])('a company of type "%s" founded by %i people and %i enterprises', async (type, persons, units, words) => {
  const form = await open({ ZiRanRenGuDongXinXi: people(...times(persons)), FeiZiRanRenGuDongXinXi: enterprises(...times(units)) }, type)
  expect([await form.dataVerification(), ...standIn.said]).toEqual(words ? [false, words] : [true])
  expect(form.shownFault('ZiRanRenGuDongXinXi') || form.shownFault('FeiZiRanRenGuDongXinXi')).toBe(words)
})

test('capital and ratios follow from the founders, and if a saved founder is removed, the row is marked as deleted', async () => {
  const form = await open({ ZiRanRenGuDongXinXi: people('0.1', '0.2', '60'), FeiZiRanRenGuDongXinXi: enterprises('0.3') })
  const state = form.tables.get('ZiRanRenGuDongXinXi')!
  const ratios = async () =>
    (await form.dataProcessing()).ZiRanRenGuDongXinXi.zoneData.map((row: FormRecord) => `${row.cf_recordState} ${row.ZRR_CZBL_list ?? ''}`)
  expect([subscribedTotal(form.at), await ratios()]).toEqual(['60.6', ['1 0', '1 0', '1 99']])
  await state.remove(state.rows[2])
  expect([subscribedTotal(form.at), await ratios()]).toEqual(['0.6', ['1 16', '1 33', '2 99']])
})

test('founders come from the approved name, and are complete only with contributions', async () => {
  const investor = (name: string, type: string, number: string) =>
    JSON.stringify({ 'RA_MER_INVEST.INV': name, 'RA_MER_INVEST.CERTYPE': type, 'RA_MER_INVEST.CERNO': number })
  const otherInfo = newOtherInfo({
    zzrinfo: [investor('陈晓雨', '10', '11010119900307168X')],
    fzrrinfo: [investor('Kelvar（晨光）公司', '01', '91990101KELYAR0120')],
  })
  const form = new Form(founders, { otherInfo })
  await form.load()
  const firstRow = { SUB_TBL_PK: anyId, SUB_TBL_NUM: '1', cf_recordState: '3' }
  const { ZiRanRenGuDongXinXi, FeiZiRanRenGuDongXinXi } = withoutEmpty(await form.dataProcessing())
  expect([...ZiRanRenGuDongXinXi.zoneData, ...FeiZiRanRenGuDongXinXi.zoneData]).toEqual([
    {
      ...firstRow,
      ...{ XingMingZRRGDZS: '陈晓雨', ShenFenZhengHaoMaZRRGDZS: '11010119900307168X' },
      ...{ ZhengJianLeiXingZRRGDZS: '10', ZhengJianLeiXingZRRGDZSName: '中华人民共和国居民身份证' },
      ...{ GuDongShuXing_list: '0', RenYuanBiaoShiZRRGDZS: 'gdxx' },
    },
    {
      ...firstRow,
      ...{ DanWeiMingChenFZRRGDZS: 'Kelvar（晨光）公司', ZhengZhaoHaoMaFZRRGDZS: '91990101KELYAR0120' },
      ...{ ZhengZhaoLeiXing_list: '01', ZhengZhaoLeiXing_listName: '营业执照' },
      ...{ GuDongShuXingFZZR_list: '1', RenYuanBiaoZhiFZRR_list: 'gdxx' },
    },
  ])
  await form.dataVerification()
  expect([form.shownFault('ZiRanRenGuDongXinXi'), form.shownFault('FeiZiRanRenGuDongXinXi')]).toEqual([
    '请完善自然人股东信息',
    '请完善非自然人股东信息',
  ])

  const state = form.tables.get('FeiZiRanRenGuDongXinXi')!
  const [{ ChuZiQingKuangFZZR_list, ...row }] = (await sample('company/TQ_SUB_SCZT_NZGSSL_GDXX')).FeiZiRanRenGuDongXinXi.zoneData
  await state.change(state.rows[0])
  const { data, tables } = state.state.editor!.fields
  Object.assign(data, row, { DanWeiMingChenFZRRGDZS: data.DanWeiMingChenFZRRGDZS })
  await state.confirm()
  tables.get('ChuZiQingKuangFZZR_list')!.readText(ChuZiQingKuangFZZR_list)
  await state.confirm()
  expect(standIn.said).toEqual(['请完善自然人股东信息', '认缴出资总额必须大于0'])
  expect([subscribedTotal(form.at), paidInTotal(form.at), form.shownFault('FeiZiRanRenGuDongXinXi')]).toEqual(['60.6', '0', ''])
})

test.each<[values: FormRecord, contribution: string, said: unknown[], today?: string]>([
  [{}, '100', []],
  // The founder's 16th birthday
  [{}, '100', [], '2006-03-07'],
  [{}, '100.5', [expect.stringContaining('如出资1000000元应填写数字100')]],
  [{ XingMingZRRGDZS: '王建国', ShenFenZhengHaoMaZRRGDZS: '130102198001010117' }, '100', [expect.stringContaining('限制记录')]],
  [{ ShenFenZhengHaoMaZRRGDZS: '140105197511202027' }, '100', ['该人员已添加']],
])('a founder with %o contributes %s', async (values, ChuZiE, said, today) => {
  if (today) vi.useFakeTimers({ now: new Date(`${today}T09:00:00+08:00`), toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const form = await open({ ZiRanRenGuDongXinXi: table({ ShenFenZhengHaoMaZRRGDZS: '140105197511202027' }) })
  const state = form.tables.get('ZiRanRenGuDongXinXi')!
  const [{ ChuZiQingKuang_list, ...row }] = (await sample('company/TQ_SUB_SCZT_NZGSSL_GDXX')).ZiRanRenGuDongXinXi.zoneData
  await state.add()
  const { data, tables } = state.state.editor!.fields
  Object.assign(data, row, values)
  const [first] = JSON.parse(ChuZiQingKuang_list)
  tables.get('ChuZiQingKuang_list')!.readText(JSON.stringify([{ ...first, ChuZiE }]))
  await state.confirm()
  const refused = Object.keys(values).length > 0
  expect([standIn.said, state.rows[1]?.ChuZiEWanYuanZRRGDZS]).toEqual([said, refused ? undefined : ChuZiE])
})
