/*
 * Answers one address of the web-form site with an HTML page built from the request's URL alone.
 * The last path segment becomes the heading and the query becomes the list of parameters. Both go
 * through `escapeHtml` before they enter the markup.
 */
import { escapeHtml } from '../values.ts'
import type { Address } from './address.ts'

const style = `
body { margin: 0; padding: 20px 16px; background: #f4f6fa; color: #1c2430; font: 16px/1.5 system-ui, sans-serif }
h1 { margin: 0 0 4px; font-size: 20px }
p { margin: 0 0 16px; color: #6b7686; font-size: 14px }
dl { margin: 0; padding: 4px 16px; border-radius: 12px; background: #fff }
dt { padding-top: 10px; color: #6b7686; font-size: 14px }
dd { margin: 0; padding-bottom: 10px; border-bottom: 1px solid #e6eaf1; overflow-wrap: anywhere }
`

/** The web-form site. Its sample pages only show the parameters that they received, without those of the login. */
export const webForms: Record<string, Address> = {
  '/webforms/app/pages/index/shixiang/': ({ url }) => {
    const name = url.pathname.split('/').at(-1)!
    // A repeated parameter keeps a row for each value, so `?a=1&a=2` gives two rows.
    const asked = [...url.searchParams].filter(([key]) => !['sessionid', 'userId'].includes(key))
    const facts = asked
      .map(([key, value]) => `<dt>${escapeHtml(key)}</dt><dd data-key="${escapeHtml(key)}">${escapeHtml(value)}</dd>`)
      .join('')
    // An empty value counts as missing, so `?sessionid=&userId=7` shows the notice about missing
    // login data. The list of parameters appears either way.
    const known = url.searchParams.get('sessionid') && url.searchParams.get('userId')
    const body = `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>网页表单</title><style>${style}</style><h1>网页表单 ${escapeHtml(name)}</h1><p>${known ? '示例页面：已收到以下业务参数' : '登录信息缺失'}</p><dl>${facts}</dl></html>`
    return { type: 'text/html', body }
  },
}
