import { captchaField } from '@/toolkit/accounts/captcha'
import type { Field, FormDef } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { length } from '@/toolkit/rules'
import { residentCard, type IdentityInfo, type KeptIdentity } from './records'

/** Fields that the first forms of the flows share. */
export const nameOnCard = {
  label: '姓名:',
  must: '请输入姓名',
  hint: '此处需要填写身份证上的人名',
  checks: [[length(2, 25), '姓名长度在2到25个字符']],
} satisfies Field

export const entryEnd = {
  code: { ...captchaField, label: '校验码', placeholder: '请输入校验码' },
  /** The answer to "记住登录信息", whose box to tick stands below the form. */
  agreement: {},
} satisfies Record<string, Field>

/** Fills in what was typed elsewhere, if the form has a field for it. */
export function takeTyped(form: Form, typed: object) {
  for (const [code, value] of Object.entries(typed)) if (form.fields.has(code) && typeof value === 'string') form.data[code] = value
}

/** The form in which a flow begins. It is filled in from the last visit if the person wanted that. */
export function entryForm(definition: FormDef, kept: KeptIdentity, remember = true): Form {
  const form = new Form(definition)
  const { remembered } = kept
  takeTyped(form, remembered ?? {})
  form.data.agreement = remembered || remember ? '1' : ''
  return form
}

/** Hands the entries to the flow's next steps, and to the next visit. */
export function keepEntry({ data }: Form, kept: KeptIdentity): IdentityInfo {
  const { name, zjNum, phone, legalName, legalCertNo } = data
  const info = { ...residentCard, name, zjNum, phone, legalName, legalCertNo, agreement: data.agreement === '1' }
  kept.begin(info)
  return info
}
