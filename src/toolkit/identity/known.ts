import { call, valueOrThrow, type Answer } from '@/app/request'
import { say, toast } from '@/platform/ask'

/** The person or enterprise that a question to the server is about. */
export interface Who {
  name: string
  zjNum: string
}

/** Gives the value, or `undefined` after a refusal. A refusal by the service itself is shown as a toast, others as a dialog. */
export async function valueOrSay<Value>(answer: Promise<Answer<Value>>): Promise<Value | undefined> {
  const got = await answer
  if (got.done) return got.value
  const words = got.words || '查询失败，请稍后重试'
  if (got.code === '0') toast(words)
  else await say(words)
}

/** Asks what the server knows of the identity of a person or an enterprise, with or without the pictures. */
export const askState = ({ name, zjNum }: Who, pictures = false) =>
  call('radede.ifRealName', { perName: name, certNum: zjNum, ifNeedImg: pictures ? '1' : '0' })

/** Whether a person or an enterprise is confirmed, or `undefined` if the server refused to answer. */
export async function isConfirmed(who: Who): Promise<boolean | undefined> {
  const state = await valueOrSay(askState(who))
  return state && state.realState !== '0'
}

/** Whether somebody was confirmed at another time than `before`. If `before` is empty, any confirmation counts. */
export async function confirmedSince(who: Who, before = '') {
  const { realState, realDate } = await valueOrThrow(askState(who))
  return realState !== '0' && realDate !== before
}
