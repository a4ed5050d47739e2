import { beforeEach, expect, test } from 'vitest'
import { useStandIn } from '../../../sandbox/standin'
import { drawFace, drawSignature } from '../../../server/pictures/portraits'
import { top } from '@/platform/pages'
import { keptIdentities, residentCard } from './records'
import { confirmedState, portraitOnFile, returnToAgent, sign } from './signing'
import { hasExpired } from './state'

const standIn = useStandIn()
beforeEach(() => standIn.sandbox('reset', {}))

const picture = (base64: string) => `data:image/jpeg;base64,${base64}`
const signature = picture(drawSignature())
const [geren, zhuanjia, li] = ['陈晓雨 11010119900307168x', '赵敏 140105197511202027', '李思远 120101199506123113'].map((text) => {
  const [name, zjNum] = text.split(' ')
  return { ...residentCard, name, zjNum, type: 1 as const }
})
interface Application {
  serialNo: string
  state: string
  newState: string
  parties: { signature?: string }[]
  trail: { who: string; what: string; opinion: string }[]
}
const company = async () => (await standIn.sandbox<Application[]>('applications'))[0]

/** Signs as `party`, with the face of `faceOf` before the camera. */
async function signAs(party: typeof geren, faceOf = party, serialNo?: string) {
  // `begin` has to come before `add`, because `add` writes nothing while this window's record has
  // no `info`. It also drops the face of an earlier attempt.
  keptIdentities.party.begin(party)
  keptIdentities.party.add({ faceImg: picture(drawFace(faceOf.zjNum)) })
  await sign(party, serialNo ?? (await company()).serialNo, signature, keptIdentities.party.current.faceImg)
}

test('only a party can sign, only once, and only with their own face', async () => {
  await expect(signAs(li)).rejects.toThrow('您不是该业务的签名人员')
  await expect(signAs(geren, zhuanjia)).rejects.toThrow('人脸与身份证信息不一致')
  // The face is kept for the next try, and deleted after the server has taken it.
  expect(keptIdentities.party.current.faceImg).toBeTruthy()
  await signAs(geren)
  // Success reaches `dropScans`, which rewrites the record without the face. `toEqual` ignores
  // entries that are undefined, such as `phone`, and `userId` is empty because nobody is logged
  // in.
  expect(keptIdentities.party.current).toEqual({ info: geren, userId: '', time: expect.any(Number) })
  await expect(signAs(geren)).rejects.toThrow('请勿重复提交')
})

test('the state of a person includes the pictures, the state of an enterprise does not', async () => {
  const enterprise = { ...residentCard, name: 'Kelvar晨光商贸有限公司', zjNum: '91990101KELYAR0120', type: 2 as const }
  expect(await confirmedState(geren)).toHaveProperty('backCardImg')
  expect(await confirmedState(enterprise)).not.toHaveProperty('backCardImg')
})

test('a signature counts if only the answer got lost, but not if the signature never reached the server', async () => {
  // After `break` the application still waits for the party, so the check in `settle` fails and
  // the error stands. After `lost` it has left the party's list, so the same check counts the step
  // as done.
  await standIn.sandbox('next', { operation: 'radede.signPdf', reply: 'break' })
  await expect(signAs(geren)).rejects.toThrow('网络异常')
  await standIn.sandbox('next', { operation: 'radede.signPdf', reply: 'lost' })
  await signAs(geren)
  expect((await company()).parties.filter(({ signature }) => signature)).toHaveLength(1)
})

test('a party without a picture on the server has to confirm who they are again', async () => {
  const party = { name: 'Kelvar晨光商贸有限公司', zjNum: '91990101KELYAR0120' }
  // Only the branch with neither a portrait nor a card photo gives an empty text. A photo in which
  // no face is found gives `undefined`.
  expect(await portraitOnFile(party)).toBe('')
  expect(top()?.path).toBe('pages/index/renzheng/sfrz/telqr')
  expect(keptIdentities.person.current.info).toMatchObject(party)
})

