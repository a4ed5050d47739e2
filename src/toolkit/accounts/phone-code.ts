import { shallowReactive } from 'vue'
import { call, valueOrThrow, type Answer } from '@/app/request'
import { baseServiceConfig } from '@/app/settings'
import { generateUUID } from '@/app/text'
import { say, toast, type Tell } from '@/platform/ask'
import type { Data } from '@/toolkit/definition'
import { mobile } from '@/toolkit/rules'

/** After a code was sent, the person must wait this many seconds for the next code. Each open form has its own countdown. */
const wait = 60
interface Count {
  end: number
  secondsLeft: number
}
const counts = new WeakMap<object, Count>()

const countOf = (data: object) => {
  if (!counts.has(data)) counts.set(data, shallowReactive({ end: 0, secondsLeft: 0 }))
  return counts.get(data)!
}

function tick(count: Count) {
  count.secondsLeft = Math.max(0, Math.ceil((count.end - Date.now()) / 1000))
  if (count.secondsLeft) setTimeout(tick, 1000, count)
}

const sendPhoneMsg = (mobileNo: string): Promise<Answer<string>> =>
  call('psout.sendPhoneMsg', {
    id: generateUUID(),
    mobileNo,
    subject: `${baseServiceConfig.provinceShortName}工商局`,
    message: `${baseServiceConfig.provinceShortName}市场监督管理局短信验证码：`,
  })

function mobileFault(number: string) {
  if (!number) return '手机号不能为空'
  return mobile(number) ? '' : '手机号格式错误'
}

/**
 * A field for a code from a text message, with the button that asks for the code. `number` gives the mobile number. `refuse`
 * gives a message if the person must correct something first. Without `refuse`, only the mobile number is checked. If the
 * server's answer has a text, the person sees that text.
 */
export const codeButton = (number: (data: Data) => string, refuse?: (data: Data) => string | undefined, send = sendPhoneMsg) => ({
  kind: 'code' as const,
  button: (data: Data) => {
    const { secondsLeft, end } = countOf(data)
    if (secondsLeft) return `${secondsLeft}秒后重发`
    return end ? '重新获取' : '获取验证码'
  },
  async tap(data: Data, _: unknown, tell: Tell) {
    const count = countOf(data)
    if (count.secondsLeft) return toast('倒计时结束后再发送')
    const mobileNo = number(data)
    const words = refuse ? refuse(data) : mobileFault(mobileNo)
    if (words) return say(words)
    tell('正在获取验证码')
    count.end = Date.now() + wait * 1000
    tick(count)
    try {
      await say((await valueOrThrow(send(mobileNo), '验证码发送失败，请稍后重试')) || '验证码已发送')
    } catch (error) {
      count.end = 0
      tick(count)
      throw error
    }
  },
})
