import { NoReply } from '@/platform/http'
import type { Answer } from './request'

/**
 * A step that must not be taken twice. Where its answer got lost, one question tells whether the server took it;
 * without an answer to that one the step counts as failed. A refusal stays a refusal.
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
