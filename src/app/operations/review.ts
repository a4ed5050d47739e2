import { code0, listOrEmpty, read, result, value, workflow, workflowMessage, type HashMap, type Reply } from './row'

const own = { send: 'cmdParams', login: true } as const
const records = <Row>(reply: Reply): Row[] => listOrEmpty(result(reply)?.recordSet)

/** A file of the experts' report. */
export interface ReportFile {
  data: Record<string, string>
}

/** An application and its matter. */
interface Application {
  serialNo: string
  infoflowId: string
}

interface Reviewer {
  userId: string
  userName: string
}

interface ExpertQuery {
  SERIAL_NO: string
  IN_USE: string
  DISPATCH_STATE: string
  EXPERT_USER_ID?: string
}

/** The experts' review of an item application. The first values of the application's form can come from a licence. */
export const review = {
  'olmu.out.saveFormsDataOnly': value<void, Application & { formData: HashMap; psUserInfo: HashMap }>({
    ...own,
    done: workflow,
    why: workflowMessage,
  }),
  'olmu.out.expertReview': value<void, Application & Reviewer & { conclusion: string }>(own),
  /** Sends the application back to the previous step. */
  'olmu.out.expertRevert': value<void, Application & { backOpinion: string }>(own),
  'olmu.out.submitExamine': value<void, Application & { userId: string; formData: HashMap; psUserInfo: HashMap }>(own),
  /** Sends the application back to the applicant, who must add missing certificates. */
  'olmu.out.returnCorrection': value<void, Application & Reviewer & { backOpinion: string }>(own),
  'olmu.out.queryDispatchRecord': value<{ state: number; data: { isLeader?: string } }[], ExpertQuery>({ ...own, value: records }),
  'olmu.out.queryExpertReport': value<ReportFile[], Application & { resourceCode: string }>({ ...own, value: records }),
  /** The server writes the application into a file. The value is the name of this file. */
  'olmu.out.produceApplication': value<string, Application & { userId: string; formData: HashMap }>({
    ...own,
    done: (reply, envelope) => code0(reply, envelope) && reply?.status === 'success',
    value: (reply) => reply.result,
    why: () => '下载失败',
  }),
  /** The records of an existing licence, each as JSON text under its form's code. `undefined` if the licence is unknown. */
  'olmu.out.queryInitCert': value<Record<string, string> | undefined, { certNo: string; formId: string; infoflowId: string }>({
    ...own,
    value: (reply) => reply?.loadData && read(read(reply.loadData).businessBaseDataMap.data).formData,
  }),
}
