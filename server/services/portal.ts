/*
 * Handles both steps of the login in one function. Without `user` it returns a page of links, and
 * each link repeats the current query with `user` added. Following one leads back here, and the
 * result is then an address with a new code and the unchanged `state`. `world.portalCodes`
 * remembers which account a code stands for.
 */
import { findAccount } from '../accounts.ts'
import { escapeHtml } from '../values.ts'
import type { World } from '../world.ts'

/**
 * The government-service portal's authorisation page. People choose an account and go back to the app with a code. The page
 * sends people only to addresses of this server.
 */
export function authorisePage(world: World, query: URLSearchParams, origin: string): { page: string } | { to: string } {
  const back = query.get('redirect_uri') ?? ''
  const state = query.get('state') ?? ''
  if (new URL(back, origin).origin !== origin) return { page: '<p>redirect_uri</p>' }
  const user = query.get('user')
  if (user) {
    const code = crypto.randomUUID()
    // An unknown user id gets a code too, but the code isn't stored, so it leads to no account.
    if (findAccount(world, user)) world.portalCodes.set(code, user)
    return { to: `${back}?${new URLSearchParams({ code, state })}` }
  }
  const link = (userId: string, name: string) => {
    const next = new URLSearchParams(query)
    next.set('user', userId)
    return `<li><a href="?${escapeHtml(next.toString())}">${escapeHtml(name)}</a></li>`
  }
  const people = world.accounts.map(({ userId, record }) => link(userId, record.ORGAN_NAME ?? record.CONTACTOR))
  return {
    page: `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>统一身份认证</title><style>body{font:16px/1.6 sans-serif;margin:24px}li{list-style:none;margin:12px 0}ul{padding:0}
a{display:block;padding:14px 16px;border:1px solid #d5dbe5;border-radius:10px;color:#1d5fd0;text-decoration:none}</style>
<h1>统一身份认证</h1><p>选择要授权登录的账号</p><ul>${people.join('')}${link('nobody', '未注册的账号')}</ul></html>`,
  }
}
