import { computed, shallowRef } from 'vue'
import { setSession } from '@/platform/http'
import { relaunch } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { homePath } from './page-table'
import { today } from './text'

/** The login record: the server's user record and the day of the login. Only the login page writes it. */
export interface LoginRecord {
  userId: string
  userName: string
  sessionId: string
  isUnitsOrPerson: string | number
  time: string
  /** The server no longer knows this login; the record only tells who may come back to the page left open. */
  lapsed?: true
}

/** A record may lack the kind of its account: then it is neither a person nor an enterprise. */
type AccountKind = Partial<Pick<LoginRecord, 'isUnitsOrPerson'>>
export const isPerson = (user?: AccountKind) => String(user?.isUnitsOrPerson) === '1'
export const isEnterprise = (user?: AccountKind) => String(user?.isUnitsOrPerson) === '0'

const key = 'user_login_info'
const record = shallowRef<LoginRecord | undefined>()
const forgetters = new Set<() => void>()

/** What a module remembers of the person who is logged in goes when another one comes, at logout and at a new day. */
export const onForget = (work: () => void) => forgetters.add(work)

function storeLogin(next?: LoginRecord) {
  if (next) storage.set(key, next)
  else storage.remove(key)
  record.value = next
}

/** Everybody who asks the server in a person's name reads the login here. */
export const login = computed(() => (record.value?.lapsed ? undefined : record.value))

/** Who was logged in last, lapsed or not: for what may go on with the same person. */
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
  // Another window has logged out, or logged in as somebody else: what is open here was the first person's.
  forgetPerson()
  void relaunch(homePath)
})

const forgetPerson = () => forgetters.forEach((forget) => forget())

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
  // The server would refuse the next login for the sake of the dead cookie that goes along with it.
  setSession('')
}

/** A login counts for the day on which it was made. */
export function dropOldSession() {
  if (record.value && record.value.time !== today()) endSession()
}
