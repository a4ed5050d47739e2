import { formPath } from '@/app/page-table'
import { call, valueOrThrow } from '@/app/request'
import { lastLogin } from '@/app/session'
import { generateUUID } from '@/app/text'
import { say } from '@/platform/ask'
import { replace } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { answersOf, completeHandleBusiness } from './handle-business'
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

/** Whether the application can still be changed. If the server names no state, the application was never saved. */
async function isDraft(serialNo: string) {
  const state = await call('radedeout.getBizState', { serialNo })
  return !state.done || !state.value || drafts.includes(state.value)
}

/**
 * The serial number of the application for an approved name. People go on with their newest application for this name if it can
 * still be changed. Otherwise a new one begins. It gets the number `serialNo`, unless another application has had it. The answers
 * that were given under `serialNo` are the newest, so they are saved for the application.
 */
export async function applicationOf(nameId: string, serialNo: string) {
  const userId = lastLogin()?.userId ?? ''
  const begun = allBegun()
  const isBegun = (number: string) => begun.some((one) => one.serialNo === number)
  // Earlier versions of the app kept a list for each `serialNo`. It holds the applications by the ids of their names.
  const earlier = storage.get<Record<string, string>>(`begunNames${serialNo}`)
  const newest = begun.filter((one) => one.userId === userId && one.nameId === nameId).at(-1)?.serialNo ?? earlier?.[nameId]
  const unused = earlier || isBegun(serialNo) ? generateUUID() : serialNo
  const own = newest && (await isDraft(newest)) ? newest : unused
  await completeHandleBusiness(own, answersOf(serialNo))
  if (!isBegun(own)) storage.set(begunKey, [...allBegun(), { userId, nameId, serialNo: own }])
  return own
}

/** Opens the establishment form for a name that has just been approved. The form replaces the current page. */
export async function openEstablishment(name: { kind: string; serialNo: string; did: string }) {
  const entry = await getQueryUrl({ OPETYPE: name.kind })
  if (!entry) return
  const serialNo = await applicationOf(name.did, name.serialNo)
  await replace(formPath, { infoflowId: entry.infoflowId, serialNo, did: name.did, ywlx: '20' })
}
