import { NoReply } from '@/platform/http'
import type { Answer } from './request'

/**
 * Waits for a step that must not be taken twice. If the server's reply is lost, `wasDone` asks the server whether the step was
 * taken. If `wasDone` can't confirm this, an error is thrown. If the server refused the step, the refusal is returned.
 */
export async function answerOrCheck<Value>(
  step: Promise<Answer<Value>>,
  wasDone: () => Promise<boolean | undefined>,
): Promise<Answer<Value | undefined>> {
  try {
    return await step
  } catch (error) {
    if (error instanceof NoReply && (await wasDone().catch(() => false))) return { done: true, value: undefined }
    throw error
  }
}
