import { LoginLapsed } from '@/platform/http'
import { back, push, top } from '@/platform/pages'
import { loginPath } from './page-table'
import { login, type LoginRecord } from './session'

/** Pages over which the login page has been opened. */
const asked = new WeakSet<object>()

export function openLogin() {
  asked.add(top()!)
  return push(loginPath)
}

/** Opens a page that only makes sense for somebody who is logged in. */
export const goPage = (path: string) => push(login.value ? path : loginPath)

/**
 * A page that acts for a person calls this when it loads. If nobody is logged in, the login page opens. The load runs again
 * when the person comes back. If they come back without a login, this page closes too.
 */
export async function needLogin(): Promise<LoginRecord> {
  if (login.value) return login.value
  void (asked.has(top()!) ? back() : openLogin())
  throw new LoginLapsed()
}
