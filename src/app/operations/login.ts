import type { LoginRecord } from '@/app/session'
import { code0, listOrEmpty, rows, value, type Reply } from './row'

/** The person's registration record, with the server's own field names. */
export type RegisteredUser = Record<string, string>

/** One application in the progress list. */
export type ProgressRow = Record<
  | 'SERIAL_NO'
  | 'APPLY_NO'
  | 'APPLY_SUBJECT_NAME'
  | 'ENT_NAME'
  | 'SUBMIT_TIME'
  | 'NEW_STATE'
  | 'NEW_STATE_NAME'
  | 'BIZ_STATE_NAME'
  /** The labels of the application's actions, joined by ";", and the addresses of the server's pages for these actions. */
  | 'HANDLE_NAME'
  | 'HANDLE_URL',
  string
>

interface ProgressQuery {
  needTotal: boolean
  isDelete: string
  applyNo: string
  applyTime_start: string
  applyTime_end: string
  applySubjectName: string
  start: number
  limit: number
  applyType?: string
  bizState: string
}

/** Accounts and logins, the progress list. */
export const login = {
  'psout.login': value<LoginRecord, { userName: string; password: string }>({
    send: 'fields',
    done: (reply, envelope) => code0(reply, envelope) && Boolean(reply.userInfo),
    value: (reply) => reply.userInfo,
    why: (reply, { errMsg }) => reply?.result?.message ?? errMsg,
  }),
  'psout.singleLogin': value<Reply, { code: string }>({ send: 'fields', value: (reply) => reply }),
  'psout.getReginfo': value<RegisteredUser | undefined, { userId: string }>({
    send: 'cmdParams',
    done: (reply) => Boolean(reply?.rows),
    value: (reply) => rows(reply)[0],
  }),
  /** The person's user group, from the first row of the reply. */
  'psout.queryUgRelation': value<string | undefined, { USER_ID: string }>({
    send: 'cmdParams',
    value: (reply) => listOrEmpty(reply)[0]?.groupId,
  }),
  'psout.queryYwList': value<ProgressRow[], ProgressQuery>({ send: 'cmdParams', login: true, value: (reply) => listOrEmpty(reply?.rows) }),
}
