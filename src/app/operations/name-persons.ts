import { checked, listOrEmpty, message, value } from './row'

/** Somebody who has to confirm their identity before a name is submitted. */
interface NameSignerRow {
  NAME: string
  CER_NO: string
  /** "0": not confirmed yet; any other value counts as confirmed. */
  REAL_STATE?: string
}

const row = { send: 'param', done: checked, why: message } as const

/** The persons of a name, and whether they have confirmed their identity. These operations don't send the login cookie. */
export const namePersons = {
  /** The arguments are sent as JSON text, and `realNameList` in them is JSON text too. */
  'radede.pushNapRealName': value<void, { nameId: string; entName: string | undefined; realNameList: string }>(row),
  'radede.getNapRealNameList': value<NameSignerRow[], { nameId: string }>({
    send: 'param',
    value: (reply) => listOrEmpty(reply?.Data?.recordSet).map(({ data }) => data),
  }),
  'radede.resetNapRealName': value<void, { nameId: string }>(row),
  /** Succeeds if every person has confirmed their identity and signed. */
  'radede.checkNapCompleteRealNameAndFrgd': value<void, { nameId: string }>(row),
}
