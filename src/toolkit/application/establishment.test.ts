import { expect, test, vi } from 'vitest'
import { startSession } from '@/app/session'
import { questions } from '@/platform/ask'
import { storage } from '@/platform/storage'
import { applicationOf, openEstablishment } from './establishment'
import { saveAnswers } from './handle-business'

/** The states at the server, by the number of the application. */
const states: Record<string, string> = {}
/** For each saved record of services: the number of the application, and whether a seal was ordered. */
const saved: string[] = []
const opened: string[] = []
vi.mock('@/app/request', () => ({
  async call(code: string, args: Record<string, string>) {
    if (code === 'radedeout.getBizState') return { done: true, value: states[args.serialNo] ?? '' }
    if (code === 'radedeout.saveHandleBusiness') saved.push(`${args.serialNo} ${args.isseal}`)
    return { done: true, value: { infoflowId: 'flow' } }
  },
  valueOrThrow: async (answer: Promise<{ value: unknown }>) => (await answer).value,
}))
vi.mock('@/platform/pages', async (original) => ({
  ...(await original<object>()),
  replace: (_: string, query: Record<string, string>) => opened.push(query.serialNo),
}))

const logIn = (userId: string) => startSession({ userId, userName: userId, sessionId: userId, isUnitsOrPerson: '1' })

test('people who choose an approved name again go on with its application', async () => {
  logIn('first person')
  expect(await applicationOf('apples', 'page 1')).toBe('page 1')
  const pears = await applicationOf('pears', 'page 1')
  expect(pears).not.toBe('page 1')
  await saveAnswers('page 2', { isseal: '1' })
  saved.splice(0)
  expect([await applicationOf('apples', 'page 2'), await applicationOf('pears', 'page 2')]).toEqual(['page 1', pears])
  // The applications keep their own services.
  expect(saved).toEqual([])

  // A rejected application can't be changed any more, and no other name gets its number.
  states['page 1'] = 'RADEDE_RejectTermination'
  expect(await applicationOf('apples', 'page 2')).toBe('page 2')
  const plums = await applicationOf('plums', 'page 1')
  expect(['page 1', 'page 2', pears]).not.toContain(plums)
  states['page 2'] = 'WaitSignNotAccept'
  expect(await applicationOf('apples', 'page 3')).toBe('page 2')

  // An earlier version of the app has begun two applications from page 5.
  storage.set('begunNamespage 5', { figs: 'page 5', dates: 'second of page 5' })
  expect([await applicationOf('dates', 'page 5'), await applicationOf('dates', 'page 6')]).toEqual(['second of page 5', 'second of page 5'])

  logIn('second person')
  expect(await applicationOf('apples', 'page 4')).toBe('page 4')
})

test('an application gets other services only if people agree', async () => {
  logIn('first person')
  await saveAnswers('page 11', { isapplyname: '0', ischeckopinion: '0' })
  expect(await applicationOf('quinces', 'page 11', true)).toBe('page 11')
  await saveAnswers('page 12', { ischeckopinion: '0', isseal: '1' })
  const choose = async (answer?: boolean) => {
    saved.splice(0)
    const chosen = applicationOf('quinces', 'page 12', true)
    await vi.waitFor(() => expect(questions).toHaveLength(1))
    questions[0].answer(answer)
    return [await chosen, ...saved]
  }
  expect(await choose()).toEqual([undefined])
  expect(await choose(false)).toEqual(['page 11', 'page 11 0'])
  expect(await choose(true)).toEqual(['page 11', 'page 11 1'])
  expect(await applicationOf('quinces', 'page 12', true)).toBe('page 11')
  expect(questions).toEqual([])
})

test('an application that began with the declaration of its name is found by this name', async () => {
  logIn('first person')
  await openEstablishment({ kind: 'GS', serialNo: 'declared', did: 'grapes' })
  expect(await applicationOf('grapes', 'page 5')).toBe('declared')
  // Another name that was declared under the same number doesn't open the application for grapes.
  await openEstablishment({ kind: 'GS', serialNo: 'declared', did: 'melons' })
  expect(opened).toEqual(['declared', await applicationOf('melons', 'page 6')])
  expect(opened[1]).not.toBe('declared')
  // People can begin with the list of names, and go on with the result of the declaration.
  expect(await applicationOf('peaches', 'page 7')).toBe('page 7')
  await openEstablishment({ kind: 'GS', serialNo: 'declared later', did: 'peaches' })
  expect(opened.at(-1)).toBe('page 7')
})
