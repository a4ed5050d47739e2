import { call, type Answer } from '@/app/request'

/** Whether the state that an application has now shows that a step was taken; `refused` when the server said no to it. */
export type Taken = (state: string, refused: boolean) => boolean

/**
 * The answer to a step that an application takes only once. Where none came, or a refusal, the application's state
 * tells: the step may have been taken although its answer got lost, or in another window.
 */
export async function settled<Value>(
  serialNo: string,
  taken: Taken,
  step: Promise<Answer<Value>>,
  stateOf: (serialNo: string) => Promise<Answer<string>> = (serialNo) => call('radedeout.getBizState', { serialNo }),
): Promise<Answer<Value | undefined>> {
  const [end] = await Promise.allSettled([step])
  if (end.status === 'fulfilled' && end.value.done) return end.value
  const state = await stateOf(serialNo)
  return state.done && taken(state.value, end.status === 'fulfilled') ? { done: true, value: undefined } : step
}
