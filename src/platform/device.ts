import { NoReply } from './http'
import { chooseFile, dataUrl, fitJpeg, loadImage } from './pictures'
import { cardByShell, shellModule } from './shell'

export { captureLiveFace } from './live-face'

/** The result of a capture: its data, "cancelled" if the person closed it, or a fault in words. */
export type Capture<T> = T | 'cancelled' | { fault: string }

/** "portrait" is the side with name and number, "emblem" the side with authority and validity. */
export type CardSide = 'portrait' | 'emblem'

/** The texts on a card, under the recognition service's names. A text that the service didn't read is empty. */
export interface CardText {
  cardno: string
  name: string
  race: string
  address: string
  province: string
  city: string
  /** The first and the last valid day, in eight digits each. A card without an end has "长期" as its last day. */
  validdate1: string
  validdate2: string
  authority: string
}

export interface CardPhoto extends CardText {
  /** A JPEG data URL, upright and at most 1,600 pixels long. */
  picture: string
  /** The portrait cut out of its side, as a data URL. */
  face: string
  /** True if the reader doesn't misread names. Then another name means another person. */
  sureOfName?: boolean
}

/** Reads one side of a card. Gives `undefined` if the picture shows none. */
type Recognise = (side: CardSide, picture: string) => Promise<(CardText & { face: string }) | undefined>

/** The server takes no larger photo of a card. */
const maxBytes = 528_384

/** One side of an identity card, photographed or chosen, and read by the recognition service. */
export async function readCardSide(side: CardSide, recognise: Recognise): Promise<Capture<CardPhoto>> {
  const module = shellModule()
  if (module) return cardByShell(module, side)
  const file = await chooseFile('image/*')
  if (!file) return 'cancelled'
  const image = await dataUrl(file)
    .then(loadImage)
    .catch(() => undefined)
  if (!image) return { fault: '图片无法读取，请重新拍摄或选择' }
  const picture = fitJpeg(image, maxBytes, 1600)
  try {
    const read = await recognise(side, picture)
    return read ? { ...read, picture } : { fault: '请上传正确的身份证照片' }
  } catch (error) {
    if (error instanceof NoReply) return { fault: 'ocr接口调用失败，请联系管理员' }
    throw error
  }
}
