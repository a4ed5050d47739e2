import type { OperationCode } from '@/app/operations'
import type { Next } from '../server/world'

/** How the next call of an operation ends. The stand-in says nothing of a misspelt operation, so its name is checked here. */
export type NextReply = Next & { operation: OperationCode }

/** The function with which tests ask or order the stand-in server. */
export interface AskInTest {
  (path: 'next', order: NextReply): Promise<unknown>
  <T>(
    path: 'applications' | 'bank' | 'chat' | 'faces' | 'messages' | 'names' | 'reset' | 'settings' | 'verified' | 'version',
    order?: object,
  ): Promise<T>
}

/** Asks or orders the stand-in server. */
export async function ask<T>(path: string, body?: object): Promise<T> {
  const reply = await fetch(`/sandbox/${path}`, body && { method: 'POST', body: JSON.stringify(body) })
  return reply.json() as Promise<T>
}
