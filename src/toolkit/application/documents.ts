import type { MaterialDocument, MaterialFile, MaterialGroup } from '@/app/operations/archive'
import { call, valueOrThrow } from '@/app/request'
import { baseServiceUrl } from '@/app/settings'
import { pick } from '@/platform/ask'
import { push } from '@/platform/pages'

/** What a screen offers on an application's documents. */
interface Use {
  /** Marks the groups that the application can't do without. */
  required?: true
  change?: true
  /** Files may go: what is asked before. */
  remove?: string
  /** Only the documents that the server makes, one group each. */
  made?: true
}

export const uses: Record<'materials' | 'archive' | 'reading', Use> = {
  /** Before the final submission everything can still change. */
  materials: { required: true, change: true, remove: '是否删除该文件材料？' },
  /** Nothing can be uploaded once it was submitted. */
  archive: { required: true, remove: '删除后无法在此页面重新上传，是否删除该文件材料？' },
  reading: { made: true },
}

/** Which application's documents: its enterprise category and business type go along. */
interface DocumentsOf {
  serialNo: string
  opeType: string
  businType: string
}

export const loadDocuments = ({ serialNo, opeType, businType }: DocumentsOf) =>
  valueOrThrow(call('radedeout.queryArchiveDoc', { serialNo, opeType, businType }))

const is = (code: unknown, ...values: string[]) => values.includes(String(code))
const documentsIn = ({ docList }: MaterialGroup) => docList?.list ?? []
const filesIn = ({ fileList }: MaterialDocument) => fileList?.list ?? []

export const isPicture = ({ filePath }: MaterialFile) => /\.(gif|jpe?g|png)$/i.test(filePath)

/** A group needs something as soon as one of its documents does. */
const needed = (group: MaterialGroup) => {
  const documents = documentsIn(group)
  return documents.length ? documents.some(({ docRequire }) => is(docRequire, '1')) : is(group.docRequire, '1')
}

const takesFiles = (document: MaterialDocument) => {
  const { docType, custom, fileType } = document
  if (is(docType, '2')) return filesIn(document).length < 2
  return is(docType, '3') || (is(docType, '1') && is(custom, '1') && !is(fileType, '1'))
}
const losesFiles = ({ docType, custom, fileType }: MaterialDocument) =>
  !is(docType, '2') && !is(custom, '0') && (is(docType, '3') || !is(fileType, '1'))

/** The groups as a screen shows them, with what may be done with each document and file. */
export function arrange(groups: MaterialGroup[], name: keyof typeof uses) {
  const use = uses[name]
  return groups
    .filter((group) => !use.made || is(documentsIn(group)[0]?.docType, '1'))
    .map((group) => ({
      title: group.groupTitle,
      remark: group.groupRemark,
      required: Boolean(use.required && needed(group)),
      complete: !missing([group]),
      documents: documentsIn(group)
        .filter(({ docType }) => !use.made || is(docType, '1'))
        .map((document) => ({
          id: document.id,
          name: document.docName,
          remark: document.docRemark,
          remakes: Boolean(use.change && document.custom),
          takesFiles: Boolean(use.change && takesFiles(document)),
          // A file keeps its number when one before it doesn't show.
          files: filesIn(document)
            .map((file, at) => ({ file, number: at + 1, removes: Boolean(use.remove && losesFiles(document)) }))
            .filter(({ file }) => !is(document.docType, '2') || is(file.fileType, '0', '1')),
        })),
    }))
}

/** The first document that is missing for a submission without paper, with what is said of it. */
export function missing(groups: MaterialGroup[]): { id?: string; words: string } | undefined {
  for (const group of groups.filter(needed)) {
    const documents = documentsIn(group)
    if (!documents.length) return { words: '无文件信息' }
    const empty = documents.find((document) => is(document.docRequire, '1') && !filesIn(document).length)
    if (empty) return { id: empty.id, words: `请上传${empty.docName}文件` }
  }
}

const pictures = 'radedeout/command/dispatcher/com.ostrel.vordex.olmubase.radede.archive.cmd.ArchivefilesShowCmd?fileId='

/** Shows a picture over the page, any other document on a page of its own. */
export const look = (file: MaterialFile) =>
  isPicture(file)
    ? pick('picture', { address: baseServiceUrl.main(pictures + encodeURIComponent(file.id)) })
    : push('pages/index/renzheng/ywrz/openpdf', { pdfurl: baseServiceUrl.main(`pdfs/web/viewer.html?file=pdfs/${file.filePath}`) })
