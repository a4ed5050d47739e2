import type { LoginRecord } from '@/app/session'
import { baseServiceConfig, baseServiceUrl } from '@/app/settings'
import type { Query } from '@/platform/pages'

/** The web-form site's pages by business type. */
const pages: Record<string, string> = {
  '20': 'subject',
  '30': 'alteration',
  '40': 'keep',
  '41': 'kelvarsubject',
  '42': 'kelvarsubject',
  '52': 'cancellation',
  '61': 'transfer',
  '70': 'transfer',
  '71': 'transfer',
  '90': 'supplementary',
  A0: 'foreign',
}

/** These parameters are removed from the query, because the site must get only the person's own login. */
const loginParameters = ['sessionid', 'userid']

/** The address of an application's web form with its whole query, or `undefined` if there is no such web form. */
export function webFormAddress(query: Query, { sessionId, userId }: LoginRecord): string | undefined {
  const page = Object.hasOwn(pages, query.ywlx ?? '') && pages[query.ywlx]
  if (!page || !baseServiceConfig.h5webviewUrl) return
  const pairs = Object.entries(query).filter(([name]) => !loginParameters.includes(name.toLowerCase()))
  const all = [...pairs, ['sessionid', sessionId], ['userId', userId]]
  const text = all.map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`).join('&')
  return `${baseServiceUrl.webForm(`pages/index/shixiang/${page}`)}?${text}`
}
