import { reactive } from 'vue'
import { pause, toast } from '@/platform/ask'
import { NoReply } from '@/platform/http'
import { Connection, isSet, type ChatCommand, type ChatEvent } from './connection'
import {
  append,
  asLost,
  messagesOf,
  newestPage,
  newMessage,
  olderPage,
  readGroups,
  readMessage,
  status,
  type Group,
  type Message,
} from './history'
import type { Opened } from './opening'
import { toHtml } from './wording'

const states: Record<number, string> = { 0: '离线', 1: '繁忙', 2: '离开', 3: '在线', 99: '断链' }
const offline = '网络连接异常，请稍后重试~'
const nobody = 'none'
const toastWords = (words?: string) => words && toast(words)

/** The part of the state that is reset each time the talk is opened. */
const firstState = () => ({
  title: '客服',
  typing: false,
  /** The words that say why nobody answers right now. */
  warning: '',
  connected: false,
  /** Nobody is on duty, but people can leave a message. */
  absent: false,
  ended: false,
  /** The person is not logged in, and can read but not write. */
  visitor: false,
  /** The number of the next older page of the history, or "done" if there is no older page. */
  page: 1 as number | 'done',
})

/** A talk with customer service, as the page shows it. If the connection breaks, the talk continues on a new connection. */
export class Conversation {
  readonly now = reactive({ ...firstState(), groups: [] as Group[] })
  private opened?: Opened
  private connection?: Connection
  private csr = ''
  private sessionId: number | string = 0
  /** The server has sent the form fields for the next upload. */
  private hasUploadFields = true
  /** A page of the history was requested and has not come yet. */
  private pageRequested = false
  /** The messages of both sides that were added after the newest page was requested. */
  private since: Message[] = []
  private messageAnswer?: (taken: boolean | undefined) => void
  private readonly giveBack: (text: string) => boolean

  /**
   * `giveBack` gets typed text that the server doesn't have, and puts it back into the input field. If the field already holds a
   * text, `giveBack` does nothing and returns false.
   */
  constructor(giveBack: (text: string) => boolean) {
    this.giveBack = giveBack
  }

  /** Messages that the server perhaps doesn't have. Only the server's history can show whether they arrived. */
  get unanswered() {
    const { groups } = this.now
    return messagesOf(groups).flatMap((message) => {
      if (message.lost) return message
      return message.status === status.sending ? { ...message, ...asLost(message, groups) } : []
    })
  }

  begin(opened: Opened) {
    this.connection?.leave()
    // Messages without an answer count as failed, because the old connection brings no more answers.
    this.closed(false)
    Object.assign(this.now, firstState())
    this.opened = opened
    this.csr = ''
    this.sessionId = 0
    this.connection = new Connection(opened.connect, {
      opened: () => {
        Object.assign(this.now, { connected: true, warning: '' })
        if (!this.hasUploadFields) this.askForFields()
      },
      received: (event) => this.events[event.msgtype]?.(event),
      closed: (final) => this.closed(final),
    })
  }

  /**
   * Removes the previous talk, because a different person uses the chat now. `before` holds this person's `unanswered` messages
   * from an earlier talk.
   */
  startWith(before: Message[]) {
    this.leave()
    this.now.groups = []
    append(this.now.groups, ...before.map(newMessage))
  }

  leave() {
    this.connection?.leave()
  }

  // ---- Actions of the person

  /** The words that say why nothing can be sent yet, or an empty text. */
  private get notReady() {
    if (!this.now.connected) return offline
    return this.sessionId ? '' : '初始化未完成(会话获取失败)~'
  }

  /** Whether the message was sent. */
  sendMessage(text: string, message_type = 0): boolean {
    const refused = text ? this.notReady : '请输入消息内容'
    if (refused) {
      toast(refused)
      return false
    }
    const written = message_type ? { message: text } : { message: toHtml(text, this.opened!.expression), typed: text }
    const message = this.add(newMessage({ ...written, message_type }))
    const data = { message: message.message, message_type, session_id: this.sessionId, modulename: 'index', message_id: message.local }
    this.send({ a: 'sendMessage', data })
    this.connection!.expect(() => message.status !== status.sending)
    return true
  }

