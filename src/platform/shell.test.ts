/*
 * Checks how the answers of a phone shell's module are understood, and which options the module
 * gets, on Android and on iOS. `shell` puts the module and the user agent into globals, so a test
 * calls it again to change the phone or the answer.
 */
import { expect, test, vi } from 'vitest'
import { readCardSide } from './device'
import { captureLiveFace, noFace } from './live-face'

const cloud = {
  publicCloudUrl: 'https://public',
  privateCloudUrl: 'https://private',
  privateCloudAppKey: 'abcd',
  privateCloudSecret: '12345',
}
const phones = { android: 'Linux; Android 14', ios: 'iPhone' }

/** A phone shell whose module answers every question in the same way. */
function shell(phone: keyof typeof phones, answer: object) {
  // Both functions answer during the call itself, and the mocks keep the options that they were
  // given.
  const module = { startOcr: vi.fn((_: object, done) => done(answer)), startLive: vi.fn((_: object, done) => done(answer)) }
  vi.stubGlobal('3in1Module', module)
  vi.stubGlobal('navigator', { userAgent: phones[phone] })
  return module
}

test.each([
  ['android', { success: 1, msg: 'onLivenessFail', data: 'face' }, false],
  ['android', { success: 2, msg: '', data: 'face' }, true],
  ['android', { success: false, data: 'face' }, false],
  ['android', { success: 1 }, false],
  ['ios', { success: 2, data: 'face' }, false],
  ['ios', { success: true, data: 'face' }, true],
] as const)('a live face on %s: %o', async (phone, answer, passed) => {
  shell(phone, answer)
  expect(await captureLiveFace(cloud)).toEqual(passed ? { picture: 'face' } : { fault: noFace })
})

test('the module gets the private cloud’s keys, and only on Android the public cloud’s address', async () => {
  const keys = { privateCloudUrl: 'https://private', privateCloudAppKey: 'abcd', privateCloudSecret: '12345' }
  // An empty answer is enough, because only the options matter here.
  const android = shell('android', {})
  await captureLiveFace(cloud)
  expect(android.startLive.mock.calls[0][0]).toMatchObject({ ...keys, publicCloudUrl: 'https://public', actionGroupCount: 1 })
  const ios = shell('ios', {})
  await captureLiveFace(cloud)
  expect(ios.startLive.mock.calls[0][0]).toMatchObject({ ...keys, actionGroupCount: 2 })
  expect(ios.startLive.mock.calls[0][0]).not.toHaveProperty('publicCloudUrl')
})

test.each([
  ['android', { id: '11010119900307168X' }, [undefined, 1]],
  ['ios', { idNumber: '11010119900307168X' }, [1, 0]],
] as const)('a card’s sides on %s', async (phone, number, types) => {
  const service = vi.fn()
  const module = shell(phone, { data: { ...number, jpgData: 'side', faceJpgData: 'face', validdate2: ' 长期 ' } })
  expect(await readCardSide('portrait', service)).toMatchObject({
    cardno: '11010119900307168X',
    picture: 'side',
    face: 'face',
    validdate2: '长期',
  })
  await readCardSide('emblem', service)
  expect(module.startOcr.mock.calls.map(([options]) => (options as { cardType?: number }).cardType)).toEqual(types)
  // Without `jpgData`, the answer counts as cancelled, even though it has a card number.
  shell(phone, { data: number })
  expect(await readCardSide('portrait', service)).toBe('cancelled')
})
