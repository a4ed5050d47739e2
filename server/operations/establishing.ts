/*
 * Answers the questions that come up while an enterprise is being registered or changed:
 * restrictions on persons, engraving units, business scope, approved names and the right
 * information flow. Most of the data is looked up in fixed lists or in the world's names and
 * applications, and only saveHandleBusiness stores something. Its flags are kept by serial number
 * together with their owner, and queryHandleBusiness in forms.ts reads them again. Operations on
 * stored flags and names compare the owner with the caller before they answer.
 */
import { enterprises } from '../accounts.ts'
import { infoflows, isOneOf, shownApplication } from '../applications.ts'
import { approvedName } from '../approved-name.ts'
import { engravingUnits } from '../engraving-units.ts'
import { itemFlows } from '../item-flows.ts'
import { findName, isUsed, kindOf, reservedUntil } from '../names.ts'
import { arrayList, failure, refuse, success, type ServerOperation } from '../operation.ts'
import { restrictions } from '../restrictions.ts'
import { scopeItems } from '../services/scope-page.ts'

/**
 * One entry of the list that paramquery receives. The map layer is a mere wrapper, which
 * paramquery takes off before it looks at the check.
 */
interface Check {
  map: { checktype: string; param: string }
}

/**
 * Whether the parts of a check's argument stand in the wrong order. The person's number comes first. Positions have four characters,
 * and types of certificate two. Check "46" ends with the application's number.
 */
const isSwapped = ({ checktype, param }: Check['map'], serialNo: string) =>
  /^(4_\w{4}_|\w\w,)/.test(param) || (serialNo && param.startsWith(serialNo)) || (checktype === '46' && !param.endsWith(`,${serialNo}`))

/** These fields say which opening services are ordered or finished, and what the agent is allowed to do. */
const flagNames = [
  ...['serialNo', 'isapplyname', 'isseal', 'isreceipt', 'isinsured', 'isaccumulation', 'isbankappoint'],
  ...['ischeckopinion', 'isfilewrong', 'isformwrong', 'isbusinesslicense'],
  ...['finishAccumulationFund', 'finishApplyInvoice', 'finishApplyseal', 'finishBusinessLicense', 'finishInsured'],
]

