import type { Account } from './accounts.ts'

/** What the register holds of an account's own enterprise, by the form that changes it. */
export const registeredValues = (formId: string, { record }: Account): Record<string, object> =>
  record.ORGAN_NAME ? { [formId]: { QiYeMingChen: record.ORGAN_NAME, TongYiSheHuiXinYongDaiMa: record.CREDIT_CODE } } : {}
