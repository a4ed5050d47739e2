import { call, valueOrThrow, type Answer } from '@/app/request'
import { say, toast } from '@/platform/ask'

/** Whom a question to the server is about. */
export interface Who {
  name: string
  zjNum: string
}

/** The value, or nothing once the refusal has been said: the service's own refusals pass by, others wait to be read. */
export async function valueOrSay<Value>(answer: Promise<Answer<Value>>): Promise<Value | undefined> {
  const got = await answer
  if (got.done) return got.value
  const words = got.words || '查询失败，请稍后重试'
  if (got.code === '0') toast(words)
  else await say(words)
}

/** What the server knows of a person's or an enterprise's identity, with its pictures or without. */
export const askState = ({ name, zjNum }: Who, pictures = false) =>
  call('radede.ifRealName', { perName: name, certNum: zjNum, ifNeedImg: pictures ? '1' : '0' })

/** Whether a person or enterprise is confirmed; nothing when the question was refused. */
export async function isConfirmed(who: Who): Promise<boolean | undefined> {
  const state = await valueOrSay(askState(who))
  return state && state.realState !== '0'
}

/** Whether somebody has been confirmed since: `before` tells when they were the last time, if ever. */
export async function confirmedSince(who: Who, before = '') {
  const { realState, realDate } = await valueOrThrow(askState(who))
  return realState !== '0' && realDate !== before
}