  loadOlder() {
    if (this.sessionId && this.now.connected && !this.pageRequested && this.now.page !== 'done') this.requestPage()
  }

  typing(type: 'input' | 'blur') {
    if (this.typingDisplay === 0) return
    this.send({ a: 'messageInput', data: { session_id: this.sessionId, session_user: this.csr, type } })
  }

  /** Every upload needs new form fields from the server. */
  prepareUpload() {
    this.hasUploadFields = false
    if (!this.now.connected) return
    this.askForFields()
    this.connection!.expect(() => this.canUpload)
  }

  /**
   * Phones cut the connection while the person takes a picture. This waits until the connection is back and the server has sent
   * the form fields for the upload.
   */
  async reconnected() {
    const late = Date.now() + 15_000
    while (!(this.now.connected && this.canUpload) && !this.now.ended && Date.now() < late) await pause(200)
    if (!this.now.connected) throw new NoReply(offline)
  }

  /** Leaves a message while nobody is on duty. Gives true if the server has accepted the message. */
  async leaveMessage(words: { name: string; contact: string; message: string }): Promise<boolean> {
    if (!this.now.connected) throw new NoReply(offline)
    this.send({ a: 'leaveMessage', data: words })
    let answered = false
    this.connection!.expect(() => answered)
    const accepted = await new Promise<boolean | undefined>((resolve) => (this.messageAnswer = resolve))
    answered = true
    if (accepted === undefined) throw new NoReply(offline)
    return accepted
  }

  // ---- Events from the server

  private readonly events: Record<string, (event: ChatEvent) => void> = {
    initialize: ({ data }) => {
      if (isSet(data.new_msg)) this.opened!.ring()
      this.send({ a: 'userInitialize', data: { fixed_csr: this.opened!.fixed_csr } })
    },
    user_initialize: ({ code, data }) => {
      if (Number(code) === 1) {
        const { id = 0, csr, nickname, user_tourists } = data.session ?? {}
        this.sessionId = id
        Object.assign(this.now, { absent: false, visitor: isSet(user_tourists) })
        this.setRepresentative(csr, nickname)
        this.readAgain()
      } else if (Number(code) === 302 && this.csr) {
        toast('当前客服暂时离开,您可以直接发送离线消息~')
        if (this.csr !== nobody) this.now.warning = '客服离线~'
        if (this.sessionId) this.readAgain()
      } else if (Number(code) === 302) {
        this.csr = nobody
        Object.assign(this.now, { absent: true, title: '当前无客服在线哦~' })
      }
    },
    show_msg: ({ msg }) => toastWords(msg),
    leave_message: ({ code, msg }) => {
      toastWords(msg)
      this.messageAnswer?.(code === undefined || Number(code) === 1)
    },
    clear: ({ msg }) => {
      toastWords(msg)
      this.send({ a: 'clear' })
      this.connection!.finish()
      this.closed(true)
    },
    offline: ({ user_id }) => {
      if (this.isCsr(user_id)) this.now.warning = '客服离线~'
    },
    online: ({ modulename, user_id }) => {
      if (modulename !== 'admin') return
      if (this.isCsr(user_id)) this.now.warning = ''
      else if (this.csr === nobody) this.send({ a: 'userInitialize' })
    },
    csr_change_status: ({ data: { csr, csr_status } }) => {
      if (this.isCsr(csr)) this.now.warning = Number(csr_status) === 3 ? '' : `客服${states[Number(csr_status)] ?? '未知'}~`
    },
    transfer_done: ({ data: { csr, nickname } }) => this.setRepresentative(csr, nickname),
    new_message: ({ data }) => {
      this.opened!.ring()
      if (!this.isThisTalk(data.session_id)) return
      this.now.typing = false
      if (!this.find(data.record_id)) this.add(readMessage(data))
      this.send({ a: 'readMessage', data: { record_id: data.record_id, session_id: data.session_id } })
    },
    chat_record: ({ data: { page = this.now.page, next_page, chat_record } }) => {
      this.pageRequested = false
      this.now.page = Number(next_page) || 'done'
      const groups = readGroups(chat_record)
      this.now.groups = Number(page) === 1 ? newestPage(this.now.groups, groups, this.since) : olderPage(this.now.groups, groups)
      if (Number(page) === 1) this.giveTextsBack(messagesOf(this.now.groups).filter(({ lost }) => lost))
    },
    send_message: ({ code, data: { message_id, id, msg } }) => {
      const message = messagesOf(this.now.groups).find((one) => one.status === status.sending && one.local === Number(message_id))
      if (Number(code) === 0) toastWords(msg)
      if (!message) return
      const accepted = Number(code) === 1
      if (accepted && this.find(id)) this.remove(message)
      else if (accepted) Object.assign(message, { id: String(id), status: status.unread })
      else {
        // A refused picture isn't offered again, because it would be refused once more.
        Object.assign(message, message.typed ? asLost(message, this.now.groups) : { status: status.failed })
        this.giveTextsBack([message])
      }
    },
    read_message_done: ({ data: { session_id, record_id } }) => {
      if (!this.isThisTalk(session_id)) return
      for (const message of messagesOf(this.now.groups)) {
        const meant = record_id === 'all' || message.id === String(record_id)
        if (meant && message.status === status.unread) message.status = status.read
      }
    },
    message_input: ({ data }) => {
      if (this.typingDisplay !== 0 && this.typingDisplay !== 2) this.now.typing = data.type === 'input'
    },
    upload_multipart: ({ data: { upload_multipart } }) => {
      if (upload_multipart) this.opened!.config.upload.multipart = upload_multipart
      this.hasUploadFields = true
    },
  }

