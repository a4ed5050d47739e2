/*
 * Serves an application's documents and takes the application to its final submission, then reads
 * back its history and licences. Except in queryArchiveDoc, lookups by serial number or document
 * id go through own or ownDocument, which give undefined for somebody else's application just as
 * for an unknown one. The operations here change documents only while takesDocuments accepts the
 * application. The submission needs the state "WaitSignNotAccept", which saveRadede in forms.ts
 * sets, and leaves "PreAudit" or "WaitSign" behind. Licences are reported once newState is
 * "Permit".
 */
import { findApplication, note, noteSubmission, type Application, type ArchiveDocument } from '../applications.ts'
import { addFile, documentsOf, filePath, findDocument, remake, takesDocuments, uploadTest, wholePath } from '../archive.ts'
import { arrayList, failure, success, type Caller, type ServerOperation } from '../operation.ts'
import { clock } from '../values.ts'

function own({ world, user }: Caller, serialNo: string) {
  const application = findApplication(world, serialNo)
  return application?.owner === user.userId ? application : undefined
}

/** Finds a document that the caller can change. It must be in the caller's own applications. */
function ownDocument({ world, user }: Caller, docId: string) {
  // The ownership test stands first because it also proves that the application is defined before
  // takesDocuments gets it.
  const { application, document } = findDocument(world, docId)
  return application?.owner === user.userId && takesDocuments(application) ? document : undefined
}

/**
 * Builds the reply's form of a document. When the application takes no more documents, custom goes
 * out as "0" whatever the stored value is, and the stored value stays unchanged. For a stored "0",
 * upArchiveFile refuses a file.
 */
const shown = (application: Application, { docId, name, remark, docType, fileType, custom, required, files }: ArchiveDocument) => ({
  id: docId,
  docName: name,
  docRemark: remark,
  docType,
  fileType,
  custom: takesDocuments(application) ? custom : '0',
  docRequire: required ? '1' : '0',
  fileList: arrayList(files.map((file) => ({ id: file.fileId, filePath: filePath(application, file), fileType: file.fileType }))),
})

/**
 * A Set keeps the order of first insertion, so the groups stand in the order of their first
 * documents. Documents in groups A, B, A give A with two documents, then B with one.
 */
function groups(application: Application) {
  const documents = documentsOf(application)
  return [...new Set(documents.map(({ group }) => group))].map((groupTitle) => ({
    groupTitle,
    groupRemark: '',
    docRequire: '0',
    docList: arrayList(documents.filter(({ group }) => group === groupTitle).map((document) => shown(application, document))),
  }))
}

const noIdentityCard = '有经营者、股东或法定代表人没有居民身份证，须到登记机关窗口办理并签名。'

