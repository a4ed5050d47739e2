/*
 * Checks the pledge forms in two ways. Whole forms are built from samples with a few changed
 * values and verified, and the messages shown are compared with the expected words. Other tests
 * build a form, or one part of it, to look at saved data and at what is locked for editing.
 */
import { expect, test } from 'vitest'
import { findForm } from '@/forms'
import declaration from '@/forms/pledge/SUB_GQCZSL_SBSX'
import cancellation from '@/forms/pledge/SUB_GQCZ_ZXXX'
import items from '@/forms/pledge/SUB_QGCZ_BGSX'
import { Form } from '@/toolkit/form'
import { sample } from './samples'
import { table } from './samples/table'
import { useStandIn } from './standin'

const standIn = useStandIn()

// A row without words must pass, and a row with words must fail with that message alone. If two
// required fields are empty, as in the first row, only the first one is reported. The same
// certificate number is refused in one row and accepted in the next, where the certificate type is
// '20'.
test.each<[form: string, son: string, values: object, words?: string]>([
  ['GQCZ_SL_WW', 'SUB_GQCZ_SL_JBXX', { GQSZGSMC: '', ZQRZJHM: '' }, '股权所在公司名称不能为空'],
  ['GQCZ_SL_WW', 'SUB_GQCZ_SL_JBXX', { ZQRZJHM: '' }, '证件（照）号码不能为空'],
  ['GQCZ_SL_WW', 'SUB_GQCZ_SL_JBXX', { GQDJBH: '', TongYiSheHuiXinYongDaiMa: '', ZhuCeHao: '' }],
  ['GQCZ_SL_WW', 'SUB_GQCZSL_SBSX', { ZQRLX: '' }, '质权人类型不能为空'],
  ['GQCZ_SL_WW', 'SUB_GQCZ_SQWT', { WTDLRZJHM: '110101199003071680' }, '证件号码格式错误'],
  ['GQCZ_SL_WW', 'SUB_GQCZ_SQWT', { WTDLRZJLX: '20', WTDLRZJHM: '110101199003071680' }],
  ['GQCZ_SL_WW', 'SUB_GQCZ_CZRXX', { CZRXX: table() }],
  ['GQCZ_SL_WW', 'SUB_GQCZ_YZJD', { ShouJianRenXingMing: '', ShouJianRenDiZhi: '' }],
  ['GQCZ_ZX', 'SUB_GQCZ_ZXXX', { SLRQ: '', ZXYY: '' }, '设立日期不能为空'],
  ['GQCZ_ZX', 'SUB_GQCZ_ZXXX', { ZXYY: '' }, '注销原因不能为空'],
  ['GQCZ_ZX', 'SUB_GQCZ_ZXXX', { ZQRZJHM: '', HeZhunRiQi: '' }],
  ['QGCZ_BG', 'SUB_QGCZ_BGSX', { BG_GQSZGSMC: '' }, '股权所在公司名称不能为空'],
  ['QGCZ_BG', 'SUB_QGCZ_BGSX', { cf_swithcheckboxH_GQSZGSMC: '0', BG_ZQRXM: '' }],
  ['QGCZ_BG', 'SUB_GQCZBG_CZR', { CZRXX_BG: table() }],
])('%s: %s with %o', async (code, son, values, words) => {
  const model = await sample(`pledge/${code}`)
  Object.assign(model.sonData[son], values)
  const form = new Form((await findForm(`pledge/${code}`))!, { model, operation: 2 })
  // The messages are spread behind the result, so a passing row also proves that nothing was said.
  expect([await form.dataVerification(), ...standIn.said]).toEqual(words ? [false, words] : [true])
})

// The number 1 and the text '1' both count as on, and the switch is saved as a text. With 0 or no
// value the new name is emptied and locked, although the model brings one along.
test.each([
  [1, '李思远', true],
  ['1', '李思远', true],
  [0, '', false],
  [undefined, '', false],
])('a pledgee’s new name was saved with the switch at %o', async (flag, name, on) => {
  const form = new Form(items, { model: { cf_swithcheckboxH_ZQRXM: flag, Y_ZQRXM: '孙志强', BG_ZQRXM: '李思远' }, operation: 2 })
  expect(await form.dataSave()).toMatchObject({ cf_swithcheckboxH_ZQRXM: on ? '1' : '0', Y_ZQRXM: '孙志强', BG_ZQRXM: name })
  expect(form.locked('BG_ZQRXM')).toBe(!on)
})

test('in a change of a pledge, only the new pledgors can be edited', async () => {
  const form = new Form((await findForm('pledge/QGCZ_BG'))!)
  await form.load()
  const { sons } = form
  expect([sons.SUB_GQCZ_CZRXX_Y.detailDisabled, sons.SUB_GQCZBG_CZR.detailDisabled]).toEqual([true, false])
})

// The unit typed after the number must survive both the choice and leaving the field.
test.each([
  [declaration, 'BDBZQSE'],
  [cancellation, 'BDBQE'],
])('the secured amount is filed as typed', async (def, code) => {
  const form = new Form(def)
  await form.choose(code, '120万元')
  await form.leaveField(code)
  expect(await form.dataSave()).toMatchObject({ [code]: '120万元' })
})
