import { reactive } from 'vue'
import { listOrEmpty, type Reply } from '@/app/operations/row'

/** The states of the person's own messages. */
export const status = { unread: 0, read: 1, sending: 2, failed: 3 }
export const kinds = { text: 0, picture: 1, file: 2, hidden: 3, goods: 4, order: 5 }

export interface Message {
  /** The message's number on this phone. */
  local: number
  /** The id on the server, empty until the server has taken the message. */
  id: string
  /** "me" for the person's own messages. Any other value is customer service. */
  sender: string
  /** The message as it is sent: HTML, a path, or a record as text. */
  message: string
  message_type: number
  status: number
  /**
   * Set if the message was refused or got no answer. The list holds the server's ids of earlier messages with the same text. If
   * the history has the text under a different id too, the server did receive this message.
   */
  lost?: string[]
  /** The text as the person typed it on this phone. */
  typed?: string
}

export interface Group {
  datetime: string
  data: Message[]
}

let last = 0

export const newMessage = (values: Partial<Message>): Message =>
  reactive({ id: '', sender: 'me', message: '', message_type: 0, status: status.sending, ...values, local: ++last })

/** Reads a message of the server. In a message that has just come, the id is called `record_id`. */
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

/** The new values of a message that was refused or got no answer. */
export const asLost = (message: Message, groups: readonly Group[]) => ({
  status: status.failed,
  lost: messagesOf(groups).flatMap((other) => (other.id && hasSameText(message, other) ? other.id : [])),
})

/**
 * Replaces the messages shown with the newest page. Two kinds of messages stay below the page: those that the server doesn't
 * have, and those that came after the page was requested (`since`). If the page contains a lost message, the server did receive
 * it. If not, the message stays only if its text can be offered again.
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

/**
 * Puts an older page above the messages shown. In each group the server sends the newest message first, so the order is reversed
 * here. New messages move the borders between pages. So the page can contain messages that are already shown, and these are left
 * out.
 */
export function olderPage(shown: readonly Group[], page: Group[]): Group[] {
  const known = idsOf(shown)
  const older = page.map(({ datetime, data }) => ({ datetime, data: data.filter(({ id }) => !known.has(id)).reverse() }))
  return [...older.filter(({ data }) => data.length), ...shown]
}
