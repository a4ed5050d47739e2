/*
 * Drives the change form of a registered company through the app's own opening, saving and
 * checking steps, and compares the form's values, the saved draft and the messages shown. A test
 * opens an item, types through `choose` or a table's editor, and then reads the form,
 * `standIn.said` or the item as opened again. The registered values come from the shared object
 * `tradingCompany`, so tests that alter it put it back when they end. The groups of the form have
 * switches such as `lly_new`, and many tests ask when a switch goes on, what switching off
 * restores, and what happens if the register fails meanwhile.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { findForm, findTopForm, formNames } from '@/forms'
import change from '@/forms/change/TQ_SCZT_NZGSBGX'
import people from '@/forms/change/TQ_SUB_SCZT_BG_GDZRR'
import { namesOfPlaces, levels, partsOf } from '@/toolkit/address'
import { keepTyped, runAction } from '@/toolkit/application/host'
import { saveItem } from '@/toolkit/application/item-steps'
import { openItem, type Item } from '@/toolkit/application/items'
import { openApplication } from '@/toolkit/application/open'
import { ownEnterpriseRecord } from '@/toolkit/application/registered'
import { buttons, saveDraft } from '@/toolkit/application/registration'
import { Form } from '@/toolkit/form'
import { newOtherInfo } from '@/toolkit/records'
import { itemFlows } from '../server/item-flows'
import { tradingCompany } from '../server/registered-company'
import { sample } from './samples'
import { table } from './samples/table'
import { useStandIn } from './standin'

/**
 * Shared by the tests below: `confirms` sets the answer to the app's questions, and `said`
 * collects its messages and questions in order. Counts of `said` therefore depend on every earlier
 * step of the same test.
 */
const standIn = useStandIn()
/**
 * If no flow has this form, the destructuring throws while the file loads, before any test runs.
 */
const { infoflowId } = itemFlows.find(({ formId }) => formId === 'TQ_SCZT_NZGSBGX')!
const quiet = () => {}

// The reset has to come before the login. Changes to `tradingCompany` are undone by the tests that
// make them.
beforeEach(async () => {
  await standIn.sandbox('reset', {})
  await standIn.logIn('qiye')
})

/**
 * Without a serial number, the query gets no `serialNo` key at all, because spreading an empty
 * string adds nothing. The result is non-null by assertion only, so a failed opening shows up as
 * an error at its first use.
 */
const open = async (serialNo = '') =>
  (await openItem({ infoflowId, ...(serialNo && { serialNo }) }, { find: findTopForm, firstValues: ownEnterpriseRecord })).host!
/**
 * Saves without the step's own `done` and `next`, then opens the draft by its serial number. The
 * result is a new item, so callers must go on with it and not with the one they passed in.
 */
async function save(item: Item) {
  await runAction({ ...saveItem, done: undefined, next: quiet }, item, quiet)
  return open(item.keeper.serialNo)
}
/** Removes forms from the sample company until the test has ended. */
function removeFromRegister(...codes: string[]) {
  const register: Record<string, object> = tradingCompany
  // The copy is shallow. It brings back forms that were removed or replaced, but not a value that
  // was changed inside a form.
  const whole = { ...register }
  // Registered before anything is deleted, so the forms also come back if the test fails halfway.
  onTestFinished(() => void Object.assign(register, whole))
  for (const code of codes) delete register[code]
}
/**
 * Goes through `choose`, one field after the other, so that the form reacts as it does to typing.
 * Writing to `data` directly would skip that.
 */
const emptyAll = async (form: Form) => {
  for (const code of form.fields.keys()) await form.choose(code, '')
}
/**
 * Searches the direct sub-forms and takes the first one with such a table. An unknown code ends in
 * a TypeError instead of a quiet `undefined`.
 */
const tableIn = ({ sons }: Form, code: string) =>
  Object.values(sons)
    .find(({ tables }) => tables.has(code))!
    .tables.get(code)!

test('a changed domicile begins with the registered address, split into its places and the detail', async () => {
  const { form } = await open()
  const { data } = form.sons.TQ_SUB_SCZT_WGQY_BG_ZS
  // Two ways in which the lookup of the places can fail. After both, the switch must be back at
  // '0' and the address empty, or people would go on with half an address.
  for (const reply of ['break', 'refuse'] as const) {
    // The prepared reply serves one call: the same choice succeeds after the loop without any
    // further preparation.
    await standIn.sandbox('next', { operation: 'sc.getDictItemByDictCode', reply })
    await expect(form.choose('ZhuSuo_new', '1')).rejects.toThrow()
    // Joining all values lets one comparison show that each field is empty.
    expect([form.data.ZhuSuo_new, Object.values(data).join('')]).toEqual(['0', ''])
  }
  await form.choose('ZhuSuo_new', '1')
  const places = 'Kelvar自治区云屏市云岭区红旗街道'
  // The same places are needed in several shapes: the names alone for display, the names plus the
  // detail as the hidden full address, and the last place with its code. The detail also has a
  // field of its own.
  expect(data).toMatchObject({
    ZhuSuoBianGengHHH_show: places,
    ZhuSuoBianGengHHH_hidden: `${places}长宁路66号`,
    ZhuSuoBianGengHHH_str: '红旗街道',
    ZhuSuoBianGengHHH_str_hidden: '990101001',
    ZhuSuoBianGengHou: '长宁路66号',
    ZhuSuoTiGongFangShiName: '租赁',
    YingYeMianJiPingFangMi: '120',
  })
  expect(await form.dataVerification()).toBe(true)
  await form.choose('ZhuSuo_new', '0')
  expect(Object.values(data).join('')).toBe('')
})

// Registered addresses are free text: the autonomous region or the street may be lacking, there
// may be spaces between the places, and the detail may end in brackets or a full stop. The places
// must be cut off in each case, and the rest must stay to the letter.
test.each([
  ['Kelvar自治区云屏市云岭区长宁路66号', '长宁路66号'],
  ['云屏市云岭区红旗街道长宁路66号（东侧）', '长宁路66号（东侧）'],
  ['Kelvar自治区 云屏市 云岭区 长宁路66号', '长宁路66号'],
  ['云屏市云岭区红旗街道长宁路66号。', '长宁路66号。'],
])('the registered address "%s" is reduced to its detail, which passes the check and is no change', async (registered, detail) => {
  const { form } = await open()
  // Has to be set before the group is switched on, since that is the moment when the new address
  // is filled from the registered one.
  form.sons.TQ_SUB_SCZT_WGQY_BG_ZS_Y.data.ZhuSuo_Y = registered
  const after = form.sons.TQ_SUB_SCZT_WGQY_BG_ZS
  await form.choose('ZhuSuo_new', '1')
  await after.leaveField('ZhuSuoBianGengHou', detail)
  expect([after.data.ZhuSuoBianGengHou, await form.dataVerification()]).toEqual([detail, true])
  await form.choose('ZhuSuo_new', '0')
  // The one question comes from the check above: the reduced address still counts as the
  // registered one. Switching off adds no second question, because there is no change to lose.
  expect(standIn.said).toEqual(['未变更任何事项，是否仍要提交？'])
})

