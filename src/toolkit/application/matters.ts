import { GetRequest, pageAt } from '@/app/address'
import type { MatterItem } from '@/app/operations/matters'
import { isPerson, type LoginRecord } from '@/app/session'
import { baseServiceConfig, inPortal } from '@/app/settings'
import { formPage, type PageWithQuery } from './form-page'

/** The only matter in the portal's catalogue that a personal account is allowed to begin. */
const forPersons = '市场主体设立登记'

/**
 * The page for a matter of the catalogue, a message if the matter can't be opened, or `undefined` if this app has no page for the
 * matter.
 */
export function pageForMatter(matter: MatterItem, login: LoginRecord): PageWithQuery | string | undefined {
  const { ITEM_NAME, ITEM_CODE, FIELD, MOBILE_ITEM_URL, ITEM_URL, DN_TASKCODE } = matter
  if (!ITEM_NAME) return '此功能暂未开放'
  if (FIELD === 'radede') {
    const way = pageAt(MOBILE_ITEM_URL ?? '')
    // This page only leads to a form on the web-form site, so it is useless without that site.
    return way?.[0] === 'pages/index/shixiang/enchange' && !baseServiceConfig.h5webviewUrl ? undefined : way
  }
  const infoflowId = MOBILE_ITEM_URL || GetRequest(/\?.*/.exec(ITEM_URL ?? '')?.[0] ?? '').infoflowId || ''
  const portal = inPortal()
  if (portal && isPerson(login) && ITEM_NAME !== forPersons) return '此事项为企业事项，请使用企业账号登录办理'
  return formPage({ code: ITEM_CODE, infoflowId, back: '1', ...(portal && { itemcity_code: DN_TASKCODE }) }, FIELD)
}
