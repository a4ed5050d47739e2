import { call, valueOrThrow } from '@/app/request'
import { generateUUID } from '@/app/text'
import { storage } from '@/platform/storage'

/**
 * The services that are ordered together with an establishment, and the powers of the agent. The form host reads this
 * record back to show the sections of the ordered opening services.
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

/** The applicant's answers stay on the phone, because the server gives back only the opening services. */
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
 * Saves the record of a name that is declared or approved in this app. It is always written whole, with the applicant's
 * answers. If the applicant was never asked, no service is ordered and the agent has all powers.
 */
export const saveHandleBusiness = (serialNo: string) => save(serialNo, { ...answersOf(serialNo), isapplyname: usual.isapplyname })

/** The applications that were begun after the same answers, by the ids of their approved names. */
const begunKey = (serialNo: string) => `begunNames${serialNo}`

/** The first name takes the serial number of the answers. Any other name gets its own application, with the same answers. */
export async function applicationOf(nameId: string, serialNo: string) {
  const begun = storage.get<Record<string, string>>(begunKey(serialNo)) ?? {}
  if (begun[nameId]) return begun[nameId]
  const own = Object.keys(begun).length ? generateUUID() : serialNo
  if (own !== serialNo) await saveAnswers(own, answersOf(serialNo))
  storage.set(begunKey(serialNo), { ...begun, [nameId]: own })
  return own
}
