/*
 * Lists the finance officers in one table, where each row holds a person's name, certificate and
 * contact details. The certificate and its number use the shared definitions for people, and the
 * whole form is locked by the kind of operation.
 */
import { numberOf, person } from '@/forms/people'
import { defineForm, defineTable } from '@/toolkit/definition'
import { mobile } from '@/toolkit/rules'

/**
 * `numberOf` gets the key of the certificate type in the same row, so both must be renamed
 * together.
 */
const officers = defineTable({
  title: '财务负责人信息',
  fields: {
    XingMingCWFZR: { label: '姓名', must: true },
    XingMingYingWenCWFZR: { label: '姓名（英文）' },
    ZhengJianLeiXingCWFZR: person.certificate,
    ZhengJianHaoMaCWFZR: numberOf('ZhengJianLeiXingCWFZR'),
    YiDongDianHuaCWFZR: { label: '联系电话', must: true, checks: [mobile] },
    GuDingDianHuaCWFZR: { label: '固定电话' },
    DianZiYouJianCWFZR: { label: '电子邮件' },
    ZhengJianYouXiaoQiQiCWFZR: { label: '证件有效期起', kind: 'date' },
    ZhengJianYouXiaoQiZhiCWFZR: { label: '证件有效期至', kind: 'date' },
  },
})

/** The company's finance officers. Only a new application may change them. */
export default defineForm({
  sections: [{ title: '财务负责人', open: true, fields: { CaiWuFuZeRen: { table: officers } } }],
  // Every operation other than the number 1 locks the form.
  locked: (operation) => operation !== 1,
})
