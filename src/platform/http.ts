/** Ends work that can't go on now, for example because people have left its page. The person isn't told. */
export class Interrupted extends Error {
  constructor(message = '') {
    super(message)
    this.name = 'Interrupted'
  }
}

/** Thrown if the server no longer accepts the login. Other code tells the person, so callers only need to keep what was typed. */
export class LoginLapsed extends Interrupted {
  constructor(message = '登录账户已过期，请重新登录') {
    super(message)
    this.name = 'LoginLapsed'
  }
}

/** Thrown if the reply is missing or can't be parsed. So it is unknown whether the server has carried out the request. */
export class NoReply extends Error {
  constructor(message = '网络异常，请稍后重试') {
    super(message)
    this.name = 'NoReply'
  }
}

/** Throws a `NoReply` if nothing has come after 60 seconds. */
export const inTime = <T>(answer: Promise<T>) =>
  new Promise<T>((resolve, reject) => {
    const timer = setTimeout(() => reject(new NoReply()), 60_000)
    void answer.then(resolve, reject).finally(() => clearTimeout(timer))
  })

/** Thrown if the server or the app can't do what the person asked for. The message tells the person why. */
export class Refused extends Error {
  constructor(message: string) {
    super(message)
    this.name = 'Refused'
  }
}

/** The message that tells the person about a failure. It is empty for an expired login and for unexpected errors. */
export const wordsOf = (error: unknown) => (error instanceof NoReply || error instanceof Refused ? error.message : '')

export interface Request {
  url: string
  method?: 'POST' | 'GET'
  /** Sent form-encoded, or as the query of a GET. */
  form?: Record<string, string>
  /** Sent as JSON text. */
  json?: unknown
  /** Sent as a multipart form, which can hold files. */
  parts?: FormData
  headers?: Record<string, string>
  /** The login's session, which is sent as the cookie `psout_sso_token`. */
  session?: string
}

const cookieName = 'psout_sso_token'
const inBrowser = typeof window !== 'undefined'

/** Browsers drop a `Cookie` header that a script sets, so the cookie is set in `document.cookie`. */
export function setSession(session: string) {
  if (!inBrowser) return
  const wanted = `${cookieName}=${session}`
  if (document.cookie.split('; ').includes(wanted)) return
  const secure = location.protocol === 'https:' ? '; Secure' : ''
  document.cookie = `${wanted}; path=/; SameSite=Lax${secure}${session ? '' : '; max-age=0'}`
}

/** The size of what a request sends. */
function sizeOf(body?: string | FormData) {
  if (typeof body === 'string') return body.length
  let size = 0
  body?.forEach((part) => (size += typeof part === 'string' ? part.length : part.size))
  return size
}

/** Gateways answer with these statuses in the server's place, often with JSON of their own. */
const gatewayStatuses = [429, 502, 503, 504]
/** Some gateways use the server's names too, but then both values are `null`. */
const isFromServer = (text: string) => /"(errMsg|result)"\s*:(?!\s*null)/.test(text)

let isClosed = false
const never = new Promise<never>(() => {})

/** From now on, this window sends no requests, and the code that waits for a reply doesn't go on. */
export const endRequests = () => void (isClosed = true)

export async function http(request: Request): Promise<string> {
  if (isClosed) return never
  try {
    return await exchange(request)
  } finally {
    if (isClosed) await never
  }
}

async function exchange(request: Request): Promise<string> {
  const headers: Record<string, string> = { ...request.headers }
  let { url } = request
  let body: string | FormData | undefined = request.parts
  const form = request.form && new URLSearchParams(request.form).toString()
  if (request.method === 'GET') {
    if (form) url += (url.includes('?') ? '&' : '?') + form
  } else if (request.json !== undefined) {
    headers['Content-Type'] = 'application/json;charset=UTF-8;'
    body = JSON.stringify(request.json)
  } else if (form !== undefined) {
    headers['Content-Type'] = 'application/x-www-form-urlencoded;charset=UTF-8'
    body = form
  }
  if (request.session) {
    if (inBrowser) setSession(request.session)
    else headers.Cookie = `${cookieName}=${request.session}`
  }
  // Some phone browsers wait forever for a reply, so this ends the request. A file gets more time, also if it is part of a text.
  const waiting = new AbortController()
  const timer = setTimeout(() => waiting.abort(), 60_000 + sizeOf(body) / 50)
  try {
    const reply = await fetch(url, {
      method: request.method ?? 'POST',
      headers,
      body,
      credentials: 'same-origin',
      signal: waiting.signal,
    })
    const text = await reply.text()
    if (gatewayStatuses.includes(reply.status) && !isFromServer(text)) throw new NoReply()
    if (reply.status !== 413) return text
  } catch {
    throw new NoReply()
  } finally {
    clearTimeout(timer)
  }
  // The request was too large for the server. This happens only if it carries a file.
  throw new Refused('文件过大，请换一个较小的文件')
}
