import { drawFace, drawSignature } from './pictures/portraits.ts'
import { clock, dataUrl } from './values.ts'

/** A person or enterprise that has confirmed its identity, or has photos of its card stored here. Pictures are data URLs. */
export interface Identity {
  name: string
  cerNo: string
  enterprise: boolean
  /** When the identity was confirmed. Empty if it isn't confirmed. */
  confirmed: string
  /** Whether the use of this identity for registration business is allowed. `until` is the last day of the permission. */
  allowed: boolean
  until: string
  /** The face that was cut out of the card photo, and the photos of both sides of the card. */
  face: string
  portraitSide: string
  emblemSide: string
  signature: string
  /** The face from the stored card photos, when they were stored, and whether the server is allowed to use them. */
  photos?: { face: string; date: string; allowed: boolean }
}

/** The date some days before or after today, in the app's format. */
const day = (fromToday: number) =>
  clock(Date.now() + fromToday * 86_400_000)
    .slice(0, 10)
    .replaceAll('-0', '-')

export const newIdentity = (name: string, cerNo: string, more: Partial<Identity> = {}): Identity => ({
  name,
  cerNo,
  enterprise: false,
  confirmed: '',
  allowed: false,
  until: '',
  face: '',
  portraitSide: '',
  emblemSide: '',
  signature: '',
  ...more,
})

const confirmed = (name: string, cerNo: string, more: Partial<Identity> = {}) => {
  const card = dataUrl(drawFace(cerNo, 'portrait'))
  return newIdentity(name, cerNo, {
    confirmed: '2026-03-02 10:20:30',
    allowed: true,
    until: day(30),
    face: card,
    portraitSide: card,
    ...more,
  })
}

/** The people and enterprises whose identity is confirmed from the start. */
export const firstIdentities = () => {
  const geren = confirmed('陈晓雨', '11010119900307168X')
  geren.photos = { face: geren.face, date: '2026-03-02 10:20:30', allowed: true }
  return [
    geren,
    confirmed('王建国', '130102198001010117', { until: day(-10) }),
    confirmed('赵敏', '140105197511202027', { face: '', signature: dataUrl(drawSignature()) }),
    confirmed('周文博', '110105198510150535'),
    newIdentity('Kelvar晨光商贸有限公司', '91990101KELYAR0120', { enterprise: true, confirmed: '2026-03-02 10:20:30' }),
    newIdentity('云岭区山岚茶庄（个体工商户）', '92990101KELYAR030Q', { enterprise: true, confirmed: '2026-03-02 10:20:30' }),
  ]
}
