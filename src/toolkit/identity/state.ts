import { recogniseCard } from '@/app/recognition'
import { call, valueOrThrow } from '@/app/request'
import { say } from '@/platform/ask'
import { NoReply } from '@/platform/http'
import type { push } from '@/platform/pages'
import { card, person, type IdentityFlow } from './flows'
import { askState, isConfirmed, type Who } from './known'

/** Opens the status page of a confirmed person, or the steps for somebody who isn't confirmed yet. */
export async function openPerson({ name, zjNum }: Who, open: typeof push) {
  const confirmed = await isConfirmed({ name, zjNum })
  if (confirmed) await open('pages/index/renzheng/sfrz/rzcg', {}, { name, zjNum })
  else if (confirmed === false) await open('pages/index/renzheng/sfrz/sfrzlc')
}

/** Year, month and day as numbers. Servers write a day as "2026-1-5" or as "2026-01-05 10:20:30". */
const dayParts = (text = '') => (text.match(/\d+/g) ?? []).slice(0, 3).map(Number)

/** Writes a day as "2026年1月5日". Without a readable day the text is empty. */
export function dayInWords(text?: string) {
  const [year, month, day] = dayParts(text)
  return day ? `${year}年${month}月${day}日` : ''
}

/** A permission is valid until the end of its last day. If that day can't be read, the permission never expires. */
export function hasExpired(until: string | undefined, now: Date) {
  const [year, month, day] = dayParts(until)
  return Boolean(day) && new Date(year, month - 1, day + 1) <= now
}

/** The format in which the server keeps the last day of a permission, such as "2026-1-5". */
export const dayByNumbers = (date: Date) => [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('-')

export interface Status {
  portrait: string
  /** When the person was confirmed, or the card's photos were uploaded. */
  time: string
  /** Whether the permission is on, and its last day if it has one. */
  on: boolean
  until: string
}

/** The differences between the pages that show a confirmation and let people permit its use. */
export interface StatusKind {
  flow: IdentityFlow
  done: string
  question: string
  again: string
  /** The permission ends on a day of the person's choice. */
  ends?: true
  /** Gives `undefined` for somebody who has not confirmed anything yet. */
  load: (who: Who) => Promise<Status | undefined>
}

/** Cuts the portrait out of the card's photo, for people whose portrait isn't on file. */
async function cutPortrait(photo?: string): Promise<string> {
  if (!photo) return ''
  try {
    const read = await recogniseCard('portrait', photo)
    if (read?.face) return read.face
    void say('身份证识别失败')
  } catch (error) {
    if (!(error instanceof NoReply)) throw error
    void say('身份证识别失败，请联系管理员')
  }
  return ''
}

export const identityStatus: StatusKind = {
  flow: person,
  done: '认证成功',
  question: '是否办理企业登记注册',
  again: '重新认证',
  ends: true,
  async load(who) {
    const state = await valueOrThrow(askState(who, true))
    if (state.realState === '0') return
    return {
      portrait: state.cardFaceImg || (await cutPortrait(state.backCardImg)),
      time: state.realDate,
      on: state.ifregister === '1',
      until: state.regdateto,
    }
  },
}

export const photoStatus: StatusKind = {
  flow: card,
  done: '上传成功',
  question: '是否允许系统获取身份证',
  again: '重新上传',
  async load({ name, zjNum }) {
    const state = await valueOrThrow(call('radede.getIdCardInfo', { perName: name, certNum: zjNum }))
    if (state.realState === '0') return
    return { portrait: state.cardFaceImgBase64 ?? '', time: dayInWords(state.realdate), on: state.ifregister === '1', until: '' }
  },
}

export const sendPermission = (
  { name, zjNum }: Who,
  ifregister: string | number,
  more: { regdateto?: string; pictureFileImg?: string } = {},
) => call('radede.updateRealNameAuth', { perName: name, certNum: zjNum, ifregister, ...more })
