/*
 * Checks accounts by sending the app's own requests to the sandbox server: new passwords,
 * forgotten user names, the enterprise register, and changing or deleting accounts. One test calls
 * the server's card names directly, without a request. The tests share one server, so those that
 * change accounts reset it at the end.
 */
import { expect, test } from 'vitest'
import { call } from '@/app/request'
import { login } from '@/app/session'
import { registeredName } from '@/toolkit/accounts/enterprise'
import { firstAccounts } from '../server/accounts'
import { everybody } from '../server/pictures/cards'
import { createWorld } from '../server/world'
import { useStandIn } from './standin'

const standIn = useStandIn()

test('a new password needs the last code that was sent to the phone, and each code works only once', async () => {
  const send = () => call('psout.sendPhoneMsg', { id: '1', mobileNo: '13800000001', subject: '', message: '' })
  const isChanged = async (validateCode: string) => {
    const answer = await call('psout.findPass', {
      method: 'modPwd',
      mobile: '1',
      NoVerificationCodeRequired: 'false',
      validateCode,
      userName: 'geren',
      password: 'new',
      trueName: 'geren',
    })
    // A refused request and an accepted one that changes nothing both count as not changed.
    return answer.done && answer.value.changed
  }
  await send()
  await send()
  // The newest message comes first in the list.
  const [last, first] = await standIn.sandbox<{ code: string }[]>('messages')
  const answers = []
  // The codes are tried one by one, because the order matters: none, the outdated one, the valid
  // one, and the valid one again after it was used.
  for (const code of ['', first.code, last.code, last.code]) answers.push(await isChanged(code))
  expect(answers).toEqual([false, false, true, false])
  await standIn.sandbox('reset', {})
})

test.each([
  [{ entName: 'Kelvar晨光商贸有限公司' }, 'qiye'],
  [{ entName: '' }, ''],
  [{ personname: '陈晓雨', idcard: '11010119900307168X' }, 'geren'],
  [{ personname: '陈晓雨', idcard: '' }, ''],
])('the user name for %o is "%s"', async (who, userName) => {
  const found = await call('psout.findPass', { method: 'validateTrueName', mobile: '1', NoVerificationCodeRequired: 'true', ...who })
  // If nobody is found, the request still succeeds, but with an empty user name.
  expect(found).toMatchObject({ done: true, value: { userName } })
})

test('the register also knows an enterprise whose name was typed with narrow brackets', async () => {
  const shop = { creditCode: '92990101KELYAR030Q', legalName: '陈晓雨', legalCertNo: '11010119900307168X' }
  expect(await registeredName({ ...shop, entName: '云岭区山岚茶庄(个体工商户)' })).toBe('云岭区山岚茶庄（个体工商户）')
  // The typed name is sent first. So this refusal doesn't meet the name with wide brackets.
  await standIn.sandbox('next', { operation: 'psout.checkEntInfo', reply: 'refuse' })
  expect(await registeredName({ ...shop, entName: '云岭区山岚茶庄(个体工商户)' })).toBe('云岭区山岚茶庄（个体工商户）')
  // This name is wrong with either kind of bracket, so the second attempt is refused as well.
  await expect(registeredName({ ...shop, entName: '山岚茶庄(个体工商户)' })).rejects.toThrow('信息不一致')
})

test('sample cards keep their names if somebody else opens the account of a company, and if accounts are deleted', () => {
  const company = { LEGAL_PERSON: '孙志强', IDCARD_NO: '110105197904162315' }
  const operator = { OPERATOR_NAME: '林小禾', OPERATOR_IDCARD_NO: '110101199203150024' }
  const accounts = [{ ...firstAccounts()[0], record: { ...company, ...operator } }]
  const names = everybody({ ...createWorld(), accounts })
  // The third number appears in none of the accounts passed in here. Its name must be found all
  // the same.
  expect(['110105197904162315', '110101199203150024', '120101199506123113'].map((number) => names.get(number))).toEqual([
    '孙志强',
    '林小禾',
    '李思远',
  ])
})

test('people can change and cancel only their own account', async () => {
  await standIn.logIn('geren')
  const profile = { contactor: '', sexType: '', country: '', contactAddress: '', postalCode: '', email: '', mobileNo: '' }
  // A private person is logged in and names the company's account. Both requests must be refused.
  const answers = await Promise.all([call('psout.updateUser', { userId: 'qiye', ...profile }), call('psout.delete', { userId: 'qiye' })])
  expect(answers.map(({ done }) => done)).toEqual([false, false])
  expect((await call('psout.delete', { userId: login.value!.userId })).done).toBe(true)
  // The user name is free again, so the account is really gone. The reset brings it back for later
  // tests.
  expect((await call('psout.checkRegister', { userId: 'geren' })).done).toBe(true)
  await standIn.sandbox('reset', {})
})
