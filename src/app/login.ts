import { LoginLapsed } from '@/platform/http'
import { back, push, top } from '@/platform/pages'
import { loginPath } from './page-table'
import { login, type LoginRecord } from './session'

/** Pages that have already opened the login page. */
const asked = new WeakSet<object>()

export function openLogin() {
  asked.add(top()!)
  return push(loginPath)
}

/** Opens a page that needs a login. If nobody is logged in, the login page opens instead. */
export const goPage = (path: string) => push(login.value ? path : loginPath)

/**
 * A page that needs a login calls this when it loads. If nobody is logged in, the login page opens. When the person comes back,
 * the page that called this loads again. If the person still isn't logged in then, that page closes.
 */
export async function needLogin(): Promise<LoginRecord> {
  if (login.value) return login.value
  void (asked.has(top()!) ? back() : openLogin())
  throw new LoginLapsed()
}
