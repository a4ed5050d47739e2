/*
 * Checks `Conversation` from the outside: the tests act as the person and as the server, and then
 * compare the shown messages, the sent commands and the texts that were given back. The usual
 * order is to open the line, let the server name the session, and send the newest page of the
 * history, because nothing can be written before there is a session. Most of the difficult cases
 * concern messages whose answer got lost. Only a newly read page can show whether they arrived,
 * and their text must be offered again exactly once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toasts } from '@/platform/ask'
import { Conversation } from './conversation'
import { kinds, messagesOf, type Message } from './history'
import type { Opened } from './opening'
import { PlayedLine } from './played-line'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  // The list of toasts is shared by the tests, so words from one test could otherwise be found in
  // the next.
  toasts.length = 0
})

/** A talk in which the test plays the server. */
function begin(input_status_display: string | number = 1, before: Message[] = [], free = true) {
  const line = new PlayedLine()
  const ring = vi.fn()
  const returned: string[] = []
  // This plays the input field. `push` returns the new length, so the result is true if the field
  // is free. If it isn't, nothing is recorded and the result is false, as `giveBack` requires.
  const chat = new Conversation((text) => free && returned.push(text) > 0)
  chat.startWith(before)
  // The form fields must not be empty. With an empty record `canUpload` is true at once, and the
  // upload test would have nothing to wait for.
  const config = { input_status_display, upload: { multipart: { policy: 'used' } } } as unknown as Opened['config']
  chat.begin({ config, tokens: {}, expression: [], fixed_csr: 'csr_7', connect: line.connect, ring })
  const serve = () => line.tell({ msgtype: 'user_initialize', code: 1, data: { session: { id: 5, csr: 'csr_1', nickname: '小林' } } })
  const page = (page: number, next_page: number | 'done', ...data: object[]) =>
    line.tell({ msgtype: 'chat_record', data: { page, next_page, chat_record: [{ datetime: '昨天', data }] } })
  // The number after each text is its status: 0 is unread, 1 is read, 2 still waits for an answer,
  // and 3 has failed.
  const shown = () => messagesOf(chat.now.groups).map(({ message, status }) => `${message} ${status}`)
  const sent = (a: string) => line.sent.filter((command) => command.a === a).map(({ data }) => data)
  return { line, ring, chat, serve, page, shown, sent, returned }
}

const own = (id: number, message: string) => ({ id, sender: 'me', message, message_type: 0, status: 1 })
const comes = (id: number, message: string, session_id = 5) => ({
  msgtype: 'new_message',
  data: { record_id: String(id), session_id, sender: 'csr_1', message, message_type: 0, status: 0 },
})

test('each message of the person gets its own answer', () => {
  const { line, chat, serve, page, shown, sent, returned } = begin()
  expect(chat.sendMessage('早')).toBe(false)
  line.open()
  expect(chat.sendMessage('早')).toBe(false)
  expect(toasts[0].text).toBe('初始化未完成(会话获取失败)~')
  serve()
  // Ids in the history come from the server, so they can be the same as the phone's own numbers.
  page(1, 'done', own(1, '旧'), own(2, '旧'), own(3, '旧'))
  for (const text of ['一', '二', '三']) chat.sendMessage(text)
  const [first, second, third] = sent('sendMessage').map((data) => data!.message_id)
  line.tell({ msgtype: 'send_message', code: 0, data: { message_id: first, msg: '内容不当' } })
  expect([shown().slice(3), toasts[0].text]).toEqual([['一 3', '二 2', '三 2'], '内容不当'])
  // The answers come in a different order than the messages, so they can be matched only by
  // `message_id`, not by position.
  line.tell({ msgtype: 'send_message', code: 1, data: { message_id: third, id: 9 } })
  line.tell({ msgtype: 'send_message', code: 1, data: { message_id: second, id: 8 } })
  line.tell({ msgtype: 'read_message_done', data: { session_id: 5, record_id: '8' } })
  expect(shown().slice(3)).toEqual(['一 3', '二 1', '三 0'])
  line.tell({ msgtype: 'read_message_done', data: { session_id: 5, record_id: 'all' } })
  // A refused message never counts as read.
  expect(shown()).toEqual(['旧 1', '旧 1', '旧 1', '一 3', '二 1', '三 1'])
  expect(returned).toEqual(['一'])
})

