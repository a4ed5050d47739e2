import { recogniseCard } from '@/app/recognition'
import { call, granted } from '@/app/request'
import { pause, toast } from '@/platform/ask'
import { NoReply, Refused } from '@/platform/http'
import { back, push, replace, stack } from '@/platform/pages'
import { leadOn, person, startOver } from './flows'
import { identityOf, type IdentityInfo } from './records'
import { askState, type Who } from './state'

/** The parties of an application confirm it: one after another, each on a phone of their own. */
export const steps = {
  hub: 'pages/index/renzheng/ywrz/ywrz',
  notice: 'pages/index/renzheng/ywrz/ywqrlc',
  list: 'pages/index/renzheng/ywrz/ywqrp',
  detail: 'pages/index/renzheng/ywrz/ywqrdown',
  face: 'pages/index/renzheng/ywrz/rlsb',
  pad: 'pages/index/renzheng/ywrz/autograph',
  signature: 'pages/index/renzheng/ywrz/perlook',
}

const { party } = identityOf

/** Whoever confirms. Without them a step leads away to the hub, as a page without a login leads to the login page. */
export function needParty(): IdentityInfo | undefined {
  const { info } = party.read
  if (!info) void startOver(steps.hub)
  return info
}

/** A picture alone is a signature only for an enterprise: people show their face too. */
export function needEnterprise(): IdentityInfo | undefined {
  const info = needParty()
  if (!info || info.type === 2) return info
  void leadOn('此方式仅供法人股东签名', () => replace(steps.hub))
}

const notConfirmed = '您还未进行身份确认或者信息填写有误，请认证通过后再登录'

/** What the server knows of somebody who has confirmed who they are; nobody else comes in. */
export async function confirmedState(who: Who) {
  const state = await granted(askState(who))
  if (state.realState === '0') throw new Refused(notConfirmed)
  return state
}

/** The portrait with which the live face is compared: the party's own, or the one on the photo of their card. */
export async function portraitOnFile(who: Who): Promise<string | undefined> {
  const { cardFaceImg, backCardImg } = await granted(askState(who, true))
  if (cardFaceImg || !backCardImg) return cardFaceImg
  const read = await recogniseCard('portrait', backCardImg).catch((error) => {
    throw error instanceof NoReply ? new Refused('身份证识别失败，请重新认证') : error
  })
  return read?.face
}

/** The signature that the server keeps; empty text for none. */
export async function signatureOnFile(who: IdentityInfo): Promise<string> {
  const { realState, signImg = '' } = await granted(askState(who))
  if (realState !== '0') return signImg
  await leadOn(notConfirmed, () => push(who.type === 2 ? 'pages/index/renzheng/sfrz/qyrz' : person.form))
  throw new Refused(notConfirmed)
}

/** Signs an application. The pictures go only once the server has taken them. */
export async function sign(serialNo: string, signImg: string, faceImg?: string) {
  const { name, zjNum, type } = party.read.info!
  const signType = type === 2 ? 'qy' : 'zrr'
  await granted(call('radede.signPdf', { faceImg, serialNo, perName: name, certNum: zjNum, signImg, signType }), '签名提交失败，请稍后重试')
  party.strip()
  toast('确认完成')
  await pause(500)
}

/** Back to the list of businesses, the sixth page on the way from the home page. */
export const backToList = () => back(Math.max(1, stack.value.length - 6))
