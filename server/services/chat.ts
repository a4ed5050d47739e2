/*
 * Runs the customer service chat over HTTP addresses, a WebSocket and orders of the control page,
 * which all work on the same `world.chat`. The app first calls the initialize address, which finds
 * or opens a talk and stores a token for its owner. It then connects with this token, which ties
 * the connection to the talk, and each later message is checked before its action runs. Records
 * are stored in the talk, so they outlast a connection. The `tokens` map holds both session tokens
 * and upload policies.
 */
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type RawData, type WebSocket } from 'ws'
import { recordId } from '../accounts.ts'
import { representatives, chatPage, talkOf, type Chat, type ChatRecord, type Talk } from '../chat.ts'
import { misfit, type Args } from '../operation.ts'
import { pictures, ring } from '../pictures/chat.ts'
import { newId } from '../values.ts'
import type { World } from '../world.ts'
import { json, type Address } from './address.ts'

/** Customer service: one representative who reads and answers. */

const answers: [about: RegExp, words: string][] = [
  [/时间|几点|上班/, '人工服务时间为工作日 8:30 至 17:30。'],
  [/进度|多久|到哪/, '<p>在“办理进度”中可以看到每项业务办到了哪一步，材料齐全的一般一个工作日内办结。</p>'],
  [/名称|字号/, '名称可以先在首页的“企业名称自主查询”中查一查是否重名。'],
  [/谢/, '不客气，祝您生意兴隆！'],
]
/**
 * By `message_type`. Type 0 is plain text and is matched against `answers` instead. A type that is
 * missing here gets the general answer.
 */
const received: Record<number, string> = { 1: '图片已收到。', 4: '您想了解这个事项的哪方面？', 5: '这项业务有什么问题吗？' }
const otherwise = '这个问题请咨询当地的登记机关。'

// ---- Messages to the person

type Event = { msgtype: string; [more: string]: unknown }

/**
 * Without `to`, the event goes to all connections. With it, the event reaches every connection of
 * that talk, as one person can have several open.
 */
function broadcast({ wires }: Chat, event: Event, to?: Talk) {
  for (const [wire, talk] of wires) if (!to || talk === to) wire.send(JSON.stringify(event))
}

/**
 * Ids count up across all talks of the chat, so none occurs twice. A record starts unread, with
 * status 0. The returned object is the stored one, so later changes of its status show in the
 * history.
 */
function write(chat: Chat, talk: Talk, record: Pick<ChatRecord, 'sender' | 'message' | 'message_type'>) {
  const written = { id: ++chat.lastId, ...record, status: 0, time: Date.now() }
  talk.records.push(written)
  return written
}

/**
 * Stores the message before sending it. A person without an open connection therefore finds it in
 * the history later.
 */
function say(chat: Chat, talk: Talk, message: string, message_type = 0) {
  const { id, ...record } = write(chat, talk, { sender: chat.representative.id, message, message_type })
  // The ids are texts in this message, but numbers in the history.
  broadcast(chat, { msgtype: 'new_message', code: 1, data: { ...record, record_id: String(id), session_id: talk.id } }, talk)
}

/** Reads what the person wrote, and answers after a moment. */
function readAndAnswer(chat: Chat, talk: Talk, { id, message, message_type }: ChatRecord) {
  // Duty is checked when the timer fires, not when it is set, so going off duty in between cancels
  // the answer. `unref` lets the process end while a timer is still waiting.
  const later = (ms: number, work: () => void) => setTimeout(() => chat.onDuty && work(), ms).unref()
  // The read mark and the typing sign come at 300 ms, well before the answer at 1200 ms.
  later(300, () => {
    for (const record of talk.records) if (record.id === id) record.status = 1
    broadcast(chat, { msgtype: 'read_message_done', data: { session_id: talk.id, record_id: id } }, talk)
    broadcast(chat, { msgtype: 'message_input', data: { type: 'input' } }, talk)
  })
  // The first matching pattern wins. A text with both 进度 and 名称 gets the answer about progress,
  // because that pattern stands earlier.
  const answer = message_type ? received[message_type] : answers.find(([about]) => about.test(message))?.[1]
  later(1200, () => say(chat, talk, answer ?? otherwise))
}

// ---- Messages from the person's phone

interface Wire {
  chat: Chat
  talk: Talk
  /**
   * Sends to the asking connection alone, while `broadcast` reaches all connections of the talk.
   */
  reply: (event: Event) => void
}

