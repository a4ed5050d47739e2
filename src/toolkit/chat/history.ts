import { reactive } from 'vue'
import { listOrEmpty, type Reply } from '@/app/operations/row'

/** How the person's own message fares. */
export const status = { unread: 0, read: 1, sending: 2, failed: 3 }
export const kinds = { text: 0, picture: 1, file: 2, hidden: 3, goods: 4, order: 5 }

export interface Message {
  /** Its number on this phone. */
  local: number
  /** Its id on the server; empty while the server has not taken it. */
  id: string
  /** "me", or the other side. */
  sender: string
  /** As it travels: HTML, a path, or a record as text. */
  message: string
  message_type: number
  status: number
  /** The connection ended before an answer came. The server may have it all the same, but not as one of these equal ones, which it had by then. */
  lost?: string[]
  /** As the person typed it here. */
  typed?: string
}

export interface Group {
  datetime: string
  data: Message[]
}

let last = 0

export const newMessage = (values: Partial<Message>): Message =>
  reactive({ id: '', sender: 'me', message: '', message_type: 0, status: status.sending, ...values, local: ++last })

/** A message as the server writes it; one that has just come bears its id under another name. */
export const readMessage = ({ id, record_id = id, sender, message = '', message_type = 0, status = 0 }: Reply) =>
  newMessage({ id: String(record_id), sender, message: String(message), message_type: Number(message_type), status: Number(status) })

export const readGroups = (groups: unknown): Group[] =>
  listOrEmpty(groups).map(({ datetime, data }) => ({ datetime, data: listOrEmpty(data).map(readMessage) }))

export const messagesOf = (groups: readonly Group[]) => groups.flatMap(({ data }) => data)
const idsOf = (groups: readonly Group[]) => new Set(messagesOf(groups).map(({ id }) => id))

const justNow = '刚刚'

export function append(groups: Group[], ...messages: Message[]) {
  if (!messages.length) return
  if (groups.at(-1)?.datetime !== justNow) groups.push({ datetime: justNow, data: [] })
  groups.at(-1)!.data.push(...messages)
}

const hasSameText = (one: Message, other: Message) => one.message === other.message && one.message_type === other.message_type

/** What becomes of a message to which no answer comes. */
export const asLost = (message: Message, groups: readonly Group[]) => ({
  status: status.failed,
  lost: messagesOf(groups).flatMap((other) => (other.id && hasSameText(message, other) ? other.id : [])),
})

/**
 * The newest page takes the place of what is shown. What the server doesn't have stays at the end, and so does what came
 * after the page was asked for (`since`). A lost message that turns up in the page had arrived; one that doesn't stays only
 * where its text can be offered again.
 */
export function newestPage(shown: readonly Group[], page: Group[], since: readonly Message[]): Group[] {
  const now = idsOf(page)
  const own = messagesOf(page).filter(({ sender }) => sender === 'me')
  const stays = messagesOf(shown).filter((message) => {
    const { id, lost, typed } = message
    if (id) return since.includes(message) && !now.has(id)
    const found = lost ? own.findIndex((other) => hasSameText(message, other) && !lost.includes(other.id)) : -1
    if (found >= 0) own.splice(found, 1)
    return found < 0 && Boolean(typed || !lost)
  })
  append(page, ...stays)
  return page
}

/** An older page comes in front; its groups are written newest first. New messages move the pages' borders, so it may repeat some. */
export function olderPage(shown: readonly Group[], page: Group[]): Group[] {
  const known = idsOf(shown)
  const older = page.map(({ datetime, data }) => ({ datetime, data: data.filter(({ id }) => !known.has(id)).reverse() }))
  return [...older.filter(({ data }) => data.length), ...shown]
}
