import { afterEach, expect, test, vi } from 'vitest'
import { useStandIn } from '../../../sandbox/standin'
import { toasts } from '@/platform/ask'
import { codeButton } from './phone-code'

const standIn = useStandIn()
afterEach(() => vi.useRealTimers())

const button = codeButton(({ phone }) => phone)
const tap = (data: Record<string, string>) => button.tap(data, undefined, () => {})
const sent = async () => (await standIn.sandbox<unknown[]>('messages')).length

test('each form can ask for one code in 60 seconds', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  const data = { phone: '13911112222' }
  expect(button.button(data)).toBe('获取验证码')
  await tap(data)
  expect([await sent(), button.button(data), button.button({ phone: '' })]).toEqual([1, '60秒后重发', '获取验证码'])
  vi.advanceTimersByTime(59_000)
  await tap(data)
  // With 1000 ms left, the label rounds up to 1 second. The tap returns before it sends, so the
  // count stays 1.
  expect([await sent(), button.button(data), toasts.at(-1)?.text]).toEqual([1, '1秒后重发', '倒计时结束后再发送'])
  vi.advanceTimersByTime(1000)
  expect(button.button(data)).toBe('重新获取')
})

test.each([
  ['break', '网络异常'],
  ['refuse', '操作失败'],
] as const)('if a code could not be sent (%s), the person reads why and can ask again at once', async (reply, words) => {
  const data = { phone: '13911112222' }
  await standIn.sandbox('next', { operation: 'psout.sendPhoneMsg', reply })
  await expect(tap(data)).rejects.toThrow(words)
  // The failed send sets the end back to 0, so the first label returns, not "重新获取".
  expect(button.button(data)).toBe('获取验证码')
})

test.each([
  ['', '手机号不能为空'],
  ['1391111', '手机号格式错误'],
])('no code goes to "%s"', async (phone, words) => {
  const before = await sent()
  await tap({ phone })
  expect([await sent(), ...standIn.said]).toEqual([before, words])
})
