/*
 * Asks for an enterprise and its legal representative. The fields are exported separately, so that
 * another form can show them in a different order.
 */
import { defineForm, type Field } from '@/toolkit/definition'
import { entryEnd } from '@/toolkit/identity/entry'
import { checkIdCardString } from '@/toolkit/rules'

/**
 * The label "注册号" becomes "注册号:" on the form and "请输入注册号" in the message and the placeholder.
 */
const typed = (label: string) => ({ label: `${label}:`, must: `请输入${label}`, placeholder: `请输入${label}` })

/** An enterprise with its legal representative. */
export const enterpriseFields = {
  name: typed('企业名称'),
  zjNum: typed('注册号/统一社会信用代码'),
  legalName: typed('法定代表人姓名'),
  legalCertNo: { ...typed('法定代表人身份证号'), kind: 'idcard', checks: [[checkIdCardString, '法定代表人身份证号格式错误']] },
  ...entryEnd,
} satisfies Record<string, Field>

export default defineForm({ sections: [{ fields: enterpriseFields }] })
