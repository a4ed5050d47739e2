import { beforeEach, expect, test } from 'vitest'
import { baseServiceConfig } from '@/app/settings'
import officers from '@/forms/company/TQV_SCZT_NZGSSL_RYXX'
import { Form } from '@/toolkit/form'
import { newOtherInfo, type FormRecord } from '@/toolkit/records'
import { sample } from './samples'
import { table } from './samples/table'
import { useStandIn } from './standin'

const standIn = useStandIn()

beforeEach(async () => {
  baseServiceConfig.znspcheck = 0
  await standIn.logIn()
})

async function open(model: FormRecord, QiYeLeiXing = '') {
  const otherInfo = newOtherInfo({ serialNo: 'test', jbxi: { YeWuLeiXing: '20', QiYeLeiXing } })
  const form = new Form(officers, { model, operation: 2, otherInfo })
  await form.load()
  return form
}

const times = (count: number, duty: string) => Array<string>(count).fill(duty)
const staff = ['436A', '490B']

test.each<[type: string, board: string, duties: string[], words: string]>([
  ['', '0', ['432A', ...staff], ''],
  ['', '0', ['432A', '432A', ...staff], '当前选择的是不设董事会，必须设立董事1人！'],
  ['', '0', ['431B', ...staff], '当前选择的是不设董事会，请取消董事长职位！'],
  ['', '0', ['410B', '490B'], ''],
  ['', '0', ['432A', '490B'], '至少需要1名经理或总经理！'],
  ['1151', '0', ['432A', '490B'], ''],
  ['1190', '0', ['432A', '434Q', '434R', '9999'], '财务负责人必须为1人！'],
  ['1190', '1', ['431A', '432A', '432A', ...staff], ''],
  ['1190', '1', ['431A', '432A', ...staff], '当前选择的是设董事会，要求董事成员为3-13人，其中董事长1人！'],
  ['1190', '1', ['431A', ...times(13, '432A'), ...staff], '当前选择的是设董事会，要求董事成员为3-13人，其中董事长1人！'],
  ['1190', '1', ['431A', '410A', '432A', '490B'], '董事长必须有且只能有1人，请先取消其他人的董事长职位！'],
  ['1190', '1', ['432K', '490B'], '当前选择的是设董事会，请取消执行董事职位！'],
  // These chairs are also directors. A row without a number counts as a person of its own.
  ['1190', '1', ['431A 1', '432A 1', '432A', ...staff], '当前选择的是设董事会，要求董事成员为3-13人，其中董事长1人！'],
  ['1190', '1', ['431A x', '432A X', '432A ', '432A ', ...staff], ''],
  // Companies of these types must have a board, so they have one even if the saved choice is 0.
  ['1110', '0', ['410A', '432A', '432A', '490B'], ''],
  ['1220', '0', ['410A', ...times(3, '432A'), '490B'], '股份有限公司必须设立董事会且董事会成员应该在5-19人之间！'],
  ['1220', '1', ['410A', ...times(18, '432A'), '490B'], ''],
])('a company of type "%s" with the board choice %s and the duties %j', async (type, choice, duties, words) => {
  const rows = duties.map((text, at) => {
    const [ZhiWuDSZS, ZhengJianHaoMaDSZS = `row ${at}`] = text.split(' ')
    return { ZhiWuDSZS, ZhengJianHaoMaDSZS }
  })
  const form = await open({ ShiFuSheDongShiHui: choice, DongShiRenYuanXinXi: table(...rows) }, type)
  await form.dataVerification()
  expect(form.shownFault('DongShiRenYuanXinXi')).toBe(words)
})

const [chair, employee, holder] = [
  { ShiFuWeiJianShiHuiZhuXi_list: '1' },
  { JianShiLeiXingJSZS: '408B' },
  { ShiFuWeiJianShiHuiZhuXi_list: '0', JianShiLeiXingJSZS: '408E' },
]

