import { call, valueOrThrow } from '@/app/request'
import { storage } from '@/platform/storage'

/**
 * By default, an establishment is registered without opening services, and the agent has all powers. The server stores this
 * record. The app reads it again later, because the form shows a section for each ordered service.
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

type Answers = Partial<typeof usual>

/** The applicant's answers are also kept on the phone, because the server gives back only a part: which services were ordered. */
const key = (serialNo: string) => `handleBusiness${serialNo}`
export const answersOf = (serialNo: string) => storage.get<Answers>(key(serialNo))

const codes = Object.keys(usual) as (keyof Answers)[]

/** Whether two applications have the same services and powers. An application without answers has the usual record. */
export const haveSameChoices = (one: string, other: string) => {
  const [first, second] = [one, other].map((serialNo) => ({ ...usual, ...answersOf(serialNo) }))
  return codes.every((code) => code === 'isapplyname' || first[code] === second[code])
}

/** Saves the whole record at the server, in place of the one that it has. Without answers, it is the usual record. */
export const saveHandleBusiness = (serialNo: string, answers: Answers = {}) =>
  valueOrThrow(call('radedeout.saveHandleBusiness', { serialNo, ...usual, ...answers }), '业务信息保存失败，请稍后重试')

/** Saves the applicant's own answers, on the phone and at the server. */
export function saveAnswers(serialNo: string, answers: Answers = {}) {
  storage.set(key(serialNo), answers)
  return saveHandleBusiness(serialNo, answers)
}

const isSaved = async (serialNo: string) => {
  const record = await valueOrThrow(call('radedeout.queryHandleBusiness', { SERIAL_NO: serialNo }), '业务信息查询失败，请稍后重试')
  return Object.keys(record).length > 0
}

/**
 * Saves the services and powers of an application whose name was approved. If this phone has no answers, the applicant may have
 * given them on another phone. So a record that the server already has stays as it is.
 */
export async function completeHandleBusiness(serialNo: string, answers = answersOf(serialNo)) {
  if (answers) storage.set(key(serialNo), answers)
  else if (await isSaved(serialNo)) return
  await saveHandleBusiness(serialNo, { ...answers, isapplyname: usual.isapplyname })
}
