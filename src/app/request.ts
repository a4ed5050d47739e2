import { pause, say, toast } from '@/platform/ask'
import { http, LoginLapsed, NoReply, Refused, type Request } from '@/platform/http'
import { top } from '@/platform/pages'
import { openLogin } from './login'
import { operations, type ArgsOf, type BareCode, type Exactly, type OperationCode, type ValueOf } from './operations'
import { read, withoutNull, type Envelope, type Operation, type Reply } from './operations/row'
import { loginPath } from './page-table'
import { lapseSession, login } from './session'
import { baseServiceConfig, baseServiceUrl } from './settings'

/** The mobile server answers with its login page when it no longer knows the login. */
const loginPage = 'psout/jsp/vordex/psout/network/login'

/**
 * Tests whether a login page in the reply means that the login has expired. Other servers also send such a page if an address is
 * protected or unknown. So without a `session`, only the mobile server's page counts.
 */
const knowsLogin = ({ session, url }: Request) => Boolean(session) || url.startsWith(baseServiceUrl.mobile())

let announcing = false

/** Tells the person that the login has expired, and opens the login page. If several calls fail together, this happens once. */
async function announceLapse(notice: () => Promise<unknown>) {
  lapseSession()
  if (announcing || top()?.path === loginPath) return
  announcing = true
  try {
    await notice()
    if (top()?.path !== loginPath) await openLogin()
  } finally {
    announcing = false
  }
}

async function toastLapse(text: string) {
  toast(text)
  await pause(1000)
}

const session = () => login.value?.sessionId

/**
 * Ends the login `expired` after the server has refused it. The person is told, unless `quiet` is set. If people have logged out or
 * in again since the request, nothing happens, because the answer is only about their earlier login.
 */
function endLogin(expired: string | undefined, quiet: boolean, notice: () => Promise<unknown>) {
  if (expired !== session()) return
  if (quiet) lapseSession()
  else void announceLapse(notice)
}

/** Ends the caller's work because the login has expired. */
export function throwLapsed(text = '请登录', quiet = false, expired = session()): never {
  endLogin(expired, quiet, () => toastLapse(text))
  throw new LoginLapsed(text)
}

/** Sends a request to any of the servers, and reads the JSON record or list in the reply. */
export async function myRequest(request: Request, quiet = false): Promise<Reply> {
  const began = session()
  const text = await http(request)
  if (text.includes(loginPage) && knowsLogin(request)) {
    const error = new LoginLapsed()
    endLogin(began, quiet, () => say(error.message))
    throw error
  }
  try {
    const body = withoutNull(text)
    return typeof body === 'object' ? body : ''
  } catch {
    throw new NoReply()
  }
}

export type Answer<Value> =
  | { done: true; value: Value }
  /** The server refused. `words` is the server's reason, or empty if the server gave none. */
  | { done: false; words: string; code: string; envelope: Envelope }

/** For callers that can't go on without the value. If the server refuses, its words are thrown as an error. */
export async function valueOrThrow<Value>(answer: Promise<Answer<Value>>, otherwise = '加载失败，请稍后重试'): Promise<Value> {
  const got = await answer
  if (!got.done) throw new Refused(got.words || otherwise)
  return got.value
}

export interface CallOptions {
  /** If the login has expired, the person reads this text instead of "请登录". */
  lapse?: string
  /**
   * For a page that also works without a login. If the login has expired, an error is thrown, but the person isn't told and no
   * login page opens.
   */
  quiet?: true
}

const underWay = new Map<string, Promise<Answer<unknown>>>()
const onlyReads = /\.(get|query)[A-Z]/

/**
 * Calls one operation of the mobile server. If the server refuses, the refusal is returned. If the login has expired, or the
 * reply is missing or can't be parsed, an error is thrown. If the same call is already running and only reads, its answer is
 * shared.
 */
export function call<Code extends OperationCode, Given extends ArgsOf<Code>>(
  code: Code,
  args: Exactly<ArgsOf<Code>, Given>,
  options?: CallOptions,
): Promise<Answer<ValueOf<Code>>>
export function call<Code extends BareCode>(code: Code): Promise<Answer<ValueOf<Code>>>
export function call(code: OperationCode, args: object = {}, options: CallOptions = {}): Promise<Answer<unknown>> {
  // Only calls that read get a key. The key of an upload would be one more copy of the whole file, and small phones would crash.
  const key = onlyReads.test(code) ? JSON.stringify([code, args, options, login.value?.sessionId]) : ''
  const shared = underWay.get(key)
  if (shared) return shared
  const answer = send(code, operations[code] as Operation, args, options)
  if (baseServiceConfig.standIn) void logCall(code, args, answer)
  if (key) {
    underWay.set(key, answer)
    const end = () => underWay.delete(key)
    answer.then(end, end)
  }
  return answer
}

/**
 * Leaves out passwords and codes, because they must not appear in a console. Long texts such as pictures are left out too,
 * because they would fill the console.
 */
const withoutSecrets = (value: unknown) =>
  JSON.parse(
    JSON.stringify(value ?? null, (name, entry) =>
      /pass|pwd|validateCode|sessionId/i.test(name) || (typeof entry === 'string' && entry.length > 2000) ? '…' : entry,
    ),
  )

/** With the stand-in server, every call is printed in the browser's console. */
async function logCall(code: string, args: object, answer: Promise<Answer<unknown>>) {
  const [end] = await Promise.allSettled([answer])
  console.debug(
    code,
    withoutSecrets(args),
    end.status === 'rejected' ? String(end.reason) : withoutSecrets(end.value.done ? end.value.value : end.value.words),
  )
}

async function send(code: string, row: Operation, args: object, options: CallOptions): Promise<Answer<unknown>> {
  const began = session()
  if (row.login && !began) throwLapsed(options.lapse, options.quiet)
  const write = row.writeArgs ?? JSON.stringify
  const fields = row.send === 'fields' ? (args as Record<string, string>) : { [row.send]: write(args) }
  const request = { url: baseServiceUrl.dispatcher(), form: { serviceCode: code, ...fields }, session: row.login ? began : undefined }
  const envelope: Envelope = await myRequest(request, options.quiet)
  const text = envelope.result ?? ''
  if (text.includes('<script')) throwLapsed(options.lapse, options.quiet, began)
  let reply: Reply
  try {
    reply = text && (row.parse ?? read)(text)
  } catch {
    // A refusal can come with any text. But a success reply that can't be parsed counts as a missing reply.
    if (String(envelope.code) === '0') throw new NoReply('服务器返回的数据无法读取，请稍后重试')
  }
  const words = row.lapse?.(reply)
  if (words !== undefined) throwLapsed(words || options.lapse, options.quiet, began)
  if ((row.done ?? (() => String(envelope.code) === '0'))(reply, envelope)) {
    return { done: true, value: row.value?.(reply, envelope) }
  }
  return {
    done: false,
    words: row.why ? (row.why(reply, envelope) ?? '') : (envelope.errMsg ?? ''),
    code: String(envelope.code),
    envelope,
  }
}
