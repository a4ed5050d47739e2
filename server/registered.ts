import type { Account } from './accounts.ts'
import { teaHouse } from './registered-business.ts'
import { tradingCompany } from './registered-company.ts'

/** Enterprises as the register holds them, by credit code: the forms that a change of them begins with. */
const register: Record<string, Record<string, object>> = {
  '91990101KELYAR0120': tradingCompany,
  '92990101KELYAR030Q': teaHouse,
}

/** What the register holds of an enterprise, by the form that changes it: its own account alone may ask. */
export function registeredValues(formId: string, creditCode: string, { record }: Account) {
  const values = creditCode === record.CREDIT_CODE ? register[creditCode] : undefined
  return values && formId in values ? values : {}
}
