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

/** The arguments of an operation that takes none. */
export type None = Record<string, never>

// Structured arguments carry the name of the server's class.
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
  /** Only names the type of the arguments. */
  args?: Args
  /** One field with JSON text, or the arguments as plain form fields. */
  send: 'cmdParams' | 'param' | 'paramJson' | 'nameInfo' | 'fields'
  /** Writes the arguments into that field. Without it: JSON text. */
  writeArgs?: (value: unknown) => string
  /** Sends the login cookie, and needs a login. */
  login?: boolean
  /** Parses the reply's `result`. Without it: JSON text. */
  parse?: (result: string) => Reply
  /** Tests whether the call succeeded. Without it: `code` 0. */
  done?: (reply: Reply, envelope: Envelope) => boolean
  value?: (reply: Reply, envelope: Envelope) => Value
  /** Finds the words of a refusal. Without it: `errMsg`. */
  why?: (reply: Reply, envelope: Envelope) => string | undefined
  /** Gives the server's words if the reply means that the login has lapsed. */
  lapse?: (reply: Reply) => string | undefined
}

/** Names the types of an operation's value and arguments. The row stays plain data. Without `Args`, there are no arguments. */
export const value = <Value, Args extends object = None>(row: Operation<Value, Args>): Operation<Value, Args> => row

// Success tests
export const code0 = (_: Reply, { code }: Envelope) => String(code) === '0'
/** `WorkflowResult`: applications. */
export const workflow = (reply: Reply, envelope: Envelope) => code0(reply, envelope) && reply?.status === 'success'
/** `CheckResult`: names, identity confirmation, signing. */
export const checked = (reply: Reply, envelope: Envelope) => code0(reply, envelope) && reply?.Status === '01'
/** The envelope itself says "true". */
export const statusTrue = (_: Reply, { status }: Envelope) => String(status) === 'true'

// The words of a refusal
export const message = (reply: Reply, { errMsg }: Envelope) =>
  reply?.Message?.resultMsg ?? (typeof reply?.Message === 'string' ? reply.Message : undefined) ?? errMsg
export const workflowMessage = (reply: Reply, { errMsg }: Envelope) => reply?.error?.msg || reply?.message || errMsg

// Servers write their replies in different forms. The rest of the app doesn't see these, only texts, lists and days.

/** A value of `null` counts as missing. */
const present = (entry: unknown) => (Array.isArray(entry) ? entry.filter(() => true) : (entry ?? undefined))
export const withoutNull = (text: string): Reply => JSON.parse(text, (_, entry) => present(entry))

/** Tells a time in milliseconds from other numbers by its name, such as "SUBMIT_TIME" or "realDate". */
const isMoment = (name: string, entry: unknown): entry is number =>
  typeof entry === 'number' && /(time|date|^regdateto)$/i.test(name) && /^\d{11,13}$/.test(String(entry))
const asText = (entry: unknown) => (typeof entry === 'number' ? String(entry) : entry)

/** A time as people read it. */
export const moment = (entry: unknown) => (typeof entry === 'number' ? timetostring(entry) : entry)

/** Parses the server's JSON. Numbers and times in milliseconds become texts, because the app compares and shows only texts. */
export const read = (text: string): Reply =>
  JSON.parse(text, (name, entry) => (isMoment(name, entry) ? moment(entry) : present(asText(entry))))

/** Parses a record that goes back to the server as a whole. So `null` and times in milliseconds stay as they came. */
export const readWhole = (text: string): Reply => JSON.parse(text, (name, entry) => (isMoment(name, entry) ? entry : asText(entry)))

/** The server may leave out an empty list. */
export const listOrEmpty = <Row = Reply>(list: unknown): Row[] => (Array.isArray(list) ? list : [])
/** True for a list, and for a missing or empty value in place of an empty list. */
export const isListed = (list: unknown) => Array.isArray(list) || (list ?? '') === ''

/** The value of a workflow operation: a record, or its JSON text. */
export const result = (reply: Reply): Reply => {
  const value = reply?.result
  return typeof value === 'string' && /^\s*[[{]/.test(value) ? read(value) : value
}

/** Some servers answer an upload with the id of the stored file alone. */
export const uploaded = (text: string): Reply => (/^[a-z-]*\d[a-z\d-]*$/i.test(text) ? { status: 'success' } : read(text))

/** If the envelope says everything, the result may be any text. */
export const ignored = () => ''

/** Dictionaries: JSON text of JSON text. An empty level may come as `null`. */
export const twice = (text: string) => read(read(text) ?? 'null')
/** Reference lists of the name service: each item holds its row in `data`. */
export const reference = (text: string) => (read(read(text).map.data).recordSet as { data: Reply }[]).map((item) => item.data)
export const rows = (reply: Reply) => reply.rows as Record<string, string>[]
