/*
 * Runs `answerOrState` on pairs of prepared replies, one to the step and one about the state, and
 * compares how it ends. An error in the table becomes a request that fails, anything else an
 * answer. Both replies are passed in, so no request is sent.
 */
import { expect, test } from 'vitest'
import type { Answer } from '@/app/request'
import { NoReply } from '@/platform/http'
import { answerOrState } from './answer-or-state'

const refused = { done: false, words: '材料不完整' } as Answer<never>
const lost = new NoReply()
const at = (value: string) => ({ done: true, value }) as Answer<string>

test.each([
  // the case, the answer to the step, the answer about the state, the result
  ['refused', refused, at('open'), '材料不完整'],
  ['refused, with no reply about the state', refused, lost, '材料不完整'],
  ['unanswered, but taken', lost, at('gone'), 'done'],
  ['unanswered and not taken', lost, at('open'), '网络异常，请稍后重试'],
  ['unanswered, with no reply about the state', lost, lost, /未能确认/],
  ['unanswered, with a state that proves nothing', lost, at(''), /未能确认/],
  ['unanswered, with a refusal to tell the state', lost, refused, /未能确认/],
])('a step that was %s', async (_, step, state, told) => {
  const ends = async <T>(end: T | Error) => {
    if (end instanceof Error) throw end
    return end
  }
  // An empty state is judged `undefined`, so a lost step stays unknown. "open" gives `false`, and
  // the step's own error comes through.
  const answer = answerOrState(
    '3c5e',
    (now) => (now ? now === 'gone' : undefined),
    ends(step),
    () => ends(state),
  )
  expect(await answer.then((end) => (end.done ? 'done' : end.words)).catch(({ message }: Error) => message)).toMatch(told)
})
