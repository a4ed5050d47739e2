import { todayInChina } from '@/app/text'
import type { Data, Rule } from './definition'

/** Rules for the values of form fields. */

const provinces = new Set(
  '11 12 13 14 15 21 22 23 31 32 33 34 35 36 37 41 42 43 44 45 46 50 51 52 53 54 61 62 63 64 65 71 81 82 91'.split(' '),
)
const powers = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]
const parityBit = '10X98765432'

/** Whether a day exists and is not in the future. */
function pastDay(year: number, month: number, day: number) {
  const date = new Date(year, month - 1, day)
  return date.getMonth() === month - 1 && date.getDate() === day && date <= todayInChina()
}

/** The birth date in an identity number as year, month and day. */
function birthOf(number: string): [number, number, number] | undefined {
  if (/^\d{15}$/.test(number)) return [1900 + Number(number.slice(6, 8)), Number(number.slice(8, 10)), Number(number.slice(10, 12))]
  if (!/^\d{6}[1-9]\d{10}[\dXx]$/.test(number)) return
  return [Number(number.slice(6, 10)), Number(number.slice(10, 12)), Number(number.slice(12, 14))]
}

/** The birth date in an identity number, such as "1990-03-07". If the number has no birth date, the text is empty. */
export const birthday = (number: string) =>
  birthOf(number)
    ?.map((part) => String(part).padStart(2, '0'))
    .join('-') ?? ''

const checkCharacter = (number: string) => parityBit[powers.reduce((total, power, at) => total + power * Number(number[at]), 0) % 11]

/** Whether a text is a resident identity number. Its province code, birth date and check character must be valid. */
export function checkIdCardString(number: string) {
  const birth = birthOf(number)
  if (!birth || number[0] === '0' || !provinces.has(number.slice(0, 2)) || !pastDay(...birth)) return false
  if (number.length === 15) return true
  return checkCharacter(number) === number[17].toUpperCase()
}
checkIdCardString.fault = '格式错误'

/** A rule for a certificate's number. It checks only resident identity cards; `type` is the field with the certificate's type. */
export const certificateNumber = <C extends string>(type: C): Rule<C> =>
  Object.assign((number: string, data: Data<C>) => data[type] !== '10' || checkIdCardString(number), { fault: checkIdCardString.fault })

/** Whether two certificate numbers are the same. People write the final "X" in upper or lower case. */
export const sameNumber = (one = '', other = '') => one !== '' && one.toUpperCase() === other.toUpperCase()

/** The sex and birth date from an identity number. */
export const getIdCardInfo = (number: string) => {
  const digit = { 15: number[14], 18: number[16] }[number.length]
  const gender = Number(digit) % 2 ? '男' : '女'
  return { gender: digit ? gender : '', birthday: birthday(number) }
}

/** An identity number in its old form of 15 digits. */
export const getId15 = (number: string) => ({ 15: number, 18: number.slice(0, 6) + number.slice(8, 17) })[number.length]

/** Converts an identity number to the new form with 18 characters. The old form has no century and no check character. */
export function getId18(number: string) {
  const whole = `${number.slice(0, 6)}19${number.slice(6)}`
  return { 15: whole + checkCharacter(whole), 18: number }[number.length]
}

const creditAlphabet = '0123456789ABCDEFGHJKLMNPQRTUWXY'

/** Whether a text is a unified social credit code with the right check character. */
export function CheckSocialCreditCode(code: string) {
  const values = [...code].map((char) => creditAlphabet.indexOf(char))
  if (values.length !== 18 || values.includes(-1)) return false
  let weight = 1
  let sum = 0
  for (const value of values.slice(0, 17)) {
    sum += value * weight
    weight = (weight * 3) % 31
  }
  return values[17] === (31 - (sum % 31)) % 31
}

/**
 * Whether a text is the credit code of an enterprise in this country, whose third to eighth characters are a region's digits. Without
 * that condition, one in 31 texts of 18 letters and digits would count as a credit code.
 */
export const isRegisteredCode = (code: string) => /^..\d{6}/.test(code) && CheckSocialCreditCode(code)

