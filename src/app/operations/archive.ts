import { listOrEmpty, read, result, uploaded, value, workflow, workflowMessage, type Reply } from './row'

/** A file of an application's document, as the server keeps it. */
export interface MaterialFile {
  id: string
  /** The file's extension shows whether the file is a picture. */
  filePath: string
  fileType: string | number
}

export interface MaterialDocument {
  id: string
  docName: string
  docRemark?: string
  docType: string
  fileType: string
  custom?: string
  docRequire: string
  fileList?: { list?: MaterialFile[] }
}

export interface MaterialGroup {
  groupTitle: string
  groupRemark?: string
  docRequire: string
  docList?: { list?: MaterialDocument[] }
}

/** A file as it is sent to the server. The content is a data URL. */
export interface SentFile {
  fileName: string
  fileType?: string
  contentType: string
  fileContent: string
  /** The same text as `fileContent`, because some operations read only this field. */
  imageStr: string
}

/** How an application must be handled. The final submission sends `APPLY_USER_ID` and `INFOFLOW_ID` back to the server. */
export interface FullFlow {
  FULL_FLOW?: string
  PERMIT_CONTENT?: string
  APPLY_USER_ID?: string
  INFOFLOW_ID?: string
}

/** One step of an application's handling. */
interface AuditStep {
  comments: string
  bizStateName: string
  auditTime: string
}

interface FinalSubmission {
  serialNo: string
  userId?: string
  infoflowId?: string
  fullflow: string
  signWayState?: '1'
}

const own = { send: 'cmdParams', login: true } as const
const success = (reply: Reply) => reply?.status === 'success'

/** An application's archive documents, its final submission, its handling and its licence. */
export const archive = {
  /** The parties of an application can read its documents without a login. */
  'radedeout.queryArchiveDoc': value<MaterialGroup[], { serialNo: string; opeType: string; businType: string }>({
    send: 'cmdParams',
    done: (reply) => Array.isArray(reply?.map?.archiveGroupMap?.list),
    value: (reply) => reply.map.archiveGroupMap.list,
    why: () => '获取文件材料失败',
  }),
  'radedeout.upArchiveFile': value<void, { docId: string } & SentFile>({
    ...own,
    parse: uploaded,
    done: workflow,
    why: () => '上传失败了',
  }),
  'radedeout.deleteArchiveFile': value<void, { fileId: string }>({
    ...own,
    done: (reply) => String(reply?.map?.result) === '1',
    why: () => '删除失败',
  }),
  'radedeout.getArchiveFile': value<void, { docId: string }>({ ...own, done: success, why: () => '重新生成文件失败' }),
  'radedeout.deleteApplyArchiveDoc': value<void, { serialNo: string }>({
    ...own,
    done: (reply) => String(reply?.map?.result) === 'true',
    why: () => '返回填写表单失败',
  }),
  'radedeout.queryIsfullFlow': value<FullFlow, { serialNo: string }>({
    ...own,
    done: success,
    value: (reply) => result(reply) || {},
    why: () => '查询失败',
  }),
  'radedeout.submitOnly': value<void, FinalSubmission>({
    ...own,
    done: (reply) => Boolean(reply?.map),
    why: (reply, envelope) => workflowMessage(reply, envelope) || '提交失败',
  }),
  'radedeout.submitSecond': value<void, { serialNo: string }>(own),
  /** If the reply isn't a success, the application has no steps yet, so the list is empty. */
  'olmu.out.queryApplyItemDetail': value<AuditStep[], { SERIAL_NO: string; sort: string }>({
    ...own,
    value: (reply) => listOrEmpty(success(reply) && reply.detailJson && read(reply.detailJson)),
  }),
  /** The certificates that were issued. */
  'olmu.out.queryCertificationModel': value<{ certificationName: string }[], { serialNo: string }>({
    ...own,
    value: (reply) => listOrEmpty(result(reply)),
  }),
  /** The address of the licence's file. */
  'olmu.out.getElectronicLicense': value<string | undefined, { serialNo: string }>({ ...own, value: (reply) => reply?.result }),
}
