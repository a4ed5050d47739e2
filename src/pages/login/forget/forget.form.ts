/*
 * Leads a person through replacing a forgotten password. The field forgetNum holds the current
 * step and starts at '0', and a section appears only while its own step matches. The number in
 * mobileNo has no label and isn't shown as it is: the field phone shows 13800000000 as 138****000,
 * while the text message goes to the full number.
 */
import { push } from '@/platform/pages'
import { captchaField } from '@/toolkit/accounts/captcha'
import { codeButton } from '@/toolkit/accounts/phone-code'
import { defineForm, type Data } from '@/toolkit/definition'

/**
 * Makes the condition for a section. The comparison is strict, so forgetNum must be set to the
 * text '1', not to the number 1.
 */
const step = (forgetNum: string) => (data: Data) => data.forgetNum === forgetNum

/** One form for all steps. Only the step on the screen is checked. */
export default defineForm({
  sections: [
    { fields: { forgetNum: { start: '0' }, mobileNo: {} } },
    {
      when: step('0'),
      fields: {
        name: {
          label: '用户名',
          kind: 'username',
          must: '请输入用户名',
          button: '忘记用户名',
          tap: () => push('pages/login/forgetname/forgetname'),
        },
        imgcode: captchaField,
      },
    },
    {
      when: step('1'),
      fields: {
        mode: { label: '验证方式', kind: 'locked', start: '手机' },
        username: { label: '用户名', kind: 'locked', fixed: ({ name }) => name },
        phone: { label: '手机号码', kind: 'locked', fixed: ({ mobileNo }) => mobileNo.replace(/^(\d{3})\d{5}(\d{3})$/, '$1****$2') },
        code: {
          label: '验证码',
          must: '请输入验证码',
          // The format of the number on record isn't checked, because the person can't correct it here.
          ...codeButton(
            ({ mobileNo }) => mobileNo,
            ({ mobileNo }) => (mobileNo ? undefined : '手机号不能为空'),
          ),
        },
      },
    },
    {
      when: step('2'),
      fields: {
        password: { label: '新密码', kind: 'password', must: '请输入密码', placeholder: '请输入新密码' },
        rePassword: {
          label: '确认密码',
          kind: 'password',
          must: '请重新输入密码',
          placeholder: '请确认新密码',
          checks: [[(again, { password }) => again === password, '两次输入的密码不相等']],
        },
      },
    },
  ],
})
