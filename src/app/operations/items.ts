import type { FormData } from '@/app/form-data'
import type { SentFile } from './archive'
import type { CollectedForm } from './forms'
import {
  code0,
  isListed,
  listOrEmpty,
  readWhole,
  result,
  uploaded,
  value,
  workflow,
  workflowMessage,
  type Envelope,
  type HashMap,
  type Reply,
} from './row'

/** A material that a matter asks for, with the files that the applicant has sent. Lists are JSON texts. */
export interface InfoflowResource {
  resourceId: string
  resourceName: string
  isRequired: string
  /** "1" if people can add files after the office has asked for a supplement. */
  isSupply: string
  /** "Electronic" for files, any other value for paper. Some servers leave this out until there is a file. */
  attachType?: string
  templateInfo?: string
  cfileInfo?: string
}

/** The reason and the time limit of the office's request for a supplement. */
export type SupplyNotice = Record<'createTime' | 'timeLimit' | 'warnTime' | 'limitTime' | 'supplyReason', string>

/** An application's state at the office (`bizState`) and in its workflow (`taskState`). */
export interface ApplyBase {
  bizState?: string
  taskState?: string
}

interface ItemForm extends CollectedForm {
  useDistrictCode: string
  psUserInfo: HashMap
}

interface ByApplicant {
  serialNo: string
  applyUserId: string
  applyUserName: string
}

interface MaterialQuery {
  infoflowId: string
  resourceType: string
  serialNo: string
  taskType: string
  userId: string
}

/** The material that a file belongs to, and who sends it. */
export interface MaterialOfFile {
  resourceId: string
  serialNo: string
  userId: string
  userName: string
  isfiletype: number
}

const own = { send: 'cmdParams', login: true } as const
const step = { ...own, done: workflow, why: workflowMessage }
const listOf = (reply: Reply) => (Array.isArray(reply) ? reply : result(reply))

/**
 * Item applications are applications for matters of the catalogue. These operations are for their forms, their materials, and
 * their handling by the office.
 */
export const items = {
  /** `undefined` if no form was saved yet. */
  'olmu.out.getFormDataByserialNo': value<FormData | undefined, { serialNo: string }>({
    ...own,
    value: (reply) => (reply?.formData ? readWhole(reply.formData) : undefined),
  }),
  'olmu.out.getApplyBaseAndInfoFlow': value<{ applyBase?: ApplyBase }, { serialNo: string }>({ ...own, value: (reply) => reply || {} }),
  'olmu.out.save': value<void, ItemForm>(step),
  'olmu.out.submit': value<void, ItemForm>(step),
  /** Takes back an application that the office hasn't accepted yet. */
  'olmu.out.outAutoBack': value<void, { serialNo: string; psUserInfo: HashMap }>(step),
  'olmu.out.deleteDrafts': value<void, { serialNo: string; psUserInfo: HashMap }>(step),
  'olmu.out.saveWhenReject': value<void, ByApplicant & { formData: HashMap }>(step),
  /** Asks the office to give back an application that it has already accepted. The office can refuse. */
  'olmu.out.outApplyBack': value<void, ByApplicant & { applyBackOpinion: string }>(step),
  'olmu.out.supplySubmit': value<string, ByApplicant & { formData: HashMap }>({ ...step, value: (reply) => reply.result }),
  'olmu.out.querySupplyBySerialNo': value<SupplyNotice, { SERIAL_NO: string }>({ ...step, value: result }),
  'olmu.out.queryInfoflowResource': value<InfoflowResource[], MaterialQuery>({
    ...own,
    // If a matter needs no materials, the reply can come without a list. Then its status must be "success".
    done: (reply: Reply, envelope: Envelope) =>
      code0(reply, envelope) && (Array.isArray(listOf(reply)) || (reply?.status === 'success' && isListed(listOf(reply)))),
    value: (reply) => listOrEmpty(listOf(reply)),
  }),
  'olmu.out.uploadInfoflowResource': value<void, MaterialOfFile & SentFile>({ ...step, parse: uploaded, why: () => '上传失败' }),
}
