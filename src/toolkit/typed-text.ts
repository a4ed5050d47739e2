import type { Kind } from './definition'
import { checkIdCardString, isRegisteredCode, mobile } from './rules'

/**
 * Cleans what people type and copy. A field uses `whileTyped` with each key and `whenLeft` when people leave it. A search uses
 * `trimTyped`.
 */

/** Radicals that are missing in `normalize`, or for which it gives an old character. Each stands before its character. */
const radicals = new Map(
  '⻓长⻔门⻰龙⻢马⻩黄⻝食⻅见⻆角⻉贝⻋车⻘青⻙韦⻚页⻛风⻜飞⻣骨⻤鬼⻥鱼⻦鸟⻧卤⻨麦⻪黾⻬齐⻮齿⻁虎⻄西⻑長⺐尢⺒巳⺓幺⺠民⼾户'
    .match(/../g)!
    .map(([radical, character]) => [radical, character]),
)

/**
 * Puts right what nobody sees in a copied text. Many PDF files give radicals in place of characters, for example "⼭" for "山". The
 * two look the same, but no search finds the name. Marks without a width are removed, except for the two that some scripts need.
 */
export const plainCharacters = (text: string) =>
  text
    .replace(/[\u2e80-\u2fd5\uf900-\ufaff]/g, (char) => radicals.get(char) ?? char.normalize('NFKC'))
    .replace(/[\u00ad\u200b\u200e\u200f\u202a-\u202e\u2060-\u2069\ufeff]/g, '')

/** Removes the blanks around a typed text. Also removes the full stop with which voice input ends every text. */
export const trimTyped = (text: string) =>
  plainCharacters(text)
    .trim()
    // The first group keeps this fast, even if a copied text contains thousands of blanks.
    .replace(/(^|[^\s。])[\s。]+$/, '$1')

/** Writes full-width letters, digits, signs and blanks as plain ones. Spreadsheets and chats often contain them. */
const halfWidth = (text: string) =>
  text.replace(/[\uff01-\uff5e]/g, (char) => String.fromCharCode(char.charCodeAt(0) - 0xfee0)).replaceAll('\u3000', ' ')

/**
 * A number in a typed or copied text without blanks. A label or the sign of the yuan may stand before it. There may be commas
 * before each three digits. The second group is the text behind the number.
 */
const numberInText = /^(?:\D*[:\t])?(?:人民币)?[¥￥]?(\d+(?:,\d{3})*(?:\.\d+)?)(.*)$/

const units = ['', '平方米', '平米', '㎡', 'm²', 'm2', '人', '个人', '名', '个', '位', '份', '本', '年', '%']
const unitsOfTenThousand = ['万', '万元', '万元整']

export const isNumber = (kind: Kind) => kind === 'digits' || kind === 'number' || kind === 'amount'
const mayHoldIdNumber = (kind: Kind) => kind === 'text' || kind === 'idcard'

/**
 * Removes from a typed or copied number what doesn't change it, for example blanks, commas and the unit. Any other text stays as it
 * is, for example "1.2亿", "5-10人" or "6个月", and the field's rule can refuse it.
 */
function plainNumber(text: string, kind: Kind) {
  const [, number, unit] = numberInText.exec(halfWidth(text).replace(/\p{Zs}/gu, '')) ?? []
  if (!number || ![...units, ...(kind === 'amount' ? unitsOfTenThousand : [])].includes(unit)) return text
  const plain = number.replaceAll(',', '')
  // A spreadsheet's "12.00" is the whole number 12.
  return kind === 'digits' ? plain.replace(/\.0+$/, '') : plain
}

/**
 * The code in a copied text message: six digits, perhaps with blanks between them. If there are several codes, the last one counts,
 * because people also paste the message behind an old code. Gives `undefined` if the message has no code.
 */
export function codeIn(message: string) {
  const text = halfWidth(message)
  const together = text.match(/\d+/g) ?? []
  const apart = (text.match(/\d[\d\s]*/g) ?? []).map((number) => number.replace(/\s/g, ''))
  return [...apart, ...together].findLast(({ length }) => length === 6)
}

/**
 * Cleans a field's text after each key. If `isComplete` is true, nothing is added to a number any more. Before that, a number stays
 * as typed, because "万" can become "万美元".
 */
export function whileTyped(text: string, kind: Kind, isComplete = false) {
  if (kind === 'code') return codeIn(text) ?? halfWidth(text).replace(/\D/g, '')
  if (isNumber(kind)) return isComplete ? plainNumber(trimTyped(text), kind) : text
  // The register writes a capital "X" at the end of an identity number.
  return mayHoldIdNumber(kind) && /^\d{17}x$/.test(text) ? text.toUpperCase() : text
}

/**
 * Writes a copied identity number or credit code as the register does: without blanks, hyphens and invisible marks, and in plain
 * capital letters. A credit code also loses its copied label. In a field for mobile numbers, leaves only the digits of a mobile
 * number, without the country code. Removes the blanks from a name of two characters, because spreadsheets pad such names. Any other
 * value stays as it is, because there these characters can be part of the value.
 */
function asInRegister(text: string, kind: Kind, mayHoldMobile: boolean) {
  const number = halfWidth(text)
    .replace(/[\s\p{Pd}\p{Cf}]/gu, '')
    .toUpperCase()
  const phone = number.replace(/\D/g, '').replace(/^(00)?86(?=1)/, '')
  if (mayHoldMobile && mobile(phone)) return phone
  if (!mayHoldIdNumber(kind)) return text
  const withoutLabel = number.replace(/^统一社会信用代码:?/, '')
  if (isRegisteredCode(withoutLabel)) return withoutLabel
  if (number.length === 18 && checkIdCardString(number)) return number
  return /^\p{Unified_Ideograph}\s+\p{Unified_Ideograph}$/u.test(text) ? text.replace(/\s+/, '') : text
}

/**
 * Cleans a field's text when people leave the field. From a value that they haven't changed, only the blanks around it are removed,
 * because the server would treat a name with such blanks as a different name.
 */
export function whenLeft(text: string, kind: Kind, { isChanged = true, mayHoldMobile = false } = {}) {
  if (kind === 'password') return text
  if (kind === 'lines') return (isChanged ? plainCharacters(text) : text).trim()
  const plain = isChanged ? whileTyped(trimTyped(text), kind, true) : text.trim()
  return asInRegister(plain, kind, mayHoldMobile)
}
