import { dayOf } from '@/app/text'
import { code0, ignored, listOrEmpty, read, result, statusTrue, value, workflow, workflowMessage, type ArrayList } from './row'

/** An enterprise that engraves seals. */
interface EngravingUnit {
  entname?: string
  dom?: string
  linkman?: string
  mobile?: string
  tel?: string
}

/** An approved name that no enterprise has taken yet. */
export interface ApprovedNameRow {
  ID: string
  ENTNAME: string
  /** The day until which the name is reserved. */
  APPTODATE: string
  /** "GT" an individual business, "GS" a company. */
  OPETYPE: string
}

/** The key of a registered enterprise, and the matter under which it is changed. `message` says why it can't be changed. */
interface ChangeEntry {
  id: string
  infoflowId: string
  message?: string
}

/**
 * The values that a new form takes over from an approved name. `dinfo` is the name's record. `zzrinfo` has the natural persons
 * and `fzrrinfo` all others, each as JSON text.
 */
interface ApprovedName {
  dinfo: Record<string, string>
  zzrinfo: string[]
  fzrrinfo: string[]
}

/**
 * The flags of an application, each "1" or "0". They say which opening services are ordered or finished, and what the agent is
 * allowed to do.
 */
type HandleBusiness = Record<
  | 'serialNo'
  | 'isapplyname'
  | 'isseal'
  | 'isreceipt'
  | 'isinsured'
  | 'isaccumulation'
  | 'isbankappoint'
  | 'ischeckopinion'
  | 'isfilewrong'
  | 'isformwrong'
  | 'isbusinesslicense'
  | 'finishAccumulationFund'
  | 'finishApplyInvoice'
  | 'finishApplyseal'
  | 'finishBusinessLicense'
  | 'finishInsured',
  string
>

/** Establishing and changing enterprises. */
export const establishing = {
  /** The texts of all restrictions on record for a person. */
  'radedeout.paramquery': value<string[], { serialNo: string; rtnType: 'list'; paramlist: ArrayList }>({
    send: 'cmdParams',
    login: true,
    done: statusTrue,
    value: (reply) => listOrEmpty<{ map: { yjnr: string } }>(reply?.map?.list?.list).map((hit) => hit.map.yjnr),
    why: () => '调取失信名单错误',
  }),
  'radedeout.queryNameList': value<string[]>({
    send: 'cmdParams',
    login: true,
    done: (reply) => Boolean(reply?.map?.list),
    value: (reply) => read(reply.map.list),
  }),
  'radedeout.queryByName': value<EngravingUnit, { entname: string }>({
    send: 'cmdParams',
    login: true,
    done: (reply) => Boolean(reply?.map?.config),
    value: (reply) => read(reply.map.config),
  }),
  /** Finds the items of a business scope whose permits are handled separately from the licence. */
  'radedeout.queryZzfl': value<object[], { opscope: string }>({
    send: 'cmdParams',
    login: true,
    done: (reply, envelope) => code0(reply, envelope) && Array.isArray(reply?.rows),
    value: (reply) => reply.rows,
  }),
  'radedeout.saveHandleBusiness': value<void, HandleBusiness>({ send: 'cmdParams', login: true, parse: ignored, done: statusTrue }),
  /** The matter under which a kind of enterprise is established. */
  'radedeout.queryUrl': value<{ infoflowId: string }, { ywtype: string; entType: string }>({
    send: 'cmdParams',
    login: true,
    done: (reply) => String(reply?.map?.map?.map?.state) === '1',
    value: (reply) => reply.map.map.map,
    why: (reply, { errMsg }) => reply?.map?.map?.map?.msg ?? errMsg,
  }),
  /** The matter under which a registered enterprise is changed. */
  'radedeout.queryOtherUrl': value<ChangeEntry, { regno: string; entName: string; ywtype: string }>({
    send: 'cmdParams',
    login: true,
    done: (reply, envelope) => workflow(reply, envelope) && !result(reply)?.message,
    value: result,
    why: (reply, envelope) => result(reply)?.message || workflowMessage(reply, envelope),
  }),
  /** `infoflowId` is missing if no form has been saved yet. */
  'radedeout.getInfoflowIdBySerialNo': value<{ infoflowId?: string; businessType?: string }, { serialNo: string }>({
    send: 'cmdParams',
    login: true,
    value: (reply) => reply || {},
  }),
  'radedeout.queryDjhNameList': value<ApprovedNameRow[], { applier: string; MCSTATE: string }>({
    send: 'cmdParams',
    login: true,
    done: (reply) => String(reply?.success) === '1',
    value: (reply) => listOrEmpty(reply.rows).map((name) => ({ ...name, APPTODATE: dayOf(name.APPTODATE) })),
  }),
  'radedeout.getEnterpriseAllInfoById': value<ApprovedName, { nameid: string }>({
    send: 'cmdParams',
    login: true,
    done: (reply, envelope) => code0(reply, envelope) && String(reply?.map?.state) === 'true',
    value: ({ map }) => ({
      dinfo: read(map.mcinfo || '{}'),
      zzrinfo: listOrEmpty(map.zrrinfo?.list),
      fzrrinfo: listOrEmpty(map.fzrrinfo?.list),
    }),
    why: workflowMessage,
  }),
}