const half_an_hour = 1_800_000

/** The reason why a message is refused. Empty if it is accepted. */
function refusalOf(talk: Talk, message: string, sessionId: unknown) {
  if (talk.visitor) return '请登录后发送消息'
  // Compared as texts, because the id may come back from the app as a number or as a text.
  if (String(sessionId) !== String(talk.id)) return '会话不存在'
  // A message of exactly 5000 characters still passes.
  return message.length > 5000 ? '消息内容过长' : ''
}

/**
 * `data` names the fields that `misfit` checks before `run` is called. Actions that need no answer
 * still have an entry, as they would otherwise be refused as unknown.
 */
const actions: Record<string, { data: string[]; run: (wire: Wire, data: Args) => void }> = {
  ping: { data: [], run: () => {} },
  userInitialize: {
    data: ['fixed_csr?'],
    run({ chat, talk, reply }) {
      // Returns before the greeting, so nothing is written to the talk while nobody is on duty.
      if (!chat.onDuty) return reply({ msgtype: 'user_initialize', code: 302, msg: '当前无客服在线', data: {} })
      // Any record of the last half hour, from either side, prevents a second greeting, so
      // reconnecting does not repeat it. The greeting is only stored, not sent: the app sees it
      // when it asks for the history.
      if (!talk.records.some(({ time }) => time > Date.now() - half_an_hour))
        write(chat, talk, {
          sender: chat.representative.id,
          message: `您好，我是客服${chat.representative.nickname}，请问有什么可以帮您？`,
          message_type: 0,
        })
      const session = {
        id: talk.id,
        csr: chat.representative.id,
        nickname: chat.representative.nickname,
        user_tourists: talk.visitor ? '1' : '0',
      }
      reply({ msgtype: 'user_initialize', code: 1, msg: 'ok', data: { session } })
    },
  },
  sendMessage: {
    data: ['message', 'message_type', 'session_id', 'modulename', 'message_id'],
    // `message_id` is the app's own id. Both replies return it, so that the app can tell which
    // message was accepted or refused.
    run({ chat, talk, reply }, { message, message_type, session_id, message_id }) {
      const refused = refusalOf(talk, message, session_id)
      if (refused) return reply({ msgtype: 'send_message', code: 0, data: { message_id, msg: refused } })
      const record = write(chat, talk, { sender: 'me', message, message_type })
      reply({ msgtype: 'send_message', code: 1, data: { message_id, id: String(record.id), msg: '' } })
      // Off duty, the message is stored all the same, but it gets no answer, even when duty starts
      // again.
      if (chat.onDuty) readAndAnswer(chat, talk, record)
    },
  },
  readMessage: {
    data: ['record_id', 'session_id'],
    run({ talk }, { record_id }) {
      // Record ids are sent as texts in new messages and as numbers in the history, so both sides
      // are turned into texts.
      for (const record of talk.records) if (String(record.id) === String(record_id)) record.status = 1
    },
  },
  chatRecord: {
    data: ['session_id', 'page'],
    run: ({ talk, reply }, { page }) => reply({ msgtype: 'chat_record', code: 1, data: chatPage(talk, Number(page)) }),
  },
  messageInput: { data: ['session_id', 'session_user', 'type'], run: () => {} },
  leaveMessage: {
    data: ['name', 'contact', 'message'],
    run({ chat, reply }, words) {
      if (!words.contact) return reply({ msgtype: 'leave_message', code: 0, msg: '请填写联系方式' })
      // Orders of the control page return this list. Leaving a message works on and off duty.
      chat.left.push(words)
      reply({ msgtype: 'leave_message', code: 1, msg: '留言成功，我们会尽快与您联系' })
    },
  },
  getUploadMultipart: {
    data: [],
    // An upload uses up its policy, so the app needs a new one for the next picture.
    run: ({ chat, reply }) => reply({ msgtype: 'upload_multipart', data: { upload_multipart: { policy: newPolicy(chat) } } }),
  },
}

/** Makes an upload policy, which is a code that permits one upload. The app has to send this code with the picture. */
function newPolicy({ tokens }: Chat) {
  const policy = newId()
  tokens.set(policy, 'upload')
  return policy
}

/** In addresses, the token has "~" instead of "|". */
const ownerOf = ({ tokens }: Chat, query: URLSearchParams) => tokens.get((query.get('token') ?? '').replaceAll('~', '|'))

/**
 * An unknown token gives no talk. Such a connection is not registered and is told to clear its
 * session. Its later messages are still checked, but no action runs.
 */
