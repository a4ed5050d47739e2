import { ask } from '@/platform/ask'
import { storage } from '@/platform/storage'
import type { Query } from '@/platform/pages'
import { call } from './request'
import { isEnterprise, isPerson, startSession } from './session'
import { generateUUID } from './text'
import { baseServiceUrl, callHotline } from './settings'

/**
 * Stored while the person is at the portal. The portal sends `mark` back, so the app can tell the portal's answer from a
 * stranger's link. `again` is true if the app asks the portal for the second time.
 */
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
 * Logs the person in through the portal. If the result is empty, the person is logged in. If it has `leave`, the app must first
 * open this address of the portal. If it has `refused`, the login failed, and the person reads this text. If it has `declined`,
 * the person doesn't want to use this account.
 */
export async function portalLogin(query: Query, loginPage: string): Promise<{ leave?: string; refused?: string; declined?: true }> {
  const asked = storage.get<Asked>(key)
  storage.remove(key)
  const ours = asked && (!query.state || markOf(query.state) === asked.mark)
  if (!query.code || !ours) {
    // A code is used only if this app has asked for it. A stranger's code would log the person in to the stranger's account.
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
  // Some portals leave out the state. Then the code could also come from a stranger's link, so the person is asked.
  if (!query.state && !(await ask(`以“${user.userName || user.userId}”的账号登录？`))) return { declined: true }
  startSession(user)
  return {}
}
