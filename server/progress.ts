import type { Application } from './applications.ts'
import { itemFlowOf } from './item-flows.ts'
import { isUsed, kindOf, type NameRecord } from './names.ts'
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
export const matterOf = ({ taskState, infoflowId, kind }: Application) => (taskState ? itemFlowOf(infoflowId)?.title : subjects[kind]) ?? ''

/** The number under which people find an application. It holds the day on which the application, or its name, was begun. */
export function applyNo({ names }: World, { serialNo, created }: Pick<Application, 'serialNo' | 'created'>) {
  const begun = names.find((name) => name.serialNo === serialNo)?.created ?? created
  return `K${clock(begun).slice(0, 10).replaceAll('-', '')}${serialNo.slice(-6).toUpperCase()}`
}

const stateOf = (state: string) => ({
  code: state,
  ...(states[state] ?? Object.values(states).find((one) => one.code === state) ?? underAudit),
})

/** What a row shows, and the address of the page that goes on with it. */
interface Entry {
  matter: string
  name: string
  submitted: string
  /** The time of the last step. The list is sorted by it. */
  changed: string
  state: State
  address: string
}

const row = (serialNo: string, number: string, { matter, name, submitted, changed, state, address }: Entry) => ({
  SERIAL_NO: serialNo,
  APPLY_NO: number,
  APPLY_SUBJECT_NAME: matter,
  ENT_NAME: name,
  SUBMIT_TIME: clock(submitted),
  CHANGED: changed,
  NEW_STATE: state.code,
  NEW_STATE_NAME: state.label,
  BIZ_STATE: state.bizState,
  BIZ_STATE_NAME: bizStates[state.bizState],
  HANDLE_NAME: state.handle,
  // `handle` can name several actions. Each action needs an address, so the same address is repeated.
  HANDLE_URL: state.handle.replace(/[^;]+/g, () => address),
})

const approvedPage = (id: string) => `/napout/jsp/vordex/napout/base_name_info.jsp?id=${id}`

function ofName(world: World, name: NameRecord) {
  const { id, serialNo, info, persons, approved, saved } = name
  const draftState = persons.length ? 'NameConfirming' : 'NameDraft'
  return row(serialNo, applyNo(world, name), {
    matter: subjects[kindOf(name)] ?? '',
    name: info.enterpriseName,
    submitted: approved ?? saved,
    changed: approved ?? saved,
    state: stateOf(approved ? 'NameApproved' : draftState),
    address: approved ? approvedPage(id) : `/napout/jsp/vordex/napout/name_info.jsp?id=${id}`,
  })
}

function stateOfApplication({ state, newState, taskState, returned }: Application): State {
  if (newState) return stateOf(newState)
  if (taskState) return { code: taskState, ...(taskStates[taskState] ?? underAudit) }
  return state === 'DraftOut' && returned ? { code: state, ...taskStates.TURNDOWN } : stateOf(state)
}

/** While persons still have to confirm and sign, the row leads to the approved name's page. Otherwise it leads to the form. */
function addressOf({ serialNo, infoflowId, nameId, state, taskState }: Application) {
  if (taskState) return `/olmuout/jsp/vordex/olmuout/apply.jsp?infoflowId=${infoflowId}&serialNo=${serialNo}`
  if (state === 'WaitSignNotAccept' && nameId) return approvedPage(nameId)
  return `/radedeout/jsp/vordex/radedeout/form.jsp?infoflowId=${infoflowId}&serialNo=${serialNo}`
}

function ofApplication(world: World, application: Application) {
  const { serialNo, name, created, submitted = created, trail } = application
  return row(serialNo, applyNo(world, application), {
    matter: matterOf(application),
    name,
    submitted,
    changed: trail.at(-1)?.time ?? created,
    state: stateOfApplication(application),
    address: addressOf(application),
  })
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
  const { applyNo: number, applyTime_start: from, applyTime_end: to, applySubjectName, bizState, applyType } = query
  const applications = world.applications.filter((one) => one.owner === owner && !(one.taskState && applyType === 'ZNDJ'))
  const begunWith = (name: NameRecord) =>
    applications.some(({ serialNo, nameId }) => serialNo === name.serialNo || nameId === name.id) ||
    (name.approved && isUsed({ names: world.names, applications }, name))
  const names = world.names.filter((name) => name.owner === owner && !begunWith(name))
  const padded = (text: string) =>
    text
      .split('-')
      .map((part) => part.padStart(2, '0'))
      .join('-')
  return [...names.map((one) => ofName(world, one)), ...applications.map((one) => ofApplication(world, one))]
    .filter(({ APPLY_NO, APPLY_SUBJECT_NAME, SUBMIT_TIME, BIZ_STATE }) => {
      const submitted = SUBMIT_TIME.slice(0, 10)
      const inTime = (!from || submitted >= padded(from)) && (!to || submitted <= padded(to))
      const inState = !bizState || bizState.split(',').includes(BIZ_STATE)
      return inTime && inState && APPLY_NO.includes(number.toUpperCase()) && APPLY_SUBJECT_NAME.includes(applySubjectName)
    })
    .sort((one, other) => other.CHANGED.localeCompare(one.CHANGED))
}
