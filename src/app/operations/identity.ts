import { dayOf, paramToUnicode } from '@/app/text'
import { checked, message, value, type Reply } from './row'

/** The confirmed identity of a person or an enterprise. Every value is text. */
interface RealNameState {
  /** "0": not confirmed; any other value counts as confirmed. */
  realState: string
  /** "1" a person, "2" an enterprise. */
  realNameType: string
  /** "1" if the person allows the use of the confirmed data for registrations. */
  ifregister: string
  /** The last day of the permission in `ifregister`, with year, month and day joined by "-". */
  regdateto: string
  realDate: string
  /** The pictures are sent only if `ifNeedImg` is "1". */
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

/** The name and certificate number of a person or an enterprise. */
export interface Named {
  perName: string
  certNum: string
}

/**
 * The photos of an identity card. For the server, the front is the side with the emblem, and the back is the side with the
 * portrait. `cardFaceImg` is only the face, cut out of the portrait's side.
 */
interface CardPhotos extends Named {
  certType: string
  backCardImg?: string
  frontCardImg?: string
  cardFaceImg?: string
}

type CardText = Record<'certTo' | 'certFrom' | 'signOrg' | 'province' | 'city' | 'sex' | 'birthday' | 'nation' | 'address', string>

export interface PersonConfirmation extends CardPhotos, CardText {
  mobile: string
  validateCode: string
  faceImg: string
  realState: string
  realNameType: '1'
  applyType?: string
}

/** An enterprise has no identity card, so most of these fields are empty. */
interface EnterpriseConfirmation extends Named {
  certTo: string
  certFrom: string
  certType: string
  mobile: string
  backCardImg: string
  frontCardImg: string
  faceImg: string
  realState: string
  realNameType: '2'
}

interface Permission extends Named {
  ifregister: string | number
  regdateto?: string
  pictureFileImg?: string
}

/**
 * Reads the state of an identity. If the date in the field `day` has a time, the time is dropped. If the server has no record,
 * the identity isn't confirmed yet.
 */
const known =
  (day: string) =>
  ({ Data }: Reply) => {
    const state = Data || { realState: '0' }
    return { ...state, [day]: dayOf(state[day]) }
  }

const row = { send: 'param', writeArgs: paramToUnicode, done: checked, why: message } as const

/** Confirmed identities. These operations need no login, because people can confirm who they are without an account. */
export const identity = {
  'radede.ifRealName': value<RealNameState, Named & { ifNeedImg: '0' | '1' }>({ ...row, value: known('regdateto') }),
  'radede.getIdCardInfo': value<IdCardPhotoState, Named>({ ...row, value: known('realdate') }),
  'radede.realName': value<void, PersonConfirmation | EnterpriseConfirmation>(row),
  'radede.uploadIdCardRealName': value<void, CardPhotos>(row),
  'radede.updateRealNameAuth': value<void, Permission>(row),
}