test.each<[type: string, choice: string, rows: object[], words: string]>([
  ['', '0', [], '监事信息至少一条'],
  ['', '0', [holder, holder], ''],
  ['', '0', [holder, holder, holder], '当前选择的是不设立监事会，要求监事人数1-2人！'],
  ['', '0', [{ ZhengJianHaoMaJSZS: '11010119900307168x' }], '董事、高级管理人员不能兼任监事！'],
  // If a field was never filled in, it can be missing from a saved row.
  ['', '0', [{ ZhengJianHaoMaJSZS: undefined }], ''],
  ['1220', '0', [holder], '股份有限公司必须设监事会!'],
  ['1110', '0', [holder], '国有独资公司必须设监事会！'],
  ['', '1', [chair, employee, holder], ''],
  ['', '1', [holder, employee, holder], '当前选择的是设立监事会，要求监事人数至少为3人，其中设监事会主席1人！'],
  ['', '1', [chair, employee, holder, holder], '设立监事会时监事会成员中职工代表人数不少于监事会总人数的三分之一！'],
  ['1110', '1', [chair, employee, employee, holder], '国有独资企业监事人数必须不少于5人'],
  ['1110', '1', [employee, employee, holder, holder, holder], ''],
  ['1110', '3', [holder], ''],
])('a company of type "%s" with the supervisory choice %s and the supervisors %j', async (type, choice, rows, words) => {
  const numbered = rows.map((row, at) => ({ ZhengJianHaoMaJSZS: `${at}`, ...row }))
  const { DongShiRenYuanXinXi } = await sample('company/TQV_SCZT_NZGSSL_RYXX')
  const form = await open({ DongShiRenYuanXinXi, ShiFuSheJianShiHui: choice, JianShiRenYuanXinXi: table(...numbered) }, type)
  await form.dataVerification()
  expect(form.shownFault('JianShiRenYuanXinXi') + form.shownFault('ShiFuSheJianShiHui')).toBe(words)
})

test('a supervisor is the chair only if the row says so and the company has a supervisory board', async () => {
  const form = await open({ ShiFuSheJianShiHui: '1', JianShiRenYuanXinXi: table(chair, { ZhiWuJSZS: '408C' }, holder) })
  const collected = async () =>
    (await form.dataProcessing()).JianShiRenYuanXinXi.zoneData.map((row: FormRecord) => [row.ZhiWuJSZS, row.ZhiWuJianShi].join(' '))
  expect(await collected()).toEqual(['408C 监事会主席', '408C 监事会主席', '408A 监事'])
  await form.choose('ShiFuSheJianShiHui', '0')
  expect(await collected()).toEqual(['408A 监事', '408A 监事', '408A 监事'])
})

const alreadyAdded = '该职务人员已添加'
const double = '该人员已添加'

test.each<[board: string, held: string, added: string, words?: string]>([
  ['0', '432A', '436A'],
  ['0', '434Q', '436A'],
  ['0', '436A', '434Q'],
  ['0', '490B', '410D'],
  ['0', '436A', '436A', double],
  ['0', '434Q', '490B', double],
  ['0', 'else 432A', '432A', alreadyAdded],
  ['1', 'else 432A', '432A'],
])('board choice %s: beside %s somebody is added as %s', async (ShiFuSheDongShiHui, held, added, words) => {
  const [row] = (await sample('company/TQV_SCZT_NZGSSL_RYXX')).DongShiRenYuanXinXi.zoneData
  const number = held.startsWith('else') ? '140105197511202027' : row.ZhengJianHaoMaDSZS.toLowerCase()
  const other = { ...row, ZhiWuDSZS: held.slice(-4), ZhengJianHaoMaDSZS: number }
  const form = await open({ ShiFuSheDongShiHui, DongShiRenYuanXinXi: table(other) })
  const officers = form.tables.get('DongShiRenYuanXinXi')!
  await officers.add()
  Object.assign(officers.state.editor!.fields.data, row, { ZhiWuDSZS: added })
  await officers.confirm()
  expect([standIn.said, officers.rows.length]).toEqual(words ? [[words], 1] : [[], 2])
})

test.each([
  ['DongShiRenYuanXinXi', 'ZhengJianHaoMaDSZS'],
  ['JianShiRenYuanXinXi', 'ZhengJianHaoMaJSZS'],
])('in %s, nobody with a restriction is accepted', async (name, code) => {
  const form = await open(await sample('company/TQV_SCZT_NZGSSL_RYXX'))
  const persons = form.tables.get(name)!
  const [{ [code]: number }] = persons.rows
  await persons.change(persons.rows[0])
  await persons.state.editor!.fields.choose(code, '130102198001010117')
  await persons.confirm()
  expect([persons.rows[0][code], standIn.said]).toEqual([number, [expect.stringContaining('限制记录')]])
})

