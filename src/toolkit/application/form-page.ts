import { formPath } from '@/app/page-table'
import { say } from '@/platform/ask'
import { pageInfo, type push, type Query } from '@/platform/pages'

export type PageWithQuery = [page: string, query: Query]

/**
 * The page that shows an application's form. A matter of the catalogue has a page for its industry. An establishment has
 * its form in this app. Any other registration has its form on the web-form site.
 */
export function formPage(query: Query, industry?: string): PageWithQuery {
  if (industry) return [`pages/index/shixiang/${industry === 'qs' ? 'ip' : industry}`, query]
  return [['20', '', undefined].includes(query.ywlx) ? formPath : 'pages/index/shixiang/webform', query]
}

/** The message for an application that can be opened only on the server's own web pages. */
export const notOnPhone = '该业务无法在手机端打开，请前往电脑端办理'

/**
 * If `way` is a page, it opens. If `way` is a text, the text is shown as a message. If this app has no such page, `notOnPhone` is
 * shown.
 */
export async function openOrSay(way: PageWithQuery | string | undefined, go: typeof push) {
  if (Array.isArray(way) && pageInfo(way[0])) return go(...way)
  await say((typeof way === 'string' && way) || notOnPhone)
}
