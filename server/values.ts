import { timeInChina } from '../src/data/china-time.ts'

/** Ids, times and other values, in the form that all records of the server use. */

/** The key of a record: 32 hexadecimal digits. */
export const newId = () => crypto.randomUUID().replaceAll('-', '')

/** A point in time as readable text. The default is now. */
export const clock = (time: string | number = Date.now()) => timeInChina(new Date(time))

/** Identity numbers can end with "X" or "x". Both mean the same number. */
export const sameNumber = (one: string, other: string) => one.toUpperCase() === other.toUpperCase()

/** The code of the enterprise type for individual businesses. */
export const individualBusiness = '9500'

/** Makes a text safe for use in HTML and SVG. */
export const escapeHtml = (text: string) => text.replace(/[&<>"]/g, (char) => `&#${char.charCodeAt(0)};`)

/** Makes the data URL of a JPEG picture. Pictures and other files are kept as data URLs. */
export const dataUrl = (base64: string) => `data:image/jpeg;base64,${base64}`
/** The content of a file, from its data URL or from its Base64 text alone. */
export const bytesOf = (file: string) => Buffer.from(file.replace(/^data:[^,]*,/, ''), 'base64')
/** The type and the content of a data URL. Any other text gives `undefined`. */
export function readDataUrl(url = '') {
  const type = /^data:([^;,]+);base64,/.exec(url)?.[1]
  return type ? { type, body: bytesOf(url) } : undefined
}
