/*
 * Asks for an enterprise's name, or for a person's name and identity card number, depending on the
 * type of user.
 */
import { captchaField, newCaptcha } from '@/toolkit/accounts/captcha'
import { defineForm } from '@/toolkit/definition'

/**
 * The value is the same Chinese word as the text, so the conditions below compare with that word.
 * Changing it here alone would hide their fields.
 */
const kinds = ['企业', '个人'].map((text) => ({ value: text, text }))

/** The details by which a forgotten user name can be found. */
export default defineForm({
  sections: [
    {
      fields: {
        radio: { label: '用户类型', kind: 'radio', must: true, list: kinds, start: '企业', onChange: newCaptcha },
        qyname: { label: '企业名称', must: '请输入企业名称', when: ({ radio }) => radio === '企业' },
        name: { label: '姓名', must: '请输入姓名', when: ({ radio }) => radio === '个人' },
        idCard: {
          label: '身份证号码',
          kind: 'idcard',
          must: '请输入身份证号码',
          when: ({ radio }) => radio === '个人',
        },
        imgcode: captchaField,
      },
    },
  ],
})
