/*
 * Drives the person flow against the sandbox server, from a scanned card in the kept record to the
 * confirmation and its result page. The tests cover what a refusal reports, how a lost answer is
 * resolved, and which entries outlive a logout, a long pause or a change of account. They share
 * the kept records, so each one begins its own record before it relies on one.
 */
import { expect, test, vi } from 'vitest'
import { useStandIn } from '../../../sandbox/standin'
import type { MarkKind } from '../../../server/pictures/marks'
import { drawFace } from '../../../server/pictures/portraits'
import { call } from '@/app/request'
import { endSession } from '@/app/session'
import { top } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { person, restartFlow } from './flows'
import { dropAbandoned, keptIdentities, residentCard } from './records'

const standIn = useStandIn()

const { kept } = person
function scanned() {
  const card = { nation: '汉', address: 'ADDRESS' }
  // With `agreement` set, the typed entries are remembered. Nation and address come from the card,
  // and a later test checks that they don't stay in storage.
  kept.begin({ ...residentCard, name: '李思远', zjNum: '120101199506123113', agreement: true, ...card })
  kept.add({
    phone: '13800000002',
    validateCode: '246810',
    identification_just: 'PICTURE',
    identification_back: 'PICTURE',
    imgHead: 'PICTURE',
  })
}

test('a refused confirmation is shown, and reported without the pictures and the code', async () => {
  scanned()
  const send = vi.spyOn(globalThis, 'fetch')
  await person.confirm('LIVE', () => {})
  expect(standIn.said).toEqual(['短信验证码错误或已失效，请重新获取'])
  const [, report] = send.mock.calls.find(([url]) => String(url).endsWith('/through/api/version/setDataErr'))!
  const form = Object.fromEntries(new URLSearchParams(report!.body as string))
  expect(JSON.parse(form.param).serviceCode).toBe('radede.realName')
  // The reported result is JSON that holds another JSON text, hence the two parses.
  expect(JSON.parse(JSON.parse(form.result).result).Status).toBe('02')
  expect(form.param).toContain('13800000002')
  expect(form.param).not.toMatch(/PICTURE|LIVE|246810/)
})

test('after a lost answer the server is asked whether the person is confirmed, and an earlier confirmation does not count', async () => {
  const li = { ...residentCard, name: '李思远', zjNum: '120101199506123113' }
  const picture = (kind: MarkKind) => `data:image/jpeg;base64,${drawFace(li.zjNum, kind)}`
  // Makes one full attempt with a fresh code from the sandbox's messages. The reply is set up
  // last, so that it hits the confirmation that follows. `before` is the time of a confirmation
  // that was already known.
  async function confirm(reply: 'lost' | 'break', before?: string) {
    await call('psout.sendPhoneMsg', { id: '1', mobileNo: '13800000002', subject: '', message: '' })
    const [{ code }] = await standIn.sandbox<{ code: string }[]>('messages')
    kept.begin(li, '13800000002')
    const [portrait, emblem] = [picture('portrait'), picture('emblem')]
    kept.add({ validateCode: code, identification_just: portrait, identification_back: emblem, imgHead: portrait, before })
    await standIn.sandbox('next', { operation: 'radede.realName', reply })
    await person.confirm(picture('face'), () => {})
  }
  const failure = '提交业务失败，请联系管理员'
  // The follow-up question finds nobody confirmed here, so the missing answer becomes a failure.
  await expect(confirm('break')).rejects.toThrow(failure)
  // If the server can't be asked either, the person doesn't count as confirmed.
  await standIn.sandbox('next', { operation: 'radede.ifRealName', reply: 'break' })
  await expect(confirm('break')).rejects.toThrow(failure)
  // Here the server did accept, and only its answer is lost. `before` is empty, so any
  // confirmation counts and the result page opens.
  await confirm('lost')
  expect(top()?.path).toBe('pages/index/renzheng/sfrz/sbjg')
  const state = await call('radede.ifRealName', { perName: li.name, certNum: li.zjNum, ifNeedImg: '0' })
  // The server still reports the confirmation from the step above, but its time equals `before`.
  // Without that comparison this broken attempt would pass as a success.
  await expect(confirm('break', state.done ? state.value.realDate : '')).rejects.toThrow(failure)
})

test.each([
  ['a logout', () => endSession()],
  [
    'a start an hour after the last step',
    () => {
      dropAbandoned()
      // The first call comes right after the last step and must keep everything. Only the clock
      // moved 61 minutes ahead makes the second one drop the record.
      expect(kept.current.imgHead).toBe('PICTURE')
      vi.useFakeTimers({ now: Date.now() + 61 * 60_000 })
      dropAbandoned()
      vi.useRealTimers()
    },
  ],
])('after %s people begin again, all pictures and codes are gone, and typed entries stay only if people wanted that', (_, end) => {
  scanned()
  // The second flow declines to be remembered, which shows that both flows are cleared whatever
  // people chose.
  keptIdentities.party.begin({ ...residentCard, name: '赵敏', zjNum: '140105197511202027', agreement: false })
  end()
  expect([kept.current, keptIdentities.party.current]).toEqual([{}, {}])
  expect(
    storage
      .keys()
      .map((key) => JSON.stringify(storage.get(key)))
      .join(),
  ).not.toMatch(/PICTURE|246810|ADDRESS/)
  expect(kept.remembered?.name).toBe('李思远')
})

test('remembered entries come back with the account under which they were typed, and with no other', async () => {
  await standIn.logIn('xinren')
  scanned()
  endSession()
  expect(kept.remembered).toBeUndefined()
  await standIn.logIn('geren')
  expect(kept.remembered).toBeUndefined()
  await standIn.logIn('xinren')
  expect(kept.remembered?.name).toBe('李思远')
  const phoneOffered = async () => {
    // The restart takes the phone from the record kept for this number, so the result shows
    // whether the current account has such a record.
    await restartFlow(person, { name: '李思远', zjNum: '120101199506123113' })
    return kept.current.phone
  }
  expect(await phoneOffered()).toBe('13800000002')
  await standIn.logIn('geren')
  expect(await phoneOffered()).toBeUndefined()
})