test('if a registered address has no codes, its region is chosen by hand and not repeated in the address', async () => {
  const { form } = await open()
  const { data: before } = form.sons.TQ_SUB_SCZT_WGQY_BG_ZS_Y
  // Without a code at any level, the region can’t be filled in from the register.
  for (const level of levels) before[`ZhuSuoBianGengQ_${level}_hidden`] = ''
  await form.choose('ZhuSuo_new', '1')
  const after = form.sons.TQ_SUB_SCZT_WGQY_BG_ZS
  // The first street differs from the registered one, so the check asks nothing. The second makes
  // the address equal to the registered one again, and the question about an unchanged form
  // appears: 0 messages, then 1.
  for (const [street, questions] of [
    ['和平街道', 0],
    ['红旗街道', 1],
  ] as const) {
    const places = ['Kelvar自治区', '云屏市', '云岭区', street].map((text) => ({ text, value: text }))
    await after.choose('ZhuSuoBianGengHHH_show', namesOfPlaces(places), partsOf('ZhuSuoBianGengHHH_show', places))
    await form.dataVerification()
    expect(standIn.said.length).toBe(questions)
  }
  // The detail has lost its region, and region plus detail give exactly the registered text. A
  // region left in the detail would stand there twice.
  expect([after.data.ZhuSuoBianGengHou, after.data.ZhuSuoBianGengHHH_hidden]).toEqual(['长宁路66号', before.ZhuSuo_Y])
})

test('if the address detail begins like a place name, it stays as it is when another street is chosen', async () => {
  const { form } = await open()
  await form.choose('ZhuSuo_new', '1')
  const after = form.sons.TQ_SUB_SCZT_WGQY_BG_ZS
  // The text begins with '云屏市', the name of the chosen city, but goes on as '云屏市场'. Cutting off
  // the city here would leave a detail that starts with '场'.
  await after.choose('ZhuSuoBianGengHou', '云屏市场3号')
  const places = ['Kelvar自治区', '云屏市', '云岭区', '和平街道'].map((text) => ({ text, value: text }))
  await after.choose('ZhuSuoBianGengHHH_show', namesOfPlaces(places), partsOf('ZhuSuoBianGengHHH_show', places))
  expect(after.data.ZhuSuoBianGengHou).toBe('云屏市场3号')
})

test('if the liaison’s mobile changes, the landline can stay as registered', async () => {
  const { form } = await open()
  const { TQ_SUB_SCZT_WGQY_BG_LLY_Y: before, TQ_SUB_SCZT_WGQY_BG_LLY: after } = form.sons
  // Both sides get the same number, in a form with a hyphen that is refused when it is typed. It
  // can pass only as a registered value.
  before.data.GuDingDianHuaLLY_Y = after.data.GuDingDianHuaLLYBG = '0990-5550104'
  // A real change elsewhere in the group, so that the check doesn’t ask whether to submit an
  // unchanged form and `said` stays empty.
  await after.choose('YiDongDianHuaLLYBG', '13800000004')
  expect([await form.dataVerification(), standIn.said]).toEqual([true, []])
  // Differs from the registered number in the last digit and has the same form, so the exception
  // for registered values no longer applies.
  await after.choose('GuDingDianHuaLLYBG', '0990-5550105')
  expect([await form.dataVerification(), standIn.said]).toEqual([false, ['固定电话格式错误']])
})

test('if a key person’s duty changes, the landline can stay as registered, also for the representative', async () => {
  const { form } = await open()
  const { TQ_SUB_SCZT_BG_ZYRYHFDDBR_Y: before, TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR: after, TQ_SUB_SCZT_GSBG_FDDBR: representative } = form.sons
  const persons = after.tables.get('XinZengZhuYaoRenYuan')!
  // The number goes into the row before the change and into the new row alike, which makes it a
  // registered value that may stay.
  before.rows('XinZengZhuYaoRenYuan_Y')[0].GuDingDianHuaXZZYRYZS_Y = persons.rows[0].GuDingDianHuaXZZYRYZS = '09905550104'
  // Rows are edited in three steps: `change` opens the editor, `choose` types into it, and
  // `confirm` checks the row and writes it back. Until then `persons.rows` has the old values.
  await persons.change(persons.rows[0])
  await persons.state.editor!.fields.choose('ZhiWuXZZYRYZS', '436A')
  await persons.confirm()
  // The choice copies the landline from the row to the representative’s form, where the exception
  // for registered numbers has to hold as well.
  await representative.choose('FaDingDaiBiaoRen', representative.items('FaDingDaiBiaoRen')[0].value)
  const landline = 'FDDBR_GuDingDianHua'
  expect([persons.rows[0].ZhiWuXZZYRYZS, representative.data[landline], representative.check(landline)]).toEqual([
    '436A',
    '09905550104',
    '',
  ])
  await persons.change(persons.rows[0])
  await persons.state.editor!.fields.choose('GuDingDianHuaXZZYRYZS', '09905550105')
  await persons.confirm()
  expect(standIn.said).toEqual(['固定电话格式错误'])
})

test('a key person’s birth date follows from a new identity number, and otherwise stays as registered or chosen', async () => {
  const { form } = await open()
  const persons = form.sons.TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR.tables.get('XinZengZhuYaoRenYuan')!
  // One day later than the date in this person’s identity number, so a date that was needlessly
  // worked out again would show.
  persons.rows[0].ChuShengRiQiXZZYRYZS = '1985-10-16'
  const dates: string[] = []
  // The steps build on each other. A new duty leaves the date alone. The new number has 19950612
  // as its digits 7 to 14, so the date becomes 1995-06-12. The day chosen last differs from the
  // number and still stays.
  for (const [code, value] of [
    ['ZhiWuXZZYRYZS', '436A'],
    ['ZhengJianHaoMaXZZYRYZS', '120101199506123113'],
    ['ChuShengRiQiXZZYRYZS', '1995-06-13'],
  ]) {
    await persons.change(persons.rows[0])
    await persons.state.editor!.fields.choose(code, value)
    await persons.confirm()
    dates.push(persons.rows[0].ChuShengRiQiXZZYRYZS)
  }
  expect(dates).toEqual(['1985-10-16', '1995-06-12', '1995-06-13'])
})

