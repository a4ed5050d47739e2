import { captchaField } from '@/toolkit/accounts/captcha'
import type { Field, FormDef } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { length } from '@/toolkit/rules'
import { residentCard, type IdentityInfo, type KeptIdentity } from './records'

/** Fields that the first forms of several identity flows share. */
export const nameOnCard = {
  label: '姓名:',
  must: '请输入姓名',
  hint: '此处需要填写身份证上的人名',
  checks: [[length(2, 25), '姓名长度在2到25个字符']],
} satisfies Field

export const entryEnd = {
  code: { ...captchaField, label: '校验码', placeholder: '请输入校验码' },
  /** Whether "记住登录信息" is ticked. The box to tick stands below the form. */
  agreement: {},
} satisfies Record<string, Field>

/** Fills in entries that were typed elsewhere. An entry without a field in this form is left out. */
export function takeTyped(form: Form, typed: object) {
  for (const [code, value] of Object.entries(typed)) if (form.fields.has(code) && typeof value === 'string') form.data[code] = value
}

/** The first form of a flow. The entries of the last visit are filled in if people asked the app to remember them. */
export function entryForm(definition: FormDef, kept: KeptIdentity, remember = true): Form {
  const form = new Form(definition)
  const { remembered } = kept
  takeTyped(form, remembered ?? {})
  form.data.agreement = remembered || remember ? '1' : ''
  return form
}

/** Keeps the entries for the next steps of the flow, and for the next visit. */
export function keepEntry({ data }: Form, kept: KeptIdentity): IdentityInfo {
  const { name, zjNum, phone, legalName, legalCertNo } = data
  const info = { ...residentCard, name, zjNum, phone, legalName, legalCertNo, agreement: data.agreement === '1' }
  kept.begin(info)
  return info
}
