import { LoginLapsed } from '../platform/http'
import { back, push, top } from '../platform/pages'
import { loginPath } from './page-table'
import { login, type LoginRecord } from './session'

const asked = new WeakSet<object>()

/**
 * For the load of a page that acts for a person: opens the login page once. The load runs again when the person
 * comes back; whoever comes back without a login leaves this page too.
 */
export async function needLogin(): Promise<LoginRecord> {
  if (login.value) return login.value
  const page = top()
  if (page && asked.has(page)) void back()
  else if (page) {
    asked.add(page)
    void push(loginPath)
  }
  throw new LoginLapsed()
}
