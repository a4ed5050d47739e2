/** Texts as the server and the forms write them. */

const wideCharacters = /[\u4e00-\u9fa5\ufe30-\uffa0]/g

/** Writes Chinese and full-width characters as "\u" escapes. A value that isn't a text is first turned into JSON text. */
export const paramToUnicode = (value: unknown) =>
  (typeof value === 'string' ? value : JSON.stringify(value)).replace(wideCharacters, (char) => `\\u${char.charCodeAt(0).toString(16)}`)

/** Percent-encoding in which only letters, digits, "-", "_", "." and "~" stay, and a space becomes "+". */
export const urlsencode = (value: unknown) =>
  encodeURIComponent(String(value))
    .replace(/[!'()*]/g, (char) => `%${char.charCodeAt(0).toString(16).toUpperCase()}`)
    .replace(/%20/g, '+')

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
    .replace(/[\s。]+$/, '')

/** Writes full-width letters, digits, signs and blanks as plain ones. Spreadsheets and chats often contain them. */
export const halfWidth = (text: string) =>
  text.replace(/[\uff01-\uff5e]/g, (char) => String.fromCharCode(char.charCodeAt(0) - 0xfee0)).replaceAll('\u3000', ' ')

/**
 * A number in a typed or copied text. Words may stand before it, and a unit behind it. Between its digits, there may be blanks,
 * commas, brackets and hyphens. A text without a number matches too, but its group is empty.
 */
const number = /^[^\d.-]*(?:$|([\d.-](?:[\s,()]*[\d.\p{Pd}])*)[^\d.\p{Pd}E十百千亿。·、/]*$)/iu

/**
 * Removes everything from a typed or copied number that is not part of it, for example commas, blanks and units. If this would leave
 * a different number, as with "1.2亿", "1/2" or "120m2", the text stays as it is, and the field's rule can refuse it.
 */
export function plainNumber(text: string, isAmount: boolean) {
  const found = number.exec(halfWidth(text))
  if (!found) return text
  return (found[1] ?? '').replace(isAmount ? /[\s,()]/g : /[^\d.]/g, '')
}

/** Like `plainNumber`, for a number to which nothing is added any more. A spreadsheet's "12.00" is the whole number 12. */
export function finishedNumber(text: string, isAmount: boolean) {
  const plain = plainNumber(trimTyped(text), isAmount)
  return isAmount ? plain : plain.replace(/^(\d+)\.0+$/, '$1')
}

/** Writes a date in a pattern of the letters Y, m, d, H, M and S. A repeated letter adds zeros: March is "03" for "mm". */
export function timetostring(date?: Date | string | number | '', pattern = 'YYYY-mm-dd HH:MM:SS') {
  const day = date === undefined || date === '' ? new Date() : readDate(date)
  const parts = {
    Y: day.getFullYear(),
    m: day.getMonth() + 1,
    d: day.getDate(),
    H: day.getHours(),
    M: day.getMinutes(),
    S: day.getSeconds(),
  }
  const usedTokens = new Set<string>()
  return pattern.replace(/Y+|m+|d+|H+|M+|S+/g, (run) => {
    const token = run[0] as keyof typeof parts
    if (usedTokens.has(token)) return run
    usedTokens.add(token)
    return String(parts[token]).padStart(run.length, '0')
  })
}

/**
 * Some phones can't parse the server's dates, because these have a space and tenths of a second. Therefore the numbers in such a
 * date are read here. Only a date with a time zone goes to the phone's own parser.
 */
function readDate(date: Date | string | number) {
  if (typeof date !== 'string') return new Date(date)
  if (/^-?\d{9,}$/.test(date)) return new Date(Number(date))
  if (/T.*(Z|[+-]\d\d:?\d\d)$/.test(date)) return new Date(date.replace(/(\d\d)(\d\d)$/, '$1:$2'))
  const [year, month = 1, day = 1, hour = 0, minute = 0, second = 0] = (date.match(/\d+/g) ?? []).map(Number)
  return new Date(year, month - 1, day, hour, minute, second)
}

/**
 * The day of a server's date, such as "1990-03-07 00:00:00.0", "1990-03-07T00:00:00" or milliseconds. Other texts stay as they
 * are.
 */
export const dayOf = (text = '') => (/^(-?\d{9,}|\d{4}-\d\d?-\d\d?[ T].*)$/.test(text) ? timetostring(text, 'YYYY-mm-dd') : text)

export const today = () => timetostring('', 'YYYYmmdd')

type Row = Record<string, unknown>

/** The text of the first item whose key is identical to the value; empty text when there is none. */
export const getListText = (list: readonly object[] | undefined, key: string, text: string, value: unknown) =>
  String((list?.find((item) => (item as Row)[key] === value) as Row | undefined)?.[text] ?? '')

/** Like `getListText`, but the number 1 also matches the text "1". The result also has the item's position. */
export function getCityListText(list: readonly object[] | undefined, key: string, text: string, value: unknown) {
  const index = list?.findIndex((item) => String((item as Row)[key]) === String(value)) ?? -1
  return { resultData: index < 0 ? '' : String((list![index] as Row)[text] ?? ''), index: Math.max(index, 0) }
}

/** Decodes Base64 of UTF-8 text. Any other text stays as it is. */
export function fromBase64(text: string) {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(Uint8Array.from(atob(text), (char) => char.charCodeAt(0)))
  } catch {
    return text
  }
}

/** 32 lower-case hexadecimal digits: a new application's serial number, or the key of a row. */
export function generateUUID() {
  // Browsers have no `crypto.randomUUID` if the page was loaded over plain http.
  const bytes = crypto.getRandomValues(new Uint8Array(16))
  // These bits mark the version and the variant of a random UUID.
  bytes[6] = (bytes[6] & 0x0f) | 0x40
  bytes[8] = (bytes[8] & 0x3f) | 0x80
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')
}
