import { dayOf, paramToUnicode } from '@/app/text'
import { checked, message, value, type Reply } from './row'

/** What the server knows of a person's or an enterprise's confirmed identity. Every value is text. */
interface RealNameState {
  /** "0": not confirmed; any other value counts as confirmed. */
  realState: string
  /** "1" a person, "2" an enterprise. */
  realNameType: string
  /** "1": registration business may be handled with the confirmed data. */
  ifregister: string
  /** Last day of that permission: year, month and day joined by "-". */
  regdateto: string
  realDate: string
  /** Pictures, where they were asked for. */
  cardFaceImg?: string
  backCardImg?: string
  signImg?: string
}

/** The photos of a person's identity card that the server keeps. */
interface IdCardPhotoState {
  realState: string
  cardFaceImgBase64?: string
  realdate: string
  ifregister: string
}

/** What is known of somebody, with a day that may come with a time. Nobody's record at all says that they are not confirmed. */
const known =
  (day: string) =>
  ({ Data }: Reply) => {
    const state = Data || { realState: '0' }
    return { ...state, [day]: dayOf(state[day]) }
  }

const row = { send: 'param', escape: paramToUnicode, done: checked, why: message } as const

/** Confirmed identities. None of them needs a login: people confirm who they are before they have one. */
export const identity = {
  'radede.ifRealName': value<RealNameState>({ ...row, value: known('regdateto') }),
  'radede.getIdCardInfo': value<IdCardPhotoState>({ ...row, value: known('realdate') }),
  'radede.realName': value<void>(row),
  'radede.uploadIdCardRealName': value<void>(row),
  'radede.updateRealNameAuth': value<void>(row),
}
