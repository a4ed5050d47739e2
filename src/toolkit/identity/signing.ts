import { answerOrCheck } from '@/app/lost-reply'
import { recogniseCard } from '@/app/recognition'
import { call, valueOrThrow, type Answer } from '@/app/request'
import { ask, pause, say, toast } from '@/platform/ask'
import { NoReply, Refused } from '@/platform/http'
import { back, endIfLeft, push, replace, stack, top, type Query } from '@/platform/pages'
import { sameNumber } from '@/toolkit/rules'
import { sameName } from './card'
import { restartFlow, toastThen, person, identityOrRestart } from './flows'
import { askState, type Who } from './known'
import { keptIdentities, type IdentityInfo } from './records'

/** The pages where the parties of an application confirm it. They do so one after another, each on their own phone. */
export const signingPages = {
  hub: 'pages/index/renzheng/ywrz/ywrz',
  notice: 'pages/index/renzheng/ywrz/ywqrlc',
  list: 'pages/index/renzheng/ywrz/ywqrp',
  detail: 'pages/index/renzheng/ywrz/ywqrdown',
  face: 'pages/index/renzheng/ywrz/rlsb',
  pad: 'pages/index/renzheng/ywrz/autograph',
  signature: 'pages/index/renzheng/ywrz/perlook',
  reason: 'pages/index/renzheng/ywrz/backjbr',
}

const { party } = keptIdentities

/** The party that confirms an application. If no party is known, people start again at the page `hub`. */
export const needParty = () => identityOrRestart(party, signingPages.hub)

/**
 * Deletes the party's face and drawn signature, so the next step needs a new face. The list of applications and the page of one
 * application call this whenever they are shown, because somebody else may have the phone by then.
 */
export const dropFace = () => party.dropScans()

/** The applications that wait for this party. */
export const applicationsFor = (cerno: string) => valueOrThrow(call('radede.getSignList', { cerno, signState: '1' }))

/**
 * Gives the party if it is an enterprise. Only an enterprise can sign with a picture alone, because a person must also show their
 * face.
 */
export function needEnterprise(): IdentityInfo | undefined {
  const info = needParty()
  if (!info || info.type === 2) return info
  void toastThen('此方式仅供法人股东签名', () => replace(signingPages.hub))
}

/**
 * Gives the party if they may sign or return an application. If a person hasn't shown their face yet, the page for that opens with
 * `query`. An enterprise has no face to show.
 */
export function needCheckedParty(query: Query): IdentityInfo | undefined {
  const info = needParty()
  if (!info || info.type === 2 || party.current.faceImg) return info
  toast('请先进行人脸识别')
  void replace(signingPages.face, query)
}

const notConfirmed = '您还未进行身份确认或者信息填写有误，请认证通过后再登录'

/** The page where a person or an enterprise confirms who they are. */
const confirming = ({ type }: IdentityInfo) => (type === 2 ? 'pages/index/renzheng/sfrz/qyrz' : person.form)

/**
 * Asks what the server knows of a party. For a person, the answer includes the pictures. If the party hasn't confirmed who they
 * are yet, they can't go on, but are offered the page for that.
 */
export async function confirmedState(who: IdentityInfo) {
  const state = await valueOrThrow(askState(who, who.type !== 2))
  if (state.realState !== '0') return state
  if (await ask(notConfirmed, { ok: '去认证' })) await push(confirming(who), {}, who)
}

/**
 * The portrait to compare the live face with. If the server has no portrait, the portrait is cut out of the card's photo. If the
 * server has no photo either, the party has to confirm who they are again.
 */
export async function portraitOnFile(who: Who): Promise<string | undefined> {
  const page = top()
  const { cardFaceImg, backCardImg, realDate } = await valueOrThrow(askState(who, true))
  if (cardFaceImg) return cardFaceImg
  if (!backCardImg) {
    endIfLeft(page)
    const anew = await say('没有可比对的证件人像，请重新认证', { ok: '重新认证' })
    await (anew ? restartFlow(person, who, realDate) : back())
    return ''
  }
  const read = await recogniseCard('portrait', backCardImg).catch((error) => {
    throw error instanceof NoReply ? new Refused('身份证识别失败，请重新认证') : error
  })
  return read?.face || undefined
}

/** The signature that the server keeps, if there is one. */
export async function signatureOnFile(who: IdentityInfo): Promise<string | undefined> {
  const page = top()
  const { realState, signImg } = await valueOrThrow(askState(who, true))
  if (realState !== '0') return signImg || undefined
  endIfLeft(page)
  await toastThen(notConfirmed, () => push(confirming(who)))
  throw new Refused(notConfirmed)
}

/** Whether an application no longer waits for a party, because the party has signed it or returned it to its agent. */
const isSettled = async (serialNo: string, cerno: string) => !(await applicationsFor(cerno)).some((item) => item.serialNo === serialNo)

/**
 * Waits until the server has taken the step with which a party signs or returns an application, and says so. Only then are the
 * party's pictures deleted.
 */
async function settle(step: Promise<Answer<unknown>>, serialNo: string, cerno: string, words: { done: string; failed: string }) {
  await valueOrThrow(
    answerOrCheck(step, () => isSettled(serialNo, cerno)),
    words.failed,
  )
  party.dropScans()
  toast(words.done)
  await pause(500)
}

/**
 * Sends a step under the party's own name. If the server refuses it, the step is sent once more under the name in the application,
 * because the agent perhaps typed a different dot or other brackets. If both are spelt the same, if the application's parties can't
 * be read, or if the answer gets lost, nothing is sent again.
 */
async function sendAsParty({ name, zjNum }: IdentityInfo, serialNo: string, send: (perName: string) => Promise<Answer<void>>) {
  const answer = await send(name)
  if (answer.done) return answer
  const parties = await valueOrThrow(call('radede.getRealNameList', { serialNo }, { quiet: true })).catch(() => [])
  const names = parties.filter((one) => sameNumber(one.CER_NO, zjNum) && sameName(one.NAME, name)).map(({ NAME }) => NAME)
  return !names.length || names.includes(name) ? answer : send(names[0])
}

/** Signs an application as the party that the page has just checked. */
export async function sign(party: IdentityInfo, serialNo: string, signImg: string, faceImg?: string) {
  const { zjNum, type } = party
  const signType = type === 2 ? 'qy' : 'zrr'
  const step = sendAsParty(party, serialNo, (perName) =>
    call('radede.signPdf', { faceImg, serialNo, perName, certNum: zjNum, signImg, signType }),
  )
  return settle(step, serialNo, zjNum, { done: '确认完成', failed: '签名提交失败，请稍后重试' })
}

/** Returns an application to its agent, so that the agent can correct it. */
export async function returnToAgent(party: IdentityInfo, serialNo: string, opinion: string) {
  const { zjNum } = party
  const step = sendAsParty(party, serialNo, (perName) => call('radede.backToSubmit', { opinion, perName, certNum: zjNum, serialNo }))
  return settle(step, serialNo, zjNum, { done: '已退回经办人', failed: '退回失败，请稍后重试' })
}

/** Goes back to the list of applications, or only one page if the list isn't open. */
export function backToList() {
  const list = stack.value.findLastIndex(({ path }) => path === signingPages.list)
  return back(list < 0 ? 1 : stack.value.length - 1 - list)
}
