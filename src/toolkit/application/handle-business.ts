import { call, valueOrThrow } from '@/app/request'
import { generateUUID } from '@/app/text'
import { storage } from '@/platform/storage'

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

type Answers = Partial<typeof usual>

/** What the applicant answered stays on the phone: only the opening services can be read back from the server. */
const key = (serialNo: string) => `handleBusiness${serialNo}`
const answersOf = (serialNo: string) => storage.get<Answers>(key(serialNo))

const save = (serialNo: string, answers: Answers = {}) =>
  valueOrThrow(call('radedeout.saveHandleBusiness', { serialNo, ...usual, ...answers }), '业务信息保存失败，请稍后重试')

/** The applicant's own answers, from the page that asks for them. */
export function saveAnswers(serialNo: string, answers: Answers = {}) {
  storage.set(key(serialNo), answers)
  return save(serialNo, answers)
}

/**
 * The record of a name that is declared or approved in this app. It is always written whole, with what the applicant
 * has answered; who was never asked orders no service and grants all powers.
 */
export const saveHandleBusiness = (serialNo: string) => save(serialNo, { ...answersOf(serialNo), isapplyname: usual.isapplyname })

/** Which application each approved name has that was begun after the same answers. */
const begunKey = (serialNo: string) => `begunNames${serialNo}`

/** The number of the answers is the first name's. Another name begins an application of its own, with the same answers. */
export async function applicationOf(nameId: string, serialNo: string) {
  const begun = storage.get<Record<string, string>>(begunKey(serialNo)) ?? {}
  if (begun[nameId]) return begun[nameId]
  const own = Object.keys(begun).length ? generateUUID() : serialNo
  if (own !== serialNo) await saveAnswers(own, answersOf(serialNo))
  storage.set(begunKey(serialNo), { ...begun, [nameId]: own })
  return own
}
