import { expect, test, vi } from 'vitest'
import { applicationOf, saveAnswers, saveHandleBusiness } from './handle-business'

const sent: Record<string, string>[] = []
vi.mock('@/app/request', () => ({
  call: (_: string, args: Record<string, string>) => void sent.push(args),
  valueOrThrow: async () => {},
}))

test("the applicant's answers stay the same after the name is approved", async () => {
  await saveAnswers('s1', { isapplyname: '0', isseal: '1', ischeckopinion: '0' })
  await saveHandleBusiness('s1')
  await saveHandleBusiness('s2')
  const refused = ({ isapplyname, isseal, ischeckopinion }: Record<string, string>) => [isapplyname, isseal, ischeckopinion].join('')
  expect(sent.map(refused)).toEqual(['010', '110', '101'])
  // The first name belongs to the application "s1". The second name gets a new application with the same answers.
  expect(await applicationOf('first', 's1')).toBe('s1')
  const other = await applicationOf('second', 's1')
  expect([sent.length, sent[3].serialNo, refused(sent[3])]).toEqual([4, other, '010'])
})
