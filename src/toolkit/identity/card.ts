import { recogniseCard } from '@/app/recognition'
import { baseServiceConfig } from '@/app/settings'
import { dayOf, dayText, todayInChina } from '@/app/text'
import { ask, say } from '@/platform/ask'
import { readCardSide, type CardPhoto, type CardSide, type Capture } from '@/platform/device'
import { getIdCardInfo, sameNumber } from '@/toolkit/rules'
import { plainCharacters } from '@/toolkit/typed-text'
import type { IdentityInfo } from './records'

/** A build for a real server has no sample cards. */
const standIn = import.meta.env.MODE !== 'production' && (() => import('./stand-in'))

/**
 * Reads one side of an identity card, with the phone shell around the app or with the recognition service. Sample cards are
 * offered only if the server is a stand-in.
 */
export async function readCard(side: CardSide): Promise<Capture<CardPhoto>> {
  const photo = await readCardSide(side, recogniseCard)
  const isRead = photo !== 'cancelled' && 'picture' in photo
  if (isRead || !standIn || !baseServiceConfig.standIn) return photo
  return (await standIn()).sampleCardInstead(side, photo)
}

/** Both sides of an identity card as they were read. */
export interface ScannedCard {
  portrait: CardPhoto
  emblem: CardPhoto
}

const lettersAndDigits = (name: string) => plainCharacters(name).replace(/[^\p{L}\p{N}]/gu, '')

/** Whether two names are the same. People type the dots, brackets and blanks of a name in different ways, so these don't count. */
export const sameName = (one = '', other = '') => lettersAndDigits(one) === lettersAndDigits(other)

const lasting = '长期'
const unread = '未识别出信息，请重新识别'

/**
 * Writes a day with hyphens. The card's days are mostly read as eight digits. "长期" (no end) and an empty day stay as they are.
 */
const day = (text: string) => dayOf(text).replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3')

/** Why the side with the emblem can't be accepted. A card is still valid on its last day. */
export function emblemFault({ validdate2 }: CardPhoto): string | undefined {
  if (!validdate2) return unread
  if (!validdate2.includes(lasting) && day(validdate2) < dayText(todayInChina())) return '身份证已过期'
}

/**
 * Whether the side with the portrait belongs to the person whose name and number were typed in. Any difference is shown. If the
 * name could not be read, that doesn't count as a difference. `correctName` opens the form in which people can correct the name. It
 * is missing if there is no such form.
 */
export async function belongsTo(
  photo: CardPhoto,
  { name, zjNum }: Pick<IdentityInfo, 'name' | 'zjNum'>,
  correctName?: () => Promise<unknown>,
): Promise<boolean> {
  if (!sameNumber(photo.cardno, zjNum)) {
    await say(photo.cardno ? '证件号码与填写的证件号码不一致，请重新识别' : unread)
    return false
  }
  if (!photo.name || sameName(photo.name, name)) return true
  const words = photo.sureOfName ? '姓名与填写的姓名不一致，请重新识别' : '您输入的姓名可能与身份证不一致，请核实修改（如一致请忽略）'
  if (!correctName) await say(words)
  else if ((await ask(words, { cancel: '修改姓名' })) === false) {
    await correctName()
    return false
  }
  return !photo.sureOfName
}

/**
 * The data that the card adds. Sex and birthday are worked out from the card's number and not read from the card. The app notices
 * a misread number, but it wouldn't notice a misread birthday.
 */
export function detailsOnCard({ portrait, emblem }: ScannedCard) {
  const { gender: sex, birthday } = getIdCardInfo(portrait.cardno)
  return {
    province: portrait.province,
    city: portrait.city,
    sex,
    birthday,
    nation: portrait.race,
    address: portrait.address,
    startDate: day(emblem.validdate1),
    endDate: day(emblem.validdate2),
    signOrg: emblem.authority,
  } satisfies Partial<IdentityInfo>
}
