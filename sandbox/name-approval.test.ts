import { expect, test } from 'vitest'
import { call, valueOrThrow } from '@/app/request'
import { login } from '@/app/session'
import { baseServiceConfig } from '@/app/settings'
import { findForm } from '@/forms'
import { openForm } from '@/pages/index/matter/declare/commonly/handle/handle.form'
import { saveHandleBusiness } from '@/toolkit/application/handle-business'
import { Form } from '@/toolkit/form'
import { findIndustries } from '@/toolkit/names/lists'
import { newOtherInfo } from '@/toolkit/records'
import { useStandIn } from './standin'

const standIn = useStandIn()

const texts = (fields: string, text = '') => Object.fromEntries(fields.split(' ').map((field) => [field, text]))

/** The name of an individual business, as the app sends it to the server. */
const composed = (keyWord: string, more: Record<string, string> = {}) => ({
  info: {
    ...texts('id keyWordPinyin enterpriseCategory enterpriseType enterpriseTypeDesc organizationCode'),
    ...texts('noKeyWord isParent businessType promiseMsg isTrack isIndexed isSync', '0'),
    ...{ acceptanceState: '6', approvalType: 'A', approvalState: '24', enterpriseTypeCode: '9500', compoundMode: '1' },
    ...{ keyWord, industryCode: '5211', industryName: '百货', industryCategory: 'F', organizationWord: '店' },
    enterpriseName: `云岭区${keyWord}百货店（个体工商户）`,
    applier: login.value?.userId ?? '',
    applierNameIn: login.value?.userName ?? '',
    ...more,
  },
  extendInfo: {
    ...texts('extId enterpriseInfoId province street'),
    ...{ city: '990100', district: '990101', addrProvince: '990000', addrCity: '990100', addrDistrict: '990101' },
    ...{ isStateAssets: '0', clearBrackets: '0', regorg: '990101000', approvalRegorg: '990101000' },
  },
  resultList: [],
  grantInfoList: [],
  state: 0,
})

const scope = {
  businessScope: '一般项目：日用百货销售',
  jyfwCno: '01',
  jyfwCode: 'F1001,',
  jyfwMainCode: 'F1001',
  jyfwMainText: '日用百货销售',
  isPerApproveItem: '0',
  isScopeBlackList: '0',
}
const operator = {
  id: '',
  enterpriseInfoId: '',
  attributes: '20',
  names: '陈晓雨',
  nation: '156',
  numberType: '10',
  numbers: '11010119900307168X',
}
const other = (id: string) => ({ info: { ...scope, id, applier: login.value?.userId }, shareHolderList: [operator] })
const verify = () => standIn.sandbox('verified', { cerNo: operator.numbers })

/** Saves a name and sends its operator to the identity service. */
async function declare(keyWord: string) {
  const { id } = await valueOrThrow(call('napout.save', composed(keyWord)))
  await valueOrThrow(call('napout.saveOtherInfo', other(id)))
  const realNameList = JSON.stringify([{ name: operator.names, cerNo: operator.numbers }])
  await valueOrThrow(call('radede.pushNapRealName', { nameId: id, entName: keyWord, realNameList }))
  return id
}

const all = {
  needTotal: true,
  isDelete: '1',
  applyNo: '',
  applyTime_start: '',
  applyTime_end: '',
  applySubjectName: '',
  start: 0,
  limit: 10,
  bizState: '',
}
const newest = async () => (await valueOrThrow(call('psout.queryYwList', all)))[0]

test('a name is verified by its operator, approved, and then fills in the form of its application', async () => {
  await standIn.logIn()
  await saveHandleBusiness('first')
  await saveHandleBusiness('second')
  const id = await declare('晨曦')
  expect(await newest()).toMatchObject({ SERIAL_NO: 'second', APPLY_SUBJECT_NAME: '个体户设立登记' })
  expect((await newest()).HANDLE_URL).toMatch(`/name_info.jsp?id=${id}`)

  expect(await call('napout.submit', other(id))).toMatchObject({ done: false, words: expect.stringContaining('尚未完成') })
  await verify()
  await valueOrThrow(call('radede.checkNapCompleteRealNameAndFrgd', { nameId: id }))
  await valueOrThrow(call('napout.submit', other(id)))
  expect((await newest()).HANDLE_URL).toMatch(`/base_name_info.jsp?id=${id}`)

  const name = await valueOrThrow(call('radedeout.getEnterpriseAllInfoById', { nameid: id }))
  const form = new Form((await findForm('individual/TQ_SCZT_GTHSL_WW'))!, { model: {}, operation: 1, otherInfo: newOtherInfo(name) })
  await form.load()
  const { TQ_SCZT_GTH_JBXX: basics, TQ_SCZT_GTH_RYXX: people, TQ_SCZT_NZGSSL_JYFW: does } = (await form.dataProcessing()).sonData
  expect(basics).toMatchObject({
    GeTiMingChen: '云岭区晨曦百货店（个体工商户）',
    XingYeMenLei: 'F',
    XingYeDaiMa: '5211',
    JingYingChangSuo_show: 'Kelvar自治区云屏市云岭区',
    DengJiJiGuanWenZi: '云岭区市场监督管理局',
    MingChengZhuJian: id,
  })
  expect(people.GeTiHuJingYingZhe.zoneData).toMatchObject([
    { JYZ_XingMing_list: '陈晓雨', JYZ_XingBie_list: '2', JYZ_MinZu_listName: '汉族' },
  ])
  expect(does).toMatchObject({ JingYingFanWei: scope.businessScope, ZhuYingTiaoMu: '日用百货销售', cNo: '01' })
})

