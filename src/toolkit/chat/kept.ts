import { lastLogin, login, onForget } from '@/app/session'
import { storage } from '@/platform/storage'
import type { Message } from './history'

/** What the phone remembers of customer service. Loaded with the app, so that a logout forgets it in any case. */

const tokenKey = (loggedIn: boolean) => `kefu_tourists_token_${loggedIn ? 'yes' : 'no'}`
const noticeKey = 'kefu_notice'

/** The server's token for this phone's talk: one for whoever is logged in, one for a visitor. */
export const visitorToken = {
  get: () => storage.get<string>(tokenKey(Boolean(login.value))) ?? '',
  set: (token: string) => storage.set(tokenKey(Boolean(login.value)), token),
}

/** The announcement that the person doesn't want to see again. */
export const dismissedNotice = {
  get: () => storage.get<string>(noticeKey),
  set: (text: string) => storage.set(noticeKey, text),
}

/** What the page holds, should it close. After a lapse somebody else may hold the phone: it waits for its person's next login. */
function keptText<Value extends string | Message[]>(key: string, nothing: Value) {
  /** What this window knows of it: where nothing has changed, another window's stays. */
  let known = ''
  return {
    get(): Value {
      const value = (login.value || !lastLogin() ? storage.get<Value>(key) : undefined) ?? nothing
      known = JSON.stringify(value)
      return value
    },
    set(value: Value) {
      const text = JSON.stringify(value)
      if (text !== known) storage.set(key, value)
      known = text
    },
    forget: () => storage.remove(key),
  }
}

/** What was written and not sent. */
export const unsent = keptText<string>('kefu_unsent', '')

/** What was sent and got no answer. */
export const unanswered = keptText<Message[]>('kefu_unanswered', [])

/** What the page was last opened with: an access token, and the representative who is asked for. */
export const openedWith = { token: '', fixed_csr: '' }

onForget(() => {
  storage.remove(tokenKey(true))
  storage.remove(tokenKey(false))
  unsent.forget()
  unanswered.forget()
  openedWith.token = ''
})
