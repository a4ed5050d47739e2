import { call, type Answer } from '@/app/request'
import { NoReply } from '@/platform/http'

/**
 * Judges by an application's state whether a step was taken. The result is `undefined` if the state doesn't show this. `refused`
 * is true if the server refused the step.
 */
export type WasDone = (state: string, refused: boolean) => boolean | undefined

type StateOf = (serialNo: string) => Promise<Answer<string> | undefined>
const bizState: StateOf = (serialNo) => call('radedeout.getBizState', { serialNo })

/**
 * If the state can't be loaded, a refused step still counts as refused. The result of a step that got no answer stays unknown.
 */
function undefinedIfNoReply(error: unknown) {
  if (!(error instanceof NoReply)) throw error
  return undefined
}

/**
 * The answer to a step that an application takes only once. If no answer came, or the server refused the step, the application's
 * state is checked. Perhaps the step was taken in another window, or only its answer got lost.
 */
export async function answerOrState<Value>(
  serialNo: string,
  wasDone: WasDone,
  step: Promise<Answer<Value>>,
  stateOf = bizState,
): Promise<Answer<Value | undefined>> {
  const [end] = await Promise.allSettled([step])
  if (end.status === 'fulfilled' && end.value.done) return end.value
  const state = await stateOf(serialNo).catch(undefinedIfNoReply)
  const done = state?.done ? wasDone(state.value, end.status === 'fulfilled') : undefined
  if (done) return { done: true, value: undefined }
  if (done === undefined && end.status === 'rejected' && end.reason instanceof NoReply) {
    throw new NoReply('网络异常，未能确认是否办理成功，请稍后重试，或前往【办理进度】查看')
  }
  return step
}