test('only eligible officers can represent the company, and the choice is dropped if the officers change', async () => {
  const record = await sample('company/TQV_SCZT_NZGSSL_RYXX')
  const [, manager] = record.DongShiRenYuanXinXi.zoneData
  Object.assign(manager, { MingChenDSZS: '高志远', ZhengJianHaoMaDSZS: '130102198206110031', ZhiWuDSZSName: undefined })
  const form = await open(record)
  const saved = async () => {
    const { FaDingDaiBiaoRen, FDDBR_XingMing, FDDBR_YiDongDianHua } = await form.dataProcessing()
    return [FaDingDaiBiaoRen, FDDBR_XingMing, FDDBR_YiDongDianHua]
  }
  const [director, restricted] = form.items('FaDingDaiBiaoRen')
  expect([director.text, restricted.text, form.items('FaDingDaiBiaoRen').length]).toEqual(['陈晓雨(董事)', '高志远(经理)', 2])
  const choice = form.choose('FaDingDaiBiaoRen', restricted.value)
  // The phone can keep the form before the check has ended.
  expect(await saved()).toEqual(['', '', ''])
  await choice
  expect([standIn.said, await saved()]).toEqual([[expect.stringContaining('不能担任法定代表人')], ['', '', '']])

  await form.choose('FaDingDaiBiaoRen', director.value)
  const officers = form.tables.get('DongShiRenYuanXinXi')!
  await officers.change(officers.rows[2])
  officers.cancel()
  expect(await saved()).toEqual([director.value, '陈晓雨', '13800000001'])
  await officers.remove(officers.rows[2])
  expect(await saved()).toEqual(['', '', ''])
})

test('if the saved representative is not a candidate here, the saved values stay until somebody else is chosen', async () => {
  const record = await sample('company/TQV_SCZT_NZGSSL_RYXX')
  const theirs = {
    FDDBR_XingMing: '赵敏',
    FDDBR_ZhengJianHaoMa: '140105197511202027',
    FddbrPosition: '490B',
    FaDingDaichushrq: '1975-11-20',
  }
  const saved = { ...record, ...theirs, FaDingDaiBiaoRen: '赵敏;140105197511202027;490B', FaDingDaiBiaoRenZhiWu: '' }
  const form = await open(saved)
  expect(await form.dataSave()).toEqual(saved)
  const [director] = form.items('FaDingDaiBiaoRen')
  await form.choose('FaDingDaiBiaoRen', director.value)
  expect(await form.dataSave()).toEqual(record)
})

test('values that the representative’s row lacks stay as saved until somebody else is chosen', async () => {
  const record = await sample('company/TQV_SCZT_NZGSSL_RYXX')
  // An emptied value isn't lacking.
  record.DongShiRenYuanXinXi.zoneData[0].DianZiYouXiangDSZS = ''
  const form = await open({ ...record, FDDBR_MinZu: '01' })
  expect(form.data).toMatchObject({ FDDBR_MinZu: '01', FaDingDaiBiaoRenDZYZ: '' })
  const [, manager] = form.items('FaDingDaiBiaoRen')
  await form.choose('FaDingDaiBiaoRen', manager.value)
  expect(form.data.FDDBR_MinZu).toBe('')
})

test('if the restriction check fails, an officer is accepted, but nobody can represent the company', async () => {
  const form = await open(await sample('company/TQV_SCZT_NZGSSL_RYXX'))
  const fail = () => standIn.sandbox('next', { operation: 'radedeout.paramquery', reply: 'refuse' })
  const [, manager] = form.items('FaDingDaiBiaoRen')
  await fail()
  await form.choose('FaDingDaiBiaoRen', manager.value)
  expect([form.data.FaDingDaiBiaoRen, form.data.FDDBR_YiDongDianHua]).toEqual(['', ''])
  const officers = form.tables.get('DongShiRenYuanXinXi')!
  await officers.change(officers.rows[0])
  await fail()
  await officers.confirm()
  expect([officers.state.editor, standIn.said]).toEqual([undefined, ['调取失信名单错误', '调取失信名单错误']])
})
