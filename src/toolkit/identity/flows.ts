import { homePath } from '@/app/page-table'
import { answerOrCheck } from '@/app/lost-reply'
import type { ArgsOf } from '@/app/operations'
import type { PersonConfirmation } from '@/app/operations/identity'
import { reportRefusal } from '@/app/recognition'
import { call } from '@/app/request'
import { inPortal } from '@/app/settings'
import { ask, pause, say, toast, type Tell } from '@/platform/ask'
import { NoReply, Refused } from '@/platform/http'
import { back, push, replace, switchTab, top } from '@/platform/pages'
import { confirmedSince, type Who } from './known'
import { keptIdentities, residentCard, type IdentityInfo, type KeptIdentity } from './records'

/** The differences between the flows that scan a card and compare its portrait with a live face. */
export interface IdentityFlow {
  kept: KeptIdentity
  /** The page where people type name and number. */
  form: string
  /** The first page for somebody whose name and number are known. */
  start: string
  /** The page that scans the card. */
  scan: string
  /** The page that checks the face. */
  face: string
  /** A card is refused if its name was certainly read correctly and isn't the typed one. Without this, people are only warned. */
  refusesName?: true
  /** Runs after the live face has matched the card. Sends everything to the server and opens the next page. */
  confirm: (live: string, tell: Tell) => Promise<unknown>
  /** Runs after many failures, if the person doesn't want to scan the card again. */
  giveUp: (tell: Tell) => Promise<unknown>
}

/**
 * Goes back to the first page, where people say who they are. This is needed if a page of the flow doesn't know the person.
 * Perhaps somebody opened the page by its address, cleared the storage, or began the flow for a different person in another
 * window.
 */
export function startOver(first: string) {
  toast('请先填写身份信息')
  return replace(first)
}

/**
 * The person whom a step is about. If no person is known, the flow starts again. Each step calls this before it adds or sends
 * anything.
 */
export function identityOrRestart(kept: KeptIdentity, first: string): IdentityInfo | undefined {
  const { info } = kept.current
  if (!info) void startOver(first)
  return info
}

/**
 * Starts a flow again for a person whom the server knows, even if the last entries are about somebody else. `before` is the time
 * of the person's last confirmation.
 */
export function restartFlow({ kept, start }: IdentityFlow, { name, zjNum }: Who, before?: string) {
  const { info = { ...residentCard, zjNum }, phone } = kept.ownRecordOf(zjNum)
  // The record's name perhaps has a mistake from an earlier attempt. The server knows the person by the given name.
  kept.begin({ ...info, name }, phone)
  kept.add({ before })
  return replace(start)
}

/** Shows a toast, and leaves time to read it before the next page opens. Nothing opens if people have left the page by then. */
export async function toastThen(words: string, go: () => unknown, ms = 1000) {
  const page = top()
  toast(words)
  await pause(ms)
  if (page === top()) await go()
}

/**
 * The server's answer contains these words if another service behind it refused. Perhaps that service knows people only after
 * they have activated their network identity.
 */
const upstreamFailure = '上流服务返回信息'
const activate = '实名认证失败，请重新认证，如多次尝试仍然无法通过、请使用读卡方式开通CTID，点击「取消」查看开通方法'

/**
 * Sends a confirmation. If the server refuses, people see why. After some refusals, they can open a guide or request a new text
 * message. Some refusals are also reported.
 */
async function submit<Code extends 'radede.realName' | 'radede.uploadIdCardRealName'>(
  code: Code,
  args: ArgsOf<Code> & { realState?: string },
  wasDone: () => Promise<boolean> = async () => false,
) {
  const answer = await answerOrCheck(call(code, args), wasDone).catch((error) => {
    throw error instanceof NoReply ? new Refused('提交业务失败，请联系管理员') : error
  })
  if (answer.done) return true
  const byCounter = args.realState === '0'
  if (answer.code === '99999' || (answer.code === '0' && !byCounter)) reportRefusal(code, args, answer.envelope)
  if (byCounter || answer.code !== '0' || !answer.words.includes(upstreamFailure)) {
    const words = answer.words || '提交业务失败，请联系管理员'
    const title = byCounter ? '温馨提示' : '提示'
    // The server checks the code from the text message only now. This page can't request a new code, so people can go back to the
    // page that does.
    if (!('validateCode' in args) || answer.code !== '0') await say(words, { title })
    else if ((await ask(words, { title, cancel: '重新验证手机' })) === false) await replace(person.start, { onlyPhone: '1' })
    return false
  }
  const anew = await ask(activate)
  if (anew) await replace('pages/index/renzheng/sfrz/sfrz')
  else if (anew === false) await push('pages/index/ctidguide/ctidguide')
  return false
}

