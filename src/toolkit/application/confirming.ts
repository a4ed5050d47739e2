import { call, valueOrThrow } from '@/app/request'
import { act, ask } from '@/platform/ask'
import { replace, type Query } from '@/platform/pages'
import { formPage } from './form-page'

/** Goes back to the form of an application. People who have confirmed their identity must then confirm it again. */
export const resetRealName = (query: Query) =>
  act('处理中', async () => {
    if (!(await ask('返回填写页面后，已认证人员状态将清空，需要重新进行身份认证。'))) return
    await valueOrThrow(call('radede.resetRealName', { serialNo: query.serialNo ?? '' }), '返回填写页面失败，请稍后重试')
    await replace(...formPage(query))
  })
