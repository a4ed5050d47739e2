import type { InfoflowResource } from '@/app/operations/items'
import { listOrEmpty, read } from '@/app/operations/row'
import { call, valueOrThrow, myRequest } from '@/app/request'
import { login } from '@/app/session'
import { baseServiceUrl } from '@/app/settings'
import { pick, say } from '@/platform/ask'
import { openFile } from '@/platform/files'
import { Refused } from '@/platform/http'
import { applicant, isChangeable, type Item } from './items'

interface TemplateFile {
  name: string
  mime_type: string
  url: string
}
interface BroughtFile extends TemplateFile {
  delete_url: string
}

/** A document that applicants hand in for a matter, such as a contract. */
export interface Material {
  id: string
  name: string
  required: boolean
  templates: TemplateFile[]
  files: BroughtFile[]
  /** True if the original must be handed in on paper. This app shows no files for such a material, so none can be added. */
  paper: boolean
  /** Whether files can be added and deleted now. */
  open: boolean
}

/** The stage of an application. The server lists the materials that are due in this stage. */
function taskType(state: string) {
  if (state === 'SUPPLY') return 'SUPPLY'
  return isChangeable(state) || state === 'REJECT' ? '1' : '2'
}

const list = <File>(text?: string) => listOrEmpty<File>(text && read(text))

export function arrangeMaterials(resources: InfoflowResource[], state: string): Material[] {
  const open = ['', 'DRAFTOUT', 'SUPPLY', 'EXPERTRETURN'].includes(state)
  return resources.map((one) => {
    // If a material has no file yet, the server can leave out its kind. The material then counts as electronic.
    const paper = (one.attachType || 'Electronic') !== 'Electronic'
    return {
      id: one.resourceId,
      name: one.resourceName,
      required: String(one.isRequired) === '1',
      templates: list(one.templateInfo),
      files: paper ? [] : list(one.cfileInfo),
      paper,
      open: open && !paper && (state !== 'SUPPLY' || String(one.isSupply) === '1'),
    }
  })
}

export async function loadMaterials({ keeper, taskState, otherInfo }: Item) {
  const { infoflowId, serialNo } = keeper
  const { userId } = otherInfo.user_login_info!
  const asked = { infoflowId, resourceType: 'Submit', serialNo, taskType: taskType(taskState), userId }
  return arrangeMaterials(await valueOrThrow(call('olmu.out.queryInfoflowResource', asked), '申请材料加载失败，请稍后重试'), taskState)
}

/** The arguments that are sent with every file. */
export const uploadArgs = (item: Item, resourceId: string) => {
  const { applyUserId: userId, applyUserName: userName } = applicant(item)
  return { resourceId, serialNo: item.keeper.serialNo, userId, userName, isfiletype: 1 }
}

/** Asks the server for the first required material that has no file yet. */
export const missingMaterial = async (item: Item) => (await loadMaterials(item)).find(({ required, files }) => required && !files.length)

const pictures = ['gif', 'jpg', 'jpeg', 'png']
export const isPicture = ({ mime_type }: TemplateFile) => pictures.includes(mime_type)

/** Shows a picture over the page, and hands any other file to the phone's own viewer. */
export async function showFile(file: TemplateFile) {
  const address = baseServiceUrl.main(`cfileout/${file.url}`)
  if (isPicture(file)) await pick('picture', { address })
  else if ((await openFile(address, `${file.name}.${file.mime_type}`)) !== 'opened') await say('文件下载失败，请稍后重试')
}

export async function deleteFile({ delete_url }: BroughtFile) {
  const reply = await myRequest({ url: baseServiceUrl.main(delete_url), form: {}, session: login.value?.sessionId })
  if (String(reply?.[0]?.status) !== 'true') throw new Refused('删除失败')
  return (reply[0].msg as string) || '删除成功'
}