test('a key person’s successor doesn’t keep the sex and the birth date of the predecessor, but a chosen sex stays', async () => {
  const { form } = await open()
  const persons = form.sons.TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR.tables.get('XinZengZhuYaoRenYuan')!
  persons.rows[0].ChuShengRiQiXZZYRYZS = '1985-10-16'
  await persons.change(persons.rows[0])
  const { fields } = persons.state.editor!
  // The expected text is the name of the sex followed by the birth date. In the first number the
  // 17th digit is 8, even, thus female; in the registered person’s number it is 3, thus male, and
  // the registered date returns, not the 15th that the number contains. With type 40 nothing is
  // read from the number, so derived values go and come back with type 10. A sex chosen by hand
  // survives the last change of type, but the date does not.
  for (const [code, value, details] of [
    ['ZhengJianHaoMaXZZYRYZS', '11010119900307168X', '女1990-03-07'],
    ['ZhengJianLeiXingXZZYRYZS', '40', ''],
    ['ZhengJianLeiXingXZZYRYZS', '10', '女1990-03-07'],
    ['ZhengJianHaoMaXZZYRYZS', '110105198510150535', '男1985-10-16'],
    ['XingBieXZZYRYZS', '2', '女1985-10-16'],
    ['ZhengJianLeiXingXZZYRYZS', '40', '女'],
  ]) {
    await fields.choose(code, value)
    expect(fields.data.XingBieXZZYRYZSName + fields.data.ChuShengRiQiXZZYRYZS).toBe(details)
  }
})

test.each([
  [
    'TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR',
    'XingMingXZZYRYZS',
    'ZhengJianHaoMaXZZYRYZS',
    ['YiDongDianHuaXZZYRYZS', 'MinZuXZZYRYZS', 'ZhuZhiXZZYRYZS'],
  ],
  ['TQ_SUB_SCZT_WGQY_BG_LLY', 'XingMingBGH', 'ZhengJianHaoMaLLYBG', ['YiDongDianHuaLLYBG', 'ZhengJianYouXiaoQiZhiLLYBG']],
])(
  'in %s, a person’s details are emptied if somebody else is typed there, and come back with the person',
  async (code, name, number, details) => {
    const liaison: Record<string, string> = tradingCompany.TQ_SUB_SCZT_WGQY_BG_LLY
    // The liaison needs a value here, because the test demands that none of the registered details
    // is empty at the start. It must be in the register before the form opens.
    liaison.ZhengJianYouXiaoQiZhiLLYBG = '2035-01-01'
    onTestFinished(() => void delete liaison.ZhengJianYouXiaoQiZhiLLYBG)
    // Opens the change and returns the fields to type into: the editor of the first row for key
    // persons, or the sub-form itself for the liaison, which has no such table.
    const edit = async () => {
      const item = await open()
      const son = item.form.sons[code]
      const persons = son.tables.get('XinZengZhuYaoRenYuan')
      await persons?.change(persons.rows[0])
      return { item, fields: persons?.state.editor!.fields ?? son }
    }
    let { item, fields } = await edit()
    // Reads `fields` when it is called, so it follows the new form after each simulated reload.
    const shown = () => details.map((detail) => fields.data[detail])
    const [mobile] = details
    const registered = shown()
    const none = details.map(() => '')
    // Only the mobile number has been typed for the successor; the other details stay empty until
    // somebody fills them in.
    const ofSuccessor = ['13800000002', ...none.slice(1)]
    expect(registered).not.toContain('')
    // One differing field counts as a correction: a new name alone changes nothing. When the
    // number differs too, it is somebody else and the details go. An empty number doesn’t bring
    // the predecessor back, but the registered number does, even beside the other name. Each step
    // also has to survive a reload, so the form can’t rely on what it remembered before.
    for (const [field, value, expected] of [
      [name, '周文搏', registered],
      [number, '120101199506123113', none],
      [name, '李思远', none],
      [mobile, '13800000002', ofSuccessor],
      [number, '', ofSuccessor],
      [number, '110105198510150535', registered],
      [name, '周文博', registered],
      [number, '', registered],
    ] as const) {
      await fields.choose(field, value)
      expect(shown()).toEqual(expected)
      // The phone can reload the page at any time. People then go on with the kept copy.
      await keepTyped(item)
      ;({ item, fields } = await edit())
    }
    const oldNumber = [number, '110105198510150535']
    // Here the person stays the same throughout, as name and number never both differ. The typed
    // mobile number must therefore outlast the correction of the name and the retyping of the
    // number, and the other details stay registered.
    const corrections = [oldNumber, [name, '周文搏'], [mobile, '13800000002'], [number, ''], oldNumber]
    for (const [field, value] of corrections) await fields.choose(field, value)
    expect(shown()).toEqual(['13800000002', ...registered.slice(1)])
    // People can also type the successor's mobile number first.
    await fields.choose(name, '李思远')
    // Now the number differs as well as the name, and the registered details go. The mobile number
    // isn’t the registered one, so it is taken as the successor’s and kept.
    await fields.choose(number, '120101199506123113')
    expect(shown()).toEqual(ofSuccessor)
  },
)

test('a shareholder’s hidden details are emptied if somebody else is typed into the row, and stay if the name or the number is corrected', async () => {
  const { form } = await open()
  const shareholders = form.sons.TQ_SUB_SCZT_BG_GDZRR.tables.get('TQ_SUB_GDZRR')!
  const [zhou] = form.rows('TQ_SUB_GDZRR_Y')
  // With one row left, no other row can cause a refusal for a duplicate number in the steps below.
  await shareholders.remove(shareholders.rows[1])
  // The values go into the registered row and the new row alike, so they count as registered and
  // can come back with the person.
  zhou.XingBieZZRZS_Y = shareholders.rows[0].XingBieZZRZS = '1'
  zhou.ZhuSuoXiangXiDiZhiZRRZS_Y = shareholders.rows[0].ZhuSuoXiangXiDiZhiZRRZS = '长宁路16号'
  const filed: string[] = []
  // Name and number are compared with the registered person: if one of them still fits, the
  // details stay; if both differ, they go. The fourth step types the registered pair again and
  // gets the details back.
  for (const [name, number] of [
    ['周文波', '110105198510150535'],
    ['李思远', '110105198510150535'],
    ['李思远', '120101199506123113'],
    ['周文博', '110105198510150535'],
    ['孙志强', '110105197904162315'],
  ]) {
    await shareholders.change(shareholders.rows[0])
    const { fields } = shareholders.state.editor!
    await fields.choose('TouZiRenMingChenZZRZS', name)
    await fields.choose('TouZiRenZhengJianHaoMaZZRZS', number)
    await shareholders.confirm()
    // Read from the row after the confirmation, since people don’t see these details in the editor
    // and would file them unnoticed.
    filed.push(shareholders.rows[0].XingBieZZRZSName + shareholders.rows[0].ZhuSuoXiangXiDiZhiZRRZS)
  }
  expect(filed).toEqual(['男长宁路16号', '男长宁路16号', '', '男长宁路16号', ''])
})

