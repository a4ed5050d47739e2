import { listed, read, result, uploaded, value, workflow, workflowMessage, type Reply } from './row'

/** A file of an application's document, as the server keeps it. */
export interface MaterialFile {
  id: string
  /** Its ending tells pictures from other documents. */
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

/** How an application has to be handled, and what its final submission sends back. */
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

const own = { send: 'cmdParams', login: true } as const
const success = (reply: Reply) => reply?.status === 'success'

/** An application's archive documents, its final submission, and what became of it. */
export const archive = {
  /** Parties of an application read its documents without a login. */
  'radedeout.queryArchiveDoc': value<MaterialGroup[]>({
    send: 'cmdParams',
    done: (reply) => Array.isArray(reply?.map?.archiveGroupMap?.list),
    value: (reply) => reply.map.archiveGroupMap.list,
    why: () => '获取文件材料失败',
  }),
  'radedeout.upArchiveFile': value<void>({ ...own, parse: uploaded, done: workflow, why: () => '上传失败了' }),
  'radedeout.deleteArchiveFile': value<void>({ ...own, done: (reply) => String(reply?.map?.result) === '1', why: () => '删除失败' }),
  'radedeout.getArchiveFile': value<void>({ ...own, done: success, why: () => '重新生成文件失败' }),
  'radedeout.deleteApplyArchiveDoc': value<void>({
    ...own,
    done: (reply) => String(reply?.map?.result) === 'true',
    why: () => '返回填写表单失败',
  }),
  'radedeout.queryIsfullFlow': value<FullFlow>({ ...own, done: success, value: (reply) => result(reply) || {}, why: () => '查询失败' }),
  'radedeout.submitOnly': value<void>({
    ...own,
    done: (reply) => Boolean(reply?.map),
    why: (reply, envelope) => workflowMessage(reply, envelope) || '提交失败',
  }),
  'radedeout.submitSecond': value<void>(own),
  /** Without success there has been no step yet. */
  'olmu.out.queryApplyItemDetail': value<AuditStep[]>({
    ...own,
    value: (reply) => listed(success(reply) && reply.detailJson && read(reply.detailJson)),
  }),
  /** The certificates that were issued. */
  'olmu.out.queryCertificationModel': value<{ certificationName: string }[], { serialNo: string }>({
    ...own,
    value: (reply) => listed(result(reply)),
  }),
  /** The address of the licence's file. */
  'olmu.out.getElectronicLicense': value<string | undefined>({ ...own, value: (reply) => reply?.result }),
}
