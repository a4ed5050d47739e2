import { computed, shallowRef } from 'vue'
import { dropQuestions } from '@/platform/ask'
import { endRequests, setSession } from '@/platform/http'
import { startAnew } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { dayText } from './text'

/** The login record: the server's user record and the day of the login. Only the login page creates it. */
export interface LoginRecord {
  userId: string
  userName: string
  sessionId: string
  isUnitsOrPerson: string | number
  time: string
  /** The server no longer knows this login. The record is kept, so that only the same person can return to the open pages. */
  lapsed?: true
}

/** If the kind of account is missing, the account is neither a person's nor an enterprise's. */
type AccountKind = Partial<Pick<LoginRecord, 'isUnitsOrPerson'>>
export const isPerson = (user?: AccountKind) => String(user?.isUnitsOrPerson) === '1'
export const isEnterprise = (user?: AccountKind) => String(user?.isUnitsOrPerson) === '0'

const key = 'user_login_info'
const record = shallowRef<LoginRecord | undefined>()
const forgetters = new Set<() => void>()

/**
 * If a module remembers something about the logged-in person, it registers `work` here to forget that. `work` runs at logout, on
 * a new day, and when somebody else logs in.
 */
export const onForget = (work: () => void) => forgetters.add(work)

function storeLogin(next?: LoginRecord) {
  if (next) storage.set(key, next)
  else storage.remove(key)
  record.value = next
}

/** The valid login, for all that is done in the person's name. `undefined` if nobody is logged in or the login has expired. */
export const login = computed(() => (record.value?.lapsed ? undefined : record.value))

/** The last login, even if it has expired. It shows whether the person is still the same. */
export const lastLogin = () => record.value

export function readSession() {
  record.value = storage.get<LoginRecord>(key)
  if (login.value) setSession(login.value.sessionId)
}
storage.onChange((changed) => {
  if (changed !== undefined && changed !== key) return
  const before = record.value?.userId
  readSession()
  if (!before || record.value?.userId === before) return
  // In another window, the person has logged out or somebody else has logged in. Everything that this window shows, asks or is still
  // doing belongs to the earlier person, so the app starts anew here.
  forgetPerson()
  endRequests()
  dropQuestions()
  void startAnew()
})

const forgetPerson = () => forgetters.forEach((forget) => forget())

/** The phone's own day. With the day in China, people in Berlin would be logged out in the afternoon. */
const today = () => dayText(new Date()).replaceAll('-', '')

export function startSession(user: Omit<LoginRecord, 'time'>) {
  if (record.value && record.value.userId !== user.userId) forgetPerson()
  storeLogin({ ...user, time: today() })
  setSession(user.sessionId)
}

export function endSession() {
  storeLogin()
  forgetPerson()
  setSession('')
}

export function lapseSession() {
  if (login.value) storeLogin({ ...login.value, lapsed: true })
  // If the old cookie were sent with the next login, the server would refuse that login.
  setSession('')
}

/** A login is valid only on the day on which it was made. */
export function dropOldSession() {
  if (record.value && record.value.time !== today()) endSession()
}
