import type { FormDef } from '../definition'
import { Form } from '../form'
import { residentCard, type IdentityInfo, type KeptIdentity } from './records'

/** The form in which a flow begins, filled in from the last visit when the person wanted that. */
export function entryForm(definition: FormDef, kept: KeptIdentity): Form {
  const form = new Form(definition)
  const { remembered = {} } = kept
  for (const [code, value] of Object.entries(remembered)) {
    if (form.fields.has(code) && typeof value === 'string') form.data[code] = value
  }
  return form
}

/** Hands the entries to the flow's next steps, and to the next visit. */
export function keepEntry({ data }: Form, kept: KeptIdentity): IdentityInfo {
  const { name, zjNum, phone, legalName, legalCertNo } = data
  const info = { ...residentCard, name, zjNum, phone, legalName, legalCertNo, agreement: data.agreement === '1' }
  kept.begin(info)
  return info
}
