import { expect, test } from 'vitest'
import { useStandIn } from '../../../sandbox/standin'
import { top } from '@/platform/pages'
import { CulChat } from './knowledge'

useStandIn()

test('the two inputs take turns; a question gets an answer or an action', async () => {
  const chat = new CulChat()
  await chat.sub1('营业执照')
  await chat.sub2('营业执照')
  // Dropped without a message, because the text accepted before it has set `conversion` to false.
  await chat.sub2('名称')
  // An empty text adds no message but still passes the turn, so the second input is accepted next.
  await chat.sub1('')
  await chat.sub2('天气')
  await chat.sub1('预填报')
  expect(chat.msgs.map(({ type, data }) => [type, data])).toEqual([
    [0, '营业执照'],
    [1, expect.stringContaining('营业执照')],
    [0, '天气'],
    [1, '我不知道该怎么回答你这个问题'],
    [0, '预填报'],
    [2, '点击填写信息'],
  ])
  expect(chat.scrollIndex).toBe('msg-5')
  await chat.zixuncallback(chat.msgs[5].click!)
  expect(top()?.path).toBe('pages/zixun/fill')
})
