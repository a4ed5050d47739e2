import type { Application } from './applications.ts'
import { itemFlowOf } from './item-flows.ts'
import { kindOf, type NameRecord } from './names.ts'
import { clock } from './values.ts'
import type { World } from './world.ts'

/** How the progress list shows a state. `handle` names the possible actions. People can filter the list by `bizState`. */
interface State {
  label: string
  handle: string
  bizState: '-1' | '0' | '1' | '2'
  /** The code in the list, if it differs from the application's own state. */
  code?: string
}

const states: Record<string, State> = {
  NameDraft: { label: '名称草稿', handle: '编辑', bizState: '-1' },
  NameConfirming: { label: '待实名认证', handle: '继续办理', bizState: '0' },
  NameApproved: { label: '名称已预核准', handle: '继续办理', bizState: '0' },
  DraftOut: { label: '草稿', handle: '编辑', bizState: '-1' },
  WaitSignNotAccept: { label: '待实名签名', handle: '继续办理', bizState: '0' },
  WaitSign: { label: '待签名', handle: '签名;查看', bizState: '0', code: 'WaitPreAudit' },
  RADEDE_RejectTermination: { label: '已驳回', handle: '查看', bizState: '2' },
  Permit: { label: '已发照', handle: '查看', bizState: '1' },
}
/** The states of item applications, by their `taskState`. */
const taskStates: Record<string, State> = {
  DRAFTOUT: { label: '草稿', handle: '编辑', bizState: '-1' },
  TURNDOWN: { label: '退回修改', handle: '修改', bizState: '0' },
  EXPERTRETURN: { label: '专家退回修改', handle: '修改', bizState: '0' },
  SUPPLY: { label: '待补齐补正', handle: '补正', bizState: '0' },
  REJECT: { label: '不予受理', handle: '查看', bizState: '2' },
  SUSPEND: { label: '已终止', handle: '查看', bizState: '2' },
  COMPLETE: { label: '已办结', handle: '查看', bizState: '1' },
}
const underAudit: State = { label: '审核中', handle: '查看', bizState: '0' }
const bizStates = { '-1': '草稿', 0: '办理中', 1: '已办结', 2: '已终止' }

export const subjects: Record<string, string> = { GT: '个体户设立登记', GS: '内资公司设立登记' }
const day = (time: string) => clock(time).slice(0, 10)

const stateOf = (state: string) => ({
  code: state,
  ...(states[state] ?? Object.values(states).find((one) => one.code === state) ?? underAudit),
})

function row(serialNo: string, subject: string, name: string, time: string, { label, handle, bizState, code }: State, address: string) {
  return {
    SERIAL_NO: serialNo,
    APPLY_NO: `K${day(time).replaceAll('-', '')}${serialNo.slice(-6).toUpperCase()}`,
    APPLY_SUBJECT_NAME: subject,
    ENT_NAME: name,
    SUBMIT_TIME: clock(time),
    CHANGED: time,
    NEW_STATE: code,
    NEW_STATE_NAME: label,
    BIZ_STATE: bizState,
    BIZ_STATE_NAME: bizStates[bizState],
    HANDLE_NAME: handle,
    // `handle` can name several actions. Each action needs an address, so the same address is repeated.
    HANDLE_URL: handle.replace(/[^;]+/g, () => address),
  }
}

const approvedPage = (id: string) => `/napout/jsp/vordex/napout/base_name_info.jsp?id=${id}`

function ofName(name: NameRecord) {
  const { id, serialNo, info, persons, approved, saved } = name
  const draftState = persons.length ? 'NameConfirming' : 'NameDraft'
  const address = approved ? approvedPage(id) : `/napout/jsp/vordex/napout/name_info.jsp?id=${id}`
  return row(
    serialNo,
    subjects[kindOf(name)] ?? '',
    info.enterpriseName,
    approved ?? saved,
    stateOf(approved ? 'NameApproved' : draftState),
    address,
  )
}

function ofItem({ serialNo, name, infoflowId, trail, created, taskState = '', newState }: Application) {
  const address = `/olmuout/jsp/vordex/olmuout/apply.jsp?infoflowId=${infoflowId}&serialNo=${serialNo}`
  const state = newState ? stateOf(newState) : { code: taskState, ...(taskStates[taskState] ?? underAudit) }
  return row(serialNo, itemFlowOf(infoflowId)?.title ?? '', name, trail.at(-1)?.time ?? created, state, address)
}

/** While persons still have to confirm and sign, the row leads to the approved name's page. Otherwise it leads to the form. */
function ofApplication({ serialNo, kind, name, nameId, infoflowId, trail, created, state, newState }: Application) {
  const signing = state === 'WaitSignNotAccept' && nameId
  const address = signing ? approvedPage(nameId) : `/radedeout/jsp/vordex/radedeout/form.jsp?infoflowId=${infoflowId}&serialNo=${serialNo}`
  return row(serialNo, subjects[kind] ?? '', name, trail.at(-1)?.time ?? created, stateOf(newState || state), address)
}

interface ProgressQuery {
  applyNo: string
  applyTime_start: string
  applyTime_end: string
  applySubjectName: string
  bizState: string
  /** "ZNDJ": the list leaves out item applications. */
  applyType?: string
}

/** All names and applications of an account, newest first. If an application uses a name, only the application is listed. */
export function progressRows(world: World, owner: string, query: ProgressQuery) {
  const { applyNo, applyTime_start: from, applyTime_end: to, applySubjectName, bizState, applyType } = query
  const applications = world.applications.filter((one) => one.owner === owner && !(one.taskState && applyType === 'ZNDJ'))
  const begunWith = (name: NameRecord) => applications.some(({ serialNo, nameId }) => serialNo === name.serialNo || nameId === name.id)
  const names = world.names.filter((name) => name.owner === owner && !begunWith(name))
  const padded = (text: string) =>
    text
      .split('-')
      .map((part) => part.padStart(2, '0'))
      .join('-')
  return [...names.map(ofName), ...applications.map((one) => (one.taskState ? ofItem(one) : ofApplication(one)))]
    .filter(({ APPLY_NO, APPLY_SUBJECT_NAME, SUBMIT_TIME, BIZ_STATE }) => {
      const submitted = SUBMIT_TIME.slice(0, 10)
      const inTime = (!from || submitted >= padded(from)) && (!to || submitted <= padded(to))
      const inState = !bizState || bizState.split(',').includes(BIZ_STATE)
      return inTime && inState && APPLY_NO.includes(applyNo) && APPLY_SUBJECT_NAME.includes(applySubjectName)
    })
    .sort((one, other) => other.CHANGED.localeCompare(one.CHANGED))
}
