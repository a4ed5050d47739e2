/*
 * Feeds fixed server replies through a stubbed `fetch` and checks how the status loaders and
 * `isConfirmed` read them.
 */
import { expect, test, vi } from 'vitest'
import { isConfirmed } from './known'
import { identityStatus, photoStatus } from './state'

const chen = { name: '陈晓雨', zjNum: '11010119900307168X' }
const answers = (reply: object) =>
  vi.stubGlobal('fetch', async () => Response.json({ code: '0', result: JSON.stringify({ Status: '01', ...reply }) }))

test.each([{}, { Data: null }, { Data: '' }, { Data: { realState: '0' } }])(
  'a person is not confirmed if the server answers %o',
  async (reply) => {
    answers(reply)
    // It must be exactly `false`, because `openPerson` opens nothing on `undefined`.
    expect(await isConfirmed(chen)).toBe(false)
    expect(await identityStatus.load(chen)).toBeUndefined()
    expect(await photoStatus.load(chen)).toBeUndefined()
  },
)

// The number is midnight in China but still 16:00 on 4 January in UTC, so reading it as a UTC day
// would show the wrong date.
test.each(['2026-01-05', '2026-01-05 00:00:00.0', Date.parse('2026-01-05T00:00:00+08:00')])(
  'a day sent as "%s" is shown as a day',
  async (day) => {
    answers({ Data: { realState: '1', cardFaceImg: 'FACE', ifregister: '1', regdateto: day, realdate: day } })
    expect(await identityStatus.load(chen)).toMatchObject({ on: true, until: '2026-01-05' })
    expect(await photoStatus.load(chen)).toMatchObject({ time: '2026年1月5日' })
  },
)