/** An application's documents, its final submission, its history and its licences. */
export const archive: Record<string, ServerOperation> = {
  'radedeout.queryArchiveDoc': {
    send: 'cmdParams',
    args: ['serialNo', 'opeType', 'businType'],
    run({ serialNo, businType }, { world }) {
      const application = findApplication(world, serialNo)
      if (!application || application.ywType !== businType) return failure('业务不存在')
      return success({ map: { archiveGroupMap: arrayList(groups(application)) } })
    },
  },
  'radedeout.upArchiveFile': {
    send: 'cmdParams',
    login: true,
    args: ['docId', 'imageStr', 'fileName?', 'fileType?', 'contentType?', 'fileContent?'],
    run({ docId, imageStr, fileName }, caller) {
      // The test id is answered before the lookup, so a trial upload succeeds without a document
      // and stores nothing here.
      if (docId === uploadTest) return success()
      const document = ownDocument(caller, docId)
      if (!document || document.custom === '0') return failure('该材料不能上传文件')
      return addFile(document, imageStr, fileName) ? success() : failure('文件无法读取')
    },
  },
  'radedeout.deleteArchiveFile': {
    send: 'cmdParams',
    login: true,
    args: ['fileId'],
    run({ fileId }, { world, user }) {
      // The search covers only the caller's applications that still take documents. A file id from
      // elsewhere finds no document and gets result 0, the same as a file that can't be deleted.
      const changed = world.applications.filter((one) => one.owner === user.userId && takesDocuments(one))
      const documents = changed.flatMap((one) => one.documents)
      const document = documents.find(({ files }) => files.some((file) => file.fileId === fileId))
      if (!document || document.docType === '2' || document.custom === '0') return success({ map: { result: 0 } })
      // The document itself stays, perhaps with an empty list. If it is required, submitOnly then
      // counts it as missing for fullflow "1".
      document.files = document.files.filter((file) => file.fileId !== fileId)
      return success({ map: { result: 1 } })
    },
  },
  'radedeout.getArchiveFile': {
    send: 'cmdParams',
    login: true,
    args: ['docId'],
    run({ docId }, caller) {
      const document = ownDocument(caller, docId)
      // A non-empty custom passes, and that includes "0", the value for which upArchiveFile
      // refuses an upload. An unknown document or an empty value gets the failure.
      if (!document?.custom) return failure('该材料不能重新生成')
      remake(document)
      return success()
    },
  },
  'radedeout.deleteApplyArchiveDoc': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo'],
    run({ serialNo }, caller) {
      const application = own(caller, serialNo)
      if (!application || !takesDocuments(application)) return success({ map: { result: 'false' } })
      application.documents = []
      return success({ map: { result: 'true' } })
    },
  },
  'radedeout.queryIsfullFlow': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo'],
    run({ serialNo }, caller) {
      const application = own(caller, serialNo)
      if (!application) return failure('业务不存在')
      const { atCounter, fullFlow = '', owner: APPLY_USER_ID, infoflowId: INFOFLOW_ID } = application
      // One entry in atCounter is enough to override the stored fullFlow with "0" and to send the
      // reason. With an empty list the stored value goes out, or "" if there is none.
      const way = atCounter.length ? { FULL_FLOW: '0', PERMIT_CONTENT: noIdentityCard } : { FULL_FLOW: fullFlow, PERMIT_CONTENT: '' }
      return success({ result: { ...way, APPLY_USER_ID, INFOFLOW_ID } })
    },
  },
  'radedeout.submitOnly': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo', 'userId?', 'infoflowId?', 'fullflow', 'signWayState?'],
    run({ serialNo, userId, infoflowId, fullflow }, caller) {
      const application = own(caller, serialNo)
      // Both ids are optional and compared only if sent. For an unknown application, an id that
      // was sent differs from undefined and ends here. Without ids, the state check below stops
      // it.
      if ((userId && userId !== application?.owner) || (infoflowId && infoflowId !== application?.infoflowId))
        return { status: 'fail', message: '申请人或事项不正确' }
      // Only fullflow "1" needs the files online. A required document with an empty file list
      // blocks that way, while "0" passes, because the applicant is told to bring the originals to
      // the counter.
      const missing = fullflow === '1' && application?.documents.some(({ required, files }) => required && !files.length)
      if (application?.state !== 'WaitSignNotAccept' || missing)
        return { status: 'fail', message: missing ? '材料不完整' : '当前状态不能提交' }
      if (fullflow === '1' && application.atCounter.length) return { status: 'fail', message: noIdentityCard }
      // The state changes only after all checks, so a refusal leaves the application as it was.
      // Afterwards it is no longer "WaitSignNotAccept", so a repeated request is refused.
      application.state = fullflow === '0' ? 'PreAudit' : 'WaitSign'
      noteSubmission(application, '提交登记')
      if (fullflow === '0') note(application, '系统', '等待窗口办理', '请携带材料原件到登记机关窗口办理，并当场签名。')
      return success()
    },
  },
  'radedeout.submitSecond': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo'],
    run({ serialNo }, caller) {
      const application = own(caller, serialNo)
      if (!application) return failure('业务不存在')
      note(application, '系统', '智能审核', '材料齐全，等待签名')
      return success()
    },
  },
  'olmu.out.queryApplyItemDetail': {
    send: 'cmdParams',
    login: true,
    args: ['SERIAL_NO', 'sort'],
    run({ SERIAL_NO }, caller) {
      // An unknown or foreign application counts as one without steps, so the reply holds the text
      // "[]" and not an error.
      const steps = own(caller, SERIAL_NO)?.trail ?? []
      const detail = steps.map(({ time, what, opinion }) => ({ comments: opinion, bizStateName: what, auditTime: clock(time) }))
      return success({ detailJson: JSON.stringify(detail) })
    },
  },
  'olmu.out.queryCertificationModel': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo'],
    run({ serialNo }, caller) {
      const permitted = own(caller, serialNo)?.newState === 'Permit'
      return { result: permitted ? [{ certificationName: '营业执照（正本）' }, { certificationName: '营业执照（副本）' }] : [] }
    },
  },
  'olmu.out.getElectronicLicense': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo'],
    run({ serialNo }, caller) {
      const application = own(caller, serialNo)
      return { result: application?.newState === 'Permit' ? `${caller.origin}/${wholePath(application, 'licence')}` : '' }
    },
  },
}
