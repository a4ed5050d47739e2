import { formPath } from '@/app/page-table'
import { call, valueOrThrow } from '@/app/request'
import { say } from '@/platform/ask'
import { replace } from '@/platform/pages'
import { saveHandleBusiness } from './handle-business'

/** The matter for establishing a kind of enterprise (not an address, despite the name). If there is none, the person is told. */
export async function getQueryUrl({ OPETYPE }: { OPETYPE: string }) {
  const entry = await call('radedeout.queryUrl', { ywtype: '20', entType: OPETYPE })
  if (entry.done) return entry.value
  await say(entry.words || '暂不能办理该类型的设立登记，请稍后重试')
}

/** The account's approved names that no business has taken yet. */
export const getQueryDjhNameList = (applier: string) => valueOrThrow(call('radedeout.queryDjhNameList', { applier, MCSTATE: '20' }))

/** Replaces the current page with the establishment form of a name that has just been approved. */
export async function openEstablishment(name: { kind: string; serialNo: string; did: string }) {
  const entry = await getQueryUrl({ OPETYPE: name.kind })
  if (!entry) return
  await saveHandleBusiness(name.serialNo)
  await replace(formPath, { infoflowId: entry.infoflowId, serialNo: name.serialNo, did: name.did, ywlx: '20' })
}