const special =
  /[!#$&'()*,./:;<=>?@[\]^`{}|~ \u2014\u2018\u201c\u201d\u2026\u3001\u3002\u3010\u3011\uff01\uff08\uff09\uff0c\uff1a\uff1b\uff1f\uffe5]/
/** Names and addresses must not contain special characters or spaces. */
export const charactersSpecialCheck = (text: string) => !special.test(text)

/** Foreign names and the names of some ethnic groups have several parts, with a "·" between them. */
export const personName = Object.assign((name: string) => charactersSpecialCheck(name), {
  fault: '不正确，名字中间的点请用“·”，不加空格',
})

/** Names of enterprises can also contain brackets. */
export const enterpriseName = (name: string) => charactersSpecialCheck(name.replace(/[()（）]/g, ''))

/** A person's age in whole years, from the identity number. It is 0 without a number, and '' if the number has no birth date. */
export function analyzeIDCard(number: string): number | '' {
  if (!number) return 0
  const birth = birthOf(number)
  if (!birth) return ''
  const now = todayInChina()
  const [year, month, day] = birth
  const before = now.getMonth() + 1 < month || (now.getMonth() + 1 === month && now.getDate() < day)
  return now.getFullYear() - year - (before ? 1 : 0)
}

/** The year of a date, or `undefined` if the date doesn't exist. */
function yearOf(date: string): number | undefined {
  const [, year, , month, day] = /^(\d{1,4})([-/])(\d{1,2})\2(\d{1,2})$/.exec(date)?.map(Number) ?? []
  const real = new Date(year, month - 1, day)
  return year && real.getMonth() === month - 1 && real.getDate() === day ? year : undefined
}
export const realDate = (date: string) => yearOf(date) !== undefined

/** The age as this year minus the year of birth. If the text is not a date, the result is `false`. */
export function agesChange(date: string): number | false {
  const year = yearOf(date)
  return year !== undefined && todayInChina().getFullYear() - year
}

/**
 * Compares two dates. For example, the operator ">" refuses a `value` later than `other`. If the date is refused, the result is
 * `message`, otherwise `true`. If there is no other date, the result is always `true`.
 */
export function dateSectionChange(other: string, message: string, value: string, operator: string): true | string {
  if (!operator || !other) return true
  const refused: Record<string, boolean> = { '>': value > other, '>=': value >= other, '<': value < other, '<=': value <= other }
  return refused[operator] ? message : true
}

const dayNumber = (date: string) => (date.match(/\d+/g) ?? []).slice(0, 3).reduce((number, part) => number * 100 + Number(part), 0)

/**
 * Checks that a period doesn't end before it begins. `from` is the field with the first day. A text such as "长期" passes, because
 * such a period has no end.
 */
export const notBefore = <C extends string>(from: C, words: string): [Rule<C>, words: string] => [
  (until, data) => !data[from] || !dayNumber(until) || dayNumber(until) >= dayNumber(data[from]),
  words,
]

const matches = (pattern: RegExp, fault?: string) => Object.assign((text: string) => pattern.test(text), { fault })

export const mobile = matches(/^1[3-9]\d{9}$/)
export const email = matches(/^[\w.%+-]+@[\w-]+(\.[\w-]+)+$/, '格式错误')
export const webAddress = matches(/^(https?:\/\/)?[\p{L}\d_-]+(\.[\p{L}\d_-]+)+(:\d+)?([/?#]\S*)?$/iu, '格式错误')
export const digits = matches(/^\d+$/, '必须为数字')
export const decimal = matches(/^\d+(\.\d+)?$/, '必须为数字')
export const letters = matches(/^[a-z]+$/i)
/** Area code, hyphen, number. */
export const telephone = matches(/^(\d{3}-\d{8}|\d{4}-\d{7,8})$/, '格式错误')
/** A landline number. The area code and the extension can be left out. */
export const fixedLine = matches(/^(0\d{2,3}-?)?\d{7,8}(-\d{1,6})?$/, '格式错误')
/** Accepts any text that ends with seven digits. */
export const landline = matches(/\d{7}$/, '格式错误')
export const postcode = matches(/^(0[1-7]|1[0-356]|2[0-7]|3[0-6]|4[0-7]|5[1-7]|6[1-7]|7[0-5]|8[013-6])\d{4}$/, '格式错误')
/** An amount above 0, without leading zeros. `decimals` is the greatest number of decimals. */
export const amount = (decimals: number) => {
  const tail = `\\.\\d{1,${decimals}}`
  return matches(new RegExp(`^([1-9]\\d*(${tail})?|0(?!\\.0+$)${tail})$`))
}
export const wholeNumber = matches(/^[1-9]\d*$/)
export const upTo99 = matches(/^[1-9]\d?$/)
export const twoToFiveChinese = matches(/^[\u4e00-\u9fa5]{2,5}$/)
export const length = (from: number, to: number) => (text: string) => text.length >= from && text.length <= to
/** A text of at most `most` characters, without a line break. */
export const oneLine = (most: number) => (text: string) => text.length <= most && !text.includes('\n')
export const userName = matches(/^\w{3,12}$/)
export const password = matches(/^[A-Za-z0-9!@#$%^&*?]{6,16}$/)
export const chinese = matches(/^\p{Unified_Ideograph}+$/u)