test('a company that one person owns offers only categories of people, and refuses a stored enterprise', async () => {
  baseServiceConfig.znspcheck = 0
  const info = { ...scope, id: 'n1', enterpriseTypeCode: '1151' }
  const enterprise = { ...operator, attributes: '02' }
  const form = await openForm({ info, extendInfo: {}, shareHolderList: [enterprise] }, { individual: false, serialNo: 's1' })
  expect(form.items('attributes').map(({ value }) => value)).toEqual(['20', '17', '18', '19'])
  expect([await form.dataVerification(), standIn.said]).toEqual([false, ['请选择投资类别']])
})

test.each([
  ['2', '陈小雨', '陈晓雨', true],
  ['2', '陈晓雨', '陈晓雨', false],
  ['3', '阿不都买买提', '阿不都·买买提江', false],
  ['1', '陈小雨', '陈晓雨', false],
])(
  'in mode %s, a business named %s with the operator %s needs a question before it is saved: %s',
  async (compoundMode, keyWord, names, asks) => {
    const info = { ...scope, id: 'n1', compoundMode, keyWord }
    const name = { info, extendInfo: {}, shareHolderList: [{ ...operator, names }] }
    const form = await openForm(name, { individual: true, serialNo: 's1' })
    standIn.confirms = false
    expect([await form.dataVerification(), standIn.said.length]).toEqual([!asks, Number(asks)])
  },
)

test('an approved name can no longer be changed, deleted or handed over again', async () => {
  await standIn.logIn()
  const id = await declare('青禾')
  await verify()
  await valueOrThrow(call('napout.submit', other(id)))
  const refused = await Promise.all([
    call('napout.save', composed('青禾', { id })),
    call('napout.saveOtherInfo', other(id)),
    call('napout.submit', other(id)),
    call('napout.deleteDraft', { id, userId: 'geren' }),
    call('radede.resetNapRealName', { nameId: id }),
  ])
  for (const answer of refused) expect(answer).toMatchObject({ done: false, words: expect.stringContaining('已预核准') })
})

test('a name is compared with other names, but not with itself; at the submit it is compared again', async () => {
  await standIn.logIn('xinren')
  const late = await declare('听澜')
  await standIn.logIn()
  const early = await declare('听澜')
  await verify()
  await valueOrThrow(call('napout.submit', other(early)))
  expect(await valueOrThrow(call('napout.checkRegisterName', composed('听澜', { id: early })))).toMatchObject({ hits: [], passed: true })

  await standIn.logIn('xinren')
  const { hits } = await valueOrThrow(call('napout.checkRegisterName', composed('听澜', { id: late })))
  expect(hits).toMatchObject([{ ruleLevel: '01', names: ['云岭区听澜百货店（个体工商户）'] }])
  expect(await call('napout.submit', other(late))).toMatchObject({ done: false, words: expect.stringContaining('不能使用') })
})

test('people can declare and use a name of their own again until an application with it is submitted, or after it was rejected', async () => {
  await standIn.logIn()
  const declareAgain = async () => {
    const id = await declare('晴川')
    await verify()
    return { id, answer: await call('napout.submit', other(id)) }
  }
  const offered = async () =>
    (await valueOrThrow(call('radedeout.queryDjhNameList', { applier: 'geren', MCSTATE: '20' })))
      .filter(({ ENTNAME }) => ENTNAME.includes('晴川'))
      .map(({ ID }) => ID)
  const [older, newer] = [await declareAgain(), await declareAgain()]
  expect([older.answer.done, newer.answer.done, await offered()]).toEqual([true, true, [older.id, newer.id]])

  const application = { serialNo: 'qingchuan', nameId: newer.id, state: 'DraftOut' }
  await standIn.sandbox('applications', application)
  expect([(await declareAgain()).answer.done, (await offered()).length]).toEqual([true, 3])
  await standIn.sandbox('applications', { ...application, state: 'WaitSign' })
  expect([(await declareAgain()).answer.done, await offered()]).toEqual([false, []])
  await standIn.sandbox('applications', { ...application, state: 'RADEDE_RejectTermination' })
  expect([(await declareAgain()).answer.done, (await offered()).length]).toEqual([true, 4])
})

test.each([
  ['启明', {}, { hits: [{ ruleLevel: '01', names: ['Kelvar启明商贸有限公司'] }], passed: false }],
  ['国鼎', {}, { hits: [{ ruleLevel: '01', names: [] }], passed: false }],
  ['宏达', {}, { hits: [{ ruleLevel: '03' }], passed: true }],
  ['乐行', {}, { hits: [], readings: ['lè xíng', 'yuè xíng'] }],
  ['乐行', { keyWordPinyin: 'yuè xíng' }, { hits: [], readings: [], passed: true }],
])('the name service judges the trade name %s %o', async (keyWord, more, verdict) => {
  expect(await valueOrThrow(call('napout.checkRegisterName', composed(keyWord, more)))).toMatchObject(verdict)
})

test('an industry search finds its text, although the text is encoded twice', async () => {
  expect((await findIndustries('A')('超市')).map(({ indName }) => indName)).toEqual(['超'])
  expect(await call('napout.industryname', { industryName: '超市' })).toMatchObject({ done: false })
})
