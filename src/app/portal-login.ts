import { ask } from '@/platform/ask'
import { storage } from '@/platform/storage'
import type { Query } from '@/platform/pages'
import { call } from './request'
import { isEnterprise, isPerson, startSession } from './session'
import { generateUUID } from './text'
import { baseServiceUrl, callHotline } from './settings'

/** Kept while the person is at the portal: which return belongs to this app, and whether it is a second try. */
const key = 'portal_login'
interface Asked {
  mark: string
  again: boolean
}

const accountFault = (end: string) => `您的账号存在异常，登录失败。${callHotline(end)}`

const markOf = (state: string) => {
  try {
    return JSON.parse(state).mark as unknown
  } catch {
    return state
  }
}

/**
 * Signs on through the portal. `leave` is the portal's address to go to, `refused` what to tell the person;
 * `declined` that the person doesn't want this account. With none of them, the login record is written.
 */
export async function portalLogin(query: Query, loginPage: string): Promise<{ leave?: string; refused?: string; declined?: true }> {
  const asked = storage.get<Asked>(key)
  storage.remove(key)
  const ours = asked && (!query.state || markOf(query.state) === asked.mark)
  if (!query.code || !ours) {
    // Somebody else's code would log the person in as a stranger: only a code that was asked for counts.
    if (query.code && asked?.again) return { refused: accountFault('') }
    const mark = generateUUID()
    storage.set(key, { mark, again: Boolean(query.code) } satisfies Asked)
    return { leave: baseServiceUrl.portalLogin(JSON.stringify({ mark }), loginPage) }
  }

  const answer = await call('psout.singleLogin', { code: query.code }).catch(() => undefined)
  if (!answer) return { refused: accountFault('') }
  if (!answer.done) return { refused: accountFault('!') }
  const { status, result: user } = answer.value ?? {}
  if (!user?.isUnitsOrPerson) return { refused: accountFault('。') }
  if (isEnterprise(user)) return { refused: '该模块暂无法人账号可办理功能，请使用个人账号登录。' }
  if (status !== 'success' || !user.sessionId || !isPerson(user)) return { refused: accountFault('') }
  // A portal may leave the state out, and so does a stranger's link with the stranger's own code.
  if (!query.state && !(await ask(`以“${user.userName || user.userId}”的账号登录？`))) return { declined: true }
  startSession(user)
  return {}
}