/** Operations around the registration of an enterprise. */
export const establishing: Record<string, ServerOperation> = {
  'radedeout.paramquery': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo', 'rtnType', 'paramlist'],
    run({ serialNo, paramlist }) {
      const asked = (paramlist.list as Check[]).map(({ map }) => map)
      // One swapped check refuses the whole request. With serial number "77", the param
      // "77,110101" is refused, and check "46" with "110101,77" passes. isSwapped skips its test
      // for a leading serial number when that number is empty, because every text starts with an
      // empty one.
      if (asked.some((check) => isSwapped(check, serialNo))) return refuse('检查参数的顺序不正确')
      // A restriction hits when one check has a type it lists and a param that contains its
      // number. The param is put in capitals, so a number typed with a final "x" is found,
      // provided that cerNo is stored with capitals. Several matching checks still give one hit.
      const hits = restrictions.filter(({ cerNo, checks }) =>
        asked.some(({ checktype, param }) => checks.includes(checktype) && param.toUpperCase().includes(cerNo)),
      )
      return { map: { list: arrayList(hits.map(({ words }) => ({ map: { yjnr: words } }))) } }
    },
  },
  'radedeout.queryNameList': {
    send: 'cmdParams',
    login: true,
    args: [],
    run: () => ({ map: { list: JSON.stringify(engravingUnits.map(({ entname }) => entname)) } }),
  },
  'radedeout.queryByName': {
    send: 'cmdParams',
    login: true,
    args: ['entname'],
    run({ entname }) {
      const unit = engravingUnits.find((one) => one.entname === entname)
      return { map: unit ? { config: JSON.stringify(unit) } : {} }
    },
  },
  'radedeout.queryZzfl': {
    send: 'cmdParams',
    login: true,
    args: ['opscope'],
    run({ opscope }) {
      // The names are searched as plain parts of the text, so opscope needs no splitting, and an
      // item is also found inside a longer phrase.
      const found = scopeItems.filter(({ apart, name }) => apart && opscope.includes(name))
      return { rows: found.map(({ code, name }) => ({ CODE: code, NAME: name })) }
    },
  },
  'radedeout.saveHandleBusiness': {
    send: 'cmdParams',
    login: true,
    args: flagNames,
    run(flags, { world, user }) {
      // The first save makes the caller the owner. Later the stored owner is split off, so that it
      // can be compared and put back.
      const { owner = user.userId, ...known } = world.handleBusiness.get(flags.serialNo) ?? {}
      if (owner !== user.userId) return refuse('无权操作该业务')
      // Setting an existing key of a Map keeps its old place. Deleting it first moves the entry to
      // the end, so the entries stand in the order of their last save.
      world.handleBusiness.delete(flags.serialNo)
      // Later spreads win: new flags replace known ones, flags that weren't sent keep their value,
      // and the owner comes last so that no sent field can replace it.
      world.handleBusiness.set(flags.serialNo, { ...known, ...flags, owner })
      return { status: 'success' }
    },
  },
  /** Finds the information flow for establishing this kind of enterprise. */
  'radedeout.queryUrl': {
    send: 'cmdParams',
    login: true,
    args: ['ywtype', 'entType'],
    run({ ywtype, entType }) {
      // For a ywtype other than "20" matter is false, and for an unknown entType it is undefined.
      // Both lead to state "0".
      const matter = ywtype === '20' && infoflows.find(({ kind }) => kind === entType)
      const entry = matter ? { state: '1', msg: '', infoflowId: matter.infoflowId } : { state: '0', msg: '暂不支持该类型的设立登记' }
      return success({ map: { map: { map: entry } } })
    },
  },
  /** Finds the information flow for changing a registered enterprise, and the enterprise's key, which is its credit code. */
  'radedeout.queryOtherUrl': {
    send: 'cmdParams',
    login: true,
    args: ['regno', 'entName', 'ywtype'],
    run({ regno }) {
      const known = enterprises.some(({ creditCode }) => creditCode === regno)
      // The credit codes of individual businesses begin with "92".
      const form = regno.startsWith('92') ? 'TQ_SCZT_GTHBG' : 'TQ_SCZT_NZGSBGX'
      // Both form ids above need an entry in itemFlows, because the "!" switches off the
      // compiler's check for a missing one.
      const flow = itemFlows.find(({ formId }) => formId === form)!
      return success({
        result: known
          ? { message: '', id: regno, infoflowId: flow.infoflowId }
          : { message: '未查询到该企业的登记信息，请使用企业账号办理' },
      })
    },
  },
  'radedeout.getInfoflowIdBySerialNo': {
    send: 'cmdParams',
    login: true,
    args: ['serialNo'],
    run({ serialNo }, caller) {
      const application = shownApplication(caller, serialNo)
      return application ? { infoflowId: application.infoflowId, businessType: application.ywType } : {}
    },
  },
  'radedeout.queryDjhNameList': {
    send: 'cmdParams',
    login: true,
    args: ['applier', 'MCSTATE'],
    run({ applier, MCSTATE }, { world, user }) {
      // The applier must be the caller. Otherwise the reply has success 0 and no rows, whereas a
      // caller without matching names gets success 1 and no rows.
      if (applier !== user.userId) return { success: 0, rows: [] }
      const names = world.names.filter((name) => name.owner === applier && name.info.approvalState === MCSTATE && !isUsed(world, name))
      const rows = names.map((name) => ({
        ID: name.id,
        ENTNAME: name.info.enterpriseName,
        APPTODATE: reservedUntil(name).slice(0, 10),
        OPETYPE: kindOf(name),
      }))
      return { success: 1, rows }
    },
  },
  /** The values of an approved name. The app fills the form of a new application with them. */
  'radedeout.getEnterpriseAllInfoById': {
    send: 'cmdParams',
    login: true,
    args: ['nameid'],
    run({ nameid }, caller) {
      // The owner and the persons named in it can read an approved name. Others get the same
      // answer as for an unknown or unapproved one.
      const name = findName(caller.world, nameid)
      if (!name?.approved || (name.owner !== caller.user.userId && !isOneOf(caller, name.persons)))
        return failure('名称不存在或者尚未预核准')
      const { dinfo, zzrinfo, fzrrinfo } = approvedName(name)
      return success({ map: { state: 'true', mcinfo: JSON.stringify(dinfo), zrrinfo: arrayList(zzrinfo), fzrrinfo: arrayList(fzrrinfo) } })
    },
  },
}
