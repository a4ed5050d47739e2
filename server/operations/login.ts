/*
 * Checks a password or a portal code, opens a session for the account found, and serves account
 * data and the progress list by user. Both logins end in `loginRecord`, so they reply with the
 * same fields.
 */
import { findAccount, openSession, recordId, type Account } from '../accounts.ts'
import { refuse, type ServerOperation } from '../operation.ts'
import { progressRows } from '../progress.ts'
import type { World } from '../world.ts'

const base64 = (text: string) => Buffer.from(text).toString('base64')

/**
 * Building this record opens a session, so call it only after the login has been accepted.
 */
const loginRecord = (world: World, account: Account) => ({
  userId: account.userId,
  userName: account.record.ORGAN_NAME ?? account.record.CONTACTOR,
  sessionId: openSession(world, account),
  isUnitsOrPerson: account.kind,
})

/** Operations for logging in, for reading an account's record and group, and for the progress list. */
export const login: Record<string, ServerOperation> = {
  'psout.login': {
    send: 'fields',
    args: ['userName', 'password'],
    run({ userName, password }, { world }) {
      const account = findAccount(world, userName)
      // An unknown user has no password to match the one sent, so both mistakes give the same
      // message.
      if (account?.password !== password) return { result: { message: '用户名或密码错误' } }
      return { userInfo: loginRecord(world, account!) }
    },
  },
  'psout.singleLogin': {
    send: 'fields',
    args: ['code'],
    run({ code }, { world }) {
      // The code is deleted before the account is checked, so it works only once, even if the
      // login fails.
      const account = findAccount(world, world.portalCodes.get(code) ?? '')
      world.portalCodes.delete(code)
      if (!account) return refuse('授权码无效')
      return { status: 'success', result: loginRecord(world, account) }
    },
  },
  'psout.getReginfo': {
    send: 'cmdParams',
    args: ['userId'],
    run({ userId }, { world }) {
      const account = findAccount(world, userId)
      if (!account) return { rows: [] }
      const coded = account.kind === '1' ? ['EMAIL', 'IDCARD_NO', 'MOBILE_NO'] : ['EMAIL']
      const record: Record<string, string> = { ID: recordId(account), ...account.record }
      for (const name of coded) if (record[name]) record[name] = base64(record[name])
      return { rows: [record] }
    },
  },
  'psout.queryUgRelation': {
    send: 'cmdParams',
    args: ['USER_ID'],
    run({ USER_ID }, { world }) {
      const account = findAccount(world, USER_ID)
      return account ? [{ groupId: account.groupId }] : []
    },
  },
  'psout.queryYwList': {
    send: 'cmdParams',
    login: true,
    args: [
      'needTotal',
      'isDelete',
      'applyNo',
      'applyTime_start',
      'applyTime_end',
      'applySubjectName',
      'start',
      'limit',
      'applyType?',
      'bizState',
    ],
    run({ start, limit, ...query }, { world, user }) {
      const rows = progressRows(world, user.userId, query)
      // `total` counts the rows before paging: of 25 rows, start 20 and limit 10 give the last
      // five and the total 25.
      return { rows: rows.slice(start, start + limit), total: rows.length }
    },
  },
}
