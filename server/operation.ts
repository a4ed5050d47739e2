import type { Account } from './accounts.ts'
import type { World } from './world.ts'

/** The arguments that the app sent, checked against the operation's `args`. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- records of the app, as they come
export type Args = any

export interface Caller {
  world: World
  /** The account that is logged in. It can be missing if the operation needs no login. */
  user: Account
  /** The address at which the caller reached this server. */
  origin: string
}

export interface ServerOperation {
  /** The form field that holds all arguments as JSON text. With "fields", each argument has a form field of its own. */
  send: 'cmdParams' | 'param' | 'paramJson' | 'nameInfo' | 'fields'
  /** The form field contains plain text instead of JSON. */
  text?: true
  /** Chinese characters must arrive as "\u" escapes. */
  unicode?: boolean
  /** The operation is refused without the cookie of a valid login. */
  login?: boolean
  /** The names of all arguments. A name that ends with "?" is optional. Without this list, the names aren't checked. */
  args?: string[]
  run: (args: Args, caller: Caller) => unknown
}

/** The result of an operation that refuses a call. `envelope` holds the reply's fields that differ from the usual ones. */
export class Refusal {
  readonly envelope: Record<string, unknown>
  constructor(envelope: Record<string, unknown>) {
    this.envelope = envelope
  }
}
export const refuse = (errMsg: string, more: Record<string, unknown> = {}) => new Refusal({ code: '1', status: 'false', errMsg, ...more })

/** Replies for names, identity confirmation and signing. */
export const accepted = (Data: unknown = '', Message = '') => ({ Status: '01', Message, Data })
export const declined = (Message: string, Data: unknown = '') => ({ Status: '02', Message, Data })
/** Replies for applications. */
export const success = (more: Record<string, unknown> = {}) => ({ status: 'success', result: '', message: '', map: {}, ...more })
export const failure = (msg: string, code = '1') => ({ status: 'fail', result: '', message: msg, map: {}, error: { code, msg } })

/** Lists are sent in one of these two forms. */
export const arrayList = <T>(list: T[]) => ({ javaClass: 'ArrayList', list })
export const recordSet = (rows: object[]) => ({ recordSet: rows.map((data) => ({ data })) })

/** The app sends maps and lists as records with a class name. This function turns them into plain JSON. */
export function plain(value: Args): Args {
  if (typeof value !== 'object' || value === null) return value
  if (value.javaClass === 'HashMap') return Object.fromEntries(Object.entries(value.map).map(([name, entry]) => [name, plain(entry)]))
  if (value.javaClass === 'ArrayList') return value.list.map(plain)
  return value
}

/** Returns a text that names the missing or unknown fields of a record. A name that ends with "?" is optional. */
export function misfit(names: string[], record: Args): string | undefined {
  const known = names.map((name) => name.replace('?', ''))
  const missing = names.filter((name) => !name.endsWith('?') && record?.[name] === undefined)
  const unknown = Object.keys(record ?? {}).filter((name) => !known.includes(name))
  if (missing.length) return `missing ${missing.join(', ')}`
  if (unknown.length) return `unknown ${unknown.join(', ')}`
}

/** Returns the arguments, or a text that says what is wrong with them. */
export function readArgs(code: string, operation: ServerOperation, form: URLSearchParams): Args | string {
  const fields = Object.fromEntries([...form].filter(([name]) => name !== 'serviceCode'))
  let args: Args = fields
  if (operation.send !== 'fields') {
    const text = fields[operation.send]
    const others = Object.keys(fields).filter((name) => name !== operation.send)
    if (text === undefined || others.length) return `${code}: arguments belong into ${operation.send} alone`
    if (operation.text) return text
    if (operation.unicode && /[\u4e00-\u9fa5\ufe30-\uffa0]/.test(text)) return `${code}: ${operation.send} is not escaped`
    try {
      args = JSON.parse(text)
    } catch {
      args = text
    }
  }
  if (!operation.args) return args
  const wrong = misfit(operation.args, args)
  return wrong ? `${code}: ${wrong}` : args
}
