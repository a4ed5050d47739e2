import type { At, Data, Field } from '@/toolkit/definition'
import {
  analyzeIDCard,
  birthday,
  certificateNumber,
  checkIdCardString,
  email,
  landline,
  mobile,
  oneLine,
  personName,
  postcode,
  telephone,
} from '@/toolkit/rules'
import { paramquery } from '@/toolkit/services/restrictions'

/**
 * The questions that forms ask about a person. Each form uses its own field codes, for example `XingMing_list: person.name`. If a
 * form uses a different label, write `{ ...person.mobile, label: '联系电话' }`.
 */
export const person = {
  name: { label: '姓名', must: true, checks: [personName] },
  certificate: { label: '证件类型', must: true, list: 'RADEDE_SC_CERTYPE' },
  sex: { label: '性别', must: true, list: 'RADEDE_SC_SEX' },
  country: { label: '国籍', must: true, list: 'RADEDE_SC_COUNTRY' },
  nation: { label: '民族', must: true, list: 'RADEDE_SC_NATION' },
  education: { label: '文化程度', must: true, list: 'RADEDE_SC_LITEDEG' },
  political: { label: '政治面貌', must: true, list: 'RADEDE_SC_POLITICAL' },
  mobile: { label: '移动电话', kind: 'digits', must: true, checks: [mobile] },
  phone: { label: '固定电话', checks: [landline] },
  phoneWithAreaCode: { label: '固定电话', checks: [telephone], hint: '区号-号码，例如010-12345678' },
  email: { label: '电子邮箱', checks: [email] },
  birth: { label: '出生日期', kind: 'date', must: true },
  postcode: { label: '邮政编码', kind: 'digits', must: true, checks: [postcode] },
  occupation: { label: '职业状况', must: true, checks: [[oneLine(40), '请输入正确的职业状况']] },
} satisfies Record<string, Field>

/** The number of a certificate. The field `certificate` holds the type. */
export const numberOf = <C extends string>(certificate: C) =>
  ({ label: '证件号码', must: true, checks: [certificateNumber(certificate)] }) satisfies Field<C>

/**
 * Checks whether there are restrictions against somebody. If the server sends a message, it is shown. If the check could not be
 * run, the caller decides whether the person is accepted.
 */
export const checkRestrictions = (types: string[], number: string, { otherInfo }: At, position = '') =>
  paramquery(types, { number, serialNo: otherInfo.serialNo, position })

/** The birth date. If the certificate is an identity card, the date follows from its number. */
export const birthDateOf = <C extends string>(certificate: C, number: C) => ({
  ...person.birth,
  fixed: (row: Data<C>) => (row[certificate] === '10' && checkIdCardString(row[number]) ? birthday(row[number]) : undefined),
})

/** Whether the holder of an identity number is younger than `age`. */
export const tooYoung = (number: string, age: number) => checkIdCardString(number) && Number(analyzeIDCard(number)) < age

/** Refuses the holder of an identity card if the name is missing, the number is wrong, or the person is under 18. */
export function refuseResident<C extends string>(
  row: Data<C>,
  codes: { name: C; certificate: C; number: C },
): [field: C, words: string] | undefined {
  const number = row[codes.number]
  if (row[codes.certificate] !== '10') return
  if (!row[codes.name]) return [codes.name, '请填写姓名']
  if (!checkIdCardString(number)) return [codes.number, '证件号码格式错误']
  if (tooYoung(number, 18)) return [codes.number, '须年满18周岁']
}
