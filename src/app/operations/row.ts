import { timetostring } from '@/app/text'

/** The record around an operation's reply. `result` is the reply itself, as text. */
export interface Envelope {
  code?: number | string
  result?: string
  errMsg?: string
  status?: string | boolean
}

/* eslint-disable-next-line @typescript-eslint/no-explicit-any -- the server's records, as they come */
export type Reply = any

/** For operations without arguments. */
export type None = Record<string, never>

// Each structured argument must name its Java class on the server.
export interface HashMap {
  javaClass: string
  map: object
}
export interface ArrayList {
  javaClass: string
  list: object[]
}
export interface SentRecord {
  javaClass: string
  state: string | number
  data: object
}

/** How one operation of the server is called, and how its reply is read. */
export interface Operation<Value = Reply, Args extends object = object> {
  /** Only tells TypeScript the type of the arguments. No row sets a value. */
  args?: Args
  /** The form field that holds all arguments as one text. With "fields", each argument is a form field of its own. */
  send: 'cmdParams' | 'param' | 'paramJson' | 'nameInfo' | 'fields'
  /** Writes the arguments into that form field. The default is JSON text. */
  writeArgs?: (value: unknown) => string
  /** Sends the login cookie, and needs a login. */
  login?: boolean
  /** Parses the reply's `result`. The default is to parse it as JSON. */
  parse?: (result: string) => Reply
  /** Tests whether the call succeeded. By default, the `code` must be 0. */
  done?: (reply: Reply, envelope: Envelope) => boolean
  value?: (reply: Reply, envelope: Envelope) => Value
  /** Finds the words of a refusal. The default is `errMsg`. */
  why?: (reply: Reply, envelope: Envelope) => string | undefined
  /** Gives the server's words if the reply means that the login has expired. */
  lapse?: (reply: Reply) => string | undefined
}

/** Gives a row the types of the operation's value and arguments. Without `Args`, the operation has no arguments. */
export const value = <Value, Args extends object = None>(row: Operation<Value, Args>): Operation<Value, Args> => row

// Success tests
export const code0 = (_: Reply, { code }: Envelope) => String(code) === '0'
/** For operations on applications. */
export const workflow = (reply: Reply, envelope: Envelope) => code0(reply, envelope) && reply?.status === 'success'
/** For names, identity confirmation and signing. */
export const checked = (reply: Reply, envelope: Envelope) => code0(reply, envelope) && reply?.Status === '01'
/** For operations that report success in the envelope's `status`. */
export const statusTrue = (_: Reply, { status }: Envelope) => String(status) === 'true'

// The words of a refusal
export const message = (reply: Reply, { errMsg }: Envelope) =>
  reply?.Message?.resultMsg ?? (typeof reply?.Message === 'string' ? reply.Message : undefined) ?? errMsg
/** Tests for a fault in the server's own code. A "BusinessException" comes with a reason for people, so it doesn't count. */
const isServerFault = (code: string) => code.endsWith('Exception') && !code.endsWith('BusinessException')
/** After a fault in its own code, the server sends words such as "java.lang.NullPointerException". People don't read them. */
export const workflowMessage = (reply: Reply, { errMsg }: Envelope) =>
  isServerFault(String(reply?.error?.code)) ? undefined : reply?.error?.msg || reply?.message || errMsg

// Servers write the same values in different ways. These functions turn them into texts, lists and days for the rest of the app.

/** A value of `null` counts as missing. In a list, `filter` closes the gap that the missing value leaves. */
const present = (entry: unknown) => (Array.isArray(entry) ? entry.filter(() => true) : (entry ?? undefined))
export const withoutNull = (text: string): Reply => JSON.parse(text, (_, entry) => present(entry))

/** Tests for a time in milliseconds. The field's name must be like "SUBMIT_TIME" or "realDate". */
const isMoment = (name: string, entry: unknown): entry is number =>
  typeof entry === 'number' && /(time|date|^regdateto)$/i.test(name) && /^\d{11,13}$/.test(String(entry))
const asText = (entry: unknown) => (typeof entry === 'number' ? String(entry) : entry)

/** Turns a time in milliseconds into a text that people can read. */
export const moment = (entry: unknown) => (typeof entry === 'number' ? timetostring(entry) : entry)

/** Parses the server's JSON. Numbers and times in milliseconds become texts, because the app compares and shows only texts. */
export const read = (text: string): Reply =>
  JSON.parse(text, (name, entry) => (isMoment(name, entry) ? moment(entry) : present(asText(entry))))

/** Parses a record that is later sent back to the server as a whole, so `null` and times in milliseconds stay unchanged. */
export const readWhole = (text: string): Reply => JSON.parse(text, (name, entry) => (isMoment(name, entry) ? entry : asText(entry)))

/** If a list is empty, the server can leave it out. Then this gives an empty list. */
export const listOrEmpty = <Row = Reply>(list: unknown): Row[] => (Array.isArray(list) ? list : [])
/** Tests for a list. A missing or empty value counts as an empty list. */
export const isListed = (list: unknown) => Array.isArray(list) || (list ?? '') === ''

/** The value of a workflow operation: a record, or its JSON text. */
export const result = (reply: Reply): Reply => {
  const value = reply?.result
  return typeof value === 'string' && /^\s*[[{]/.test(value) ? read(value) : value
}

/** Some servers answer an upload only with the id of the stored file. This counts as a success. */
export const uploaded = (text: string): Reply => (/^[a-z-]*\d[a-z\d-]*$/i.test(text) ? { status: 'success' } : read(text))

/** For operations that report everything in the envelope. Their `result` can be any text, so it isn't parsed. */
export const ignored = () => ''

/** A dictionary comes as JSON text inside JSON text. An empty level can come as `null`. */
export const twice = (text: string) => read(read(text) ?? 'null')
/** Reference lists of the name service: each item holds its row in `data`. */
export const reference = (text: string) => (read(read(text).map.data).recordSet as { data: Reply }[]).map((item) => item.data)
export const rows = (reply: Reply) => reply.rows as Record<string, string>[]
