/*
 * Carries an item application from its first draft through submission, withdrawal, rejection and
 * the supply of missing documents. Changes to an existing application go through `own`, which
 * finds it for its owner, and mostly through `step`, which also tests its state. Saving and
 * submitting share `store`, which creates the application at the first save. Applications are
 * changed in place in `world`, while materials are kept under the serial number, so files can
 * arrive before the application exists. The pair `state` and `taskState` decides which operation
 * is open next.
 */
import { findApplication, newApplication, note, noteSubmission, takeForm } from '../applications.ts'
import { findMaterial, itemFlowOf } from '../item-flows.ts'
import { bringFile, missingMaterial, resourcesOf, takesFiles } from '../materials.ts'
import { supplyNotice } from '../office.ts'
import { failure, plain, success, type Args, type Caller, type ServerOperation } from '../operation.ts'
import { clock, newId } from '../values.ts'

/**
 * An unknown number, somebody else's application and one without a `taskState` all give undefined,
 * so callers can't tell these cases apart.
 */
const own = ({ world, user }: Caller, serialNo: string) => {
  const application = findApplication(world, serialNo)
  return application?.owner === user.userId && application.taskState !== undefined ? application : undefined
}

/** The task states in which the applicant can change the form. */
const changeable = ['DRAFTOUT', 'TURNDOWN', 'EXPERTRETURN']
const submitted = { state: 'WaitAccept', taskState: 'TODO' }

/** The app asks for the materials of one stage: "1" while filling in the form, "2" afterwards, "SUPPLY" for missing documents. */
const taskTypes = ['1', '2', 'SUPPLY']

/** Stores the form's values in a new application, or replaces the values of the earlier draft. */
function store(caller: Caller, { formData, formId, infoflowId, serialNo, psUserInfo }: Args) {
  // An unknown `infoflowId` gives no flow, so the form id that was sent can't match and the
  // request ends before anything is stored.
  const flow = itemFlowOf(infoflowId)
  if (flow?.formId !== formId) return failure('该事项没有这个表单')
  const known = findApplication(caller.world, serialNo)
  // `known` is looked up without regard to its owner. A number that belongs to somebody else thus
  // fails here instead of leading to a second application with the same number.
  if (known && !own(caller, serialNo)) return failure('无权操作该业务')
  if (known && !changeable.includes(known.taskState!)) return failure('业务已提交，不能修改')
  const application = known ?? newApplication(serialNo, caller.user.userId, infoflowId)
  if (!known) caller.world.applications.push(application)
  const { applyUserName } = plain(psUserInfo)
  // Saving doesn't move an application on: one in "TURNDOWN" stays in "TURNDOWN", and a new one
  // starts in "DRAFTOUT". Without a `taskState`, `own` would not find it again.
  Object.assign(application, { formId, kind: '', ywType: '', name: applyUserName, taskState: known?.taskState ?? 'DRAFTOUT' })
  takeForm(application, plain(formData))
  return application
}

/**
 * Saving and submitting take the same arguments because both hand them to `store`, which doesn't
 * read `flag` or `useDistrictCode`.
 */
const envelope = ['formData', 'formId', 'infoflowId', 'serialNo', 'flag', 'useDistrictCode', 'psUserInfo']
const plainApplicant = ['formData', 'applyUserId', 'applyUserName', 'serialNo']

/** An operation on the caller's own application, allowed only in the states that `fits` accepts. */
const step = (
  args: string[],
  fits: (state: { state: string; taskState?: string }) => boolean,
  run: (application: NonNullable<ReturnType<typeof own>>, args: Args, caller: Caller) => unknown,
): ServerOperation => ({
  send: 'cmdParams',
  login: true,
  args,
  run(given, caller) {
    // An application that isn't the caller's gets the same message as one in the wrong state, and
    // `run` is called for neither.
    const application = own(caller, given.serialNo)
    return application && fits(application) ? run(application, given, caller) : failure('当前状态不能办理')
  },
})

