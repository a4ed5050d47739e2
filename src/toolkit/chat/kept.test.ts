import { expect, test } from 'vitest'
import { endSession, lapseSession, startSession } from '@/app/session'
import { dismissedNotice, openedWith, unsent, visitorToken } from './kept'

test('after a logout nobody continues the talk, in their own name or as a visitor', () => {
  visitorToken.set('visitor')
  startSession({ userId: 'geren', userName: 'geren', sessionId: 's', isUnitsOrPerson: '1' })
  expect(visitorToken.get()).toBe('')
  visitorToken.set('mine')
  dismissedNotice.set('公告')
  openedWith.token = 'access'
  unsent.set('我的')
  endSession()
  expect([visitorToken.get(), openedWith.token, unsent.get(), dismissedNotice.get()]).toEqual(['', '', '', '公告'])
  startSession({ userId: 'qiye', userName: 'qiye', sessionId: 't', isUnitsOrPerson: '0' })
  expect(visitorToken.get()).toBe('')
})

test('after a lapse the same person goes on; another one finds nothing of the first', () => {
  const logIn = (userId: string) => startSession({ userId, userName: userId, sessionId: userId, isUnitsOrPerson: '1' })
  const left = ['geren', 'geren', 'xinren'].map((userId) => {
    logIn(userId)
    const found = unsent.get()
    unsent.set('我的')
    lapseSession()
    return found
  })
  expect(left).toEqual(['', '我的', ''])
})
