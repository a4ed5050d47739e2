import { expect, test, vi } from 'vitest'
import { useStandIn } from '../../../sandbox/standin'
import { endSession } from '@/app/session'
import { storage } from '@/platform/storage'
import { person } from './flows'
import { dropAbandoned, identityOf, residentCard } from './records'

const standIn = useStandIn()

const { kept } = person
function scanned() {
  kept.begin({ ...residentCard, name: '李思远', zjNum: '120101199506123113', agreement: true })
  kept.add({
    phone: '13800000002',
    validateCode: '246810',
    identification_just: 'PICTURE',
    identification_back: 'PICTURE',
    imgHead: 'PICTURE',
  })
}

test('a refused confirmation is said and reported, without the pictures and the code', async () => {
  scanned()
  const send = vi.spyOn(globalThis, 'fetch')
  await person.confirm('LIVE', () => {})
  expect(standIn.heard).toEqual(['短信验证码错误或已失效，请重新获取'])
  const [, report] = send.mock.calls.find(([url]) => String(url).endsWith('/through/api/version/setDataErr'))!
  const form = Object.fromEntries(new URLSearchParams(report!.body as string))
  expect(JSON.parse(form.param).serviceCode).toBe('radede.realName')
  expect(JSON.parse(JSON.parse(form.result).result).Status).toBe('02')
  expect(form.param).toContain('13800000002')
  expect(form.param).not.toMatch(/PICTURE|LIVE|246810/)
  send.mockRestore()
})

test.each([
  ['a logout', () => endSession()],
  [
    'a start an hour after the last step',
    () => {
      dropAbandoned()
      expect(kept.read.imgHead).toBe('PICTURE')
      vi.useFakeTimers({ now: Date.now() + 61 * 60_000 })
      dropAbandoned()
      vi.useRealTimers()
    },
  ],
])('after %s nobody’s pictures and codes are left, only the entries that were to be remembered', (_, end) => {
  scanned()
  identityOf.party.begin({ ...residentCard, name: '赵敏', zjNum: '140105197511202027', agreement: false })
  end()
  expect(identityOf.party.read).toEqual({})
  expect(
    storage
      .keys()
      .map((key) => JSON.stringify(storage.get(key)))
      .join(),
  ).not.toMatch(/PICTURE|246810/)
  expect(kept.remembered?.name).toBe('李思远')
})
