import { paramToUnicode } from '@/app/text'
import { checked, listed, message, value } from './row'

/** A business that waits for somebody's confirmation. */
export interface ConfirmationItem {
  serialNo: string
  /** Its title, its business type and the time of the application, as texts. */
  remark1: string
  remark2: string
  remark3: string
  businType?: string
  opeType?: string
}

const row = { send: 'param', done: checked, why: message } as const

/** The parties of an application confirm it. None of them needs a login. */
export const signing = {
  'radede.getSignList': value<ConfirmationItem[]>({ ...row, value: (reply) => listed(reply.Data?.signList) }),
  'radede.signPdf': value<void>({ ...row, escape: paramToUnicode }),
  'radede.backToSubmit': value<void>(row),
}