function connect({ chat }: World, wire: WebSocket, query: URLSearchParams) {
  const reply = (event: Event) => wire.send(JSON.stringify(event))
  const talk = chat.talks.get(ownerOf(chat, query) ?? '')
  if (talk) chat.wires.set(wire, talk)
  wire.on('close', () => chat.wires.delete(wire))
  // An invalid message closes only this connection.
  const fail = (error: unknown) => {
    console.warn(`stand-in: chat: ${String(error)}`)
    // Terminating also raises the close event, which removes the connection from `wires`.
    wire.terminate()
  }
  wire.on('error', fail)
  const receive = (frame: RawData) => {
    const { c, a, data } = JSON.parse(String(frame))
    // The app ends its session this way. 1000 is the code for a normal closing.
    if (a === 'clear') return wire.close(1000)
    const action = c === 'Message' && actions[a]
    const wrong = action ? misfit(action.data, data) : `unknown action ${a}`
    if (wrong) console.warn(`stand-in: chat ${a}: ${wrong}`)
    // A message that can be parsed but has an unknown action or wrong fields gets a reply, and the
    // connection stays open. Text that is not JSON throws instead and ends in `fail`.
    if (!action || wrong) return reply({ msgtype: 'show_msg', msg: wrong })
    if (talk) action.run({ chat, talk, reply }, data)
  }
  wire.on('message', (frame) => {
    try {
      receive(frame)
    } catch (error) {
      fail(error)
    }
  })
  reply(talk ? { msgtype: 'initialize', data: { new_msg: false } } : { msgtype: 'clear', msg: '会话已失效，请重新进入' })
}

/** Accepts the chat's connections on the server's own port. Upgrade requests for other paths are left to other handlers. */
export function chatSocket(world: World) {
  // This server opens no port. The caller has to pass upgrade requests to the returned function.
  const server = new WebSocketServer({ noServer: true })
  return (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    // An error on one connection must not stop the whole server.
    socket.on('error', () => socket.destroy())
    const [path, query] = (request.url ?? '').split('?')
    if (path === '/webstock') server.handleUpgrade(request, socket, head, (wire) => connect(world, wire, new URLSearchParams(query)))
  }
}

// ---- Orders of the control page

interface Order {
  /** The representative sends this text to everybody. If `type` is 1, the text is the address of a picture. */
  say?: string
  type?: number
  /**
   * Leaving this out keeps the present duty, while `false` ends it.
   */
  duty?: boolean
  transfer?: boolean
  /** Closes all connections with this code. The code 1006 cuts them without a closing message. */
  close?: number
}

/**
 * One order can hold several parts. They run in this sequence: the text still comes from the old
 * representative, and connections close last, so the events before are sent first. An empty order
 * changes nothing and just reports the state.
 */
export function orderChat({ chat }: World, { say: words, type, duty, transfer, close }: Order) {
  if (words) for (const talk of chat.talks.values()) say(chat, talk, words, type)
  if (transfer) {
    // Takes the first representative who is not the present one, so the list needs at least two.
    chat.representative = representatives.find((one) => one !== chat.representative)!
    broadcast(chat, { msgtype: 'transfer_done', data: { csr: chat.representative.id, nickname: chat.representative.nickname } })
  }
  if (duty !== undefined) {
    chat.onDuty = duty
    broadcast(
      chat,
      duty
        ? { msgtype: 'online', modulename: 'admin', user_id: chat.representative.id }
        : { msgtype: 'offline', user_id: chat.representative.id },
    )
  }
  if (close) for (const wire of chat.wires.keys()) close === 1006 ? wire.terminate() : wire.close(close)
  // Connections that were just closed can still count as open here, because they leave `wires`
  // only with their close event.
  return { onDuty: chat.onDuty, agent: chat.representative.nickname, open: chat.wires.size, left: chat.left }
}

// ---- The addresses of the chat service

const addons = '/through/addons/kefu'
const assets = '/through/assets'

/**
 * Each call makes a fresh upload policy. The upload addresses use the origin of the request, so
 * they lead back to the host that the app called.
 */
