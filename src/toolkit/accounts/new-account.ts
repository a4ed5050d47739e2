import { answerOrCheck } from '@/app/lost-reply'
import { loginPath, newAccountPath } from '@/app/page-table'
import { call } from '@/app/request'
import { pause, say, toast } from '@/platform/ask'
import { relaunch } from '@/platform/pages'
import type { FormRecord } from '@/toolkit/records'

/**
 * Data that one step of a registration hands to the next. It is never stored, because anybody could log in with the password's
 * digest. So after a reload, the registration starts from the beginning.
 */
export interface NewAccount {
  userId: string
  /** The password's digest. */
  password: string
  /** Data read from the person's identity card. If it is missing, the person types it. */
  card?: { name: string; sex: string; address: string; id: string; face: string }
}

interface Request {
  data: FormRecord
  groupId: 'person_default' | 'company_default'
  /** The server expects a text from people and a number from enterprises. */
  state: '1' | 1
  /** Only people get a code in a text message. An enterprise is checked against the register instead. */
  validateCode?: string
  /** The phone's copy of the entries. It is no longer needed once the account exists. */
  typed?: { markSent: () => void }
}

/** A later step calls this after a reload, because the data of the earlier steps is gone. */
export async function restartRegistration() {
  await relaunch(newAccountPath)
  toast('请重新填写注册信息')
}

/** Creates the account, then opens the login page. */
export async function register({ data, groupId, state, validateCode, typed }: Request) {
  const record = (fields: FormRecord) => ({ javaClass: 'Record', state, data: fields })
  const sent = call('psout.register', {
    record: record(data),
    ...(validateCode !== undefined && { validateCode }),
    NoVerificationCodeRequired: String(validateCode === undefined),
    ugRecord: record({ userId: data.userId, userName: data.userName, groupId }),
  })
  // If the answer got lost, a successful login proves that the account exists.
  const answer = await answerOrCheck(sent, async () => (await call('psout.login', { userName: data.userId, password: data.password })).done)
  if (!answer.done) return void (await say(answer.words || '注册失败，请稍后重试'))
  typed?.markSent()
  toast('注册成功')
  await pause(1000)
  await relaunch(loginPath, {}, data.userId)
}
