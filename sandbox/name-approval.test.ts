/*
 * Follows an enterprise name from its declaration through the identity check of its operator to
 * its approval, and from there into the forms of the application. `composed` and `other` build the
 * two requests that make up a name, `declare` sends them in order, `verify` records the operator
 * as identified, and `napout.submit` approves the name. `filledForms` then loads the application
 * from the approved name. Other tests open the name form alone with `openForm` and check its rules
 * for people, or ask the name service for its verdict.
 */
import { expect, test } from 'vitest'
import { call, valueOrThrow } from '@/app/request'
import { login } from '@/app/session'
import { baseServiceConfig } from '@/app/settings'
import { findForm } from '@/forms'
import { nameInfo, openForm } from '@/pages/index/matter/declare/commonly/handle/handle.form'
import { saveHandleBusiness } from '@/toolkit/application/handle-business'
import { Form } from '@/toolkit/form'
import { findIndustries } from '@/toolkit/names/lists'
import { emptyTable, newOtherInfo } from '@/toolkit/records'
import { anyId, useStandIn, withoutEmpty } from './standin'

const standIn = useStandIn()

/**
 * Gives every field in the space-separated list the same text: `texts('a b', '0')` is `{ a: '0',
 * b: '0' }`.
 */
const texts = (fields: string, text = '') => Object.fromEntries(fields.split(' ').map((field) => [field, text]))

/** The name of an individual business, as the app sends it to the server. */
const composed = (keyWord: string, more: Record<string, string> = {}) => ({
  info: {
    ...texts('id keyWordPinyin enterpriseCategory enterpriseType enterpriseTypeDesc organizationCode'),
    ...texts('noKeyWord isParent businessType promiseMsg isTrack isIndexed isSync', '0'),
    ...{ acceptanceState: '6', approvalType: 'A', approvalState: '24', enterpriseTypeCode: '9500', compoundMode: '1' },
    ...{ keyWord, industryCode: '5211', industryName: '百货', industryCategory: 'F', organizationWord: '店' },
    enterpriseName: `云杉区${keyWord}百货店（个体工商户）`,
    applier: login.value?.userId ?? '',
    applierNameIn: login.value?.userName ?? '',
    ...more,
  },
  // The domicile is in another city than the operator's home.
  extendInfo: {
    ...texts('extId enterpriseInfoId province street'),
    ...{ city: '990500', district: '990501', addrProvince: '990000', addrCity: '990500', addrDistrict: '990501' },
    ...{ isStateAssets: '0', clearBrackets: '0', regorg: '990501000', approvalRegorg: '990501000' },
  },
  resultList: [],
  grantInfoList: [],
  state: 0,
})

/**
 * The two codes are separated by a semicolon and end with a comma. The forms are expected to
 * receive exactly this string, including the comma.
 */