test('after a broken connection no message is shown twice and none is missing', () => {
  const { line, chat, serve, page, shown, sent } = begin()
  line.open()
  serve()
  page(1, 'done', own(1, '好'))
  // The history already has the same text, so the text alone doesn't prove that this message
  // arrived. The second "好" on the page that is read later settles it.
  chat.sendMessage('好')
  chat.sendMessage('还在吗')
  chat.sendMessage('/a.jpg', kinds.picture)
  line.end(1006)
  expect(shown()).toEqual(['好 1', '好 3', '还在吗 3', '/a.jpg 3'])
  vi.advanceTimersByTime(3000)
  line.open()
  serve()
  chat.sendMessage('刚回来')
  line.tell(comes(4, '我在'))
  // The server had received "好" but not the picture. The picture disappears, because it can't be offered again. The two newest
  // messages were written after the page was requested, so the page doesn't contain them.
  page(1, 'done', own(1, '好'), own(2, '好'), { ...own(3, '请稍等'), sender: 'csr_1' })
  expect(shown()).toEqual(['好 1', '好 1', '请稍等 1', '还在吗 3', '刚回来 2', '我在 0'])
  line.tell({ msgtype: 'send_message', code: 1, data: { message_id: sent('sendMessage').at(-1)!.message_id, id: 5 } })
  // The server repeats a message. Its id 4 is already shown, so it isn't added again.
  line.tell(comes(4, '我在'))
  expect(shown().slice(4)).toEqual(['刚回来 0', '我在 0'])
})

test('older pages are put above the newer ones without repeating messages, and only one page is requested at a time', () => {
  const { line, chat, serve, page, shown, sent } = begin()
  chat.loadOlder()
  line.open()
  serve()
  page(1, 2, own(3, '三'), own(4, '四'))
  chat.loadOlder()
  chat.loadOlder()
  // Page 2 repeats "三" from page 1, as happens when new messages shift the pages. It must appear
  // once.
  page(2, 'done', own(3, '三'), own(2, '二'), own(1, '一'))
  chat.loadOlder()
  expect(shown()).toEqual(['一 1', '二 1', '三 1', '四 1'])
  expect(sent('chatRecord')).toEqual([1, 2].map((page) => ({ session_id: 5, page })))
})

test('a message of another talk rings but is not shown', () => {
  const { line, ring, serve, shown, sent } = begin()
  line.open()
  serve()
  line.tell(comes(1, '给别人', 6))
  // The bell comes before the check of the session. Marking as read comes after it, so a message
  // for session 6 is not reported as read.
  expect([shown(), sent('readMessage'), ring.mock.calls.length]).toEqual([[], [], 1])
  line.tell(comes(2, '给您'))
  expect([shown(), sent('readMessage'), ring.mock.calls.length]).toEqual([['给您 0'], [{ record_id: '2', session_id: 5 }], 2])
})

// 0 turns both directions off, and 2 turns off only the display. An empty setting is parsed to
// NaN, which is neither 0 nor 2, so both directions work.
test.each([
  [1, true, true],
  ['2', true, false],
  ['0', false, false],
  ['', true, true],
])('with the setting "%s" the person’s typing is sent: %s, typing on the other side is shown: %s', (setting, isSent, seen) => {
  const { line, chat, serve, sent } = begin(setting)
  line.open()
  serve()
  chat.typing('input')
  line.tell({ msgtype: 'message_input', data: { type: 'input' } })
  expect([sent('messageInput').length === 1, chat.now.typing]).toEqual([isSent, seen])
})

test('the page tells who answers, and whether anybody does', async () => {
  const { line, chat, serve, sent } = begin()
  const { now } = chat
  line.open()
  line.tell({ msgtype: 'initialize' })
  expect(sent('userInitialize')).toEqual([{ fixed_csr: 'csr_7' }])
  line.tell({ msgtype: 'user_initialize', code: 302 })
  expect(now).toMatchObject({ absent: true, title: '当前无客服在线哦~' })
  const answer = chat.leaveMessage({ name: '', contact: '138', message: '' })
  // An answer without a code counts as accepted.
  line.tell({ msgtype: 'leave_message', msg: '留言成功' })
  expect(await answer).toBe(true)
  // Only somebody from "admin" can end the absence. Then the phone asks for a session again, which
  // the second `userInitialize` below shows.
  line.tell({ msgtype: 'online', modulename: 'index', user_id: 'csr_1' })
  expect(sent('userInitialize')).toHaveLength(1)
  line.tell({ msgtype: 'online', modulename: 'admin', user_id: 'csr_1' })
  expect(sent('userInitialize')).toHaveLength(2)
  serve()
  expect(now).toMatchObject({ absent: false, title: '客服 小林 为您服务' })
  // The state carries over from one event to the next. The status of "csr_2" changes nothing until
  // the transfer makes that person the representative. Code 302 then gives only a warning, because
  // a representative is already known.
  const warnings = [
    { msgtype: 'offline', user_id: 'csr_1' },
    { msgtype: 'online', modulename: 'admin', user_id: 'csr_1' },
    { msgtype: 'csr_change_status', data: { csr: 'csr_1', csr_status: '1' } },
    { msgtype: 'csr_change_status', data: { csr: 'csr_2', csr_status: 3 } },
    { msgtype: 'transfer_done', data: { csr: 'csr_2', nickname: '小周' } },
    { msgtype: 'csr_change_status', data: { csr: 'csr_2', csr_status: 7 } },
    { msgtype: 'user_initialize', code: 302 },
    { msgtype: 'csr_change_status', data: { csr: 'csr_2', csr_status: 3 } },
  ].map((event) => (line.tell(event), now.warning))
  expect(warnings).toEqual(['客服离线~', '', '客服繁忙~', '客服繁忙~', '', '客服未知~', '客服离线~', ''])
  line.tell({ msgtype: 'clear', msg: '会话结束' })
  // The talk was finished by "clear", so even a code that otherwise leads to a new attempt doesn't
  // open the line again.
  line.end(1006)
  vi.advanceTimersByTime(60_000)
  expect([now.ended, sent('clear').length, line.begun.length]).toEqual([true, 1, 1])
})

