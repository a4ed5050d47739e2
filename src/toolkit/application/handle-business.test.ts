import { expect, test, vi } from 'vitest'
import { dropAnswers, saveAnswers, saveHandleBusiness } from './handle-business'

const sent: Record<string, string>[] = []
vi.mock('@/app/request', () => ({
  call: (_: string, args: Record<string, string>) => void sent.push(args),
  granted: async () => {},
}))

test('what the applicant answered holds after the name is approved', async () => {
  await saveAnswers('s1', { isapplyname: '0', isseal: '1', ischeckopinion: '0' })
  await saveHandleBusiness('s1')
  await saveHandleBusiness('s2')
  const refused = ({ isapplyname, isseal, ischeckopinion }: Record<string, string>) => [isapplyname, isseal, ischeckopinion].join('')
  expect(sent.map(refused)).toEqual(['010', '110', '101'])
  dropAnswers('s1')
  await saveHandleBusiness('s1')
  expect(refused(sent[3])).toBe('101')
})
