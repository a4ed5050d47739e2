import { recogniseCard } from '@/app/recognition'
import { myRequest } from '@/app/request'
import { baseServiceUrl } from '@/app/settings'
import { pick, say } from '@/platform/ask'
import { readCardPicture, type Capture, type CardPhoto, type CardSide } from '@/platform/device'
import { loadImage } from '@/platform/pictures'

/**
 * What people need only to try out the app: sample identity cards, and a confirmed identity without the outside service. An app
 * that is built for a real server lacks this file.
 */

const sandbox = (path: string) => baseServiceUrl.main(`sandbox/${path}`)

interface CardHolder {
  name: string
  number: string
}

/** Offers sample cards after a picture was refused or none was chosen. */
export async function sampleCardInstead(side: CardSide, failure: 'cancelled' | { fault: string }): Promise<Capture<CardPhoto>> {
  if (failure !== 'cancelled') await say(failure.fault)
  const holders: CardHolder[] = await myRequest({ url: sandbox('cards'), method: 'GET' })
  const items = holders.map(({ name, number }) => ({ value: number, text: name, note: number }))
  const number = await pick<string>('list', { title: '使用示例身份证', items })
  if (!number) return 'cancelled'
  const card = await loadImage(sandbox(`card.svg?${new URLSearchParams({ number, side })}`))
  return readCardPicture(side, card, recogniseCard)
}

/** Does what people otherwise do in the outside identity service. */
export async function confirmIdentities(numbers: string[]) {
  for (const cerNo of numbers) await myRequest({ url: sandbox('verified'), json: { cerNo } })
  await say('模拟服务器已代为完成实名认证')
}
