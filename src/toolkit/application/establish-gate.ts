/*
 * Leads a person through the notices and the checks of login, rights, kind of account and
 * certificate, then opens the page for the name. Each failed check ends the run, so later steps
 * can rely on the earlier ones. One new serial number links the restriction check, the saved
 * record and the opened page.
 */
import { loginPath } from '@/app/page-table'
import { getUserInfo } from '@/app/profile'
import { call, throwLapsed } from '@/app/request'
import { isPerson, login } from '@/app/session'
import { callHotline } from '@/app/settings'
import { generateUUID } from '@/app/text'
import { act, say } from '@/platform/ask'
import { push } from '@/platform/pages'
import { confirmPrivacyNotice } from '@/toolkit/identity/privacy-notice'
import { checkIdCardString } from '@/toolkit/rules'
import { paramquery } from '@/toolkit/services/restrictions'
import { saveHandleBusiness } from './handle-business'

const noApproval =
  '智能登记业务无需人工审批、提交即确认登记。请确保填写信息及上传材料真实有效，登记机关会在确认登记5日内进行复核，如有不符将进行撤证处理。如需申报普通业务请前往电脑端办理'

const lapse = '登录账户已过期，请重新登录'

/** Begins the registration of an individual business. Shows the notices, checks the person and opens the page for the name. */
export const smartTipsAlert = () =>
  act('', async (tell) => {
    if (!login.value) return push(loginPath)
    if (!(await confirmPrivacyNotice())) return
    if (!(await say(noApproval))) return
    tell('加载中')
    // The login is read again, because it can lapse while the notices are open.
    const { userId } = login.value ?? throwLapsed(lapse)
    const serialNo = generateUUID()
    const [user, group] = await Promise.all([getUserInfo(), call('psout.queryUgRelation', { USER_ID: userId }, { lapse })])
    if (!group.done) return say(group.words || '用户信息查询失败，请稍后重试')
    if (!group.value || group.value === 'expert_review') return say('无此权限')
    if (!user || `${user.user_login_info.isUnitsOrPerson ?? ''}` === '') throwLapsed(lapse)
    if (!isPerson(user.user_login_info)) return say('您当前登录的是企业账户，企业账户不支持智能审批')

    const { IDCARD_NO: number = '', IDCARD_TYPE } = user.userInfo
    // Without a type, a valid number such as 130102198001010117 gets '10'. H12345678 gets '', so
    // the next line stops it.
    const certificateType = IDCARD_TYPE || (checkIdCardString(number) ? '10' : '')
    if (!number || !certificateType) return say(`您的账户缺少证件信息，无法办理。${callHotline() || '请联系登记机关处理'}`)
    const person = { number, certificateType, serialNo }
    if ((await paramquery(['311', '46'], person)) !== 'passed') return

    // If saving fails, this throws and the page doesn't open without a record.
    await saveHandleBusiness(serialNo)
    await push('pages/index/matter/declare/personal/permanage/permanage', { serialNo })
  })
