import { formPath } from '@/app/page-table'
import { call, valueOrThrow } from '@/app/request'
import { say } from '@/platform/ask'
import { replace } from '@/platform/pages'
import { completeHandleBusiness } from './handle-business'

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

/** Opens the establishment form for a name that has just been approved. The form replaces the current page. */
export async function openEstablishment(name: { kind: string; serialNo: string; did: string }) {
  const entry = await getQueryUrl({ OPETYPE: name.kind })
  if (!entry) return
  await completeHandleBusiness(name.serialNo)
  await replace(formPath, { infoflowId: entry.infoflowId, serialNo: name.serialNo, did: name.did, ywlx: '20' })
}
