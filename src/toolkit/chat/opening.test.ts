/*
 * Checks how opening a talk, asking for records and uploading a picture cope with replies that
 * lack values or refuse. `opens` makes `fetch` give one fixed reply, so no chat server is needed.
 */
import { expect, test, vi } from 'vitest'
import { questions } from '@/platform/ask'
import { openChat, toolRecords, uploadPicture, type Opened } from './opening'

const opens = (reply: object) => {
  vi.stubGlobal('Audio', class {})
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(reply)))
}

test.each([
  { code: '1' },
  { code: 1, data: { token_list: [], config: { upload: [], toolbar: [] }, new_msg: '0' } },
  { code: 1, data: { token_list: { kefu_token: 7 }, config: {} } },
])('a talk opens even if the server leaves out empty values: %j', async (reply) => {
  opens(reply)
  const { config } = await openChat()
  expect(config).toMatchObject({ announcement: '', upload: { uploadurl: '', cdnurl: '' }, toolbar: {} })
})

test('a tool without records has an empty list', async () => {
  // The reply has no `data`, which `listOrEmpty` turns into an empty list.
  opens({ code: '1' })
  expect(await toolRecords({ title: '', icon_image: '', data_api: 'http://chat.cn/order' })).toEqual([])
})

test.each([
  ['a picture', () => uploadPicture({ config: { upload: { uploadurl: '' } }, tokens: {} } as Opened, new File([], 'a.png'))],
  ['a question for records', () => toolRecords({ title: '', icon_image: '' })],
])('if the server refuses %s, the person reads why', async (_, ask) => {
  opens({ code: 0, msg: '请重新进入客服' })
  // Not awaited yet, because the call settles only after the message to the person has been
  // answered below.
  const answer = ask()
  await vi.waitFor(() => expect(questions[0]).toMatchObject({ text: '请重新进入客服' }))
  questions[0].answer(true)
  // A refusal gives `undefined`, so callers can tell it from an empty list.
  expect(await answer).toBeUndefined()
})
