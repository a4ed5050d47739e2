import type { Account } from './accounts.ts'
import { registeredPledge } from './pledges.ts'
import { teaHouse } from './registered-business.ts'
import { tradingCompany } from './registered-company.ts'

/**
 * The registered values of enterprises, by credit code: one record for each form that changes an enterprise or its pledge. The
 * form starts with these values.
 */
const register: Record<string, Record<string, object>[]> = {
  '91990101KELYAR0120': [tradingCompany, registeredPledge],
  '92990101KELYAR030Q': [teaHouse],
}

/** An enterprise's registered values for the form that changes them. Only the enterprise's own account can read them. */
export function registeredValues(formId: string, creditCode: string, { record }: Account) {
  const records = creditCode === record.CREDIT_CODE ? register[creditCode] : undefined
  return records?.find((values) => formId in values) ?? {}
}
