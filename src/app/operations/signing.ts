import { paramToUnicode } from '@/app/text'
import type { Named } from './identity'
import { checked, listOrEmpty, message, value } from './row'

/** An application that waits for somebody's confirmation. */
export interface ConfirmationItem {
  serialNo: string
  /** `remark1` is the application's title, `remark2` its business type, and `remark3` the time when it was made. */
  remark1: string
  remark2: string
  remark3: string
  businType?: string
  opeType?: string
}

interface Signature extends Named {
  serialNo: string
  signImg: string
  /** "qy" is an enterprise. "zrr" is a person, who also needs a `faceImg`. */
  signType: 'qy' | 'zrr'
  faceImg?: string
}

const row = { send: 'param', done: checked, why: message } as const

/** The parties of an application confirm it with these operations. No login is needed. */
export const signing = {
  'radede.getSignList': value<ConfirmationItem[], { cerno: string; signState: string }>({
    ...row,
    value: (reply) => listOrEmpty(reply.Data?.signList),
  }),
  'radede.signPdf': value<void, Signature>({ ...row, writeArgs: paramToUnicode }),
  'radede.backToSubmit': value<void, Named & { serialNo: string; opinion: string }>(row),
}
