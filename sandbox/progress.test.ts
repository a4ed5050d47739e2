/*
 * Puts one application into chosen states through the sandbox and reads it back through the app's
 * progress list. The server is reset before each test, so both can use the same serial number.
 */
import { beforeEach, expect, test } from 'vitest'
import { call, valueOrThrow } from '@/app/request'
import { noFilters, readProgress } from '@/toolkit/application/progress'
import { useStandIn } from './standin'

const standIn = useStandIn()
beforeEach(async () => {
  await standIn.sandbox('reset', {})
  await standIn.logIn()
})

const serialNo = '7e57ab'
const set = (changes: object) => standIn.sandbox('applications', { serialNo, ...changes })
/**
 * Gives undefined if the filter leaves out the application, and then the expectation fails.
 */
const row = async (applyNo = '') => (await readProgress({ ...noFilters, applyNo })).find(({ SERIAL_NO }) => SERIAL_NO === serialNo)

// The number joins 'K', the day of creation and the serial number in capitals: 2026-01-05 and
// 7e57ab give K202601057E57AB.
test('an application keeps its number, and is also found by it in small letters', async () => {
  await set({ created: '2026-01-05T04:00:00.000Z' })
  await set({ state: 'RADEDE_RejectTermination' })
  expect(await row('k202601057e57ab')).toMatchObject({ APPLY_NO: 'K202601057E57AB', SUBMIT_TIME: expect.stringContaining('2026-01-05') })
})

test('an application that the office sends back is no new draft, and its history tells the reason', async () => {
  await set({ state: 'DraftOut' })
  expect(await row()).toMatchObject({ NEW_STATE_NAME: '草稿', HANDLE_NAME: '编辑' })
  // Without this step in between, the second 'DraftOut' would not count as sent back.
  await set({ state: 'PreAudit' })
  await set({ state: 'DraftOut' })
  expect(await row()).toMatchObject({ NEW_STATE_NAME: '退回修改', HANDLE_NAME: '修改' })
  const steps = await valueOrThrow(call('olmu.out.queryApplyItemDetail', { SERIAL_NO: serialNo, sort: 'AUDIT_TIME' }))
  expect(steps).toMatchObject([{ bizStateName: '退回修改', comments: expect.stringContaining('不一致') }])
})
