import { progressPath } from '@/app/page-table'
import { call, throwLapsed } from '@/app/request'
import { login } from '@/app/session'
import { act, ask, pick, say } from '@/platform/ask'
import { replace } from '@/platform/pages'
import type { Composer } from './composer'

const otherInformation = 'pages/index/matter/declare/commonly/handle/handle'
const savedLater = '名称保存成功,如需继续办理，请前往【业务查询】-【办理进度】'

/** The differences between the pages on which a name is declared. */
export interface Declaration {
  /** The message that is shown first when a person begins a new name. */
  notice?: string
  /** The commitment that the person must accept before going on. */
  commitment: string
  /** If set, this message is shown after the save instead of the server's message. */
  saved?: string
  /** If set, "保存" saves the name even if the name service objects to it. */
  savesAnyway?: true
  /** These values are added to the next page's query. They say which kind of business it is. */
  query?: Record<string, string>
  /** The title of the dialogs about a deletion. */
  deletion?: string
}

/** Checks a name without saving it. */
export const tryName = (name: Composer) =>
  act('加载中', async () => {
    if (await name.check()) await say('您的名称检查通过，以审批人员最终核定为准！')
  })

/** Checks the name, asks for the commitment and saves the name. Then the page for the business scope and the persons opens. */
export const declareName = (name: Composer) =>
  act('加载中', async () => {
    const { commitment, saved, query } = name.def.declared!
    if (!(await name.check()) || !(await pick('commitment', { text: commitment }))) return
    const words = await name.save()
    if (!words || !(await say(saved ?? words))) return
    await replace(otherInformation, { id: name.id, ...query, serialNo: name.serialNo })
  })

/** Saves the name, so that the person can go on later from the progress list. */
export const saveName = (name: Composer) =>
  act('加载中', async () => {
    const kept = (await name.check({ heed: !name.def.declared!.savesAnyway })) && (await name.save())
    if (kept && (await say(savedLater))) await replace(progressPath)
  })

export const deleteName = (name: Composer) =>
  act('加载中', async () => {
    const { deletion: title = '提示' } = name.def.declared!
    if (!name.id) return say('当前项目未保存无法删除！')
    const { userId } = login.value ?? throwLapsed('未获取到登录信息，请重新登录！')
    if (!(await ask('确认要进行删除吗？', { title }))) return
    const answer = await call('napout.deleteDraft', { id: name.id, userId })
    if (!answer.done) return say(answer.words || '名称删除失败')
    name.markDeleted()
    if (await say(answer.value, { title })) await replace(progressPath)
  })