test.each([
  [1, 'Permit', '核发营业执照'],
  [0, '', '陈晓雨签名确认'],
])('with the smart mode at %i, the last signature of an individual business leads to the state "%s"', async (znspcheck, state, step) => {
  await standIn.sandbox('settings', { znspcheck })
  // With a single operator, the first signature is also the last one that the application needs.
  const operator = { JYZ_XingMing_list: geren.name, JYZ_ZJHM_list: geren.zjNum }
  const S = { TQ_SCZT_GTH_RYXX: { GeTiHuJingYingZhe: { zoneData: [operator] } } }
  const serialNo = 'shop'
  await standIn.sandbox('applications', { serialNo, state: 'WaitSign', formData: { M: { TQ_SCZT_GTHSL_WW: {} }, S } })
  await signAs(geren, geren, serialNo)
  const shop = (await standIn.sandbox<Application[]>('applications')).find((one) => one.serialNo === serialNo)!
  expect([shop.state, shop.newState, shop.trail.at(-1)!.what]).toEqual(['PreAudit', state, step])
})

test('a party whose agent typed the name with another dot signs and returns the application under the name that it has', async () => {
  const operator = { JYZ_XingMing_list: '阿依•努尔', JYZ_ZJHM_list: li.zjNum }
  const S = { TQ_SCZT_GTH_RYXX: { GeTiHuJingYingZhe: { zoneData: [operator] } } }
  const application = { serialNo: 'dot', state: 'WaitSign', formData: { M: { TQ_SCZT_GTHSL_WW: {} }, S } }
  await standIn.sandbox('applications', application)
  const party = { ...li, name: '阿依·努尔' }
  await returnToAgent(party, 'dot', '住所有误')
  // The return ended the wait for signatures, so the application is put back to `WaitSign` before
  // anybody tries to sign.
  await standIn.sandbox('applications', application)
  // The number matches but the name doesn't, so `sendAsParty` finds no other spelling to send and
  // the first refusal stands.
  await expect(signAs({ ...li, name: '阿依' }, li, 'dot')).rejects.toThrow('您不是该业务的签名人员')
  // The party's own spelling is sent first. If its answer gets lost, the agent's spelling isn't sent.
  await standIn.sandbox('next', { operation: 'radede.signPdf', reply: 'lost' })
  await expect(signAs(party, li, 'dot')).rejects.toThrow('网络异常')
  // Now the refusal of the spelling with `·` arrives, so `sendAsParty` goes on to the agent's
  // spelling with `•`.
  await signAs(party, li, 'dot')
})

test('an application that is returned to its agent loses its signatures; the return counts although its answer got lost', async () => {
  await signAs(geren)
  await standIn.sandbox('next', { operation: 'radede.backToSubmit', reply: 'lost' })
  await returnToAgent(zhuanjia, (await company()).serialNo, '住所有误')
  const { state, parties, trail } = await company()
  expect([state, parties.some((party) => party.signature)]).toEqual(['DraftOut', false])
  expect(trail.at(-1)).toMatchObject({ who: '赵敏', what: '赵敏退回经办人', opinion: '住所有误' })
  await expect(signAs(zhuanjia)).rejects.toThrow('该业务当前不需要签名')
})

// A permission ends at the midnight after its last day. For 5 January that is 6 January 00:00,
// still ahead at 23:59:59; for 4 January it is 5 January 00:00, already past. A time behind the
// day is ignored.
test.each([
  ['2026-1-5', false],
  ['2026-01-04', true],
  ['2026-01-04 10:20:30', true],
  ['', false],
  [undefined, false],
])('a permission until "%s" has expired late on 5 January 2026: %s', (until, gone) =>
  expect(hasExpired(until, new Date(2026, 0, 5, 23, 59, 59))).toBe(gone),
)
