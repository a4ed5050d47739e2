import { code0, ignored, listOrEmpty, value, type None, type Reply, type SentRecord } from './row'

export type BankRow = Record<string, string>

/** A list of partner banks, of places or of outlets; without any, the server may leave it out. */
const list = <Args extends object>() =>
  value<BankRow[], Args>({
    send: 'cmdParams',
    done: (reply, envelope) => Array.isArray(reply?.rows) || code0(reply, envelope),
    value: (reply: Reply) => listOrEmpty(reply?.rows),
  })

/** Partner banks that act for applicants. No login is needed. */
export const bank = {
  'radedeout.queryBankCategory': list<None>(),
  'radedeout.queryCityBank': list<{ bankCategory: string }>(),
  'radedeout.queryCountryBank': list<{ bankCategory: string; city: string }>(),
  'radedeout.queryBankName': list<{ bankCategory: string; city: string; country: string }>(),
  /** Whom to call at an outlet, in the first row. */
  'radedeout.querySysBankAgency': list<{ BANK_CODE_ID: string }>(),
  /** The code for the applicant's number; the reply may hold anything. */
  'psout.sendAgentValCode': value<string, { mobileNo: string }>({ send: 'cmdParams', parse: ignored, value: () => '' }),
  /** The request itself. Only "true" is a success. */
  'radedeout.sendAgentValCode': value<void, { linkManPhone: string; record: SentRecord; validateCode: string }>({
    send: 'cmdParams',
    done: (reply) => String(reply?.map?.status) === 'true',
  }),
}