test.each([
  ['TQ_SUB_GDZRR', 'TouZiRenZhengJianHaoMaZZRZS', '该人员已添加'],
  ['TQ_SUB_GDFZRR', 'TouZiRenZhengZhaoHaoMaFZRRZS', '该单位已添加'],
])('in %s, a row can’t get the number of another row, but a number that the register lists twice can stay', async (code, number, words) => {
  // Hides the imported helper `table` within this test.
  const table = tableIn((await open()).form, code)
  // The first two rows have the same number apart from its case, as in a register that lists
  // somebody twice. The last row has none.
  table.fill(['K1', 'k1', 'K2', ''].map((value) => ({ [number]: value })))
  const refused: boolean[] = []
  // Row 0 may keep K1 although row 1 has k1, but row 2 may not take it over. The new k2 is refused
  // because of K2, so case doesn’t matter. Empty numbers are no duplicates of each other.
  for (const [row, typed] of [
    [0, 'K1'],
    [2, 'K1'],
    [2, ''],
    [undefined, 'k2'],
    [undefined, ''],
  ] as const) {
    await (row === undefined ? table.add() : table.change(table.rows[row]))
    await table.state.editor!.fields.choose(number, typed)
    await table.confirm()
    // Closes an editor that a refused confirmation has left open, without changing the row. The
    // fourth step needs this: k2 is refused because row 2 still has K2.
    table.cancel()
    // Such scanty rows can be refused for other reasons too, so only the words about a duplicate
    // count. With no message, `pop` gives `undefined`, which is not equal either.
    refused.push(standIn.said.pop() === words)
  }
  expect(refused).toEqual([false, true, false, true, false])
})

test.each([
  [[{ TouZiRenMingChenFZRRZS: 'Kelvar远山商贸有限公司' }], '没有非自然人股东，请删除出资情况'],
  [[], ''],
])('if the register has the enterprises %j, contributions without an enterprise get the fault "%s"', async (enterprises, words) => {
  const register: Record<string, object> = tradingCompany
  const contributions = 'FeiZiRanRenGuDongChuZiQingKuan'
  // Must be in the register before the form opens. The contribution is the same in both cases;
  // only the list of enterprises differs.
  register.TQ_SUB_SCZT_BG_GDFZRR = { TQ_SUB_GDFZRR: table(...enterprises), [contributions]: table({ ChuZiEFZRRGD: '10' }) }
  onTestFinished(() => void delete register.TQ_SUB_SCZT_BG_GDFZRR)
  const { form } = await open()
  const owners = form.sons.TQ_SUB_SCZT_BG_GDFZRR
  await form.choose('GuDongXinXi_new', '1')
  for (const row of owners.rows('TQ_SUB_GDFZRR')) await owners.tables.get('TQ_SUB_GDFZRR')!.remove(row)
  await form.dataVerification()
  // If people removed the enterprise themselves, they have to delete its contributions too. If the
  // register never had an enterprise, the same leftover is not held against them.
  expect(owners.shownFault(contributions)).toBe(words)
  // Switching off brings the registered rows back, so the fault must not linger when the group is
  // switched on again.
  for (const on of ['0', '1']) await form.choose('GuDongXinXi_new', on)
  expect(owners.shownFault(contributions)).toBe('')
})

const wrongName = '姓名不正确，名字中间的点请用“·”，不加空格'

// The code of the registered column has its own place in each case, as it can’t be derived by
// adding `_Y`: `ZhuSuoXiangXiDiZhiXZZYRYZS` belongs to `ZhuSuoXiangXiXZZYRYZS_Y`.
test.each([
  ['XinZengZhuYaoRenYuan', 'XingMingXZZYRYZS', 'XingMingXZZYRYZS_Y', '阿卜杜拉.买买提', wrongName],
  ['XinZengZhuYaoRenYuan', 'ZhuSuoXiangXiDiZhiXZZYRYZS', 'ZhuSuoXiangXiXZZYRYZS_Y', '长宁路3#楼（东区）', '住址详细地址不正确'],
  ['TQ_SUB_GDZRR', 'TouZiRenMingChenZZRZS', 'TouZiRenMingChenZZRZS_Y', '阿卜杜拉.买买提', wrongName],
  ['TQ_SUB_GDFZRR', 'TouZiRenMingChenFZRRZS', 'TouZiRenMingChenFZRRZS_Y', 'A.B.贸易', '单位名称不正确'],
  ['TQ_SUB_GDFZRR', 'DiZhiXiangXiDiZhiFZRRZS', 'DiZhiXiangXiDiFZRRZS_Y', '长宁路3#楼（东区）', '详细地址不正确'],
])('in %s, %s can stay as registered, but is checked when it is typed again', async (table, code, codeBefore, registered, words) => {
  const { form } = await open()
  tableIn(form, `${table}_Y`).fill([{ [codeBefore]: registered }])
  await tableIn(form, table).add()
  const { fields } = tableIn(form, table).state.editor!
  const found: string[] = []
  // The exception hangs on the exact text and not on whether the field was touched. One more
  // character brings the fault, and typing the registered text again removes it.
  for (const value of [registered, `${registered}1`, registered]) {
    await fields.choose(code, value)
    found.push(fields.check(code))
  }
  expect(found).toEqual(['', words, ''])
})

test('switching the shareholders off restores the registered ones; if there are changes, the app asks first', async () => {
  let item = await open()
  // Reads `item` at each call, so it also serves the reopened items further down. It gives the
  // switch, the number of shareholders and the capital, which belong to one group and have to
  // change together.
  const stands = () => {
    const { TQ_SUB_SCZT_BG_GDZRR: people, TQ_SUB_SCZT_BG_ZCZB: capital } = item.form.sons
    return [item.form.data.GuDongXinXi_new, people.rows('TQ_SUB_GDZRR').length, capital.data.ZhuCeZiBenWanYuan]
  }
  await item.form.choose('GuDongXinXi_new', '1')
  await item.form.choose('GuDongXinXi_new', '0')
  // Nothing was changed between on and off, so there is nothing to lose and no question.
  expect([stands(), standIn.said]).toEqual([['0', 2, '500'], []])

  await item.form.choose('GuDongXinXi_new', '1')
  // Leaves three traces at once: one of two rows removed, a new row typed but not confirmed, and
  // another capital. The unconfirmed row isn’t among the rows, hence a count of 1.
  const change = async () => {
    const people = item.form.sons.TQ_SUB_SCZT_BG_GDZRR.tables.get('TQ_SUB_GDZRR')!
    await people.remove(people.rows[0])
    await people.add()
    await people.state.editor!.fields.choose('TouZiRenMingChenZZRZS', '李思远')
    people.leave()
    await item.form.sons.TQ_SUB_SCZT_BG_ZCZB.choose('ZhuCeZiBenWanYuan', '600')
  }
  await change()
  // Somebody who declines must find everything as it was, including the switch.
  standIn.confirms = false
  await item.form.choose('GuDongXinXi_new', '0')
  expect([stands(), standIn.said.length]).toEqual([['1', 1, '600'], 1])
  standIn.confirms = true
  // Switching off loads the registered values again. If that breaks, the changes must stay and the
  // switch with them, or the form would claim "no change" while it still has new values.
  const next = () => standIn.sandbox('next', { operation: 'radedeout.loadformData', reply: 'break' })
  await next()
  await expect(item.form.choose('GuDongXinXi_new', '0')).rejects.toThrow()
  expect(stands()).toEqual(['1', 1, '600'])
  await item.form.choose('GuDongXinXi_new', '0')
  expect([stands(), await item.form.dataVerification()]).toEqual([['0', 2, '500'], true])

  // If the server already has the change, the registered values are restored on the server too.
  await change()
  // The unconfirmed row shouldn’t play a part from here on. The saved draft has no shareholder at
  // all, which switching off has to repair.
  item.form.sons.TQ_SUB_SCZT_BG_GDZRR.tables.get('TQ_SUB_GDZRR')!.clear()
  item = await save(item)
  expect(stands()).toEqual(['1', 0, '600'])
  await item.form.choose('GuDongXinXi_new', '0')
  // The second save shows that the restored values reach the stored draft and not just the open
  // form.
  item = await save(item)
  expect(stands()).toEqual(['0', 2, '500'])
})

