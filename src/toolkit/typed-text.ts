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
 * A number in a typed or copied text. Words may stand before it, and a unit behind it, but not one that changes it, such as 亿.
 * Between its digits, there may be blanks, commas, brackets and hyphens. A tab isn't a blank here, because it separates the cells of
 * a spreadsheet. A text without a number matches too, but its group is empty.
 */
const numberInText = /^[^\d.-]*(?:$|([\d.-](?:[\p{Zs},()]*[\d.\p{Pd}])*)[^\d.\p{Pd}E十百千亿。·、/]*$)/iu

const mayHoldIdNumber = (kind: Kind) => kind === 'text' || kind === 'idcard'

/**
 * Removes everything from a typed or copied number that is not part of it, for example commas, blanks and units. If this would leave
 * a different number, as with "1.2亿", "1/2" or "120m2", the text stays as it is, and the field's rule can refuse it.
 */
function plainNumber(text: string, kind: 'digits' | 'number', isComplete: boolean) {
  const typed = isComplete ? trimTyped(text) : text
  const found = numberInText.exec(halfWidth(typed))
  if (!found) return typed
  const plain = (found[1] ?? '').replace(kind === 'number' ? /[\s,()]/g : /[^\d.]/g, '')
  // A spreadsheet's "12.00" is the whole number 12.
  return isComplete && kind === 'digits' ? plain.replace(/^(\d+)\.0+$/, '$1') : plain
}

/** Cleans a field's text after each key. If `isComplete` is true, nothing is added to a number any more. */
export function whileTyped(text: string, kind: Kind, isComplete = false) {
  // People copy a code together with its text message, so only the digits of a code count.
  if (kind === 'code') return halfWidth(text).replace(/\D/g, '')
  if (kind === 'digits' || kind === 'number') return plainNumber(text, kind, isComplete)
  // The register writes a capital "X" at the end of an identity number.
  return mayHoldIdNumber(kind) && /^\d{17}x$/.test(text) ? text.toUpperCase() : text
}

/**
 * Writes a copied identity number or credit code as the register does: without blanks, hyphens and invisible marks, and in plain
 * capital letters. In a field for digits or mobile numbers, leaves only the digits of a mobile number, without the country code.
 * Removes the blanks from a name of two characters, because spreadsheets pad such names. Any other value stays as it is, because
 * there these characters can be part of the value.
 */
function asInRegister(text: string, kind: Kind, mayHoldMobile: boolean) {
  const number = halfWidth(text)
    .replace(/[\s\p{Pd}\p{Cf}]/gu, '')
    .toUpperCase()
  const phone = number.replace(/\D/g, '').replace(/^(00)?86(?=1)/, '')
  if ((kind === 'digits' || mayHoldMobile) && mobile(phone)) return phone
  if (!mayHoldIdNumber(kind)) return text
  if ((number.length === 18 && checkIdCardString(number)) || isRegisteredCode(number)) return number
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
