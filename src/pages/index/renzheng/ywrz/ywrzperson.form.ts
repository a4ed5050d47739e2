import { captchaField } from '../../../../toolkit/captcha'
import { defineForm } from '../../../../toolkit/definition'
import { length, mobile } from '../../../../toolkit/rules'

/** A person who confirms a business. */
export default defineForm({
  sections: [
    {
      fields: {
        name: {
          label: '姓名:',
          must: '请输入姓名',
          placeholder: '请输入姓名',
          hint: '此处需要填写身份证上的人名',
          checks: [[length(2, 25), '姓名长度在2到25个字符']],
        },
        zjNum: { label: '身份证号码:', kind: 'idcard', must: '请输入证件号码', placeholder: '请输入证件号码' },
        phone: {
          label: '预留手机号',
          kind: 'digits',
          must: '请输入手机号',
          placeholder: '请输入认证时录入的手机号码',
          checks: [[mobile, '手机号码不正确']],
        },
        code: { ...captchaField, label: '校验码', placeholder: '请输入校验码' },
        agreement: { start: '1' },
      },
    },
  ],
})
