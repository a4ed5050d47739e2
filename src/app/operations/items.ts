import type { FormData } from '@/app/form-data'
import { code0, isListed, listed, readWhole, result, uploaded, value, workflow, workflowMessage, type Envelope, type Reply } from './row'

/** What a matter asks for, and what an application has of it; lists are JSON texts. */
export interface InfoflowResource {
  resourceId: string
  resourceName: string
  isRequired: string
  /** "1": may be brought while a supplement is due. */
  isSupply: string
  /** "Electronic", or on paper; a server may know it only once there is a file. */
  attachType?: string
  templateInfo?: string
  cfileInfo?: string
}

/** Why a supplement is asked for, and until when. */
export type SupplyNotice = Record<'createTime' | 'timeLimit' | 'warnTime' | 'limitTime' | 'supplyReason', string>

/** Where an application's handling stands: at the office, and in its workflow. */
export interface ApplyBase {
  bizState?: string
  taskState?: string
}

const own = { send: 'cmdParams', login: true } as const
const step = { ...own, done: workflow, why: workflowMessage }
const listOf = (reply: Reply) => (Array.isArray(reply) ? reply : result(reply))

/** Item applications: matters of the catalogue, from their form to what becomes of them. */
export const items = {
  /** Nothing when no form was saved yet. */
  'olmu.out.getFormDataByserialNo': value<FormData | undefined>({
    ...own,
    value: (reply) => (reply?.formData ? readWhole(reply.formData) : undefined),
  }),
  'olmu.out.getApplyBaseAndInfoFlow': value<{ applyBase?: ApplyBase }>({ ...own, value: (reply) => reply || {} }),
  'olmu.out.save': value<void>(step),
  'olmu.out.submit': value<void>(step),
  /** Taken back before the office has accepted it. */
  'olmu.out.outAutoBack': value<void>(step),
  'olmu.out.deleteDrafts': value<void>(step),
  'olmu.out.saveWhenReject': value<void>(step),
  /** Asked back once it was accepted: the office decides. */
  'olmu.out.outApplyBack': value<void>(step),
  'olmu.out.supplySubmit': value<string>({ ...step, value: (reply) => reply.result }),
  'olmu.out.querySupplyBySerialNo': value<SupplyNotice>({ ...step, value: result }),
  'olmu.out.queryInfoflowResource': value<InfoflowResource[]>({
    ...own,
    // A matter may ask for nothing; only a success says so without a list.
    done: (reply: Reply, envelope: Envelope) =>
      code0(reply, envelope) && (Array.isArray(listOf(reply)) || (reply?.status === 'success' && isListed(listOf(reply)))),
    value: (reply) => listed(listOf(reply)),
  }),
  'olmu.out.uploadInfoflowResource': value<void>({ ...step, parse: uploaded, why: () => '上传失败' }),
}