const scope = {
  businessScope: '一般项目：日用百货销售；烟草制品零售',
  jyfwCno: '01',
  jyfwCode: 'F1001;F2002,',
  jyfwMainCode: 'F1001',
  jyfwMainText: '日用百货销售',
  isPerApproveItem: '1',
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
/**
 * The id connects the scope and the operator with a saved name. This is a function because the
 * applier is read from the login at the time of the call.
 */
const other = (id: string) => ({ info: { ...scope, id, applier: login.value?.userId }, shareHolderList: [operator] })
/**
 * Sends only the operator's identity number, not the id of a name.
 */
const verify = () => standIn.sandbox('verified', { cerNo: operator.numbers })

/** Saves a name and sends its operator to the identity service. */
async function declare(keyWord: string, more: Record<string, string> = {}) {
  // The id from this first answer is needed by both calls below, so the order is fixed.
  // `valueOrThrow` ends the test at the call that was refused.
  const { id } = await valueOrThrow(call('napout.save', composed(keyWord, more)))
  await valueOrThrow(call('napout.saveOtherInfo', other(id)))
  // The list of people travels as a JSON string inside the request, not as an array.
  const realNameList = JSON.stringify([{ name: operator.names, cerNo: operator.numbers }])
  await valueOrThrow(call('radede.pushNapRealName', { nameId: id, entName: keyWord, realNameList }))
  return id
}

/** The forms of a new application, as they are filled from its approved name. */
async function filledForms(nameid: string, code: string) {
  const name = await valueOrThrow(call('radedeout.getEnterpriseAllInfoById', { nameid }))
  // The model is empty, so whatever the forms contain afterwards comes from the name or from their
  // start values.
  const form = new Form((await findForm(code))!, { model: {}, operation: 1, otherInfo: newOtherInfo(name) })
  await form.load()
  // Without the empty values, the tests can use `toEqual` and list only what is filled. A field
  // that is filled unexpectedly then fails them too.
  return withoutEmpty((await form.dataProcessing()).sonData)
}

/** What both kinds of enterprise get: the domicile, the organ, the name's keys and some start values. */
const common = (id: string) => ({
  ...{ ZhuSuoJingYingChan_pro: 'Kelvar自治区', ZhuSuoJingYingChan_pro_hidden: '990000' },
  ...{ ZhuSuoJingYingChan_city: '鹭川市', ZhuSuoJingYingChan_city_hidden: '990500' },
  ...{ ZhuSuoJingYingChan_cou: '云杉区', ZhuSuoJingYingChan_cou_hidden: '990501' },
  ...{ DengJiJiGuan: '990501000', GuanXiaJiGuan: '990501000', GuanXiaJiGuanWenZi: '云杉区市场监督管理局' },
  ...{ MingChengZhuJian: id, MingChenHeZhunHao: expect.stringMatching(/^K\d{10}$/) },
  ...{ YeWuLeiXing: '20', QiYeZhuangTai: '1', ShenLingZhiZhao: '1', ShiFuYiZhaoDuoZhi: '0' },
})
/**
 * Province, city and county joined without separators. The city differs from that of the
 * operator's home, so mixing up the two addresses would be noticed.
 */
const domicile = 'Kelvar自治区鹭川市云杉区'
/**
 * The expected scope section, which is the same for an individual business and a company.
 */
const filledScope = {
  JingYingFanWei: scope.businessScope,
  JingYingFanWeiDaiMa: 'F1001;F2002,',
  ZhuYingTiaoMu: '日用百货销售',
  ZhuYingTiaoMuDaiMa: 'F1001',
  cNo: '01',
  isPerApproveItem: '1',
  ShiFouFuMianQingDan: '0',
  QianZhiXuKeXinXiX: emptyTable(),
}
/**
 * The key of a row is generated, so any id is accepted. The row number is a text.
 */
const firstRow = { SUB_TBL_PK: anyId, SUB_TBL_NUM: '1', cf_recordState: '3' }

/**
 * Empty filters don't restrict the list, and `start` and `limit` ask for its first ten entries.
 */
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
/**
 * Relies on the server listing the newest application first.
 */
const newest = async () => (await valueOrThrow(call('psout.queryYwList', all)))[0]

test('a name is verified by its operator, approved, and then fills in the form of its application', async () => {
  await standIn.logIn()
  // Two applications are begun, so that the test can see that the name is attached to the newer
  // one.
  await saveHandleBusiness('first')
  await saveHandleBusiness('second')
  const id = await declare('晨曦', { keyWordPinyin: 'chén xī', compoundMode: '2' })
  expect(await newest()).toMatchObject({ SERIAL_NO: 'second', APPLY_SUBJECT_NAME: '个体户设立登记' })
  // `toMatch` with a string looks for that text, so the question mark is literal. The slash
  // matters: without it, the text would also be found in the address with `base_name_info.jsp`,
  // which is expected only after the approval.
  expect((await newest()).HANDLE_URL).toMatch(`/name_info.jsp?id=${id}`)

  // Uses `call` without `valueOrThrow`, because the refusal is the expected answer. The operator
  // isn't verified yet, so the name can't be approved.
  expect(await call('napout.submit', other(id))).toMatchObject({ done: false, words: expect.stringContaining('尚未完成') })
  await verify()
  await valueOrThrow(call('radede.checkNapCompleteRealNameAndFrgd', { nameId: id }))
  await valueOrThrow(call('napout.submit', other(id)))
  expect((await newest()).HANDLE_URL).toMatch(`/base_name_info.jsp?id=${id}`)

  const forms = await filledForms(id, 'individual/TQ_SCZT_GTHSL_WW')
  expect(forms.TQ_SCZT_GTH_JBXX).toEqual({
    ...common(id),
    GeTiMingChen: '云杉区晨曦百货店（个体工商户）',
    ...{ MingChenZiHao: '晨曦', MingChenZiHaoPinYin: 'chén xī', MingChengZuChengXingShi: '2' },
    ...{ XingYeMenLei: 'F', XingYeDaiMa: '5211' },
    ...{ GeTiLeiXing: '9500', GeTiLeiXingWenZi: '个体工商户', QiYeDaLei: 'GT', QiYeLeiBie: '5', ZuChengXingShi: '1' },
    ...{ JingYingChangSuo_show: domicile, JingYingChangSuo_hidden: domicile },
    DengJiJiGuanWenZi: '云杉区市场监督管理局',
    JingYingZheSuoZaiDi: 'A',
    ShenBaoLaiYuan: 'ZNDJ',
    ShiFuShenQingWangDianDengJi: '0',
    ZhiZhaoFuBenShuFen: '1',
    YiZhaoDuoZhiGT: emptyTable(),
  })
  // The name supplies a single operator, who becomes the only row of the table. The residence is
  // in 云屏市 and must not be taken from the domicile in 鹭川市.
  expect(forms.TQ_SCZT_GTH_RYXX).toEqual({
    JingYingZheXingMing: '陈晓雨',
    JiaTingChengYuan: emptyTable(),
    GeTiHuJingYingZhe: {
      ...emptyTable(),
      zoneData: [
        {
          ...firstRow,
          JYZ_RYBS_list: 'jyz',
          ...{ JYZ_XingMing_list: '陈晓雨', JYZ_ZJHM_list: '11010119900307168X' },
          ...{ JYZ_ZJLX_list_list: '10', JYZ_ZJLX_list_listName: '中华人民共和国居民身份证' },
          ...{ JYZ_XingBie_list: '2', JYZ_XingBie_listName: '女', JYZ_MinZu_list: '01', JYZ_MinZu_listName: '汉族' },
          ...{ JYZ_JZD1_list: '990000', JYZ_JZD2_list: '990100', JYZ_JZD3_list: '990101' },
          ...{ JYZ_JZD1_listName: 'Kelvar自治区', JYZ_JZD2_listName: '云屏市', JYZ_JZD3_listName: '云岭区' },
          JYZ_JZD: 'Kelvar自治区云屏市云岭区',
        },
      ],
    },
  })
  expect(forms.TQ_SCZT_NZGSSL_JYFW).toEqual(filledScope)
})

test('the approved name of a company fills in its forms', async () => {
  baseServiceConfig.znspcheck = 0
  await standIn.logIn()
  // These values replace those of `composed`, which describes an individual business. The two type
  // codes differ on purpose: the form must take 1190, not 1100.
  const kind = { approvalType: '1', enterpriseType: '1100', enterpriseTypeCode: '1190', enterpriseTypeDesc: '其他', compoundMode: '2' }
  const id = await declare('乐行', { ...kind, enterpriseName: '乐行百货有限公司', keyWordPinyin: 'yuè xíng' })
  await verify()
  await valueOrThrow(call('napout.submit', other(id)))
  const forms = await filledForms(id, 'company/TQ_SCZT_NZGSSL_WW')
  // A company has the same facts under other field names. For example, the industry goes to
  // `HangYeMenLei` instead of `XingYeMenLei`, and the joined address to `ZhuSuoJingYingChan_show`
  // instead of `JingYingChangSuo_show`.
  expect(forms.TQ_SUB_SCZT_NZGSSL_JBXX).toEqual({
    ...common(id),
    QiYeMingChen: '乐行百货有限公司',
    ...{ MingChenZiHao: '乐行', MingChenZiHaoPinYin: 'yuè xíng', MingChengZuChengXingShi: '2' },
    ...{ HangYeMenLei: 'F', HangYeLeiXing: '5211' },
    ...{ QiYeLeiXing: '1190', QiYeDaLei: 'GS', QiYeLeiBie: '1' },
    ...{ ZhuSuoJingYingChan_show: domicile, ZhuSuoJingYingChan_hidden: domicile },
    ShenBaoLaiYuan: '1',
    YingYeQiXianNian: '1',
    ZhiZhaoFuBenShu: '1',
    YiZhaoDuoZhi_list: emptyTable(),
  })
  expect(forms.TQ_SCZT_NZGSSL_JYFW).toEqual(filledScope)
})

test('a company that one person owns takes only people, and nobody who must not be a shareholder', async () => {
  baseServiceConfig.znspcheck = 0
  await standIn.logIn()
  const info = { ...scope, id: 'n1', enterpriseTypeCode: '1151' }
  // The category 02 is not among the four that the form offers for this type of company.
  const enterprise = { ...operator, attributes: '02' }
  const form = await openForm({ info, extendInfo: {}, shareHolderList: [enterprise] }, { individual: false, serialNo: 's1' })
  expect(form.items('attributes').map(({ value }) => value)).toEqual(['20', '17', '18', '19'])
  // A category that came with the loaded name but isn't offered counts as not chosen, so the form
  // asks for one.
  expect([await form.dataVerification(), standIn.said]).toEqual([false, ['请选择投资类别']])
  const owners = form.tables.get('shareHolderList')!
  await owners.change(owners.rows[0])
  // The input goes to the editor, not to the row. Only a successful `confirm` takes it over, so
  // after the refusal the row still has the old number.
  Object.assign(owners.state.editor!.fields.data, { attributes: '20', numbers: '130102198507220023' })
  await owners.confirm()
  expect([owners.rows[0].numbers, standIn.said.at(-1)]).toEqual([operator.numbers, expect.stringContaining('不能成为公司股东')])
})

test('an individual business gets only one operator, and nobody with a restriction', async () => {
  await standIn.logIn()
  const name = { info: { ...scope, id: 'n1' }, extendInfo: {}, shareHolderList: [operator] }
  const operators = (await openForm(name, { individual: true, serialNo: 's1' })).tables.get('shareHolderList')!
  // `allows` answers with the reason if adding is not possible. One operator is already there, so
  // a second is refused.
  expect(operators.allows('add')).toBe('个体户只能添加一位经营者信息！')
  await operators.change(operators.rows[0])
  // The only operator can still be changed, so the restriction has to be checked when a row is
  // edited, not just when one is added.
  await operators.state.editor!.fields.choose('numbers', '130102198001010117')
  await operators.confirm()
  expect([operators.rows[0].numbers, standIn.said]).toEqual([operator.numbers, [expect.stringContaining('限制记录')]])
})

// Each row has the mode, the trade name, the operator's name and whether a question is expected.
// In mode 2, one differing character leads to a question and equal names don't. In modes 3 and 1,
// names that differ are accepted without one.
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
    // The question is answered with no, so the verification fails exactly where one is asked.
    // `Number(asks)` turns true into one expected message and false into none.
    expect([await form.dataVerification(), standIn.said.length]).toEqual([!asks, Number(asks)])
  },
)