test('if all key persons were deleted, switching the group off restores them', async () => {
  const { form } = await open()
  const persons = form.sons.TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR.tables.get('XinZengZhuYaoRenYuan')!
  await form.choose('ZhuYaoRenYuan_new', '1')
  for (const row of persons.rows) await persons.remove(row)
  await form.choose('ZhuYaoRenYuan_new', '0')
  // Unlike an edited group, an emptied table is restored without a question.
  expect([persons.rows.length, standIn.said]).toEqual([2, []])
  const candidates = form.sons.TQ_SUB_SCZT_GSBG_FDDBR.items('FaDingDaiBiaoRen')
  // The list of candidates is rebuilt from the restored rows. Two rows come back but one
  // candidate, so a row doesn’t automatically give one.
  expect(candidates.map(({ text }) => text)).toEqual(['周文博(执行董事兼经理)'])
})

test.each([
  [['TQ_SUB_SCZT_WGQY_BG_LLY'], ['0', '']],
  [
    ['TQ_SUB_SCZT_WGQY_BG_LLY', 'TQ_SUB_SCZT_WGQY_BG_LLY_Y'],
    ['1', '李思远'],
  ],
])('switching the liaison off, while the register lacks %o, leads to %o', async (lacking, stands) => {
  const { form } = await open()
  const { data } = form.sons.TQ_SUB_SCZT_WGQY_BG_LLY
  await form.choose('lly_new', '1')
  await form.sons.TQ_SUB_SCZT_WGQY_BG_LLY.choose('XingMingBGH', '李思远')
  // Removed only now, so the form has opened with the full register and the gap is met when
  // switching off loads it again. If just the new values are lacking, the liaison is emptied and
  // the switch goes off. If the registered ones are lacking too, the typed name and the switch
  // stay.
  removeFromRegister(...lacking)
  // A rejection is allowed here; what counts is the state that it leaves behind.
  await form.choose('lly_new', '0').catch(quiet)
  expect([form.data.lly_new, data.XingMingBGH]).toEqual(stands)
})

const retype = (liaison: Form) => liaison.choose('XingMingBGH', '李思远')
// A failing register matters only if something was changed. With untouched values the switch may
// go off even then; with a retyped or emptied liaison it stays on, because the registered values
// can’t be fetched. Emptying counts as a change like typing.
test.each<[fails: boolean, lacking: string[], change: (liaison: Form) => unknown, stands: string[]]>([
  [false, [], quiet, ['0', '周文博']],
  [false, [], retype, ['0', '周文博']],
  [true, [], quiet, ['0', '周文博']],
  [true, [], retype, ['1', '李思远']],
  [true, ['TQ_SUB_SCZT_WGQY_BG_LLY', 'TQ_SUB_SCZT_WGQY_BG_LLY_Y'], quiet, ['0', '']],
  [true, ['TQ_SUB_SCZT_WGQY_BG_LLY_Y'], emptyAll, ['1', '']],
])(
  'without the company’s key, the liaison is switched on and off again (register fails: %s, lacks %o)',
  async (fails, lacking, change, stands) => {
    // The main form is named here so that it is put back at the end. The next line replaces it by
    // one with nothing but the company’s name.
    removeFromRegister('TQ_SCZT_NZGSBGX', ...lacking)
    Object.assign(tradingCompany, { TQ_SCZT_NZGSBGX: { Y_MingChen: 'Kelvar晨光商贸有限公司' } })
    const { form } = await open()
    const liaison = form.sons.TQ_SUB_SCZT_WGQY_BG_LLY
    await form.choose('lly_new', '1')
    await change(liaison)
    // Prepared after the opening, so that the failure hits the loading on switching off and not
    // the first one.
    if (fails) await standIn.sandbox('next', { operation: 'radedeout.loadformData', reply: 'break' })
    await form.choose('lly_new', '0').catch(quiet)
    expect([form.data.lly_new, liaison.data.XingMingBGH]).toEqual(stands)
  },
)

test('key persons that were switched off stay off, even if the register has no column for their only new value', async () => {
  let item = await open()
  const persons = item.form.sons.TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR.tables.get('XinZengZhuYaoRenYuan')!
  await item.form.choose('ZhuYaoRenYuan_new', '1')
  await persons.change(persons.rows[0])
  await persons.state.editor!.fields.choose('GuDingDianHuaXZZYRYZS', '0990-2300001')
  await persons.confirm()
  item = await save(item)
  // Happens after the save, so the stored draft doesn’t know of it.
  await item.form.choose('ZhuYaoRenYuan_new', '0')
  // The kept copy has to win over the saved draft when the item is opened again. Otherwise the new
  // landline in the draft would switch the group on once more.
  await keepTyped(item)
  expect((await open(item.keeper.serialNo)).form.data.ZhuYaoRenYuan_new).toBe('0')
})

test('a change with an unconfirmed row comes back with its group switched on', async () => {
  const item = await open()
  await item.form.choose('ZhuYaoRenYuan_new', '1')
  const persons = item.form.sons.TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR.tables.get('XinZengZhuYaoRenYuan')!
  await persons.add()
  await persons.state.editor!.fields.choose('XingMingXZZYRYZS', '李思远')
  // Leaves the editor without a confirmation, so the name is not yet in the rows of the table.
  persons.leave()
  await keepTyped(item)
  // Opened without a serial number, as the change was never saved: what comes back is the copy
  // kept on the device. The switch must be on, or people wouldn’t see that a row is waiting.
  expect((await open()).form.data.ZhuYaoRenYuan_new).toBe('1')
})

