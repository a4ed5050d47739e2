import { expect, test, vi } from 'vitest'
import { useStandIn } from '../../../sandbox/standin'
import { getUserInfo } from '@/app/profile'
import { login } from '@/app/session'
import { top } from '@/platform/pages'
import { smartTipsAlert } from './establish-gate'

vi.mock('@/app/profile', () => ({ getUserInfo: vi.fn() }))
const standIn = useStandIn()

test.each<[string, unknown, 'refuse'?]>([
  ['', '您的账户缺少证件信息，无法办理。请拨打12345进行处理'],
  ['H12345678', '您的账户缺少证件信息，无法办理。请拨打12345进行处理'],
  // The message about a restriction shows that the server was asked about this person.
  ['130102198001010117', expect.stringContaining('限制记录')],
  // If the server can't check this person, they can't go on.
  ['11010119900307168X', '调取失信名单错误', 'refuse'],
  ['11010119900307168X', undefined],
])('an account without a type of certificate and with the number "%s"', async (IDCARD_NO, words, reply) => {
  await standIn.logIn()
  if (reply) await standIn.sandbox('next', { operation: 'radedeout.paramquery', reply })
  vi.mocked(getUserInfo).mockResolvedValue({ userInfo: { IDCARD_NO, IDCARD_TYPE: '' }, user_login_info: login.value! })
  const before = top()?.path
  await smartTipsAlert()
  expect(standIn.said.slice(2)).toEqual(words ? [words] : [])
  expect(top()?.path).toBe(words ? before : 'pages/index/matter/declare/personal/permanage/permanage')
})
