/*
 * Tests the forms for accounts, passwords and codes through the Form class, without a page. Data
 * is put straight into form.data, and what the person would be told is read from standIn.said.
 */
import { expect, test } from 'vitest'
import { useStandIn } from '../../../sandbox/standin'
import { captcha, newCaptcha } from '@/toolkit/accounts/captcha'
import { Form } from '@/toolkit/form'
import bank from '@/pages/index/bank/bank.form'
import confirmed from '@/pages/index/renzheng/sfrz/telqr.form'
import changed from '@/pages/mine/modify/password/password.form'
import forgotten from './forget/forget.form'
import enterprise from './qyinfor/qyinfor.form'
import person from './yhinfor/yhinfor.form'
import account from './zhuce/zhuce.form'

/**
 * The tests compare the whole list of messages, so they rely on it being empty when a test begins.
 */
const standIn = useStandIn()

// An underscore doesn't count as a special character. The same characters are refused with "%" in
// second place and accepted with "%" in third place. The last password has 19 characters, one too
// many.
test.each([
  ['Abcdefg#1', ''],
  ['Abcdef12', '密码必须由8~18位的大小写字母、数字和特殊字符组成'],
  ['Abcdef_12', '密码必须由8~18位的大小写字母、数字和特殊字符组成'],
  ['A%bcdef12', '密码必须由8~18位的大小写字母、数字和特殊字符组成'],
  ['Ab%cdef12', ''],
  ['Abcdefghijklmnop#12', '密码长度应为8~18位！'],
])('a new account with the password %s', async (password, words) => {
  const form = new Form(account)
  Object.assign(form.data, { name: 'geren01', password, rePassword: password })
  // The result and the messages are compared as one list, so an accepted password must also cause
  // no message.
  expect([await form.dataVerification(), ...standIn.said]).toEqual(words ? [false, words] : [true])
})

test.each([
  ['to change a password', changed],
  ['to replace a forgotten password', forgotten],
])('%s, people type the new one twice in the same way', (_, definition) => {
  const form = new Form(definition)
  // The value '2' brings up the step with the new password in the form for forgotten ones.
  Object.assign(form.data, { forgetNum: '2', password: 'Neu@2027', rePassword: 'Neu@2028' })
  expect(form.check('rePassword')).toBe('两次输入的密码不相等')
})

test('details read from the card are sent unchanged, even if the number looks wrong', async () => {
  const form = new Form(person)
  // The flag scanned marks the details as read from the card. The number '1101' is far too short
  // on purpose.
  Object.assign(form.data, { scanned: '1', userId: 'geren01', password: 'digest', name: '吴晓梅', sex: '1', zjhm: '1101', post: '某街' })
  Object.assign(form.data, { phone: '13911112222', sendcode: '1', yzbm: '1' })
  expect(await form.dataSave(1)).toMatchObject({
    userName: '吴晓梅',
    contactor: '吴晓梅',
    sex: '1',
    idcardNo: '1101',
    idcardType: '10',
    country: '156',
    email: '',
  })
  // The scan locks the name and the number, but the address can still be edited.
  expect([form.locked('name'), form.locked('zjhm'), form.locked('post')]).toEqual([true, true, false])
})

test('the number of a certificate is cleared only if the type of that certificate changes', async () => {
  const form = new Form(enterprise)
  await form.load()
  Object.assign(form.data, { zjhm: '1', jbzjhm: '2' })
  // The type is '10' already after loading, so this choice changes nothing and both numbers stay.
  await form.choose('jbcardtype', '10')
  expect([form.data.zjhm, form.data.jbzjhm]).toEqual(['1', '2'])
  await form.choose('jbcardtype', '20')
  expect([form.data.zjhm, form.data.jbzjhm]).toEqual(['1', ''])
})

test('only the newest captcha is accepted, in capital or small letters', () => {
  const form = new Form(enterprise)
  newCaptcha()
  form.data.code = captcha.value.toLowerCase()
  // The pattern leaves out I, L, O and 0, which are easily confused with other characters.
  expect([form.check('code'), captcha.value]).toEqual(['', expect.stringMatching(/^[A-HJKMNP-Z1-9]{4}$/)])
  // The form still holds the text of the previous captcha, which must now be refused.
  newCaptcha()
  expect(form.check('code')).toBe('验证码不正确')
})

/**
 * Fills the other fields of the bank's form, so that the phone number is the only thing left to
 * object to.
 */
const appointment = { bankCategory: '1', cityCn: '1', countryCn: '1', bankName: '1', contactMobile: '1', linkManName: '陈晓雨' }
test.each([
  ['accepted if it is on record', forgotten, 'code', { mobileNo: '+8613911112222' }, /^验证码已发送，请注意查收（模拟短信：\d{6}）$/],
  ['refused for a new account', person, 'sendcode', { phone: '+8613911112222' }, '手机号格式错误'],
  ['refused for confirming an identity', confirmed, 'sendcode', { phone: '+8613911112222' }, '手机号格式错误'],
  ['refused for a bank', bank, 'validateCode', { ...appointment, linkManPhone: '+8613911112222' }, '请输入正确的申请人联系方式'],
])('a mobile number that begins with +86 is %s', async (_, definition, field, values, words) => {
  const form = new Form(definition)
  // A right captcha is needed, because some forms check it before the number and would otherwise
  // give a different message.
  newCaptcha()
  Object.assign(form.data, { code: captcha.value, ...values })
  // Presses the button beside the field directly. A field without a button would make the test
  // fail here.
  await form.fields.get(field)!.tap!(form.data, form.at, () => {})
  expect(standIn.said).toEqual([expect.stringMatching(words)])
})