test('if a change has no new values, the app asks before the submit; without registered values, no submit is possible', async () => {
  const { form } = await open()
  expect(await form.dataVerification()).toBe(true)
  standIn.confirms = false
  expect(await form.dataVerification()).toBe(false)
  // Switching every group on is not a change in itself, and neither is choosing the registered
  // type, boards and representative again below. The check must still ask.
  for (const group of ['JingYingFanWei_new', 'ZhuSuo_new', 'GuDongXinXi_new', 'ZhuYaoRenYuan_new', 'lly_new']) await form.choose(group, '1')
  await form.choose('cf_swithcheckboxH_QYXXBG04', '04')
  await form.choose('BG_QiYeLeiXing', form.data.Y_QiYeLeiXing)
  const { TQ_SUB_SCZT_GSBG_FDDBR: representative, TQ_SUB_SCZT_WGQY_BG_LLY: liaison } = form.sons
  await representative.choose('ShiFuSheLiDongShiHui', '0')
  await representative.choose('ShiFuSheLiJianShiHui', '0')
  await representative.choose('FaDingDaiBiaoRen', representative.items('FaDingDaiBiaoRen')[0].value)
  const question = '未变更任何事项，是否仍要提交？'
  // Three checks so far, each with one question: the first was accepted, the other two were
  // declined.
  expect([await form.dataVerification(), standIn.said]).toEqual([false, [question, question, question]])
  // One new value is enough: the check passes without a fourth question, although `confirms` is
  // still false.
  await liaison.choose('YiDongDianHuaLLYBG', '13800000004')
  expect([await form.dataVerification(), standIn.said.length]).toEqual([true, 3])
  // This login has no registered enterprise behind it, so the check refuses the form outright
  // instead of asking.
  await standIn.logIn()
  expect([await (await open()).form.dataVerification(), standIn.said[3]]).toEqual([false, expect.stringContaining('没有查到登记信息')])
})

test('emptying a value in a row counts as a change, and switching the group off restores the value', async () => {
  const { form } = await open()
  await form.choose('GuDongXinXi_new', '1')
  const shareholders = form.sons.TQ_SUB_SCZT_BG_GDZRR.tables.get('TQ_SUB_GDZRR')!
  // The row stores the whole nested table of contributions in this one column, so a change deep
  // inside shows up as a different value here.
  const registered = shareholders.rows[0].ChuZiQingKuangZRRZS
  await shareholders.change(shareholders.rows[0])
  const contributions = shareholders.state.editor!.fields.tables.get('ChuZiQingKuangZRRZS')!
  await contributions.change(contributions.rows[0])
  await contributions.state.editor!.fields.choose('ShiJiaoEZRRGD', '')
  // The inner table has to be confirmed before the row that contains it, or the row would be
  // written back with the old contributions.
  await contributions.confirm()
  await shareholders.confirm()
  // An empty value where the register has one is a difference, thus no question about an unchanged
  // form.
  expect([await form.dataVerification(), standIn.said]).toEqual([true, []])
  expect(shareholders.rows[0].ChuZiQingKuangZRRZS).not.toBe(registered)
  await form.choose('GuDongXinXi_new', '0')
  expect(shareholders.rows[0].ChuZiQingKuangZRRZS).toBe(registered)
})

// Opening and confirming a row without typing is no change, and '500.000000' equals '500' because
// amounts are compared as numbers. Emptying a value or a table does count. A change to the boards
// belongs to the key persons’ group, and one to the capital belongs to the shareholders’.
test.each<[changed: string[], change: (form: Form) => unknown]>([
  [[], () => {}],
  [
    [],
    async ({ sons }) => {
      const shareholders = sons.TQ_SUB_SCZT_BG_GDZRR.tables.get('TQ_SUB_GDZRR')!
      await shareholders.change(shareholders.rows[0])
      await shareholders.confirm()
    },
  ],
  [[], ({ sons }) => (sons.TQ_SUB_SCZT_BG_ZCZB_Y.data.ZhuCeZiBenWanYuan_Y = '500.000000')],
  [['GuDongXinXi_new'], ({ sons }) => sons.TQ_SUB_SCZT_BG_ZCZB.choose('ZhuCeZiBenWanYuan', '600')],
  [['GuDongXinXi_new'], ({ sons }) => sons.TQ_SUB_SCZT_BG_ZCZB.choose('ZhuCeZiBenWanYuan', '')],
  [['GuDongXinXi_new'], ({ sons }) => sons.TQ_SUB_SCZT_BG_GDZRR.fill('TQ_SUB_GDZRR', [])],
  [['ZhuYaoRenYuan_new'], ({ sons }) => (sons.TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR.rows('XinZengZhuYaoRenYuan')[0].ZhiWuXZZYRYZS = '436A')],
  [['ZhuYaoRenYuan_new'], ({ sons }) => sons.TQ_SUB_SCZT_GSBG_FDDBR.choose('ShiFuSheLiDongShiHui', '0')],
  [['lly_new'], ({ sons }) => sons.TQ_SUB_SCZT_WGQY_BG_LLY.choose('YiDongDianHuaLLYBG', '13800000004')],
  [['lly_new'], ({ sons }) => sons.TQ_SUB_SCZT_WGQY_BG_LLY.choose('YiDongDianHuaLLYBG', '')],
])('a draft begins with registered values, is changed and saved, and then has these groups switched on: %o', async (changed, change) => {
  const item = await open()
  await change(item.form)
  const { data } = (await save(item)).form
  // None of the cases touches a switch, so those found on must follow from the difference between
  // the values before and after.
  expect(Object.keys(data).filter((code) => code.endsWith('_new') && data[code] === '1')).toEqual(changed)
})

test.each<[group: string, after: keyof typeof tradingCompany, empty: (form: Form) => unknown]>([
  [
    'ZhuYaoRenYuan_new',
    'TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR',
    async ({ tables }) => {
      for (const row of tables.get('XinZengZhuYaoRenYuan')!.rows) await tables.get('XinZengZhuYaoRenYuan')!.remove(row)
    },
  ],
  ['lly_new', 'TQ_SUB_SCZT_WGQY_BG_LLY', emptyAll],
])(
  'if people have emptied %s, it is on in the saved draft, but not if the register has no new values for it',
  async (group, after, empty) => {
    let item = await open()
    await empty(item.form.sons[after])
    // Emptying alone has switched the group on; nobody chose the switch.
    expect(item.form.data[group]).toBe('1')
    item = await save(item)
    // The group stays on after the save, and the check fails, so people can’t submit the emptied
    // group by oversight.
    expect([item.form.data[group], await item.form.dataVerification()]).toEqual(['1', false])

    // The same emptiness, but this time from the register: a new change is opened and nobody has
    // deleted anything, so the group stays off.
    removeFromRegister(after)
    expect((await save(await open())).form.data[group]).toBe('0')
  },
)

test('no group is on in a saved draft that holds only the values before the change', async () => {
  const { sonData } = await sample('change/TQ_SCZT_NZGSBGX')
  // Keeps the sub-forms with the registered values, whose codes end in `_Y`, and drops those with
  // the new ones.
  const before = Object.fromEntries(Object.entries(sonData).filter(([code]) => code.endsWith('_Y')))
  const form = new Form(change, { model: { sonData: before }, operation: 2 })
  await form.load()
  // The one row proves that the registered values were loaded. Without it, an empty result of the
  // check would say little.
  expect([form.rows('XinZengZhuYaoRenYuan_Y').length, form.def.check!(form.at)]).toEqual([1, []])
})

