import { call, granted } from '@/app/request'

/**
 * What the applicant orders together with an establishment, and what the agent may do for them. The form host reads it
 * back to show the sections of the ordered opening services.
 */
const usual = {
  isapplyname: '1',
  // Opening services: seal, first invoices, social insurance, housing fund, bank account.
  isseal: '0',
  isreceipt: '0',
  isinsured: '0',
  isaccumulation: '0',
  isbankappoint: '0',
  // Powers of the agent: sign for copies, correct own documents, correct forms, collect the licence.
  ischeckopinion: '1',
  isfilewrong: '1',
  isformwrong: '1',
  isbusinesslicense: '1',
  finishAccumulationFund: '0',
  finishApplyInvoice: '0',
  finishApplyseal: '0',
  finishBusinessLicense: '0',
  finishInsured: '0',
}

/** Always writes the whole record. Without answers, as every name declared here begins: no service, all powers. */
export const saveHandleBusiness = (serialNo: string, answers: Partial<typeof usual> = {}) =>
  granted(call('radedeout.saveHandleBusiness', { serialNo, ...usual, ...answers }), '业务信息保存失败，请稍后重试')
