/*
 * Runs the face check from the consent question to the verdict, with the phone's camera module and
 * the comparison service replaced by stubs. The cases pin the two likeness limits and the
 * difference between a failed comparison and no usable reply.
 */
import { expect, test, vi } from 'vitest'
import { questions } from '@/platform/ask'
import { checkFace } from './face'

/** Checks a face that the phone's own module took. `answer` is the service's reply. */
async function check(answer: string, registration: boolean) {
  vi.stubGlobal('3in1Module', { startLive: (_: object, done: (result: object) => void) => done({ success: 1, data: 'LIVE' }) })
  vi.stubGlobal('navigator', { userAgent: 'iPhone' })
  vi.stubGlobal('fetch', async () => new Response(answer))
  const checked = checkFace({ portrait: 'CARD', registration }, () => {})
  // The check stops at its consent question, so awaiting it before this answer would hang.
  questions[0].answer(true)
  return checked
}

const passed = { picture: 'LIVE' }
/**
 * The last character tells the failures apart: "！" if the comparison gave no score, "。" if the
 * score was too low.
 */
const fault = (end: string) => ({ words: expect.stringMatching(`${end}$`), compared: true })

test.each([
  [{ result: 0, score: 0.75 }, false, passed],
  [{ result: '0', score: 0.9 }, false, passed],
  [{ result: 0, score: 0.7499 }, false, fault('。')],
  [{ result: 0 }, false, fault('。')],
  [{ result: 1, score: 0.99 }, false, fault('！')],
  [{ result: 0, score: 0.5 }, true, passed],
  [{ result: 0, score: 0.4999 }, true, fault('。')],
])('the comparison answers %o (for a new account: %s)', async (answer, registration, outcome) => {
  expect(await check(JSON.stringify(answer), registration)).toEqual(outcome)
})

test('a missing answer does not count as a failed check', async () => {
  await expect(check('<html>', false)).rejects.toThrow('活体检测比对失败，请联系管理员')
})