test('a connection without an answer is opened again; only text that the server does not have is given back, and only once', () => {
  const { line, chat, serve, page, shown, sent, returned } = begin()
  const again = (...data: object[]) => {
    vi.advanceTimersByTime(3000)
    line.open()
    serve()
    page(1, 'done', ...data)
  }
  line.open()
  serve()
  page(1, 'done')
  chat.sendMessage('答复了')
  line.tell({ msgtype: 'send_message', code: 1, data: { message_id: sent('sendMessage')[0]!.message_id, id: 1 } })
  // The time limit of the answered message passes here without effect, so there is still just one
  // attempt.
  vi.advanceTimersByTime(10_000)
  expect(line.begun).toHaveLength(1)
  for (const text of ['到了', '[没到] http://a.cn', '也没到']) chat.sendMessage(text)
  vi.advanceTimersByTime(10_000)
  expect(shown().map((text) => text.at(-1))).toEqual(['0', '3', '3', '3'])
  // Nothing is given back yet, because the messages may have arrived although their answers
  // didn't. The next page decides that.
  expect([returned, chat.now.connected]).toEqual([[], false])
  // A second talk starts with the same open messages, as if the page had been closed and opened
  // again. It must come to the same result as the first.
  const reopened = begin(1, chat.unanswered)
  again(own(1, '答复了'), own(2, '到了'))
  expect(returned).toEqual(['[没到] http://a.cn\n也没到'])
  reopened.line.open()
  reopened.serve()
  reopened.page(1, 'done', own(1, '答复了'), own(2, '到了'))
  expect([reopened.returned, reopened.chat.unanswered]).toEqual([returned, []])
  // The text is sent once more. This time it arrives, and only the answer gets lost.
  chat.sendMessage('也没到')
  vi.advanceTimersByTime(10_000)
  again(own(1, '答复了'), own(2, '到了'), own(3, '也没到'))
  expect([returned.length, shown().slice(2)]).toEqual([1, ['也没到 1', expect.stringContaining('没到'), '也没到 3']])
})

test.each([
  ['is offered again', true, [], ['好'], 0],
  ['waits while something else is being written', false, [], [], 1],
  ['had arrived', true, [2], [], 0],
])('a message with the same text as an earlier one, unanswered when the page closed, %s', (_, free, more, back, waiting) => {
  const { line, chat, serve, page } = begin()
  line.open()
  serve()
  page(1, 'done', own(1, '好'))
  chat.sendMessage('好')
  // The messages pass through JSON, so what `unanswered` gives must still be usable as plain data,
  // without the identity of its objects.
  const reopened = begin(1, JSON.parse(JSON.stringify(chat.unanswered)), free)
  reopened.line.open()
  reopened.serve()
  // With one "好" the page shows just the earlier message, so the new one is lost. With two, it had
  // arrived.
  reopened.page(1, 'done', ...[1, ...more].map((id) => own(id, '好')))
  expect([reopened.returned, reopened.chat.unanswered.length]).toEqual([back, waiting])
})

