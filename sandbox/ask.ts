import type { OperationCode } from '@/app/operations'
import type { Next } from '../server/world'

/** How the next call of an operation ends. The stand-in server accepts misspelt operations, but this type doesn't. */
export type NextReply = Next & { operation: OperationCode }

/** The function that tests use to read and change the stand-in server. */
export interface AskInTest {
  (path: 'next', order: NextReply): Promise<unknown>
  <T>(
    path: 'applications' | 'bank' | 'chat' | 'faces' | 'messages' | 'names' | 'reset' | 'settings' | 'verified' | 'version',
    order?: object,
  ): Promise<T>
}

/** Reads something from the stand-in server. If there is a `body`, changes something there. */
export async function ask<T>(path: string, body?: object): Promise<T> {
  const reply = await fetch(`/sandbox/${path}`, body && { method: 'POST', body: JSON.stringify(body) })
  return reply.json() as Promise<T>
}
