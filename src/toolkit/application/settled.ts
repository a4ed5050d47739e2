import { call, type Answer } from '@/app/request'

/**
 * The answer to a step that an application takes only once. Where none came, or a refusal, the application's state
 * tells: the step may have been taken although its answer got lost, or in another window.
 */
export async function settled(serialNo: string, taken: (state: string) => boolean, step: Promise<Answer<void>>): Promise<Answer<void>> {
  const [end] = await Promise.allSettled([step])
  if (end.status === 'fulfilled' && end.value.done) return end.value
  const state = await call('radedeout.getBizState', { serialNo })
  return state.done && taken(state.value) ? { done: true, value: undefined } : step
}
