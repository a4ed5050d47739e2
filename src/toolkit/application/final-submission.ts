import { call, type Answer } from '@/app/request'
import { drafts } from './load'
import { answerOrState, type WasDone } from './answer-or-state'

/** The state of an application before its final submission, or `undefined` if the server didn't tell it. */
export async function stateBefore(serialNo: string): Promise<string | undefined> {
  const state = await call('radedeout.getBizState', { serialNo }).catch(() => undefined)
  return state?.done ? state.value : undefined
}

const notIn = ['', ...drafts, 'RADEDE_RejectTermination']

/** The states right after a submission. `PreAudit` follows if the application is handled at the office's counter. */
const submittedStates = ['WaitSign', 'PreAudit']

/** Whether an application was submitted. `before` is its state before the submission. */
export const hasGoneIn =
  (before: string): WasDone =>
  (state, refused) =>
    state !== before && (refused ? submittedStates.includes(state) : !notIn.includes(state))

/**
 * The answer to an application's final submission, which is possible only once. If `before` is unknown, the current state isn't
 * checked, because there is nothing to compare it with.
 */
export const submissionAnswer = (serialNo: string, before: string | undefined, step: Promise<Answer<void>>) =>
  before === undefined
    ? answerOrState(
        serialNo,
        () => false,
        step,
        async () => undefined,
      )
    : answerOrState(serialNo, hasGoneIn(before), step)