test('a change is still shown after the register has the new values', async () => {
  const { form } = await open()
  await form.sons.TQ_SUB_SCZT_BG_ZCZB.choose('ZhuCeZiBenWanYuan', '600')
  const { TQ_SUB_SCZT_BG_ZCZB: capital } = tradingCompany
  // The register takes over the new capital while the open form still has 500 as the value before
  // the change.
  capital.ZhuCeZiBenWanYuan = '600'
  onTestFinished(() => void (capital.ZhuCeZiBenWanYuan = '500'))
  // The submitted data carry their own values before the change, and the comparison must use them:
  // 500 against 600 is a change. Compared with the register, 600 would equal 600 and the group
  // would look unchanged.
  const submitted = new Form(change, { model: await form.dataProcessing(), operation: 3, otherInfo: form.otherInfo })
  await submitted.load()
  expect(submitted.data.GuDongXinXi_new).toBe('1')
})

test('the type of the enterprise can still be chosen in a saved draft', async () => {
  const item = await open()
  await item.form.choose('cf_swithcheckboxH_QYXXBG04', '04')
  // Runs before a type is chosen and leaves the one message that is expected below.
  await item.form.dataVerification()
  await item.form.choose('BG_QiYeLeiXing', '1140')
  const { form } = await save(item)
  expect([standIn.said, form.data.BG_QiYeLeiXing, form.locked('BG_QiYeLeiXing')]).toEqual([['企业类型不能为空'], '1140', false])
  // Only the box for the type was ticked, so the name stays locked.
  expect(form.locked('BG_MingChen')).toBe(true)
})

// A new value is saved only together with its ticked box: the name needs 01 and the term needs 05,
// or they are saved empty. The start date isn’t cleared along with the term. `BG_QiYeDaLei` is
// saved as 'GS', whether it held another value or none.
test.each([
  [{ BG_MingChen: '新名称' }, { BG_MingChen: '' }],
  [
    { cf_swithcheckboxH_QYXXBG01: '01', BG_MingChen: '新名称' },
    { cf_swithcheckboxH_QYXXBG01: '01', BG_MingChen: '新名称' },
  ],
  [
    { BG_JingYingNianXian: '30', BG_JingYingQiXianZi: '2026-01-01' },
    { BG_JingYingNianXian: '', BG_JingYingQiXianZi: '2026-01-01' },
  ],
  [{ cf_swithcheckboxH_QYXXBG05: '05', BG_JingYingNianXian: '30' }, { BG_JingYingNianXian: '30' }],
  [{ BG_QiYeDaLei: 'GT' }, { BG_QiYeDaLei: 'GS' }],
  [{ cf_swithcheckboxH_QYXXBG53: '53', BG_QiYeDaLei: '' }, { BG_QiYeDaLei: 'GS' }],
])('values that no screen changes: %o is saved as %o', async (model, saved) => {
  expect(await new Form(change, { model, operation: 2 }).dataSave()).toMatchObject(saved)
})

test('the representative is chosen from the key persons, and has the current details of that person', async () => {
  const model = await sample('change/TQ_SCZT_NZGSBGX')
  // Differs from the key persons’ data on purpose of the comparison below: loading must keep what
  // the representative’s form already has, also where the person’s row lacks a column.
  model.sonData.TQ_SUB_SCZT_GSBG_FDDBR.FDDBR_ZhengZhiMianMa = '01'
  // Rows of the desktop site lack some columns.
  delete model.sonData.TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR.XinZengZhuYaoRenYuan.zoneData[0].WenHuaChengDuXZZYRYZS
  const form = new Form(change, { model, operation: 2, otherInfo: newOtherInfo({ formId: 'TQ_SCZT_NZGSBGX' }) })
  await form.load()
  const { TQ_SUB_SCZT_GSBG_FDDBR: chosen, TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR: persons } = form.sons
  expect(chosen.data).toMatchObject({ FDDBR_XingMing: '赵敏', FDDBR_WenHuaChengDu: '20', FDDBR_ZhengZhiMianMa: '01' })
  const [zhao] = persons.rows('XinZengZhuYaoRenYuan')
  // For some people, the register has no position and no telephone numbers.
  const li = { SUB_TBL_PK: 'li', XingMingXZZYRYZS: '李思远', ZhengJianHaoMaXZZYRYZS: '120101199506123113' }
  // Replaces the rows, and the list of candidates follows at once. Without a position, the text is
  // the bare name, with no empty brackets.
  persons.fill('XinZengZhuYaoRenYuan', [zhao, li])
  expect(chosen.items('FaDingDaiBiaoRen').map(({ text }) => text)).toEqual(['赵敏(经理)', '李思远'])
  // The value of a candidate joins name, number and position with semicolons. It ends in one here,
  // as the position is empty.
  await chosen.choose('FaDingDaiBiaoRen', '李思远;120101199506123113;')
  // What the new person’s row lacks is saved empty. Otherwise the predecessor’s details would be
  // filed under the new name.
  expect(await chosen.dataSave()).toMatchObject({
    FDDBR_XingMing: '李思远',
    FDDBR_ZhengZhiMianMa: '',
    FDDBR_GuDingDianHua: '',
    fddbrtelHidden: '',
  })
  // Without the row, the choice has nothing to refer to, so the copied details are emptied with
  // it.
  await persons.tables.get('XinZengZhuYaoRenYuan')!.remove(persons.rows('XinZengZhuYaoRenYuan')[1])
  expect(chosen.data).toMatchObject({ FaDingDaiBiaoRen: '', FDDBR_XingMing: '', FDDBR_YiDongDianHua: '' })
})

test('if the representative’s row is corrected, the choice and the telephone numbers follow', async () => {
  const { form } = await open()
  const { TQ_SUB_SCZT_GSBG_FDDBR: chosen, TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR: son } = form.sons
  const persons = son.tables.get('XinZengZhuYaoRenYuan')!
  const [director] = persons.rows
  // The same person twice, with different keys and duties. Name and number are therefore not
  // enough to tell which row was chosen.
  persons.fill([director, { ...director, SUB_TBL_PK: 'manager', ZhiWuXZZYRYZS: '436A' }])
  await chosen.choose('FDDBR_GuDingDianHua', '0990-5550104')
  await chosen.choose('FaDingDaiBiaoRen', chosen.items('FaDingDaiBiaoRen')[0].value)
  // Corrections in the chosen row reach the representative, and the landline typed there stays.
  // The same kind of correction in the other row has no effect. When the chosen row gets duty
  // 408A, the choice is emptied and doesn’t jump to the person’s other row.
  for (const [row, code, value, expected] of [
    [0, 'YiDongDianHuaXZZYRYZS', '13800000006', ['周文博', '13800000006', '0990-5550104']],
    [0, 'XingMingXZZYRYZS', '周文搏', ['周文搏', '13800000006', '0990-5550104']],
    [1, 'YiDongDianHuaXZZYRYZS', '13800000007', ['周文搏', '13800000006', '0990-5550104']],
    [0, 'ZhiWuXZZYRYZS', '408A', ['', '', '']],
  ] as const) {
    await persons.change(persons.rows[row])
    await persons.state.editor!.fields.choose(code, value)
    await persons.confirm()
    const { FDDBR_XingMing, FDDBR_YiDongDianHua, FDDBR_GuDingDianHua } = chosen.data
    expect([FDDBR_XingMing, FDDBR_YiDongDianHua, FDDBR_GuDingDianHua]).toEqual(expected)
  }
})

