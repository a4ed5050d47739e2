import type { CardSide, CardText } from '@/platform/device'
import { http } from '@/platform/http'
import type { Envelope } from './operations/row'
import { myRequest } from './request'
import { baseServiceConfig, baseServiceUrl } from './settings'
import { paramToUnicode } from './text'

/** The recognition service needs pictures without the prefix of a data URL. */
const withoutPrefix = (picture: string) => picture.replace(/^data:image\/\w+;base64,/, '')

const cardFields: (keyof CardText)[] = ['cardno', 'name', 'race', 'address', 'province', 'city', 'validdate1', 'validdate2', 'authority']

/** Reads one side of an identity card. Gives `undefined` if the service finds no card in the picture. */
export async function recogniseCard(side: CardSide, picture: string) {
  const json = { img: withoutPrefix(picture), ...(side === 'portrait' && { getFace: 1 }) }
  const reply = await myRequest({ url: baseServiceUrl.face('ocr'), json })
  if (String(reply.result) !== '0') return
  const text = Object.fromEntries(cardFields.map((name) => [name, String(reply[name] ?? '').trim()])) as unknown as CardText
  return { ...text, face: reply.face?.image ? `data:image/jpg;base64,${reply.face.image}` : '' }
}

/** How alike a live face and a portrait are, from 0 to 1. `undefined` if one of the pictures shows no face. */
export async function compareFaces(live: string, portrait: string): Promise<number | undefined> {
  const json = { imgA: withoutPrefix(live), imgB: withoutPrefix(portrait) }
  const { result, score } = await myRequest({ url: baseServiceUrl.face('face/tool/compare'), json })
  return String(result) === '0' ? Number(score ?? 0) : undefined
}

/** Settings with which a phone shell (an app around this app) checks that a real person is in front of the camera. */
export function faceCloud() {
  const { publicCloudUrl, privateCloudAppKey, privateCloudSecret } = baseServiceConfig
  return { publicCloudUrl, privateCloudUrl: baseServiceUrl.faceCloud(), privateCloudAppKey, privateCloudSecret }
}

const secret = /Img$|^validateCode$/

/** Reports a refused confirmation to the service's operators, without pictures and codes. The app doesn't wait for the reply. */
export function reportRefusal(serviceCode: string, args: object, envelope: Envelope) {
  const withoutSecrets = Object.fromEntries(Object.entries(args).filter(([name]) => !secret.test(name)))
  const form = { param: JSON.stringify({ serviceCode, param: paramToUnicode(withoutSecrets) }), result: JSON.stringify(envelope) }
  http({ url: baseServiceUrl.face('through/api/version/setDataErr'), form }).catch(() => {})
}
