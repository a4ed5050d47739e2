import { checked, code0, listOrEmpty, message, result, value, workflowMessage, type Reply } from './row'

/** Somebody who has to show an identity card for an application. */
export interface CardHolder {
  NAME: string
  CER_NO: string
  CER_TYPE: string
}

/** Somebody who has to confirm who they are. */
export interface RealNameRow {
  NAME: string
  CER_NO: string
  ROLE_NAME: string
  /** "0": not confirmed yet; any other value counts as confirmed. */
  REAL_STATE?: string
}

interface Signer {
  persname: string
  cerno: string
  mobile: string
  position: string
  /** Empty while the signature is missing. */
  signState?: string
}

interface CardUpload {
  serialNo: string
  name: string
  cerNo: string
  cerType: string
  /** `sfzz` is the side with the emblem, `sfzf` the side with the portrait. */
  sfzz: string
  sfzf: string
}

const records = <T>(from: Reply): T[] => listOrEmpty(from?.recordSet).map(({ data }: { data: T }) => data)
const row = { send: 'param', done: checked, why: message } as const
/** If a list is empty, the server can leave out the `recordSet`. */
const list = <T>() =>
  value<T[], { serialNo: string }>({
    ...row,
    done: (reply, envelope) => code0(reply, envelope) && reply?.Status !== '02',
    value: (reply) => records(reply?.Data),
  })

/** The persons who confirm and sign an application. Only the list of signers needs a login. */
export const confirming = {
  'radede.getRealNamePersonList': list<CardHolder>(),
  /** If the call succeeded, the server can leave out the `Status`. A refusal always has a `Status`. */
  'radede.uploadCerAndOcr': value<void, CardUpload>({
    ...row,
    done: (reply, envelope) => code0(reply, envelope) && (reply?.Status ?? '01') === '01',
  }),
  'radede.checkCompleteSfzUpload': value<void, { serialNo: string }>(row),
  'radede.resetRealName': value<void, { serialNo: string }>(row),
  'radede.getRealNameList': list<RealNameRow>(),
  'radede.checkCompleteRealNameAndFrgd': value<void, { serialNo: string }>(row),
  'radede.realNameSubmit': value<void, { serialNo: string }>(row),
  /** Says what comes next: "1" is the card photos, "2" is the list of signers, and any other value is the form. */
  'radede.decideToRealNamePage': value<string, { serialNo: string }>({ ...row, done: code0, value: (reply) => String(reply?.Data ?? '') }),
  /** The address of the application's documents in the server's viewer. */
  'radede.getPDFUrl': value<string, { serialNo: string }>({ ...row, send: 'fields', value: (reply) => reply.Data?.pdfUrl ?? '' }),
  'radedeout.queryWaitSign': value<Signer[], { SERIAL_NO: string }>({
    send: 'cmdParams',
    login: true,
    done: (reply) => reply?.status === 'success',
    value: (reply) => records(result(reply)),
    why: workflowMessage,
  }),
}
