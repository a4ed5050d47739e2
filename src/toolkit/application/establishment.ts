import { formPath } from '@/app/page-table'
import { call, valueOrThrow } from '@/app/request'
import { lastLogin } from '@/app/session'
import { generateUUID } from '@/app/text'
import { ask, say } from '@/platform/ask'
import { back, replace } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { answersOf, completeHandleBusiness, haveSameChoices } from './handle-business'
import { drafts } from './load'

/**
 * Finds the matter for establishing this kind of enterprise. Despite the function's name, the result isn't an address. If there
 * is no such matter, a message is shown.
 */
export async function getQueryUrl({ OPETYPE }: { OPETYPE: string }) {
  const entry = await call('radedeout.queryUrl', { ywtype: '20', entType: OPETYPE })
  if (entry.done) return entry.value
  await say(entry.words || '暂不能办理该类型的设立登记，请稍后重试')
}

/** The account's approved names that no business uses yet. */
export const getQueryDjhNameList = (applier: string) => valueOrThrow(call('radedeout.queryDjhNameList', { applier, MCSTATE: '20' }))

/** The applications that were begun on this phone, the oldest first. Each belongs to a person and an approved name. */
const begunKey = 'begunEstablishments'
const allBegun = () => storage.get<{ userId: string; nameId: string; serialNo: string }[]>(begunKey) ?? []
const isBegun = (serialNo: string) => allBegun().some((one) => one.serialNo === serialNo)

/** Under this key, the phone keeps which approved name was the last to take the answers that were given under `serialNo`. */
const takerKey = (serialNo: string) => `answersTaker${serialNo}`
const takerOf = (serialNo: string) => storage.get<string>(takerKey(serialNo))

/** The number for new answers: `serialNo`, unless an application has this number or a name has taken the answers under it. */
export const numberForAnswers = (serialNo = '') => (!serialNo || isBegun(serialNo) || takerOf(serialNo) ? generateUUID() : serialNo)

/** Whether the application can still be changed. If the server names no state, the application was never saved. */
async function isDraft(serialNo: string) {
  const state = await call('radedeout.getBizState', { serialNo })
  return !state.done || !state.value || drafts.includes(state.value)
}

const answersTaken = '本次选择的一并办理事项和委托权限已用于另一份申请，是否也用于该名称的申请？'

/**
 * Asks whether a name also takes the answers that another name has taken. If people want to choose anew, the app goes back to the
 * page with the questions.
 */
async function takesAnswers(nameId: string, serialNo: string) {
  const taker = takerOf(serialNo)
  if (!taker || taker === nameId) return true
  const takes = await ask(answersTaken, { ok: '继续使用', cancel: '重新选择' })
  if (takes === false) await back()
  return takes
}

const choicesDiffer = '该名称的申请已开始填写，当时选择的一并办理事项或委托权限与本次不同，是否改为本次的选择？'

/**
 * The serial number of the application for an approved name. People go on with their newest application for this name if it can
 * still be changed. Otherwise a new one begins. It gets the number `serialNo`, unless another application has had it, and the
 * answers that were given under `serialNo`.
 *
 * An application that was begun keeps its own answers. If `asks` is set and the answers under `serialNo` are different, people
 * decide which of them count. They also decide whether a new application gets answers that another name has taken. The result is
 * `undefined` if they close the question or want to answer anew.
 */
export async function applicationOf(nameId: string, serialNo: string, asks = false) {
  const userId = lastLogin()?.userId ?? ''
  const begun = allBegun()
  // Earlier versions of the app kept a list for each `serialNo`. It holds the applications by the ids of their names.
  const earlier = storage.get<Record<string, string>>(`begunNames${serialNo}`)
  const newest = begun.filter((one) => one.userId === userId && one.nameId === nameId).at(-1)?.serialNo ?? earlier?.[nameId]
  const unused = earlier || isBegun(serialNo) ? generateUUID() : serialNo
  const goesOn = newest && (await isDraft(newest))
  if (asks && !goesOn && !(await takesAnswers(nameId, serialNo))) return
  const own = goesOn ? newest : unused
  const mustChoose = goesOn && asks && !haveSameChoices(own, serialNo)
  const takesNew = mustChoose ? await ask(choicesDiffer, { ok: '改为本次选择', cancel: '保留原选择' }) : !goesOn
  if (takesNew === undefined) return
  await completeHandleBusiness(own, takesNew ? answersOf(serialNo) : undefined)
  if (!isBegun(own)) storage.set(begunKey, [...allBegun(), { userId, nameId, serialNo: own }])
  if (answersOf(serialNo)) storage.set(takerKey(serialNo), nameId)
  return own
}

/** Opens the establishment form for a name that has just been approved. The form replaces the current page. */
export async function openEstablishment(name: { kind: string; serialNo: string; did: string }) {
  const entry = await getQueryUrl({ OPETYPE: name.kind })
  if (!entry) return
  const serialNo = await applicationOf(name.did, name.serialNo)
  if (serialNo) await replace(formPath, { infoflowId: entry.infoflowId, serialNo, did: name.did, ywlx: '20' })
}
