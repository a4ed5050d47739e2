import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { clock, newId } from './values.ts'
import type { World } from './world.ts'

/** Sample values for the stand-in, so they don't have to be secret. */
export const sampleSalt = 'Kelvar#sample-salt#2026#for-this-phone'
const samplePassword = 'Kelvar2026'

const digest = (password: string) => bytesToHex(md5(utf8ToBytes(password + sampleSalt)))

/** The account of a person or an enterprise. The operator logs in for the enterprise. */
export interface Account {
  userId: string
  /** "1" a person, "0" an enterprise. */
  kind: '1' | '0'
  groupId: 'person_default' | 'company_default' | 'expert_review'
  password: string
  /** The account's registration record, with the server's field names. */
  record: Record<string, string>
}

const person = (userId: string, groupId: Account['groupId'], name: string, number: string, mobile: string): Account => ({
  userId,
  kind: '1',
  groupId,
  password: digest(samplePassword),
  record: {
    USER_ID: userId,
    CONTACTOR: name,
    IDCARD_TYPE: '10',
    IDCARD_NO: number,
    MOBILE_NO: mobile,
    EMAIL: `${userId}@example.com`,
    SEX: Number(number[16]) % 2 ? '0' : '1',
    COUNTRY: '156',
    CONTACT_ADDRESS: 'Kelvar自治区',
    POSTAL_CODE: '100000',
  },
})

/** Registered enterprises. Not all of them have an account. */
export const enterprises = [
  { name: 'Kelvar晨光商贸有限公司', creditCode: '91990101KELYAR0120', legalPerson: '周文博', legalNumber: '110105198510150535' },
  { name: 'Kelvar远山商贸有限公司', creditCode: '91990101KELYAR020T', legalPerson: '孙志强', legalNumber: '110105197904162315' },
  { name: '云岭区山岚茶庄（个体工商户）', creditCode: '92990101KELYAR030Q', legalPerson: '陈晓雨', legalNumber: '11010119900307168X' },
]

/** An enterprise's account. Its legal representative is also its operator. */
const enterprise = (userId: string, creditCode: string, mobile: string): Account => {
  const { name, legalPerson, legalNumber } = enterprises.find((one) => one.creditCode === creditCode)!
  return {
    userId,
    kind: '0',
    groupId: 'company_default',
    password: digest(samplePassword),
    record: {
      USER_ID: userId,
      ORGAN_NAME: name,
      CREDIT_CODE: creditCode,
      CONTACTOR: legalPerson,
      LEGAL_PERSON: legalPerson,
      IDCARD_TYPE: '10',
      IDCARD_NO: legalNumber,
      MOBILE_NO: mobile,
      OPERATOR_NAME: legalPerson,
      OPERATOR_IDCARD_TYPE: '10',
      OPERATOR_IDCARD_NO: legalNumber,
      OPERATOR_MOBILE: mobile,
      EMAIL: `${userId}@example.com`,
      CONTACT_ADDRESS: 'Kelvar自治区',
    },
  }
}

/** Invented people; the password of every account is the sample password. */
export const firstAccounts = (): Account[] => [
  person('geren', 'person_default', '陈晓雨', '11010119900307168X', '13800000001'),
  person('xinren', 'person_default', '李思远', '120101199506123113', '13800000002'),
  person('xianzhi', 'person_default', '王建国', '130102198001010117', '13800000003'),
  person('zhuanjia', 'expert_review', '赵敏', '140105197511202027', '13800000004'),
  enterprise('qiye', '91990101KELYAR0120', '13800000005'),
  enterprise('gehu', '92990101KELYAR030Q', '13800000006'),
]

/** The key of the account's registration record. It differs from the user name. */
export const recordId = ({ userId }: Account) => `R-${userId}`

export const findAccount = (world: World, userId: string) => world.accounts.find((account) => account.userId === userId)

/** Sends a code by text message, and returns it. Returns `undefined` if the mobile number is invalid. */
export function sendCode(world: World, mobileNo: string) {
  if (!/^(\+86)?1\d{10}$/.test(mobileNo)) return
  const code = String(Math.floor(Math.random() * 900_000) + 100_000)
  world.codes.set(mobileNo, code)
  world.messages.unshift({ mobileNo, code, time: clock() })
  return code
}

/** The code stays valid after this check, because the call can still fail. After a success, the caller deletes the code. */
export const rightCode = (world: World, mobileNo: string, code: string) => Boolean(code) && world.codes.get(mobileNo) === code

export function openSession(world: World, account: Account) {
  const sessionId = newId()
  world.sessions.set(sessionId, account.userId)
  return sessionId
}
