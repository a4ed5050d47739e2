import { call, valueOrThrow } from '@/app/request'
import { baseServiceUrl } from '@/app/settings'
import { push } from '@/platform/pages'
import { type Action } from './host'
import { byApplicant, formData, toList } from './item-steps'
import type { Item } from './items'

/** What experts do with an item application. */
type Step = Action<Item>

const where = ({ keeper: { serialNo, infoflowId } }: Item) => ({ serialNo, infoflowId })
const reviewer = ({ otherInfo: { userInfo } }: Item) => ({ userId: userInfo.USER_ID, userName: userInfo.CONTACTOR })

const told = (done: string) => ({ busy: '提交中', refused: '提交失败，请稍后重试', done, next: toList })

export const saveReviewed: Step = {
  ...told('审核成功'),
  collect: 0,
  operation: 'olmu.out.saveFormsDataOnly',
  args: (item, record) => ({ ...where(item), formData: formData(item, record), psUserInfo: byApplicant(item).psUserInfo }),
}

/** The conclusion needs the experts' report. */
export const conclude = (conclusion: string): Step => ({
  ...told('审核成功'),
  operation: 'olmu.out.expertReview',
  args: (item) => ({ ...where(item), conclusion, ...reviewer(item) }),
  hold: async (item) => ((await reportFiles(item)).length ? undefined : '请上传材料'),
})

/** Without a reason nothing goes back. */
export const toPreviousStep = (backOpinion: string): Step => ({
  ...told('返回上一环节成功'),
  operation: 'olmu.out.expertRevert',
  args: (item) => ({ ...where(item), backOpinion }),
  hold: () => (backOpinion ? undefined : '请填写返回原因'),
})

export const toApplicant = (backOpinion: string): Step => ({
  ...told('退回补证成功'),
  operation: 'olmu.out.returnCorrection',
  args: (item) => ({ ...where(item), backOpinion, ...reviewer(item) }),
  hold: () => (backOpinion ? undefined : '请填写退回原因'),
})

export const submitReviewed: Step = {
  ...told('提交成功'),
  collect: 0,
  operation: 'olmu.out.submitExamine',
  args: (item, record) => ({
    ...where(item),
    userId: reviewer(item).userId,
    formData: formData(item, record),
    psUserInfo: byApplicant(item).psUserInfo,
  }),
}

export const reportFiles = (item: Item) =>
  valueOrThrow(call('olmu.out.queryExpertReport', { ...where(item), resourceCode: 'OLMU_ZJ_HCCLWJ' }))

/** Whether the person leads the experts to whom the application was given. */
export async function leadsReview({ keeper, taskState, bizState, otherInfo }: Item) {
  const underReview =
    ['WAITREVIEW', 'RETURNEXPERT', 'SUSPEND', 'COMPLETE'].includes(taskState) && ['WaitReview', 'returnExpert'].includes(bizState)
  if (!underReview) return false
  const asked = { SERIAL_NO: keeper.serialNo, IN_USE: '1', DISPATCH_STATE: '2', EXPERT_USER_ID: otherInfo.userInfo.ID }
  const [first] = await valueOrThrow(call('olmu.out.queryDispatchRecord', asked))
  return String(first?.state) === '0' && first.data.isLeader === '1'
}

/** The application as a document, in the server's own viewer. */
export async function readApplication(item: Item) {
  const userId = item.otherInfo.user_login_info!.userId
  const record = await item.form.dataProcessing()
  const name = await valueOrThrow(call('olmu.out.produceApplication', { ...where(item), userId, formData: formData(item, record) }))
  const file = encodeURIComponent(`pdfs/images/${name}`)
  await push('pages/index/renzheng/ywrz/openpdf', { pdfurl: baseServiceUrl.main(`pdfs/web/viewer.html?file=${file}`) })
}
