import { call, lapsed } from '../../app/request'
import { login } from '../../app/session'
import { act, ask, pick, say } from '../../platform/ask'
import { replace } from '../../platform/pages'
import type { Composer, Declaration } from './composer'

const progress = 'pages/mine/jindu/jindu'
const otherInformation = 'pages/index/matter/declare/commonly/handle/handle'
const savedLater = '名称保存成功,如需继续办理，请前往【业务查询】-【办理进度】'

/** Tries a name out; nothing is kept. */
export const tryName = (name: Composer) =>
  act('加载中', async () => {
    if (await name.check()) await say('您的名称检查通过，以审批人员最终核定为准！')
  })

/** Checks the name, takes the commitment, saves it and leads on to the business's scope and persons. */
export const declareName = (name: Composer, { commitment, saved, query }: Declaration) =>
  act('加载中', async () => {
    if (!(await name.check()) || !(await pick('commitment', { text: commitment }))) return
    const words = await name.save()
    if (words === undefined || !(await say(saved ?? words))) return
    await replace(otherInformation, { id: name.id, ...query, serialNo: name.serialNo })
  })

/** Keeps the name for later. */
export const saveName = (name: Composer, { savesAnyway }: Declaration) =>
  act('加载中', async () => {
    if (!(await name.check({ hits: !savesAnyway })) || (await name.save()) === undefined) return
    if (await say(savedLater)) await replace(progress)
  })

export const deleteName = (name: Composer, { deletion: title = '提示' }: Declaration) =>
  act('加载中', async () => {
    if (!name.id) return say('当前项目未保存无法删除！')
    const { userId } = login.value ?? lapsed('未获取到登录信息，请重新登录！')
    if (!(await ask('确认要进行删除吗？', { title }))) return
    const answer = await call('napout.deleteDraft', { id: name.id, userId })
    if (!answer.done) return say(answer.words || '名称删除失败')
    name.forget()
    if (await say(answer.value, { title })) await replace(progress)
  })
