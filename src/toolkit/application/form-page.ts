import { formPath } from '@/app/page-table'
import { say } from '@/platform/ask'
import { pageInfo, type push, type Query } from '@/platform/pages'

/** A page with its query. */
export type PageWithQuery = [page: string, query: Query]

/**
 * The page that shows an application's form. Matters of the catalogue name a page for their industry; of registrations,
 * establishments stand in the app and other business types in the server's web form.
 */
export function formPage(query: Query, industry?: string): PageWithQuery {
  if (industry) return [`pages/index/shixiang/${industry === 'qs' ? 'ip' : industry}`, query]
  return [['20', '', undefined].includes(query.ywlx) ? formPath : 'pages/index/shixiang/webform', query]
}

/** Said of what only the server's own pages can do. */
export const notOnPhone = '该业务无法在手机端打开，请前往网页版办理'

/** Goes to a page that the server has named. Words in its place, or a page that this app doesn't have, are said. */
export async function openOrSay(way: PageWithQuery | string | undefined, go: typeof push) {
  if (Array.isArray(way) && pageInfo(way[0])) return go(...way)
  await say((typeof way === 'string' && way) || notOnPhone)
}
