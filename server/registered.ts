import type { Account } from './accounts.ts'
import { teaHouse } from './registered-business.ts'
import { tradingCompany } from './registered-company.ts'

/** The registered values of enterprises, by credit code. The form for changing an enterprise starts with these values. */
const register: Record<string, Record<string, object>> = {
  '91990101KELYAR0120': tradingCompany,
  '92990101KELYAR030Q': teaHouse,
}

/** An enterprise's registered values for the form that changes it. Only the enterprise's own account can read them. */
export function registeredValues(formId: string, creditCode: string, { record }: Account) {
  const values = creditCode === record.CREDIT_CODE ? register[creditCode] : undefined
  return values && formId in values ? values : {}
}
