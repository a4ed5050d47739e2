/*
 * Checks whose typed input is kept on the phone, who is offered it again and when it is dropped.
 * The first two tests call the storing functions directly with a matter, a user and a serial
 * number. The others play a person with `open`, `type` and `offered`. Each `open` creates a new
 * form on the same page, so text that reappears can only come from what was kept.
 */
import { expect, test } from 'vitest'
import { lapseSession } from '@/app/session'
import definition from '@/pages/index/bank/bank.form'
import { top } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { Form } from '@/toolkit/form'
import { serialNoBegunBefore, dropAtLogout, dropFormsOf, keepForm } from '@/toolkit/keeping/kept'
import { TypedForm } from '@/toolkit/keeping/typed-form'
import { useStandIn } from './standin'

const standIn = useStandIn()

test('the forms kept for a cancelled account are deleted, but those of another person stay', () => {
  // The key joins matter, user and serial number, as in `flowgeren1`. "ren" is also the end of
  // "geren", so comparing only the end of the user part would delete both forms.
  const of = (userId: string) => ({ infoflowId: 'flow', userId, serialNo: '1' })
  keepForm(of('ren'), { name: 'a' })
  keepForm(of('geren'), { name: 'b' })
  dropFormsOf('ren')
  expect(storage.keys()).toEqual(['flowgeren1'])
})

test('user "li" is not offered the application that user "li2" began', () => {
  const matter = { infoflowId: 'flow', userId: 'li2' }
  // The key starts with "flowli" for both users, so a search by that beginning alone would offer
  // it to the wrong one.
  keepForm({ ...matter, serialNo: '1', begun: true }, { name: 'a' })
  expect([serialNoBegunBefore(matter), serialNoBegunBefore({ ...matter, userId: 'li' })]).toEqual(['1', undefined])
})

/** Opens the page. If the page offers to restore earlier input, the person accepts. */
async function open() {
  const form = new Form(definition)
  const typed = new TypedForm(form, top()!)
  await typed.offer()
  return { form, typed, name: form.data.linkManName, code: form.data.validateCode }
}
function type({ form, typed }: Awaited<ReturnType<typeof open>>, linkManName: string) {
  Object.assign(form.data, { linkManName, validateCode: '123456' })
  typed.keep()
}
/**
 * Reopens the page and returns the name after a possible restore, or '' if nothing was offered.
 */
const offered = async () => (await open()).name

test('unsent input is offered again to the same account until the logout, except for the code from the text message', async () => {
  const visitor = await open()
  type(visitor, '陈晓雨')
  await standIn.logIn()
  // Nothing was typed since the login, so keeping again must not hand the visitor's input to the
  // account.
  visitor.typed.keep()
  expect(await offered()).toBe('')
  const mine = await open()
  type(mine, '陈晓雨')
  expect(await open()).toMatchObject({ name: '陈晓雨', code: '' })
  // Once marked as sent, the same input is not stored again by a later `keep`.
  mine.typed.markSent()
  mine.typed.keep()
  expect(await offered()).toBe('')
  type(await open(), '陈晓雨')
  dropAtLogout()
  expect(await offered()).toBe('')
})

test('if a login expires while a page is open, the input on that page still belongs to the account, also after another person’s logout', async () => {
  await standIn.logIn()
  const mine = await open()
  type(mine, '陈晓')
  // The login ends here without a logout, so the input kept for the account has to stay.
  lapseSession()
  // The page that was open still belongs to the account. A page that is opened now belongs to a visitor.
  type(mine, '陈晓雨')
  const visitor = await open()
  expect(visitor.name).toBe('')
  type(visitor, '李思远')
  expect(await offered()).toBe('')
  await standIn.logIn('xinren')
  // Another account is logged in now, but this page still stores for its own. The logout below
  // therefore drops nothing of it.
  mine.typed.keep()
  expect(await offered()).toBe('')
  dropAtLogout()
  await standIn.logIn()
  expect(await offered()).toBe('陈晓雨')
})

test('if a person logs in while a page is open, the input on that page belongs to the account', async () => {
  const page = await open()
  type(page, '陈晓')
  await standIn.logIn()
  type(page, '陈晓雨')
  expect(await offered()).toBe('陈晓雨')
  lapseSession()
  expect(await offered()).toBe('')
})

test('a visitor is not offered the input of the visitor before, also if an earlier version of the app has kept it', async () => {
  type(await open(), '陈晓雨')
  expect(storage.keys()).toEqual([])
  // Writes an entry with an empty user id directly, since typing as a visitor stores nothing.
  // Opening the page must delete it without offering it.
  keepForm({ infoflowId: top()!.path, userId: '', serialNo: '', untilLogout: true }, { typed: { linkManName: '陈晓雨' } })
  expect([await offered(), storage.keys()]).toEqual(['', []])
})

test('if a person restores input and then undoes it by hand, it is not offered again', async () => {
  await standIn.logIn()
  type(await open(), '陈晓雨')
  type(await open(), '')
  await open()
  // The one question is from the second opening. The third asks nothing, because emptying the name
  // by hand removed the kept input.
  expect(standIn.said).toHaveLength(1)
})
