import { registeredUser } from '@/app/profile'
import { call, valueOrThrow } from '@/app/request'
import { login } from '@/app/session'
import { LoginLapsed, Refused } from '@/platform/http'

/** For each user group, the fields of an account's record that hold the person's name, certificate and phone. */
const fields: Record<string, string[]> = {
  company_default: ['OPERATOR_NAME', 'OPERATOR_IDCARD_NO', 'OPERATOR_IDCARD_TYPE', 'OPERATOR_MOBILE'],
  person_default: ['CONTACTOR', 'IDCARD_NO', 'IDCARD_TYPE', 'MOBILE_NO'],
}

/** The person behind the account. An expired login is no failure here, because people can also type who they are. */
export async function accountHolder() {
  const userId = login.value?.userId
  if (!userId) return
  try {
    const group = await valueOrThrow(call('psout.queryUgRelation', { USER_ID: userId }, { quiet: true }))
    if (!fields[group ?? '']) return
    const user = await registeredUser(userId, { quiet: true })
    if (!Object.keys(user).length) throw new Refused('用户信息加载失败，请稍后重试')
    const [name, zjNum, zjType, phone] = fields[group!].map((field) => user[field] ?? '')
    return { name, zjNum, zjType, phone }
  } catch (error) {
    if (!(error instanceof LoginLapsed)) throw error
  }
}
