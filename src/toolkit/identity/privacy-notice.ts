import { act, ask } from '@/platform/ask'
import { push } from '@/platform/pages'

/** Tells people what data is collected, before they register a business or confirm who they are. True if they go on. */
export const confirmPrivacyNotice = () =>
  ask(
    '根据《中华人民共和国市场主体登记管理条例》规定，系统将在您的业务办理过程中采集相关人员的身份信息、人脸照片等个人隐私信息用于业务审核。',
    { ok: '已知晓' },
  )

/** Opens the page where people confirm their identity or an application. */
export const openConfirmation = () =>
  act('', async () => {
    if (await confirmPrivacyNotice()) await push('pages/index/renzheng/renzheng')
  })
