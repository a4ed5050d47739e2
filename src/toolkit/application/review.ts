/*
 * Defines the steps that experts take when they review an application, as objects that name a
 * server operation and build its arguments from the open item. All steps share their basic texts
 * and lead to the progress list afterwards. Two more functions tell whether the person leads the
 * review and show the application as a document.
 */
import { call, valueOrThrow } from '@/app/request'
import { baseServiceUrl } from '@/app/settings'
import { push } from '@/platform/pages'
import { type Action } from './host'
import { byApplicant, formData, openProgressList } from './item-steps'
import type { Item } from './items'

/** A step of the experts who review an application. */
type Step = Action<Item>

const applicationKeys = ({ keeper: { serialNo, infoflowId } }: Item) => ({ serialNo, infoflowId })
const reviewer = ({ otherInfo: { userInfo } }: Item) => ({ userId: userInfo.USER_ID, userName: userInfo.CONTACTOR })

const stepTexts = (done: string) => ({ busy: '提交中', refused: '提交失败，请稍后重试', done, next: openProgressList })

export const saveReviewed: Step = {
  ...stepTexts('审核成功'),
  collect: 0,
  operation: 'olmu.out.saveFormsDataOnly',
  // psUserInfo comes from byApplicant, not from the reviewer's own account.
  args: (item, record) => ({ ...applicationKeys(item), formData: formData(item, record), psUserInfo: byApplicant(item).psUserInfo }),
}

/** The experts can give their conclusion only after their report is uploaded. */
export const conclude = (conclusion: string): Step => ({
  ...stepTexts('审核成功'),
  operation: 'olmu.out.expertReview',
  args: (item) => ({ ...applicationKeys(item), conclusion, ...reviewer(item) }),
  // The files are queried at each check, so a report that was uploaded after this step was built
  // counts too.
  holdBack: async (item) => ((await reportFiles(item)).length ? undefined : '请上传材料'),
})

/** An application isn't sent back without a reason. */
export const toPreviousStep = (backOpinion: string): Step => ({
  ...stepTexts('返回上一环节成功'),
  operation: 'olmu.out.expertRevert',
  args: (item) => ({ ...applicationKeys(item), backOpinion }),
  holdBack: () => (backOpinion ? undefined : '请填写返回原因'),
})

/**
 * The reason is fixed when the step is built, so a changed text needs a new step. Unlike
 * toPreviousStep, this one also sends who the reviewer is.
 */
export const toApplicant = (backOpinion: string): Step => ({
  ...stepTexts('退回补证成功'),
  operation: 'olmu.out.returnCorrection',
  args: (item) => ({ ...applicationKeys(item), backOpinion, ...reviewer(item) }),
  holdBack: () => (backOpinion ? undefined : '请填写退回原因'),
})

export const submitReviewed: Step = {
  ...stepTexts('提交成功'),
  collect: 0,
  operation: 'olmu.out.submitExamine',
  args: (item, record) => ({
    ...applicationKeys(item),
    userId: reviewer(item).userId,
    formData: formData(item, record),
    psUserInfo: byApplicant(item).psUserInfo,
  }),
}

const reportFiles = (item: Item) =>
  valueOrThrow(call('olmu.out.queryExpertReport', { ...applicationKeys(item), resourceCode: 'OLMU_ZJ_HCCLWJ' }))

/** Whether the person is the leader of the experts who review the application. */
export async function leadsReview({ keeper, taskState, bizState, otherInfo }: Item) {
  // Both states must fit. SUSPEND with returnExpert goes on to the query, but WAITREVIEW with
  // DraftOut gives false without asking the server.
  const underReview =
    ['WAITREVIEW', 'RETURNEXPERT', 'SUSPEND', 'COMPLETE'].includes(taskState) && ['WaitReview', 'returnExpert'].includes(bizState)
  if (!underReview) return false
  // The expert is looked up by userInfo.ID, while the steps above send userInfo.USER_ID.
  const asked = { SERIAL_NO: keeper.serialNo, IN_USE: '1', DISPATCH_STATE: '2', EXPERT_USER_ID: otherInfo.userInfo.ID }
  const [first] = await valueOrThrow(call('olmu.out.queryDispatchRecord', asked))
  // With no record, String(undefined) isn't "0", so the test ends before it reads `first.data`.
  // The state may be a number or a string, but isLeader must be the string "1".
  return String(first?.state) === '0' && first.data.isLeader === '1'
}

/** Shows the application as a document, in the server's own viewer. */
export async function readApplication(item: Item) {
  const userId = item.otherInfo.user_login_info!.userId
  const record = await item.form.dataProcessing()
  const name = await valueOrThrow(
    call('olmu.out.produceApplication', { ...applicationKeys(item), userId, formData: formData(item, record) }),
  )
  // The path becomes a value in the viewer's query, so its slashes turn into %2F, and a "&" or "#"
  // in the name can't cut it short.
  const file = encodeURIComponent(`pdfs/images/${name}`)
  await push('pages/index/renzheng/ywrz/openpdf', { pdfurl: baseServiceUrl.main(`pdfs/web/viewer.html?file=${file}`) })
}
