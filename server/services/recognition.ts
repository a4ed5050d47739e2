import { drawCard, printedOn } from '../pictures/cards.ts'
import { readMark, type MarkKind } from '../pictures/marks.ts'
import { drawFace } from '../pictures/portraits.ts'
import { json, type Address } from './address.ts'

/** Reads a picture in Base64. A picture with the prefix of a data URL can't be read. */
const markIn = (picture = '') => (picture.startsWith('data:') ? undefined : readMark(picture))

/** The recognition service reads the sample cards, which the app and the control page offer, and refuses every other picture. */
export const recognition: Record<string, Address> = {
  '/ocr': ({ world, body }) => {
    const { img, getFace } = JSON.parse(body || '{}')
    const mark = markIn(img)
    if (!mark || mark.kind === 'face') return json({ result: 1, message: '未检测到身份证' })
    const { validdate1, validdate2, authority, ...person } = printedOn(world, mark.number, mark.kind === 'expired')
    if (mark.kind !== 'portrait') return json({ result: 0, validdate1, validdate2, authority })
    return json({ result: 0, ...person, ...(getFace && { face: { image: drawFace(mark.number, 'portrait') } }) })
  },
  /** Compares two faces. Only the sample faces are recognised. */
  '/face/tool/compare': ({ body }) => {
    const { imgA, imgB } = JSON.parse(body || '{}')
    const [live, card] = [markIn(imgA), markIn(imgB)]
    if (!live || !card) return json({ result: 1, message: '未检测到人脸' })
    return json({ result: 0, score: live.number === card.number ? 0.93 : 0.27 })
  },
  /** The app reports refused identity confirmations and card photos here. The stand-in server doesn't keep these reports. */
  '/through/api/version/setDataErr': () => json({ code: 0 }),
  '/sandbox/card.svg': ({ world, url }) => {
    const { number = '', side = 'portrait' } = Object.fromEntries(url.searchParams)
    return /^\w+$/.test(number) ? { type: 'image/svg+xml', body: drawCard(world, number, side as MarkKind) } : undefined
  },
}
