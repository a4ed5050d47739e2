import { beforeEach, expect, test } from 'vitest'
import { call, valueOrThrow } from '@/app/request'
import { baseServiceConfig } from '@/app/settings'
import { findTopForm } from '@/forms'
import { loadDocuments, shownGroups } from '@/toolkit/application/documents'
import { runAction } from '@/toolkit/application/host'
import { openApplication } from '@/toolkit/application/open'
import { submit } from '@/toolkit/application/registration'
import type { Application } from '../server/applications'
import { useStandIn } from './standin'

const standIn = useStandIn()
const quiet = () => {}

beforeEach(async () => {
  await standIn.sandbox('reset', {})
  await standIn.logIn()
  baseServiceConfig.znspcheck = 0
})

/** The sample company that waits for signatures. */
const company = async () => (await standIn.sandbox<Application[]>('applications'))[0]
const names = ({ parties }: Application) => parties.map(({ name }) => name)
const signers = ['陈晓雨', '赵敏', 'Kelvar晨光商贸有限公司']

async function sendBack() {
  const { serialNo, parties } = await company()
  const { name: perName, cerNo: certNum } = parties[1]
  await valueOrThrow(call('radede.backToSubmit', { serialNo, perName, certNum, opinion: '地址有误' }))
}
async function submitAgain(correct: (host: NonNullable<Awaited<ReturnType<typeof openApplication>>['host']>) => unknown = quiet) {
  const { infoflowId, serialNo } = await company()
  const { host } = await openApplication({ infoflowId, serialNo }, findTopForm)
  await correct(host!)
  const submitted = await runAction({ ...submit, next: quiet }, host!, quiet)
  expect([submitted, standIn.said]).toEqual([true, []])
}

test('the sample company can be submitted again after a signer has sent it back', async () => {
  expect(names(await company())).toEqual(signers)
  await sendBack()
  await submitAgain()
  expect(names(await company())).toEqual(signers)
})

test('documents follow a new submission, keep uploaded files, and stay as they are after the final submission', async () => {
  const { serialNo } = await company()
  const documents = async () => {
    const groups = shownGroups(await loadDocuments({ serialNo, opeType: 'GS', businType: '20' }), 'materials')
    return groups.flatMap((group) => group.documents)
  }
  const proof = async () => (await documents()).find(({ name }) => name === '经营场所使用证明')!
  const contract = {
    fileName: '合同.pdf',
    contentType: 'application/pdf',
    fileContent: '',
    imageStr: 'data:application/pdf;base64,JVBERg==',
  }
  const upload = async () => call('radedeout.upArchiveFile', { docId: (await proof()).id, ...contract })

  await sendBack()
  expect(await upload()).toMatchObject({ done: true })
  await submitAgain(({ form }) => {
    const [founder] = form.rows('ZiRanRenGuDongXinXi')
    Object.assign(founder, { XingMingZRRGDZS: '高志远', ShenFenZhengHaoMaZRRGDZS: '130102198206110031' })
  })
  const cards = (await documents()).map(({ name }) => name).filter((name) => name.endsWith('身份证'))
  expect(cards).toEqual(['陈晓雨的身份证', '高志远的身份证'])

  await standIn.sandbox('applications', { serialNo, state: 'PreAudit' })
  const [{ file, removes }] = (await proof()).files
  expect(removes).toBe(false)
  expect(await call('radedeout.deleteArchiveFile', { fileId: file.id })).toMatchObject({ done: false })
  expect(await upload()).toMatchObject({ done: false })
  expect((await proof()).files).toHaveLength(1)
})

test('a company with a founder who has no identity card goes to the counter, and only the others confirm their identity', async () => {
  await sendBack()
  await submitAgain(({ form }) => {
    const [founder] = form.rows('ZiRanRenGuDongXinXi')
    Object.assign(founder, { XingMingZRRGDZS: 'Maria-José·O’Connor', ZhengJianLeiXingZRRGDZS: '40', ShenFenZhengHaoMaZRRGDZS: 'PA0123456' })
  })
  const { serialNo, infoflowId } = await company()
  const asked = await valueOrThrow(call('radede.getRealNamePersonList', { serialNo }))
  expect(asked.map(({ NAME }) => NAME)).toEqual(['陈晓雨'])
  const reason = '有经营者、股东或法定代表人没有居民身份证，须到登记机关窗口办理并签名。'
  expect(await valueOrThrow(call('radedeout.queryIsfullFlow', { serialNo }))).toMatchObject({ FULL_FLOW: '0', PERMIT_CONTENT: reason })

  const submitOnly = (fullflow: string) => call('radedeout.submitOnly', { serialNo, infoflowId, fullflow })
  expect([(await submitOnly('1')).done, (await submitOnly('0')).done]).toEqual([false, true])
  const { state, trail } = await company()
  expect([state, trail.at(-1)!.what]).toEqual(['PreAudit', '等待窗口办理'])
})
