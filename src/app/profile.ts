import { reactive } from 'vue'
import type { RegisteredUser } from './operations/login'
import { call, valueOrThrow, type CallOptions } from './request'
import { login, onForget, type LoginRecord } from './session'
import { fromBase64 } from './text'

const nobody = { userInfo: {}, review: '', failed: false }
/** The logged-in person's registration record and user group (`review`). `failed` means that they could not be read. */
export const profile = reactive<{ userInfo: RegisteredUser; review: string; failed: boolean }>({ ...nobody })
onForget(() => Object.assign(profile, nobody))

/** The server sends some fields as Base64. For enterprises, this is only the e-mail address. */
function decodeUser(user: RegisteredUser): RegisteredUser {
  const coded = user.ORGAN_NAME ? ['EMAIL'] : ['EMAIL', 'IDCARD_NO', 'MOBILE_NO']
  return { ...user, ...Object.fromEntries(coded.filter((name) => user[name]).map((name) => [name, fromBase64(user[name])])) }
}

/** The registration record of an account. The record is empty if the server has none. */
export async function registeredUser(userId: string, options?: CallOptions): Promise<RegisteredUser> {
  const user = await valueOrThrow(call('psout.getReginfo', { userId }, options), '用户信息加载失败，请稍后重试')
  return user ? decodeUser(user) : {}
}

/** The person who is logged in. */
export interface UserInfo {
  userInfo: RegisteredUser
  user_login_info: LoginRecord
}

/** Reads the person's records again. Gives `undefined` if nobody is logged in. */
export async function getUserInfo(): Promise<UserInfo | undefined> {
  const user_login_info = login.value
  if (!user_login_info) return
  return { userInfo: await registeredUser(user_login_info.userId), user_login_info }
}

/** Gives true if everything could be read. If a record can't be read, `profile` keeps its earlier values. */
async function readProfile({ userId }: LoginRecord): Promise<boolean> {
  const [mine, review] = await Promise.allSettled([getUserInfo(), call('psout.queryUgRelation', { USER_ID: userId })])
  if (login.value?.userId !== userId) return true
  if (mine.status === 'fulfilled' && mine.value) profile.userInfo = mine.value.userInfo
  if (review.status === 'fulfilled' && review.value.done) profile.review = review.value.value ?? profile.review
  return mine.status === 'fulfilled' && review.status === 'fulfilled' && review.value.done
}

/** Loads the data for the card on the home page and in "我的". The app tries twice before it shows a failure. */
export async function loadProfile() {
  const user = login.value
  if (user) profile.failed = !(await readProfile(user)) && !(await readProfile(user))
}

/** The card for each user group: the field with the name, the badge and the picture. */
const cards: Record<string, { name: string; badge: string; picture: string }> = {
  person_default: { name: 'CONTACTOR', badge: '个人', picture: 'person' },
  company_default: { name: 'ORGAN_NAME', badge: '企业', picture: 'enterprise' },
  expert_review: { name: 'CONTACTOR', badge: '专家', picture: 'expert' },
}
export const profileCard = () => cards[profile.review]