/** Operations on item applications, which are filed for matters of the catalogue. */
export const items: Record<string, ServerOperation> = {
  'olmu.out.getFormDataByserialNo': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo'],
    run({ serialNo }, caller) {
      // If there is no own application or it has no form data, the reply is an empty object, not a
      // failure.
      const data = own(caller, serialNo)?.formData
      return data ? { formData: JSON.stringify(data) } : {}
    },
  },
  'olmu.out.getApplyBaseAndInfoFlow': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo'],
    run({ serialNo }, caller) {
      const application = own(caller, serialNo)
      if (!application) return {}
      const { state: bizState, taskState, infoflowId } = application
      return { applyBase: { serialNo, bizState, taskState }, infoFlow: { id: infoflowId } }
    },
  },
  'olmu.out.save': {
    send: 'cmdParams',
    login: true,
    args: envelope,
    run(args, caller) {
      // `store` returns either the application or a failure, and only the key `error` tells them
      // apart. An application must therefore never get a field with that name.
      const stored = store(caller, args)
      return 'error' in stored ? stored : success()
    },
  },
  'olmu.out.submit': {
    send: 'cmdParams',
    login: true,
    args: envelope,
    run(args, caller) {
      // The materials are checked before `store`, so a submission with a missing material also
      // leaves the values of the earlier draft unchanged.
      const missing = missingMaterial(caller.world, args.infoflowId, args.serialNo)
      if (missing) return failure(`缺少材料：${missing.name}`)
      const stored = store(caller, args)
      if ('error' in stored) return stored
      Object.assign(stored, submitted)
      noteSubmission(stored, '提交申请')
      return success()
    },
  },
  'olmu.out.outAutoBack': step(
    ['serialNo', 'psUserInfo'],
    ({ state }) => state === 'WaitAccept',
    (application) => {
      // "DRAFTOUT" is one of the `changeable` states, so the form can be edited, submitted again
      // or deleted.
      Object.assign(application, { state: 'DraftOut', taskState: 'DRAFTOUT' })
      note(application, application.owner, '撤销申请')
      return success()
    },
  ),
  'olmu.out.deleteDrafts': step(
    ['serialNo', 'psUserInfo'],
    ({ taskState }) => changeable.includes(taskState!),
    (application, _, { world }) => {
      // The materials are stored apart from the application and have to go too. Otherwise a later
      // application with the same serial number would find the old files.
      world.applications.splice(world.applications.indexOf(application), 1)
      world.materials.delete(application.serialNo)
      return success()
    },
  ),
  /** The rejected application stays as it is. The form that was sent becomes a new draft. */
  'olmu.out.saveWhenReject': step(
    plainApplicant,
    ({ taskState }) => taskState === 'REJECT',
    ({ infoflowId, formId, owner, name }, { formData }, { world }) => {
      // The new draft gets its own serial number. Materials stored under the rejected number are
      // not carried over here.
      const application = newApplication(newId(), owner, infoflowId)
      Object.assign(application, { formId, kind: '', ywType: '', name, taskState: 'DRAFTOUT' })
      takeForm(application, plain(formData))
      world.applications.push(application)
      return success()
    },
  ),
  'olmu.out.outApplyBack': step(
    ['serialNo', 'applyUserId', 'applyUserName', 'applyBackOpinion'],
    ({ state, taskState }) => taskState === 'TODO' && state !== 'WaitAccept',
    (application, { applyBackOpinion }) => {
      // The request is only noted, with the applicant's opinion. Both states stay as they are.
      note(application, application.owner, '申请撤回', applyBackOpinion)
      return success()
    },
  ),
  'olmu.out.supplySubmit': step(
    plainApplicant,
    ({ taskState }) => taskState === 'SUPPLY',
    (application, { formData }) => {
      // The emptied `state` differs from "WaitAccept", so from now on `outApplyBack` fits this
      // application and `outAutoBack` doesn't.
      takeForm(application, plain(formData))
      Object.assign(application, { state: '', taskState: 'TODO' })
      noteSubmission(application, '补齐补正')
      return success({ result: '补齐补正提交成功' })
    },
  ),
  /** Some servers write ".0" at the end of a time, or leave a time empty. This reply has an example of each. */
  'olmu.out.querySupplyBySerialNo': {
    send: 'cmdParams',
    login: true,
    args: ['SERIAL_NO'],
    run({ SERIAL_NO }, caller) {
      const application = own(caller, SERIAL_NO)
      const notice = application && supplyNotice(application)
      if (!notice) return failure('该业务没有补齐补正通知')
      // A day has 86,400,000 milliseconds, so `time(7)` lies 604,800,000 after the notice. Seven
      // calendar days hold five working days and a weekend.
      const time = (days: number) => `${clock(Date.parse(notice.time) + days * 86_400_000)}.0`
      const supplyReason = notice.opinion
      return success({ result: { createTime: time(0), timeLimit: '5个工作日', warnTime: '', limitTime: time(7), supplyReason } })
    },
  },
  'olmu.out.queryInfoflowResource': {
    send: 'cmdParams',
    login: true,
    args: ['infoflowId', 'resourceType', 'serialNo', 'taskType', 'userId'],
    run({ infoflowId, resourceType, serialNo, taskType }, caller) {
      if (resourceType !== 'Submit' || !taskTypes.includes(taskType)) return failure('没有这类材料')
      const known = findApplication(caller.world, serialNo)
      // During "SUPPLY" the lists for stages "1" and "2" are closed, and only the one for missing
      // documents is given.
      if (known?.taskState === 'SUPPLY' && taskType !== 'SUPPLY') return failure('没有这类材料')
      // A number without an application still gets its list, because the app can ask for it before
      // the first save.
      return known && !own(caller, serialNo) ? failure('业务不存在') : success({ result: resourcesOf(caller.world, infoflowId, serialNo) })
    },
  },
  'olmu.out.uploadInfoflowResource': {
    send: 'cmdParams',
    login: true,
    args: [
      ...['resourceId', 'serialNo', 'userId', 'userName', 'isfiletype'],
      ...['fileName', 'fileType', 'contentType', 'fileContent', 'imageStr?'],
    ],
    run({ resourceId, serialNo, userId, fileName, fileType, fileContent }, { world, user }) {
      // Before the first save there is no application, so the caller counts as the owner and can
      // already upload files under the new number.
      const owner = findApplication(world, serialNo)?.owner ?? user.userId
      const material = findMaterial(resourceId)
      if (userId !== user.userId || owner !== userId || !material || !takesFiles(world, serialNo, material))
        return failure('该材料不能上传文件')
      bringFile(world, serialNo, { materialId: resourceId, name: fileName, ending: fileType, content: fileContent })
      return success()
    },
  },
}
