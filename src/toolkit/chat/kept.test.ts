/*
 * Checks what a logout, an expired login and a second window do to the entries that the chat keeps
 * on the phone.
 */
import { expect, test } from 'vitest'
import { endSession, lapseSession, startSession } from '@/app/session'
import { storage } from '@/platform/storage'
import { dismissedNotice, openedWith, unanswered, unsent, visitorToken } from './kept'

test('after a logout nobody can continue the talk, neither logged in nor as a visitor', () => {
  visitorToken.set('visitor')
  startSession({ userId: 'geren', userName: 'geren', sessionId: 's', isUnitsOrPerson: '1' })
  // The token set above lies under the visitor's key. `get` now reads the key for logged-in
  // people, which is still empty.
  expect(visitorToken.get()).toBe('')
  visitorToken.set('mine')
  dismissedNotice.set('公告')
  openedWith.token = 'access'
  unsent.set('我的')
  unanswered.set([{ local: 1, id: '', sender: 'me', message: '我的', message_type: 0, status: 0 }])
  endSession()
  // The notice stays because the `onForget` callback doesn't touch its key.
  expect([visitorToken.get(), openedWith.token, unsent.get(), unanswered.get(), dismissedNotice.get()]).toEqual(['', '', '', [], '公告'])
  startSession({ userId: 'qiye', userName: 'qiye', sessionId: 't', isUnitsOrPerson: '0' })
  expect(visitorToken.get()).toBe('')
})

test('after a login has expired, only the same person finds the unsent text again', () => {
  const logIn = (userId: string) => startSession({ userId, userName: userId, sessionId: userId, isUnitsOrPerson: '1' })
  const found = ['geren', 'geren', 'xinren'].map((userId) => {
    logIn(userId)
    const found = unsent.get()
    unsent.set('我的')
    lapseSession()
    // The login has lapsed here, so `get` gives the empty text until somebody logs in again.
    return [found, unsent.get()]
  })
  expect(found).toEqual([
    ['', ''],
    ['我的', ''],
    ['', ''],
  ])
})

test('a window without changes does not overwrite the text of another window', () => {
  endSession()
  unsent.set('旧')
  expect(unsent.get()).toBe('旧')
  storage.set(
    storage.keys().find((key) => storage.get(key) === '旧')!,
    '新',
  )
  // `known` still holds 旧 from the last `get`, so this call writes nothing and 新 survives.
  unsent.set('旧')
  expect(unsent.get()).toBe('新')
  // The `get` above has made 新 the known entry, so the empty text counts as a change and is
  // written.
  unsent.set('')
  expect(unsent.get()).toBe('')
})
