import type { FormData } from '@/app/form-data'
import { code0, readWhole, result, value, workflow, workflowMessage, type Reply } from './row'

/** A login that lapsed while a draft was saved comes as a business exception, with words of its own. */
const lapse = (reply: Reply) => (reply?.error?.code === 'org.tremvik.next.core.BusinessException' ? (reply.error.msg ?? '') : undefined)

const saved = {
  done: (reply: Reply, envelope: Reply) => code0(reply, envelope) && Boolean(reply?.map?.formDataId && reply.map.serialNo),
  why: workflowMessage,
}

/** One application's form: which it is, what was saved, saving, submitting, taking back. */
export const forms = {
  'radedeout.getCFormIdWhenInit': value<string>({
    send: 'cmdParams',
    login: true,
    done: (reply, envelope) => code0(reply, envelope) && Boolean(reply?.map?.formId),
    value: (reply) => reply.map.formId,
  }),
  /** Nothing when no form was saved yet. */
  'radedeout.getFormData': value<FormData | undefined>({
    send: 'cmdParams',
    login: true,
    value: (reply) => (reply?.formData ? readWhole(reply.formData) : undefined),
  }),
  'radedeout.getOlmuApplyPartyId': value<string | undefined>({
    send: 'cmdParams',
    login: true,
    value: (reply) => reply?.OLMU_APPLY_PARTY_ID,
  }),
  /** The opening services that the application has ordered. */
  'radedeout.queryHandleBusiness': value<Record<string, string>>({
    send: 'cmdParams',
    login: true,
    done: (reply, envelope) => Boolean(reply?.map) || code0(reply, envelope),
    value: (reply) => reply?.map?.handleBusiness ?? {},
  }),
  'radedeout.getBizState': value<string>({ send: 'cmdParams', login: true, done: workflow, value: (reply) => reply.result ?? '' }),
  'radedeout.loadformData': value<Record<string, object>>({
    send: 'cmdParams',
    login: true,
    done: (reply) => reply?.status === 'success',
    value: (reply) => result(reply)?.data?.formData ?? {},
  }),
  'radedeout.saveForm': value<void>({ send: 'cmdParams', login: true, done: workflow, why: workflowMessage, lapse }),
  'radedeout.saveRadede': value<void>({ send: 'cmdParams', login: true, ...saved }),
  'radedeout.changeMcStatus': value<void>({ send: 'cmdParams', login: true }),
  'radedeout.outAutoBack': value<void>({ send: 'cmdParams', login: true, done: workflow, why: workflowMessage }),
}
