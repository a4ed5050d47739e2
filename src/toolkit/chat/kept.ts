import { lastLogin, login, onForget } from '@/app/session'
import { storage } from '@/platform/storage'
import type { Message } from './history'

/**
 * The data of customer service on this phone. This module clears the talk at every logout. So it is loaded when the app starts,
 * even if nobody opens the chat.
 */

const tokenKey = (loggedIn: boolean) => `kefu_tourists_token_${loggedIn ? 'yes' : 'no'}`
const noticeKey = 'kefu_notice'

/** The server's token for the talk on this phone. A logged-in person and a visitor have different tokens. */
export const visitorToken = {
  get: () => storage.get<string>(tokenKey(Boolean(login.value))) ?? '',
  set: (token: string) => storage.set(tokenKey(Boolean(login.value)), token),
}

/** The announcement that the person doesn't want to see again. */
export const dismissedNotice = {
  get: () => storage.get<string>(noticeKey),
  set: (text: string) => storage.set(noticeKey, text),
}

/**
 * Keeps the texts or messages of the chat page on the phone, in case the page closes. After a login has expired, perhaps somebody
 * else has the phone. So the entry is given back only after the same person has logged in again.
 */
function keptText<Value extends string | Message[]>(key: string, nothing: Value) {
  /**
   * The entry as this window last read or wrote it. If nothing has changed in this window, `set` writes nothing, because another
   * window has perhaps written a newer entry.
   */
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

/** The text that was written but not sent. */
export const unsent = keptText<string>('kefu_unsent', '')

/** The messages that were sent but got no answer. */
export const unanswered = keptText<Message[]>('kefu_unanswered', [])

/** The parameters of the last visit to the chat page: an access token, and the representative whom the person wants. */
export const openedWith = { token: '', fixed_csr: '' }

onForget(() => {
  storage.remove(tokenKey(true))
  storage.remove(tokenKey(false))
  unsent.forget()
  unanswered.forget()
  openedWith.token = ''
})
