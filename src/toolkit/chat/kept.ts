import { login, onForget } from '@/app/session'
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

const unsentKey = 'kefu_unsent'

/** What was written and not sent, should the page close in between. */
export const unsent = {
  get: () => storage.get<string>(unsentKey) ?? '',
  set: (text: string) => (text ? storage.set(unsentKey, text) : storage.remove(unsentKey)),
}

const unansweredKey = 'kefu_unanswered'

/** What was sent and got no answer, should the page close before the line is back. */
export const unanswered = {
  get: () => storage.get<Message[]>(unansweredKey) ?? [],
  set: (messages: Message[]) => (messages.length ? storage.set(unansweredKey, messages) : storage.remove(unansweredKey)),
}

/** What the page was last opened with: an access token, and the representative who is asked for. */
export const openedWith = { token: '', fixed_csr: '' }

onForget(() => {
  storage.remove(tokenKey(true))
  storage.remove(tokenKey(false))
  unsent.set('')
  unanswered.set([])
  openedWith.token = ''
})
