import { call, type Answer } from '@/app/request'
import { NoReply } from '@/platform/http'

/**
 * Whether an application's present state shows that a step was taken, or `undefined` if the state can't tell. `refused` is
 * true if the server refused the step.
 */
export type WasDone = (state: string, refused: boolean) => boolean | undefined

type StateOf = (serialNo: string) => Promise<Answer<string> | undefined>
const bizState: StateOf = (serialNo) => call('radedeout.getBizState', { serialNo })

/** If there is no reply about the state either, a refusal of the step stands, and a missing answer stays missing. */
function undefinedIfNoReply(error: unknown) {
  if (!(error instanceof NoReply)) throw error
  return undefined
}

/**
 * The answer to a step that an application takes only once. If no answer came, or a refusal, the application's state
 * decides. The step may have been taken although its answer got lost, or in another window.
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