/**
 * The card's pictures, under the names that the requests use. There, "front" is the side with the emblem, and "back" is the side
 * with the portrait.
 */
const pictures = (kept: KeptIdentity) => {
  const { identification_just, identification_back, imgHead } = kept.current
  return { backCardImg: identification_just, frontCardImg: identification_back, cardFaceImg: imgHead }
}

/**
 * Sends a person's confirmation, and gives the person if the server has accepted. `realState` is "1" after a passed face check,
 * and "0" for a check at the registration authority's counter.
 */
async function confirmPerson(realState: '0' | '1', live: string): Promise<Who | undefined> {
  const info = identityOrRestart(person.kept, person.form)
  if (!info) return
  const { phone = '', validateCode = '', before } = person.kept.current
  const { name, zjNum, zjType, startDate = '', endDate = '', signOrg = '', province = '', city = '' } = info
  const { sex = '', birthday = '', nation = '', address = '' } = info
  const portal = inPortal()
  const args: PersonConfirmation = {
    perName: name,
    certTo: endDate,
    certFrom: startDate,
    certNum: zjNum,
    certType: zjType,
    mobile: phone,
    validateCode,
    ...pictures(person.kept),
    signOrg,
    province,
    city,
    sex,
    birthday,
    nation,
    address,
    realState,
    realNameType: '1',
    faceImg: portal ? '' : live,
    ...(portal && { applyType: 'zeq' }),
  }
  // Asked if the server's answer gets lost. It helps only after a check of the face. If the person chose a check at the counter,
  // the server shows no result until that check.
  const wasConfirmed = async () => realState === '1' && confirmedSince(info, before)
  return (await submit('radede.realName', args, wasConfirmed)) ? { name, zjNum } : undefined
}

export const person: IdentityFlow = {
  kept: keptIdentities.person,
  form: 'pages/index/renzheng/sfrz/sfqr',
  start: 'pages/index/renzheng/sfrz/telqr',
  scan: 'pages/index/renzheng/sfrz/sfz',
  face: 'pages/index/renzheng/sfrz/rlsb',
  async confirm(live, tell) {
    tell('业务提交中')
    const who = await confirmPerson('1', live)
    if (!who) return
    this.kept.dropScans()
    await replace('pages/index/renzheng/sfrz/sbjg', { status: '1' }, who)
  },
  async giveUp(tell) {
    if (!(await ask('是否前往登记机关窗口进行人工核验', { title: '温馨提示' }))) return
    tell('业务提交中')
    if (!(await confirmPerson('0', ''))) return
    this.kept.dropScans()
    // The pictures are deleted by now, and a new face check would need a new scan. So either answer leads away from this page.
    const home = await ask('身份信息已提交，是否关闭当前身份认证，返回首页', { title: '温馨提示' })
    await (home ? switchTab(homePath) : back())
  },
}

export const card: IdentityFlow = {
  kept: keptIdentities.card,
  form: 'pages/index/card/sfqr',
  start: 'pages/index/card/sfz',
  scan: 'pages/index/card/sfz',
  face: 'pages/index/card/rlsb',
  refusesName: true,
  async confirm(_, tell) {
    const info = identityOrRestart(this.kept, this.form)
    if (!info) return
    const { name, zjNum, zjType } = info
    tell('身份证上传中')
    if (!(await submit('radede.uploadIdCardRealName', { perName: name, certNum: zjNum, certType: zjType, ...pictures(this.kept) }))) return
    this.kept.dropScans()
    await replace('pages/index/card/rzcg', { status: '1' }, { name, zjNum })
  },
  giveUp: () => say('身份证上传失败', { title: '温馨提示' }),
}
