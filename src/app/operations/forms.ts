import type { FormData } from '@/app/form-data'
import { code0, readWhole, result, value, workflow, workflowMessage, type HashMap, type Reply } from './row'

/** When a draft is saved, this exception means that the login has expired. The person reads the exception's message. */
const lapse = (reply: Reply) => (reply?.error?.code === 'org.tremvik.next.core.BusinessException' ? (reply.error.msg ?? '') : undefined)

const saved = {
  done: (reply: Reply, envelope: Reply) => code0(reply, envelope) && Boolean(reply?.map?.formDataId && reply.map.serialNo),
  why: workflowMessage,
}

/** The form of an application, as it is saved and submitted. */
export interface CollectedForm {
  formData: HashMap
  formId: string
  infoflowId: string
  serialNo: string
  flag: string
}

/** The business type of a registration, and its approved name. */
interface Subject {
  ywType: string
  nameId: string
  alterItemData: object[]
}

/** The form of one application: its code and saved data, and how it is saved, submitted and taken back. */
export const forms = {
  'radedeout.getCFormIdWhenInit': value<string, { infoflowId: string }>({
    send: 'cmdParams',
    login: true,
    done: (reply, envelope) => code0(reply, envelope) && Boolean(reply?.map?.formId),
    value: (reply) => reply.map.formId,
  }),
  /** `undefined` if no form was saved yet. */
  'radedeout.getFormData': value<FormData | undefined, { serialNo: string }>({
    send: 'cmdParams',
    login: true,
    value: (reply) => (reply?.formData ? readWhole(reply.formData) : undefined),
  }),
  'radedeout.getOlmuApplyPartyId': value<string | undefined, { regno: string }>({
    send: 'cmdParams',
    login: true,
    value: (reply) => reply?.OLMU_APPLY_PARTY_ID,
  }),
  /** The opening services that the application has ordered. */
  'radedeout.queryHandleBusiness': value<Record<string, string>, { SERIAL_NO: string }>({
    send: 'cmdParams',
    login: true,
    done: (reply, envelope) => Boolean(reply?.map) || code0(reply, envelope),
    value: (reply) => reply?.map?.handleBusiness ?? {},
  }),
  'radedeout.getBizState': value<string, { serialNo: string }>({
    send: 'cmdParams',
    login: true,
    done: workflow,
    value: (reply) => reply.result ?? '',
  }),
  'radedeout.loadformData': value<Record<string, object>, { formId: string; primaryKey: string; ywType: string }>({
    send: 'cmdParams',
    login: true,
    done: (reply) => reply?.status === 'success',
    value: (reply) => result(reply)?.data?.formData ?? {},
  }),
  'radedeout.saveForm': value<void, CollectedForm & { userId: string }>({
    send: 'cmdParams',
    login: true,
    done: workflow,
    why: workflowMessage,
    lapse,
  }),
  'radedeout.saveRadede': value<void, CollectedForm & Subject & { userId: string; mobile: string }>({
    send: 'cmdParams',
    login: true,
    ...saved,
  }),
  'radedeout.changeMcStatus': value<void, Record<'serialNo' | 'nameid' | 'busstype' | 'pripid' | 'actionname', string>>({
    send: 'cmdParams',
    login: true,
  }),
  'radedeout.outAutoBack': value<void, Subject & { serialNo: string; opetype: string; userId: string }>({
    send: 'cmdParams',
    login: true,
    done: workflow,
    why: workflowMessage,
  }),
}
