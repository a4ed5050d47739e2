/** The format of messages. Text is sent as HTML with links and emoji. A record, such as an order, is sent as one line. */

export interface Emoji {
  /** The emoji's text code, such as "[微笑]". */
  title: string
  picture: string
}

const links = /(https?:\/\/[a-z\d.]+[?\da-z&=]*(?:#[\da-z-]+)?)/
const codes = /(\[.+?\])/

const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => signs[sign])

/**
 * Changes the matches of a pattern with `found`, and the text between them with `between`. The pattern must be a group in
 * brackets, because `split` then gives the matches too, at the odd places.
 */
const mapped = (text: string, pattern: RegExp, found: (text: string) => string, between: (text: string) => string) =>
  text
    .split(pattern)
    .map((piece, at) => (at % 2 ? found(piece) : between(piece)))
    .join('')

const anchor = (link: string) => {
  const address = escaped(link)
  return `<a target="_blank" title="${address}" class="link" href="${address}">${address}</a>`
}

export function toHtml(text: string, expression: readonly Emoji[]) {
  const emoji = (code: string) => {
    const known = expression.find(({ title }) => title === code)
    return known ? `<img class="emoji" src="${escaped(known.picture)}">` : escaped(code)
  }
  return mapped(text, links, anchor, (between) => mapped(between, codes, emoji, escaped))
}

export type ChatRecord = Record<string, string>

export const recordText = (record: ChatRecord) =>
  Object.entries(record)
    .map(([name, value]) => `${name}=${value}#`)
    .join('')

export const readRecord = (text: string): ChatRecord =>
  Object.fromEntries(
    text
      .split('#')
      .filter((piece) => piece.includes('='))
      .map((piece) => piece.split('=').slice(0, 2)),
  )
