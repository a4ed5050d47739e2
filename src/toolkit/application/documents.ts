import type { MaterialDocument, MaterialFile, MaterialGroup } from '@/app/operations/archive'
import { call, valueOrThrow } from '@/app/request'
import { baseServiceUrl } from '@/app/settings'
import { pick } from '@/platform/ask'
import { push } from '@/platform/pages'

/** The actions that a screen offers for an application's documents. */
interface Use {
  /** If set, the required groups are marked. */
  required?: true
  change?: true
  /** If set, people can delete files. This text is the question that they must confirm first. */
  remove?: string
  /** If set, only documents made by the server are shown. A group is shown only if it begins with such a document. */
  made?: true
}

export const uses: Record<'materials' | 'archive' | 'reading', Use> = {
  /** Before the final submission everything can still change. */
  materials: { required: true, change: true, remove: '是否删除该文件材料？' },
  /** After the submission, nothing can be uploaded. */
  archive: { required: true, remove: '删除后无法在此页面重新上传，是否删除该文件材料？' },
  reading: { made: true },
}

/** The application whose documents are loaded, with its kind of enterprise (`opeType`) and its business type. */
interface DocumentsOf {
  serialNo: string
  opeType: string
  businType: string
}

export const loadDocuments = ({ serialNo, opeType, businType }: DocumentsOf) =>
  valueOrThrow(call('radedeout.queryArchiveDoc', { serialNo, opeType, businType }))

const isOneOf = (code: unknown, ...values: string[]) => values.includes(String(code))
const documentsIn = ({ docList }: MaterialGroup) => docList?.list ?? []
const filesIn = ({ fileList }: MaterialDocument) => fileList?.list ?? []

export const isPicture = ({ filePath }: MaterialFile) => /\.(gif|jpe?g|png)$/i.test(filePath)

/** A group is required if one of its documents is required. */
const isRequired = (group: MaterialGroup) => {
  const documents = documentsIn(group)
  return documents.length ? documents.some(({ docRequire }) => isOneOf(docRequire, '1')) : isOneOf(group.docRequire, '1')
}

const takesFiles = (document: MaterialDocument) => {
  const { docType, custom, fileType } = document
  if (isOneOf(docType, '2')) return filesIn(document).length < 2
  return isOneOf(docType, '3') || (isOneOf(docType, '1') && isOneOf(custom, '1') && !isOneOf(fileType, '1'))
}
const losesFiles = ({ docType, custom, fileType }: MaterialDocument) =>
  !isOneOf(docType, '2') && !isOneOf(custom, '0') && (isOneOf(docType, '3') || !isOneOf(fileType, '1'))

/** The groups as a screen shows them, with the actions that are possible for each document and file. */
export function shownGroups(groups: MaterialGroup[], name: keyof typeof uses) {
  const use = uses[name]
  return groups
    .filter((group) => !use.made || isOneOf(documentsIn(group)[0]?.docType, '1'))
    .map((group) => ({
      title: group.groupTitle,
      remark: group.groupRemark,
      required: Boolean(use.required && isRequired(group)),
      complete: !missingDocument([group]),
      documents: documentsIn(group)
        .filter(({ docType }) => !use.made || isOneOf(docType, '1'))
        .map((document) => ({
          id: document.id,
          name: document.docName,
          remark: document.docRemark,
          remakes: Boolean(use.change && document.custom),
          takesFiles: Boolean(use.change && takesFiles(document)),
          // Hidden files are counted too, so each file always has the same number.
          files: filesIn(document)
            .map((file, at) => ({ file, number: at + 1, removes: Boolean(use.remove && losesFiles(document)) }))
            .filter(({ file }) => !isOneOf(document.docType, '2') || isOneOf(file.fileType, '0', '1')),
        })),
    }))
}

/**
 * The first required document without a file, and the message about it. If an application is handled online, it can't be
 * submitted without this file.
 */
export function missingDocument(groups: MaterialGroup[]): { id?: string; words: string } | undefined {
  for (const group of groups.filter(isRequired)) {
    const documents = documentsIn(group)
    if (!documents.length) return { words: '无文件信息' }
    const empty = documents.find((document) => isOneOf(document.docRequire, '1') && !filesIn(document).length)
    if (empty) return { id: empty.id, words: `请上传${empty.docName}文件` }
  }
}

const pictures = 'radedeout/command/dispatcher/com.ostrel.vordex.olmubase.radede.archive.cmd.ArchivefilesShowCmd?fileId='

/** Shows a picture over the page. Any other document opens on a page of its own. */
export const showFile = (file: MaterialFile) =>
  isPicture(file)
    ? pick('picture', { address: baseServiceUrl.main(pictures + encodeURIComponent(file.id)) })
    : push('pages/index/renzheng/ywrz/openpdf', { pdfurl: baseServiceUrl.main(`pdfs/web/viewer.html?file=pdfs/${file.filePath}`) })
