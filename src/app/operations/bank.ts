import { code0, ignored, listOrEmpty, value, type None, type Reply, type SentRecord } from './row'

export type BankRow = Record<string, string>

/** A list of partner banks, of places or of outlets. If the list is empty, the server can leave it out. */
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
  /** The first row names the person to call at an outlet. */
  'radedeout.querySysBankAgency': list<{ BANK_CODE_ID: string }>(),
  /** Sends a code to the applicant's phone number. The reply can be any text, so it is ignored. */
  'psout.sendAgentValCode': value<string, { mobileNo: string }>({ send: 'cmdParams', parse: ignored, value: () => '' }),
  /** Sends the request to the bank. Only the text "true" is a success, not the truth value. */
  'radedeout.sendAgentValCode': value<void, { linkManPhone: string; record: SentRecord; validateCode: string }>({
    send: 'cmdParams',
    done: (reply) => reply?.map?.status === 'true',
  }),
}
