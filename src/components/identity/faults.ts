import { ask, say, type Tell } from '@/platform/ask'
import type { FaceFault } from '@/toolkit/identity/face'

/** After this many failed comparisons a better photo of the card may help. */
const many = 6
const again = '活体检测失败，上传身份证时请扫描原件，并将身份证与手机平行，注意灯光环境不存在反光情况，是否尝试重新上传'

/** Says why a face check failed. After many failed comparisons on the same page, it offers to scan the card again. */
export function useFaceFaults(scanAgain: () => unknown, giveUp: (tell: Tell) => unknown = () => {}) {
  let failures = 0
  return async ({ words, compared }: FaceFault, tell: Tell) => {
    if (compared) failures++
    const title = '温馨提示'
    if (!compared || failures < many) return say(words, { title })
    if (await ask(again + words.at(-1), { title })) await scanAgain()
    else await giveUp(tell)
  }
}