const config = ({ origin }: URL, chat: Chat) => ({
  announcement: '人工服务时间为工作日 8:30 至 17:30，其他时间请留言。',
  wss_switch: '0',
  input_status_display: '1',
  ringing: '/addons/kefu/audio/message.wav',
  __CDN__: '',
  upload: { uploadurl: `${origin}${addons}/upload`, cdnurl: `${origin}${assets}`, multipart: { policy: newPolicy(chat) } },
  toolbar: {
    expression: { title: '表情' },
    order: { title: '我的办件', icon_image: `${assets}/addons/kefu/img/order.svg`, data_api: `${addons}/tool/order` },
    goods: { title: '办事事项', icon_image: `${assets}/addons/kefu/img/goods.svg`, data_api: `${origin}${addons}/tool/goods` },
    file: { title: '图片', icon_image: `${assets}/addons/kefu/img/file.svg` },
  },
})

const tools: Record<string, Record<string, string>[]> = {
  order: [
    { 业务: '个体工商户设立登记', 名称: '云岭区山岚茶庄', 状态: '已发照' },
    { 业务: '个体工商户变更登记', 名称: '云岭区山岚茶庄', 状态: '草稿' },
  ],
  goods: [
    { 事项: '个体工商户设立登记', 办理时限: '1个工作日', 收费: '不收费' },
    { 事项: '企业名称自主申报', 办理时限: '即时办结', 收费: '不收费' },
    { 事项: '股权出质设立登记', 办理时限: '1个工作日', 收费: '不收费' },
  ],
}

export const chatService: Record<string, Address> = {
  [`${addons}/index/initialize`]({ world: { chat, accounts }, url }) {
    const asked = Object.fromEntries(url.searchParams)
    const wrong = misfit(['modulename', 'token', 'kefu_tourists_token', 'fixed_csr', 'userName', 'userId'], asked)
    if (wrong) return json({ code: 0, msg: wrong, data: null })
    const known = accounts.some((account) => recordId(account) === asked.userId)
    // A visitor's token is kept only if it belongs to a visitor's talk. Otherwise, for example if
    // it names the talk of an account, a new one is made.
    const visitor = chat.talks.get(asked.kefu_tourists_token)?.visitor ? asked.kefu_tourists_token : newId()
    const owner = known ? asked.userId : visitor
    // Without a known account the talk is a visitor's, and `refusalOf` then refuses its messages.
    const talk = talkOf(chat, owner, !known)
    // The token contains "|", which the app writes as "~" in addresses: 7|abc arrives as 7~abc,
    // and `ownerOf` turns it back.
    const kefu_token = `${talk.id}|${newId()}`
    chat.tokens.set(kefu_token, owner)
    const new_msg = talk.records.some(({ sender, status }) => sender !== 'me' && !status)
    return json({
      code: 1,
      msg: '',
      data: { token_list: { kefu_token, kefu_tourists_token: visitor }, config: config(url, chat), new_msg },
    })
  },
  async [`${addons}/upload/webstock`]({ world: { chat }, url, form }) {
    const sent = await form()
    const file = sent.get('file')
    if (!ownerOf(chat, url.searchParams)) return json({ code: 0, msg: '请重新进入客服' })
    // Deleting is also the test, since `delete` returns false for an unknown policy. The session
    // is checked first, so a failed session keeps the policy. A refused file does use it up.
    if (!chat.tokens.delete(String(sent.get('policy')))) return json({ code: 0, msg: '上传凭证无效' })
    if (!(file instanceof File) || !/^image\/(jpeg|png|gif|webp|bmp)$/.test(file.type)) return json({ code: 0, msg: '只能上传图片' })
    const path = `/uploads/${newId()}`
    chat.files.set(path, { type: file.type, body: Buffer.from(await file.arrayBuffer()) })
    // The path is relative to `cdnurl`. The picture is later requested below `assets`, and the
    // uploads address cuts that part off to get this key again.
    return json({ code: 1, msg: '上传成功', data: { url: path } })
  },
  // The last part of the path chooses the list: /tool/order gives the entry `order`. An unknown
  // name gives an empty list.
  [`${addons}/tool/`]: ({ url }) => json({ code: 1, msg: '', data: tools[url.pathname.split('/').at(-1)!] ?? [] }),
  [`${assets}/uploads/`]: ({ world: { chat }, url }) => chat.files.get(url.pathname.slice(assets.length)),
  [`${assets}/addons/kefu/audio/`]: () => ({ type: 'audio/wav', body: ring() }),
  [`${assets}/addons/kefu/img/`]({ url }) {
    const body = pictures[url.pathname.slice(`${assets}/addons/kefu/img/`.length)]
    return body ? { type: 'image/svg+xml', body } : undefined
  },
}