test('a refused message also waits while something else is being written', () => {
  const { line, chat, serve, page, sent } = begin(1, [], false)
  line.open()
  serve()
  page(1, 'done')
  chat.sendMessage('好')
  // The field is occupied, so the refused text stays marked as lost. The next talk offers it when
  // its newest page comes.
  line.tell({ msgtype: 'send_message', code: 0, data: { message_id: sent('sendMessage')[0]!.message_id, msg: '内容不当' } })
  const reopened = begin(1, chat.unanswered)
  reopened.line.open()
  reopened.serve()
  reopened.page(1, 'done')
  expect([reopened.returned, reopened.chat.unanswered]).toEqual([['好'], []])
})

// A cut line is opened again after 3 seconds. A dead one is noticed only after 10 seconds without
// form fields, which makes 13 with the pause.
test.each([
  ['was cut', true, 3000],
  ['is dead although nobody has closed it', false, 13_000],
])('if the connection %s, a picture waits for a new connection and its own form fields', async (_, cut, away) => {
  const { line, chat, sent } = begin()
  const ready = vi.fn()
  line.open()
  if (cut) line.end(1006)
  chat.prepareUpload()
  void chat.reconnected().then(ready)
  await vi.advanceTimersByTimeAsync(away)
  line.open()
  await vi.advanceTimersByTimeAsync(400)
  // On a cut line the request waits for the new connection, so there is one. On a dead line the
  // first request went out in vain and is repeated. The picture still waits, because no fields
  // have come.
  expect([sent('getUploadMultipart').length, ready.mock.calls.length]).toEqual([cut ? 1 : 2, 0])
  line.tell({ msgtype: 'upload_multipart', data: { upload_multipart: { policy: 'new' } } })
  await vi.advanceTimersByTimeAsync(200)
  expect(ready).toHaveBeenCalled()
})

test('the talk works if the server writes flags as text, leaves out empty values, or sends an empty list in place of a record', () => {
  const { line, ring, chat, page, shown, sent } = begin()
  const { now } = chat
  const session = { id: '5', csr: 7, nickname: null, user_tourists: '0' }
  line.open()
  // This frame is valid JSON but has no event in it. It must be ignored without an error.
  line.tell('null')
  line.tell({ msgtype: 'initialize', data: { new_msg: 'false' } })
  line.tell({ msgtype: 'user_initialize', code: '1', data: { session } })
  expect([now.visitor, now.title, ring.mock.calls.length]).toEqual([false, '客服  为您服务', 0])
  // An empty list has no page number, so it counts as the page that was requested, and the history
  // as complete.
  line.tell({ msgtype: 'chat_record', data: [] })
  line.tell({ msgtype: 'chat_record', data: { page: '1', next_page: '2', chat_record: [null, { datetime: '昨天' }] } })
  expect(now.page).toBe(2)
  page(1, 'done', { id: 1, sender: 7, message: '在' })
  line.tell({ msgtype: 'offline', user_id: '7' })
  chat.sendMessage('好')
  // Here the numbers come back as text and the id as a number. Both sides are converted before
  // they are compared, otherwise "好" would never become read.
  line.tell({ msgtype: 'send_message', code: '1', data: { message_id: String(sent('sendMessage')[0]!.message_id), id: 2 } })
  line.tell({ msgtype: 'read_message_done', data: { session_id: 5, record_id: '2' } })
  expect([shown(), now.warning]).toEqual([['在 0', '好 1'], '客服离线~'])
  line.tell({ msgtype: 'user_initialize', code: 1, data: { session: { ...session, user_tourists: '1' } } })
  expect(now.visitor).toBe(true)
  // Without a session the id falls back to 0, and writing is refused again.
  line.tell({ msgtype: 'user_initialize', code: 1, data: [] })
  expect(chat.sendMessage('好')).toBe(false)
})

test('leaving a message fails if the server refuses it or doesn’t answer, with or without a connection', async () => {
  const { line, chat } = begin()
  const words = { name: '', contact: '138', message: '' }
  await expect(chat.leaveMessage(words)).rejects.toThrow('网络连接异常')
  line.open()
  const refused = chat.leaveMessage(words)
  line.tell({ msgtype: 'leave_message', code: 0, msg: '留言过于频繁' })
  expect(await refused).toBe(false)
  const broken = chat.leaveMessage(words)
  line.end(1006)
  await expect(broken).rejects.toThrow('网络连接异常')
  // The first attempt failed before anything was sent, so only two commands went out.
  expect(line.sent).toHaveLength(2)
  vi.advanceTimersByTime(3000)
  line.open()
  const silent = chat.leaveMessage(words)
  // Silence counts as a broken connection after 10 seconds, and closing it ends the wait for the
  // answer.
  vi.advanceTimersByTime(10_000)
  await expect(silent).rejects.toThrow('网络连接异常')
  expect(chat.now.connected).toBe(false)
})
