import { timeInChina } from '@/data/china-time'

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

/**
 * Writes a date in a pattern of the letters Y, m, d, H, M and S. A repeated letter adds zeros: March is "03" for "mm". A moment is
 * written as people in China read it.
 */
export function timetostring(date?: Date | string | number | '', pattern = 'YYYY-mm-dd HH:MM:SS') {
  const day = readDate(date === undefined || date === '' ? new Date() : date)
  const parts = {
    Y: day.getUTCFullYear(),
    m: day.getUTCMonth() + 1,
    d: day.getUTCDate(),
    H: day.getUTCHours(),
    M: day.getUTCMinutes(),
    S: day.getUTCSeconds(),
  }
  const usedTokens = new Set<string>()
  return pattern.replace(/Y+|m+|d+|H+|M+|S+/g, (run) => {
    const token = run[0] as keyof typeof parts
    if (usedTokens.has(token)) return run
    usedTokens.add(token)
    return String(parts[token]).padStart(run.length, '0')
  })
}

/** Eight digits are a day, such as "20260105". With a minus before them, they are milliseconds. */
const milliseconds = /^(-\d{8,}|\d{9,})$/

/** The moment in a server's date. It is `undefined` for a text without a time zone, because such a text is the same everywhere. */
function momentOf(date: Date | string | number) {
  if (typeof date !== 'string') return new Date(date)
  if (milliseconds.test(date)) return new Date(Number(date))
  if (/T.*(Z|[+-]\d\d:?\d\d)$/.test(date)) return new Date(date.replace(/(\d\d)(\d\d)$/, '$1:$2'))
}

/**
 * Some phones can't parse the server's dates, because these have a space and tenths of a second. Therefore the numbers in such a
 * date are read here. They are the UTC fields of the result, because some hours and days are missing in the phone's time zone.
 */
function readDate(date: Date | string | number) {
  const moment = momentOf(date)
  const text = moment ? timeInChina(moment) : String(date)
  const [year, month = 1, day = 1, hour = 0, minute = 0, second = 0] = (text.match(/\d+/g) ?? []).map(Number)
  return new Date(Date.UTC(year, month - 1, day, hour, minute, second))
}

/**
 * The day of a server's date, such as "1990-03-07 00:00:00.0", "1990-03-07T00:00:00" or milliseconds. Other texts stay as they
 * are.
 */
export const dayOf = (text = '') =>
  milliseconds.test(text) || /^\d{4}-\d\d?-\d\d?[ T]/.test(text) ? timetostring(text, 'YYYY-mm-dd') : text

/** Today in China, as a date of the phone's calendar. Ages, cards, permissions and calendars use it. */
export function todayInChina() {
  const [year, month, day] = timetostring('', 'Y-m-d').split('-').map(Number)
  return new Date(year, month - 1, day)
}

/** A day of the phone's calendar, for example one that people have chosen. It is written as "2026-01-05". */
export const dayText = (day: Date) =>
  [day.getFullYear(), day.getMonth() + 1, day.getDate()].map((part) => String(part).padStart(2, '0')).join('-')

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
