import { paramToUnicode } from '@/app/text'
import { code0, ignored, statusTrue, value, type Envelope, type Reply, type SentRecord } from './row'

/** The text of a notice in the server's reply. Some operations send a notice only with a refusal. */
const notice = (reply: Reply): string => reply?.map?.msg ?? ''
/** For operations that answer with a notice. If there is a notice, the call counts as done, even if the reply's code is not 0. */
const noticeIsAnswer = { done: (reply: Reply, envelope: Envelope) => code0(reply, envelope) || Boolean(notice(reply)), value: notice }

const belongTogether = 'isSuccess'

interface NewAccount {
  record: SentRecord
  /** The code from the text message. */
  validateCode?: string
  NoVerificationCodeRequired: string
  ugRecord: SentRecord
}

/** Finds a user name: for an enterprise by its name, for a person by name and identity number. */
interface NameSearch {
  method: 'validateTrueName'
  mobile: '1'
  NoVerificationCodeRequired: 'true'
  entName?: string
  personname?: string
  idcard?: string
}

interface NewPassword {
  method: 'modPwd'
  mobile: '1'
  NoVerificationCodeRequired: 'false'
  validateCode: string
  userName: string
  password: string
  trueName: string
}

/** Registration, recovery, profile, cancellation. */
export const accounts = {
  /** Succeeds if the user name is free. */
  'psout.checkRegister': value<void, { userId: string }>({
    send: 'param',
    writeArgs: (args) => (args as { userId: string }).userId,
    done: (reply) => reply?.status === 'y',
    why: (reply, { errMsg }) => reply?.info || errMsg,
  }),
  'psout.sendPhoneMsg': value<string, { id: string; mobileNo: string; subject: string; message: string }>({
    send: 'cmdParams',
    writeArgs: paramToUnicode,
    ...noticeIsAnswer,
  }),
  /**
   * Checks that an enterprise, its credit code and its legal representative belong together. Identity numbers are sent with a
   * capital X, because the register writes them like that.
   */
  'psout.checkEntInfo': value<void, { entName: string; creditCode: string; legalName: string; legalCertNo: string }>({
    send: 'cmdParams',
    writeArgs: (args) => JSON.stringify(args, (name, text) => (name === 'legalCertNo' ? text.toUpperCase() : text)),
    done: (reply, envelope) => statusTrue(reply, envelope) && notice(reply) === belongTogether,
    why: (reply, { errMsg }) => (notice(reply) !== belongTogether && notice(reply)) || errMsg,
  }),
  'psout.register': value<void, NewAccount>({
    send: 'cmdParams',
    done: (reply, envelope) => code0(reply, envelope) && !notice(reply),
    why: (reply, { errMsg }) => notice(reply) || errMsg,
  }),
  /** Finds a user name, or sets a new password. */
  'psout.findPass': value<{ userName?: string; changed: boolean; words?: string }, NameSearch | NewPassword>({
    send: 'fields',
    value: (reply, envelope) => ({
      userName: reply?.userName,
      changed: statusTrue(reply, envelope),
      words: notice(reply) || envelope.errMsg,
    }),
  }),
  /** Only the server's notice tells whether the password was changed. */
  'psout.updatePwd': value<string, { userId: string | undefined; oldpwd: string; newpwd: string }>({
    send: 'cmdParams',
    login: true,
    ...noticeIsAnswer,
  }),
  /** Needs all fields of the profile form, even those that the person hasn't changed. */
  'psout.updateUser': value<void, Record<string, string>>({ send: 'cmdParams', login: true, parse: ignored }),
  'psout.delete': value<void, { userId: string }>({
    send: 'fields',
    login: true,
    done: (reply, envelope) => statusTrue(reply, envelope) && reply?.status === 'success',
  }),
}
