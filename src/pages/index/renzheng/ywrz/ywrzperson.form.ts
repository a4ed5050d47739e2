import { defineForm } from '@/toolkit/definition'
import { entryEnd, nameOnCard } from '@/toolkit/identity/entry'
import { mobile } from '@/toolkit/rules'

/** A person who confirms an application. */
export default defineForm({
  sections: [
    {
      fields: {
        name: nameOnCard,
        zjNum: { label: '身份证号码:', must: '请输入证件号码' },
        phone: {
          label: '预留手机号',
          kind: 'digits',
          must: '请输入手机号',
          placeholder: '请输入认证时录入的手机号码',
          checks: [[mobile, '手机号码不正确']],
        },
        ...entryEnd,
      },
    },
  ],
})
