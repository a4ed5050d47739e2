import {
  askParties,
  backToDraft,
  dropSignatures,
  findApplication,
  infoflows,
  newApplication,
  note,
  takeForm,
  type Application,
} from './applications.ts'
import type { World } from './world.ts'

const mismatch = '填写的内容与提交的材料不一致，请核对修改后重新提交。'

/** The decisions of the registration office that people find in an application's history, by the state that follows. */
const decisions: Record<string, [what: string, opinion?: string]> = {
  DraftOut: ['退回修改', mismatch],
  RADEDE_RejectTermination: ['驳回申请', '提交的材料不符合法定形式，不予登记。'],
  Permit: ['核发营业执照', '准予登记。'],
  TURNDOWN: ['退回修改', mismatch],
  EXPERTRETURN: ['专家退回修改', mismatch],
  SUPPLY: ['补齐补正通知', '请补充指定代表或者委托代理人的证明，并核对委托代理人的移动电话。'],
  REJECT: ['不予受理', '申请事项不符合受理条件。'],
  SUSPEND: ['终止办理', '申请人要求终止办理。'],
  COMPLETE: ['办结'],
}

/** Notes the decision that has led to the application's present state. Not every state follows a decision. */
export function noteDecision(application: Application) {
  const { state, taskState, newState } = application
  const decision = decisions[newState || taskState || state]
  if (decision) note(application, '登记机关', ...decision)
}

/** The latest request for missing documents. */
export const supplyNotice = ({ trail }: Application) => trail.findLast(({ what }) => what === decisions.SUPPLY[0])

/** The control page plays the office: it moves an application on. If the application doesn't exist yet, it is created first. */
export function orderApplication(world: World, order: Record<string, unknown>) {
  const { serialNo = '', services, owner = 'geren', formData, ...changes } = order as Partial<Application> & { services?: string[] }
  // The control page can order opening services before the form is first saved.
  if (services) world.services.set(serialNo, services)
  let application = findApplication(world, serialNo)
  if (!application && !formData && !Object.keys(changes).length) return { serialNo, services }
  if (!application) {
    const matter = infoflows.find(({ formId }) => formData && formId in formData.M) ?? infoflows[0]
    application = newApplication(serialNo, owner, matter.infoflowId)
    world.applications.push(application)
  }
  if (formData) {
    takeForm(application, formData)
    askParties(world, application)
  }
  // An issued licence ends an item application. Otherwise the applicant could still revoke the application.
  if (changes.newState === 'Permit' && application.taskState) changes.taskState = 'COMPLETE'
  // Some task states have no business state. So if the control page sends only a task state, the old business state is removed.
  if (changes.taskState) changes.state ??= ''
  const { state = application.state, taskState = application.taskState } = changes
  const isMoved = state !== application.state || taskState !== application.taskState
  const isIssued = changes.newState === 'Permit' && application.newState !== 'Permit'
  // The progress list must show the new state, not an earlier order of the control page or an earlier licence.
  if (isMoved) changes.newState ??= ''
  if (isMoved && !taskState && state === 'DraftOut') backToDraft(application, true)
  if (isMoved && state === 'WaitSign') dropSignatures(application)
  Object.assign(application, changes)
  if (isMoved || isIssued) noteDecision(application)
  return application
}
