import { chooseFile, dataUrl, pictureTypes } from './files'
import { NoReply } from './http'
import { fitJpeg, loadImage } from './pictures'
import { cardByShell, shellModule } from './shell'

export { captureLiveFace } from './live-face'

/** The result of a capture: its data, "cancelled" if the person gave up, or a message that says what went wrong. */
export type Capture<T> = T | 'cancelled' | { fault: string }

/** The "portrait" side has the name and the number. The "emblem" side has the authority and the valid days. */
export type CardSide = 'portrait' | 'emblem'

/** The texts on a card. The keys are the recognition service's own names. If the service didn't read a text, it is empty. */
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
  /** The portrait, cut out of the card's picture, as a data URL. */
  face: string
  /**
   * True if the card reader never misreads names. Then, if the name on the card isn't the typed name, the card belongs to
   * somebody else.
   */
  sureOfName?: boolean
}

/** Reads one side of a card. Gives `undefined` if the service finds no card in the picture. */
type Recognise = (side: CardSide, picture: string) => Promise<(CardText & { face: string }) | undefined>

/** The server refuses larger photos of a card. */
const maxBytes = 528_384

/** Lets the person photograph one side of an identity card, or choose a picture of it. Then the texts on the card are read. */
export async function readCardSide(side: CardSide, recognise: Recognise): Promise<Capture<CardPhoto>> {
  const module = shellModule()
  if (module) return cardByShell(module, side)
  const file = await chooseFile(pictureTypes())
  if (!file) return 'cancelled'
  const image = await dataUrl(file)
    .then(loadImage)
    .catch(() => undefined)
  return image ? readCardPicture(side, image, recognise) : { fault: '图片无法读取，请重新拍摄或选择' }
}

/** Reads the texts on one side of a card from its picture. */
export async function readCardPicture(
  side: CardSide,
  image: HTMLImageElement,
  recognise: Recognise,
): Promise<CardPhoto | { fault: string }> {
  const picture = fitJpeg(image, maxBytes, 1600)
  try {
    const read = await recognise(side, picture)
    return read ? { ...read, picture } : { fault: '请上传正确的身份证照片' }
  } catch (error) {
    if (error instanceof NoReply) return { fault: 'ocr接口调用失败，请联系管理员' }
    throw error
  }
}