test('an operator is filed with the dot of the identity card, whatever dot the keyboard has', async () => {
  // Three different dot characters and a full stop with a space on either side. The spaces have to
  // disappear as well.
  const typed = ['阿依古丽•买买提', '阿依古丽．买买提', '阿依古丽・买买提', '阿依古丽 . 买买提']
  // Each person gets an own id, '0' to '3'. The limit of one operator applies to adding, so a
  // loaded name can bring four and still pass the verification.
  const shareHolderList = typed.map((names, at) => ({ ...operator, id: String(at), names }))
  const name = { info: { ...scope, id: 'n1' }, extendInfo: {}, shareHolderList }
  const form = await openForm(name, { individual: true, serialNo: 's1' })
  expect(await form.dataVerification()).toBe(true)
  expect(nameInfo(form, name.info, true).shareHolderList.map(({ names }) => names)).toEqual(typed.map(() => '阿依古丽·买买提'))
})

test('an approved name can no longer be changed, deleted or handed over again', async () => {
  await standIn.logIn()
  const id = await declare('青禾')
  await verify()
  await valueOrThrow(call('napout.submit', other(id)))
  // The calls can run at the same time, because each of them has to be refused and none may change
  // the name for the others.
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
  // This name is only saved and not submitted, so it doesn't stand in the way of the same name
  // from the other account.
  const late = await declare('听澜')
  await standIn.logIn()
  const early = await declare('听澜')
  await verify()
  await valueOrThrow(call('napout.submit', other(early)))
  // The approved name is checked under its own id, so it must not be reported as a conflict with
  // itself.
  expect(await valueOrThrow(call('napout.checkRegisterName', composed('听澜', { id: early })))).toMatchObject({ hits: [], passed: true })

  await standIn.logIn('xinren')
  const { hits } = await valueOrThrow(call('napout.checkRegisterName', composed('听澜', { id: late })))
  expect(hits).toMatchObject([{ ruleLevel: '01', names: ['云杉区听澜百货店（个体工商户）'] }])
  // The operator's number was verified above, so the refusal concerns the name. Saving the name
  // before the other was approved gives it no priority.
  expect(await call('napout.submit', other(late))).toMatchObject({ done: false, words: expect.stringContaining('不能使用') })
})

