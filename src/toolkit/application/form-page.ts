import { formPath } from '@/app/page-table'
import type { Query } from '@/platform/pages'

/** The page that shows an application's form, with its query: establishments stand in the app, other business types in the server's web form. */
export const formPage = (query: Query): [page: string, query: Query] => [
  ['20', '', undefined].includes(query.ywlx) ? formPath : 'pages/index/shixiang/webform',
  query,
]
