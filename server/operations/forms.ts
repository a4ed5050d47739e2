/*
 * Keeps the form of an application from first draft to submission and back. Both saving operations
 * go through store, which creates the application or overwrites one that is still changeable, and
 * then they set the state themselves: "DraftOut" for a draft, "WaitSignNotAccept" for a submitted
 * form. After submitOnly in archive.ts has moved it to "WaitSign", outAutoBack can take it back.
 * The reading operations use shownApplication and answer with empty values when it finds nothing.
 */
import {
  askParties,
  backToDraft,
  changeable,
  findApplication,
  infoflowOf,
  newApplication,
  note,
  noteSubmission,
  shownApplication,
  takeForm,
} from '../applications.ts'
import { itemFlowOf } from '../item-flows.ts'
import { failure, plain, success, type Args, type ServerOperation } from '../operation.ts'
import { registeredValues } from '../registered.ts'
import { newId } from '../values.ts'
import type { World } from '../world.ts'

/**
 * The fields that both saving operations send. saveRadede adds its own to them.
 */
const envelope = ['formData', 'formId', 'infoflowId', 'serialNo', 'flag', 'userId']

/** Stores the form's values in a new application, or replaces the values of the earlier draft. */
function store(world: World, owner: string, { formData, formId, infoflowId, serialNo }: Args) {
  let application = findApplication(world, serialNo)
  // Ownership is checked before the state, so another user gets the same refusal whatever state
  // the application is in.
  if (application && application.owner !== owner) return failure('无权操作该业务')
  if (application && !changeable.includes(application.state)) return failure('业务已提交，不能修改')
  if (!application) {
    application = newApplication(serialNo, owner, infoflowId)
    // The new application joins the world before it is filled. The values set below, and later by
    // the callers, reach it through the same object.
    world.applications.push(application)
  }
  application.formId = formId
  takeForm(application, plain(formData))
  // The callers recognise a refusal by its "error" key, so an application must not get a field of
  // that name.
  return application
}

/** The opening services. On the left is the server's name of a service, on the right the field in which the app saves it. */
const savedServiceFields: Record<string, string> = {
  applySeal: 'isseal',
  applyInvoice: 'isreceipt',
  inSured: 'isinsured',
  accumulationFund: 'isaccumulation',
  bankappoint: 'isbankappoint',
}

/** Operations on an application's form: to find, read, save and submit it, and to take it back. */
export const forms: Record<string, ServerOperation> = {
  'radedeout.getCFormIdWhenInit': {
    send: 'cmdParams',
    login: true,
    args: ['infoflowId'],
    // The infoflows are asked first and the item flows only if they don't know the id. If neither
    // does, formId is undefined.
    run: ({ infoflowId }) => success({ map: { formId: (infoflowOf(infoflowId) ?? itemFlowOf(infoflowId))?.formId } }),
  },
  'radedeout.getFormData': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo'],
    run({ serialNo }, caller) {
      const data = shownApplication(caller, serialNo)?.formData
      return data ? { formData: JSON.stringify(data) } : {}
    },
  },
  'radedeout.getOlmuApplyPartyId': {
    send: 'cmdParams',
    login: true,
    args: ['regno'],
    run: () => ({ OLMU_APPLY_PARTY_ID: newId() }),
  },
  'radedeout.queryHandleBusiness': {
    send: 'cmdParams',
    login: true,
    args: ['SERIAL_NO'],
    run({ SERIAL_NO }, { world, user }) {
      const flags = world.handleBusiness.get(SERIAL_NO)
      // Another user's flags are answered like a business with nothing saved, and the services
      // aren't looked at.
      if (flags && flags.owner !== user.userId) return success()
      const services = world.services.get(SERIAL_NO) ?? []
      if (!flags && !services.length) return success()
      // A service listed in world.services counts as "1" even against a saved flag. With services
      // ["applySeal"] and flags isseal "0" and isreceipt "1", applySeal and applyInvoice are both
      // "1", and a service without a flag is "0".
      const handleBusiness = Object.fromEntries(
        Object.entries(savedServiceFields).map(([name, saved]) => [name, services.includes(name) ? '1' : (flags?.[saved] ?? '0')]),
      )
      return success({ map: { handleBusiness } })
    },
  },
  'radedeout.getBizState': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo'],
    run: ({ serialNo }, caller) => success({ result: shownApplication(caller, serialNo)?.state ?? '' }),
  },
  /** The registered values of an enterprise. The form for changing the enterprise starts with them. */
  'radedeout.loadformData': {
    send: 'cmdParams',
    login: true,
    args: ['formId', 'primaryKey', 'ywType'],
    run: ({ formId, primaryKey }, { user }) => success({ result: { data: { formData: registeredValues(formId, primaryKey, user) } } }),
  },
  'radedeout.saveForm': {
    send: 'cmdParams',
    login: true,
    args: envelope,
    run(args, { world, user }) {
      const stored = store(world, user.userId, args)
      if ('error' in stored) return stored
      // Only a successful store gets this far, so a refused save leaves the state alone.
      stored.state = 'DraftOut'
      return success()
    },
  },
  'radedeout.saveRadede': {
    send: 'cmdParams',
    login: true,
    args: [...envelope, 'ywType', 'nameId', 'alterItemData', 'mobile'],
    run(args, { world, user }) {
      // Checked before store, so that an incomplete request neither creates an application nor
      // overwrites a draft.
      if (!args.ywType || !args.nameId) return failure('缺少业务类型或名称编号')
      const stored = store(world, user.userId, args)
      if ('error' in stored) return stored
      stored.state = 'WaitSignNotAccept'
      stored.ywType = args.ywType
      // Runs after store, when the application already holds the newly sent form values and its
      // ywType.
      askParties(world, stored)
      noteSubmission(stored, '提交申请')
      return success({ map: { formDataId: stored.formDataId, serialNo: stored.serialNo } })
    },
  },
  'radedeout.changeMcStatus': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo', 'nameid', 'busstype', 'pripid', 'actionname'],
    run({ serialNo, nameid }, { world, user }) {
      const application = findApplication(world, serialNo)
      // An unknown or foreign application is left as it is, and the reply is the same success.
      if (application?.owner === user.userId) application.nameId = nameid
      return success()
    },
  },
  'radedeout.outAutoBack': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo', 'opetype', 'ywType', 'nameId', 'userId', 'alterItemData'],
    run({ serialNo, ywType }, { world, user }) {
      const application = findApplication(world, serialNo)
      // Only "WaitSign" can be withdrawn. An application submitted with fullflow "0" is in
      // "PreAudit" and gets this failure.
      if (application?.owner !== user.userId || application.state !== 'WaitSign') return failure('当前状态不能撤回')
      if (ywType !== application.ywType) return failure('业务类型不正确')
      // Both checks come before this call, so a refused request changes nothing and leaves no note
      // of a withdrawal.
      backToDraft(application, false)
      note(application, user.userId, '申请撤回')
      return success()
    },
  },
}
