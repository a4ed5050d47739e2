import { compareFaces, faceCloud } from '@/app/recognition'
import { ask, type Tell } from '@/platform/ask'
import { captureLiveFace } from '@/platform/device'
import { NoReply, Refused } from '@/platform/http'

/** Why a face check failed. Only failures with `compared` are counted. After several of these, people can scan the card again. */
export interface FaceFault {
  words: string
  compared: boolean
}

const retry = '人脸识别失败，请勿遮挡面部，如佩戴眼镜请摘掉，并更换灯光环境后再次尝试'

interface FaceCheck {
  /** The portrait that the live face is compared with. */
  portrait: string
  /** Set if the face is for a new account. Then other words are shown, and a lower likeness is enough. */
  registration?: boolean
  /** The words to show if the service doesn't answer. */
  noReply?: string
}

/** Takes a live face and compares it with a portrait. Gives `undefined` if the person cancelled. */
export async function checkFace(
  { portrait, registration = false, noReply = '活体检测比对失败，请联系管理员' }: FaceCheck,
  tell: Tell,
): Promise<{ picture: string } | FaceFault | undefined> {
  const when = registration ? '在进行注册业务校验时' : '主体登记系统后台在进行业务审核时'
  if (!(await ask(`${when}，可以看到摄像头视野内的全部区域，不仅仅包括人脸部分，请注意衣着。`, { title: '温馨提示' }))) return
  const live = await captureLiveFace(faceCloud())
  if (live === 'cancelled') return
  if ('fault' in live) return { words: live.fault, compared: false }
  tell('活体检测比对中')
  const score = await compareFaces(live.picture, portrait).catch((error) => {
    throw error instanceof NoReply ? new Refused(noReply) : error
  })
  if (score === undefined) return { words: `${retry}！`, compared: true }
  return score >= (registration ? 0.5 : 0.75) ? live : { words: `${retry}。`, compared: true }
}
