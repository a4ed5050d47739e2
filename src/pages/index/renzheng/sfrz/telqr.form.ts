import { isCaptcha } from '@/toolkit/accounts/captcha'
import { codeButton } from '@/toolkit/accounts/phone-code'
import { defineForm } from '@/toolkit/definition'
import { mobile } from '@/toolkit/rules'

/** The captcha must be right before a text message is sent. */
function captchaFault({ code }: Record<string, string>) {
  if (!code) return '请输入校验码'
  return isCaptcha(code) ? undefined : '校验码错误，请输入正确的校验码'
}

export default defineForm({
  sections: [
    {
      fields: {
        phone: { label: '手机号码', kind: 'digits', must: '请输入手机号', checks: [mobile] },
        code: {
          label: '校验码',
          kind: 'captcha',
          must: '请输入校验码',
          // The captcha is needed only to get a code by text message. If that code has been entered, any captcha is accepted.
          checks: [[(code, { sendcode }) => isCaptcha(code) || Boolean(sendcode), '校验码不正确']],
        },
        sendcode: {
          label: '验证码',
          must: '请输入验证码',
          ...codeButton(
            ({ phone }) => phone,
            (data) => captchaFault(data) ?? (mobile(data.phone) ? undefined : '手机号格式错误'),
          ),
        },
      },
    },
  ],
})
