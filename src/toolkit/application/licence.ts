import { call, valueOrThrow } from '@/app/request'
import { documentAt, onMainServer } from '@/app/settings'
import { ask, say } from '@/platform/ask'
import { openFile, openOutside } from '@/platform/files'

const word = '[a-z0-9\\u00a1-\\uffff]+'
const label = `${word}(?:-${word})*`
const byte = '(?:25[0-5]|2[0-4]\\d|1?\\d?\\d)'
const numbers = `(?:22[0-3]|2[01]\\d|1\\d\\d|[1-9]\\d?)(?:\\.${byte}){2}\\.(?:25[0-4]|2[0-4]\\d|1?\\d?\\d)`
const host = `(?:${numbers}|(?:${label}\\.)+[a-z\\u00a1-\\uffff]{2,}|localhost)`
const address = new RegExp(`^(?:(?:https?|ftp):)?//(?:\\S+@)?${host}(?::\\d{2,5})?(?:[/?#]\\S*)?$`, 'i')

/**
 * Whether a text is a web address. As long as there is no licence, the server can send some other text instead of the licence's
 * address.
 */
export const isUrl = (text: unknown) => address.test(String(text ?? ''))

/** Opens the electronic licence of an application. A file opens in the phone's own viewer, a web page opens in the browser. */
export async function getlicence(serialNo: string) {
  const licence = await valueOrThrow(call('olmu.out.getElectronicLicense', { serialNo }), '电子证照获取失败，请稍后重试')
  const file = licence && documentAt(licence)
  if (!licence || !(file || isUrl(licence))) return say('电子证照尚未生成，请稍后再试！')
  const end = file ? await openFile(file, '营业执照.pdf') : 'page'
  if (end === 'failed') return say('电子证照下载失败，请稍后重试')
  if (end === 'page' && (await ask('电子证照需在浏览器中查看', { ok: '打开' }))) openOutside(onMainServer(licence) ?? licence)
}
