import type { Account } from './accounts.ts'
import { teaHouse } from './registered-business.ts'

/** Enterprises as the register holds them, by credit code: the forms that a change of them begins with. */
const register: Record<string, Record<string, object>> = { '92990101KELYAR030Q': teaHouse }

/** What the register holds of an account's own enterprise, by the form that changes it. */
export const registeredValues = (formId: string, { record }: Account): Record<string, object> => {
  const held = register[record.CREDIT_CODE]
  if (held) return formId in held ? held : {}
  return record.ORGAN_NAME ? { [formId]: { QiYeMingChen: record.ORGAN_NAME, TongYiSheHuiXinYongDaiMa: record.CREDIT_CODE } } : {}
}