test('if the registered representative is not a key person, the name is still shown', async () => {
  // There are no key persons here, so '1' matches no candidate. The name to show has to come from
  // `FDDBR_XingMing`.
  const model = { sonData: { TQ_SUB_SCZT_GSBG_FDDBR: { FaDingDaiBiaoRen: '1', FDDBR_XingMing: '周文博' } } }
  const form = new Form(change, { model, operation: 2 })
  await form.load()
  expect(form.sons.TQ_SUB_SCZT_GSBG_FDDBR.data).toMatchObject({ FaDingDaiBiaoRen: '1', FaDingDaiBiaoRenName: '周文博' })
})

test.each([
  ['ZCZB', 'ZhuCeZiBenWanYuan', '123456789012.123456', ''],
  ['ZCZB', 'ZhuCeZiBenWanYuan', '1,000', '注册资本（万元）不正确'],
  ['ZCZB', 'ZhuCeZiBenWanYuan', '', '注册资本（万元）不正确'],
  ['ZS', 'YingYeMianJiPingFangMi', '0.5', ''],
  ['ZS', 'YingYeMianJiPingFangMi', '012', '请输入正确的营业面积'],
  ['ZS', 'FangWuShiYongQiXianNian', '0', '请输入大于0的整数'],
  ['LLY', 'GuDingDianHuaLLYBG', '5550104', ''],
  ['LLY', 'GuDingDianHuaLLYBG', '0990-5550104', '固定电话格式错误'],
  ['GDFZRR', 'TouZiRenMingChenFZRRZS', 'Kelvar远山（云屏）有限公司', ''],
  ['GDFZRR', 'TouZiRenMingChenFZRRZS', 'Kelvar远山,云屏', '单位名称不正确'],
  ['ZYRYHFDDBR', 'WeiPaiFangXZZYRYZS', 'Kelvar远山（云屏）有限公司', ''],
  ['GDFZRR', 'ZhengZhaoYouXiaoQiZhiFZRR', '2026-12-1', ''],
  ['GDFZRR', 'ZhengZhaoYouXiaoQiZhiFZRR', '2026-3-30', '证照有效期自不能大于证照有效期至'],
  ['GDFZRR', 'ZhengZhaoYouXiaoQiZhiFZRR', '长期', ''],
  ['GDFZRR', 'ChuZiBiLiFZRRZS', '一半', '出资比例必须为数字'],
])('%s: %s "%s" %s', async (part, code, value, words) => {
  // Because of the ending, the sub-forms with registered values don’t match, as their names go on
  // with `_Y`.
  const [name] = formNames.filter((one) => one.startsWith('change/') && one.endsWith(`_BG_${part}`))
  const form = new Form((await findForm(name))!)
  const [table] = form.tables.values()
  await table?.add()
  // Some of these sub-forms keep their fields in a table, so a row is opened first; the others are
  // checked directly.
  const { fields } = table?.state.editor ?? { fields: form }
  // The end of the validity is checked against this start. '2026-3-30' lies before it although it
  // would sort after '2026-11-30' as text, so the check has to compare dates. The tested value
  // comes last and wins if it is the same field.
  Object.assign(fields.data, { ZhengZhaoYouXiaoQiZiFZRR: '2026-11-30', [code]: value })
  expect(fields.check(code)).toBe(words)
})

test('a shareholder’s totals follow from the contributions, and a shareholder without contributions is refused', async () => {
  const form = new Form(people)
  const shareholders = form.tables.get('TQ_SUB_GDZRR')!
  const { TouZiRenMingChenZZRZS: name, ...row } = (await sample('change/TQ_SUB_SCZT_BG_GDZRR')).TQ_SUB_GDZRR.zoneData[0]
  await shareholders.add()
  const { fields } = shareholders.state.editor!
  // Confirms the row while it is still empty. The refusal gives the one expected message and
  // leaves the editor open, so `fields` can be used further.
  await shareholders.confirm()
  // The total starts at '0' and must be replaced by the sum of the contributions.
  Object.assign(fields.data, { ...row, TouZiRenMingChenZZRZS: name, RenJiaoChuZiJinEZZRZS: '0' })
  const contributions = fields.tables.get('ChuZiQingKuangZRRZS')!
  for (const amount of ['0.1', '0.2']) {
    await contributions.add()
    const { data } = contributions.state.editor!.fields
    Object.assign(data, { ChuZiEZRRGD: amount, ShiJiaoEZRRGD: '', ChuZiFangShiZRRGD: '1', ChuZiShiJianZRRGD: '2029-03-01' })
    await contributions.confirm()
  }
  await shareholders.confirm()
  // Plain addition of 0.1 and 0.2 in floating point gives 0.30000000000000004, so the exact '0.3'
  // shows that the sum is rounded or worked out in decimals.
  expect([standIn.said, form.rows('TQ_SUB_GDZRR')[0].RenJiaoChuZiJinEZZRZS]).toEqual([['认缴出资总额必须大于0'], '0.3'])
})

test('if the total of the contributions is missing, they are added up', async () => {
  const model = await sample('change/TQ_SUB_SCZT_BG_GDZRR')
  delete model.TQ_SUB_GDZRR.zoneData[0].RenJiaoChuZiJinEZZRZS
  const form = new Form(people, { model, operation: 2 })
  await form.load()
  const shareholders = form.tables.get('TQ_SUB_GDZRR')!
  await shareholders.change(shareholders.rows[0])
  // The row is confirmed without typing, so the missing total has to be worked out from the
  // contributions already in it.
  await shareholders.confirm()
  expect([standIn.said, shareholders.rows[0].RenJiaoChuZiJinEZZRZS]).toEqual([[], '30.3'])
})

test('if a change is opened as a registration, it has the same form, filled in for the enterprise in the query', async () => {
  // The serial number and the type of business come from the query here, not from an earlier save.
  // The same query is used again below to find the draft.
  const query = { infoflowId, serialNo: 'change30', ywlx: '30', ra_mer_base_id: '91990101KELYAR0120' }
  const { host } = await openApplication(query, findTopForm)
  expect(host!.form.data).toMatchObject({ Y_MingChen: 'Kelvar晨光商贸有限公司', YeWuLeiXing: '30' })
  expect(buttons(host!).map(({ text }) => text)).toEqual(['上一步', '暂存'])
  // `next` is replaced so that the step stops after saving instead of moving on; `true` means that
  // the action went through.
  expect(await runAction({ ...saveDraft, next: quiet }, host!, quiet)).toBe(true)
  // Opening with the same query now finds the stored draft, which shows in its state.
  expect((await openApplication(query, findTopForm)).host!.bizState).toBe('DraftOut')
})
