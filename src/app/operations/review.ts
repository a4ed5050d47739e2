import { code0, listed, read, result, value, workflow, workflowMessage, type Reply } from './row'

const own = { send: 'cmdParams', login: true } as const
const records = <Row>(reply: Reply): Row[] => listed(result(reply)?.recordSet)

/** A file of the experts' report. */
export interface ReportFile {
  data: Record<string, string>
}

/** The review of an item application by experts, and the licences that its form may begin from. */
export const review = {
  'olmu.out.saveFormsDataOnly': value<void>({ ...own, done: workflow, why: workflowMessage }),
  'olmu.out.expertReview': value<void>(own),
  /** Back to the step before. */
  'olmu.out.expertRevert': value<void>(own),
  'olmu.out.submitExamine': value<void>(own),
  /** Back to the applicant, who has to bring certificates. */
  'olmu.out.returnCorrection': value<void>(own),
  'olmu.out.queryDispatchRecord': value<{ state: number; data: { isLeader?: string } }[]>({ ...own, value: records }),
  'olmu.out.queryExpertReport': value<ReportFile[]>({ ...own, value: records }),
  /** The name of the file into which the server has written the application. */
  'olmu.out.produceApplication': value<string>({
    ...own,
    done: (reply, envelope) => code0(reply, envelope) && reply?.status === 'success',
    value: (reply) => reply.result,
    why: () => '下载失败',
  }),
  /** The records of a licence's form, each as JSON text by its form's code; nothing for a licence that isn't known. */
  'olmu.out.queryInitCert': value<Record<string, string> | undefined>({
    ...own,
    value: (reply) => reply?.loadData && read(read(reply.loadData).businessBaseDataMap.data).formData,
  }),
}