  private closed(final: boolean) {
    Object.assign(this.now, { connected: false, typing: false, ended: final })
    if (final) this.now.warning = ''
    this.pageRequested = false
    this.messageAnswer?.(undefined)
    for (const message of messagesOf(this.now.groups)) {
      if (message.status === status.sending) Object.assign(message, asLost(message, this.now.groups))
    }
  }

  /**
   * Puts the texts of these messages back into the input field, because the server doesn't have them. Each text is put back only
   * once. Otherwise people could send it twice.
   */
  private giveTextsBack(messages: Message[]) {
    const texts = messages.filter(({ typed }) => typed)
    if (texts.length && this.giveBack(texts.map(({ typed }) => typed).join('\n'))) for (const message of texts) delete message.lost
  }

  /** Whether a file can be uploaded now. If the file store needs no form fields, there is nothing to wait for. */
  private get canUpload() {
    return this.hasUploadFields || !Object.keys(this.opened?.config.upload.multipart ?? {}).length
  }

  private askForFields() {
    this.send({ a: 'getUploadMultipart' })
  }

  private setRepresentative(csr = '', nickname = '') {
    this.csr = csr
    Object.assign(this.now, { title: `客服 ${nickname} 为您服务`, warning: '' })
  }

  private get typingDisplay() {
    return parseInt(String(this.opened?.config.input_status_display))
  }

  private isCsr = (user: unknown) => String(user) === String(this.csr)
  private isThisTalk = (session: unknown) => String(session) === String(this.sessionId)

  private send(command: ChatCommand) {
    this.connection?.send(command)
  }

  /** Requests the newest page again, because it has the messages that were written while the connection was broken. */
  private readAgain() {
    this.now.page = 1
    this.since = []
    this.requestPage()
  }

  private requestPage() {
    this.pageRequested = true
    this.send({ a: 'chatRecord', data: { session_id: this.sessionId, page: this.now.page } })
  }

  private find = (id: unknown) => messagesOf(this.now.groups).find((message) => message.id === String(id))

  private add(message: Message) {
    append(this.now.groups, message)
    this.since.push(message)
    return message
  }

  private remove(message: Message) {
    for (const group of this.now.groups) group.data = group.data.filter((one) => one !== message)
  }
}
