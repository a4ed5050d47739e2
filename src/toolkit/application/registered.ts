import type { UserInfo } from '@/app/profile'
import { call, valueOrThrow } from '@/app/request'
import { isEnterprise } from '@/app/session'
import { Refused } from '@/platform/http'
import type { FormRecord, OtherInfo } from '@/toolkit/records'

export const registerFailed = '登记信息加载失败，请重新加载'

/**
 * The record of an enterprise in the register. `primaryKey` is the enterprise's key there. A form for a change begins with this
 * record.
 */
export async function registeredRecord(formId: string, primaryKey: string): Promise<FormRecord> {
  const found = await valueOrThrow(call('radedeout.loadformData', { formId, primaryKey, ywType: '30' }), registerFailed)
  const { [formId]: main = {}, ...sonData } = found
  return { ...main, sonData }
}

/** The registered record of the account's own enterprise. A personal account has no enterprise, so its form begins empty. */
export async function ownEnterpriseRecord(
  formId: string,
  { userInfo, user_login_info }: Pick<OtherInfo, 'userInfo' | 'user_login_info'>,
): Promise<FormRecord> {
  if (!isEnterprise(user_login_info)) return {}
  const { CREDIT_CODE: regno = '', ORGAN_NAME: entName = '' } = userInfo
  const { id } = await valueOrThrow(call('radedeout.queryOtherUrl', { regno, entName, ywtype: '30' }), registerFailed)
  return registeredRecord(formId, id)
}

/**
 * The registered pledge of the account's own company, with which the form for changing a pledge begins. The other forms about
 * pledges begin empty. The form for changing a pledge also begins empty if the register gives no pledge.
 */
export async function ownPledgeRecord(formId: string, user: UserInfo): Promise<FormRecord> {
  if (formId !== 'QGCZ_BG') return {}
  return ownEnterpriseRecord(formId, user).catch((error) => {
    if (error instanceof Refused) return {}
    throw error
  })
}
