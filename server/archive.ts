import { changeable, findApplication, type Application, type ArchiveDocument, type ArchiveFile, type Party } from './applications.ts'
import { enterpriseFacts } from './enterprise-facts.ts'
import { makePdf, type Block } from './pictures/pdf.ts'
import type { Address } from './services/address.ts'
import { newId, readDataUrl } from './values.ts'
import type { World } from './world.ts'

// ---- The documents that belong to an application

type Kind = Pick<ArchiveDocument, 'docType' | 'fileType' | 'custom'>
const made: Kind = { docType: '1', fileType: '1', custom: '0' }
const replaceable: Kind = { docType: '1', fileType: '0', custom: '1' }
const cards: Kind = { docType: '2', fileType: '0', custom: '' }
const brought: Kind = { docType: '3', fileType: '0', custom: '' }

const newFile = (ending: string, content = '', fileType = 0): ArchiveFile => ({ fileId: newId(), fileType, ending, content })
const document = (group: string, name: string, kind: Kind, required: boolean, remark = '', files: ArchiveFile[] = []): ArchiveDocument => ({
  docId: newId(),
  group,
  name,
  remark,
  ...kind,
  required,
  files,
})

const photos = ({ card }: Party) => (card ? [newFile('jpg', card.front, 0), newFile('jpg', card.back, 1)] : [])

/** The documents on the materials page. Some already have a file. The applicant uploads the files of the others. */
export function documentsOf({ documents, kind, parties }: Application): ArchiveDocument[] {
  if (!documents.length) {
    const title = kind === 'GT' ? '个体工商户登记申请书' : '公司登记申请书'
    documents.push(
      document('登记申请书', title, made, true, '由系统根据填写的信息生成', [newFile('pdf')]),
      document('经营场所证明', '经营场所使用证明', brought, true, '房产证、租赁合同或其他使用证明'),
      document('经营场所证明', '经营场所承诺书', replaceable, false, '', [newFile('pdf')]),
      document('其他材料', '补充材料', brought, false),
    )
  }
  if (!documents.some(({ docType }) => docType === cards.docType)) {
    const people = parties.filter(({ enterprise }) => !enterprise)
    const ofPeople = people.map((party) => document('身份证明', `${party.name}的身份证`, cards, true, '', photos(party)))
    documents.splice(1, 0, ...ofPeople)
  }
  return documents
}

/** Whether the documents can still change. After the final submission of a registration, they can't. */
export const takesDocuments = ({ taskState, state }: Application) => taskState !== undefined || changeable.includes(state)

export const findDocument = (world: World, docId: string) => {
  const application = world.applications.find(({ documents }) => documents.some((one) => one.docId === docId))
  return { application, document: application?.documents.find((one) => one.docId === docId) }
}

/** Replaces the document's files with a new file that the server generates. */
export const remake = (document: ArchiveDocument) => (document.files = [newFile('pdf')])

/** The app's upload test sends its files to this document id. These files belong to no application and aren't kept. */
export const uploadTest = '0f1e2d3c4b5a69788796a5b4c3d2e1f0'

const endings: Record<string, string> = {
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  gif: 'image/gif',
  bmp: 'image/bmp',
  pdf: 'application/pdf',
}

/** Adds a file that was sent as a data URL. If `name` has no file extension, the file's type decides the extension. */
export function addFile(document: ArchiveDocument, content: string, name = '') {
  const type = readDataUrl(content)?.type
  if (!type) return false
  const ending = /\.([a-z0-9]{1,5})$/i.exec(name)?.[1] ?? Object.keys(endings).find((one) => endings[one] === type) ?? 'bin'
  document.files.push(newFile(ending, content, document.files.length))
  return true
}

// ---- Documents made from the form's values

function jpeg(picture?: string) {
  const { type = '', body } = readDataUrl(picture) ?? {}
  return /^image\/jpe?g$/.test(type) && body?.length ? body : undefined
}

/** A party's entry in a document, with the drawn signature if there is one. */
const signature = ({ name, cerNo, role, signature, signedAt }: Party): Block[] => {
  const picture = jpeg(signature)
  return [
    { text: `${role}：${name}（${cerNo}）${signedAt ? `　签字日期：${signedAt}` : ''}` },
    ...(picture ? [{ picture, width: 140 }] : []),
  ]
}

/** Two files that belong to the application as a whole, not to one of its documents. */
const whole: Record<string, string> = { application: '申请材料', licence: '营业执照' }

function write(application: Application, title: string) {
  const facts = enterpriseFacts(application).map(([label, text]) => ({ text: `${label}：${text}`, size: 15 }))
  const promised = [
    { text: '' },
    { text: '本人承诺所填写的信息和提交的材料真实、合法、有效，并对其真实性承担法律责任。', size: 15 },
    { text: '' },
    ...[...application.parties, ...application.atCounter].flatMap(signature),
  ]
  return makePdf([
    { text: title, size: 20, middle: true },
    { text: `业务流水号：${application.serialNo}`, size: 10, middle: true },
    { text: '' },
    ...facts,
    ...(title === whole.licence ? [] : promised),
  ])
}

// ---- The addresses of documents and files

function bytes(world: World, fileId: string) {
  for (const application of world.applications) {
    for (const { name, files } of application.documents) {
      const file = files.find((one) => one.fileId === fileId)
      if (!file) continue
      const type = endings[file.ending.toLowerCase()] ?? 'application/octet-stream'
      if (!file.content) return { type, body: write(application, name) }
      // The phone compresses pictures, which can change their type. So the file extension can be wrong.
      const stored = readDataUrl(file.content)!
      return { type: Object.values(endings).includes(stored.type) ? stored.type : type, body: stored.body }
    }
  }
}

const pictures = '/radedeout/command/dispatcher/com.ostrel.vordex.olmubase.radede.archive.cmd.ArchivefilesShowCmd'

export const filePath = ({ serialNo }: Application, { fileId, ending }: ArchiveFile) => `files/${serialNo}/${fileId}.${ending}`

export const wholePath = ({ serialNo }: Application, name: keyof typeof whole) => `pdfs/files/${serialNo}/${name}.pdf`

export const files: Record<string, Address> = {
  [pictures]: ({ world, url }) => bytes(world, url.searchParams.get('fileId') ?? ''),
  /** The application as a PDF. The server generates it again at each request. */
  '/pdfs/images/': ({ world, url }) => {
    const application = findApplication(world, /(\w+)\.pdf$/.exec(url.pathname)?.[1] ?? '')
    return application && { type: 'application/pdf', body: write(application, '申请书') }
  },
  '/pdfs/files/': ({ world, url }) => {
    const [, serialNo, name] = /^\/pdfs\/files\/(\w+)\/(\w+)\.\w+$/.exec(url.pathname) ?? []
    const application = findApplication(world, serialNo)
    if (application && whole[name]) return { type: 'application/pdf', body: write(application, whole[name]) }
    return bytes(world, name)
  },
}
