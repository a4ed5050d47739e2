/*
 * Checks which records are sent once a name is approved, using prepared replies in place of the
 * server.
 */
import { expect, test, vi } from 'vitest'
import { completeHandleBusiness, saveAnswers } from './handle-business'

const sent: Record<string, string>[] = []
/** The records that the server has, by the number of the application. Without a reply, the question fails. */
const replies: Record<string, Promise<object>> = { s2: Promise.resolve({}), s3: Promise.resolve({ applySeal: '0' }) }
vi.mock('@/app/request', () => ({
  // Queries read from `replies`. Any other operation only adds its arguments to `sent`, which both
  // tests share.
  call: (code: string, args: Record<string, string>) =>
    code.includes('query') ? (replies[args.SERIAL_NO] ?? Promise.reject(new Error('refused'))) : void sent.push(args),
  valueOrThrow: (answer: unknown) => answer,
}))

test("the applicant's answers stay the same after the name is approved", async () => {
  await saveAnswers('s1', { isapplyname: '0', isseal: '1', ischeckopinion: '0' })
  await completeHandleBusiness('s1')
  await completeHandleBusiness('s2')
  const refused = ({ isapplyname, isseal, ischeckopinion }: Record<string, string>) => [isapplyname, isseal, ischeckopinion].join('')
  // First the answers as given, then the same with `isapplyname` set to '1', then the usual
  // record, because s2 has an empty one at the server.
  expect(sent.map(refused)).toEqual(['010', '110', '101'])
})

test('answers that were given on another phone stay at the server', async () => {
  sent.splice(0)
  await completeHandleBusiness('s3')
  // The failed query for s4 must not lead to a save, which could replace unknown answers.
  await expect(completeHandleBusiness('s4')).rejects.toThrow('refused')
  expect(sent).toEqual([])
})