test('people can declare and use a name of their own again until an application with it is submitted, or after it was rejected', async () => {
  await standIn.logIn()
  // Returns the answer of the submit instead of throwing, because one of the rounds below expects
  // a refusal.
  const declareAgain = async () => {
    const id = await declare('晴川')
    await verify()
    return { id, answer: await call('napout.submit', other(id)) }
  }
  const offered = async () =>
    (await valueOrThrow(call('radedeout.queryDjhNameList', { applier: 'geren', MCSTATE: '20' })))
      .filter(({ ENTNAME }) => ENTNAME.includes('晴川'))
      .map(({ ID }) => ID)
  // The elements are awaited one after the other, so the first name is approved before the second
  // is declared. The list is expected in that order.
  const [older, newer] = [await declareAgain(), await declareAgain()]
  expect([older.answer.done, newer.answer.done, await offered()]).toEqual([true, true, [older.id, newer.id]])

  // Only the newer name is tied to the application, yet its state decides about all names with the
  // same text.
  const application = { serialNo: 'qingchuan', nameId: newer.id, state: 'DraftOut' }
  await standIn.sandbox('applications', application)
  expect([(await declareAgain()).answer.done, (await offered()).length]).toEqual([true, 3])
  await standIn.sandbox('applications', { ...application, state: 'WaitSign' })
  // A submitted application uses up the name: a further declaration is refused, and the older
  // names are no longer offered either.
  expect([(await declareAgain()).answer.done, await offered()]).toEqual([false, []])
  await standIn.sandbox('applications', { ...application, state: 'RADEDE_RejectTermination' })
  // The four are the first two names, the one declared during the draft, and this one. The name
  // refused in between was never approved, so it doesn't count.
  expect([(await declareAgain()).answer.done, (await offered()).length]).toEqual([true, 4])
})

// A hit of level 01 blocks the name, even if it lists no other enterprise, while level 03 lets it
// pass. A trade name with two readings returns both until `keyWordPinyin` picks one.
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
  // The same text sent directly is refused, so `call` doesn't do the encoding, and
  // `findIndustries` has to do it before the request.
  expect(await call('napout.industryname', { industryName: '超市' })).toMatchObject({ done: false })
})
