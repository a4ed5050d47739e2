import { ask, pause, say, toast } from '../../platform/ask'
import { back, push, replace } from '../../platform/pages'
import { dataSplicing } from '../../app/form-data'
import type { OperationCode } from '../../app/operations'
import { call } from '../../app/request'
import type { Form } from '../form'
import type { FormRecord } from '../records'
import { dropForm, keepForm } from './kept'
import type { Application } from './load'

/** A host page: the application that it carries, and the form as it stands now. */
export interface Host {
  application: Application
  form: Form
  /** The form with the application's basic information. */
  basic: string
}

/** What a host does with its application: asked, collected, sent, told, and where it leads. */
interface Action {
  question?: string
  busy: string
  /** 0 collects the form as it stands, 1 checks it first. */
  collect?: 0 | 1
  operation: OperationCode
  args: (host: Host, record: FormRecord) => object
  /** Said when the server refuses without words of its own. */
  refused: string
  done?: string
  next?: (host: Host, record: FormRecord) => unknown
}

const progressList = 'pages/mine/jindu/jindu'

/** The saved business type, name and category, from what was collected or else from what was saved. */
const basics = ({ basic, application }: Host, record: FormRecord): Record<string, string> =>
  record.sonData?.[basic] ?? application.otherInfo.jbxi

/** What every save and submit sends. */
export const envelope = ({ application: { keeper, formId, formDataId, otherInfo } }: Host, record: FormRecord) => ({
  formData: dataSplicing(formId, formDataId, record),
  formId,
  infoflowId: keeper.infoflowId,
  serialNo: keeper.serialNo,
  flag: 'out',
  userId: otherInfo.user_login_info!.userId,
})

/** The query with which the next pages of the road know the application. */
const onwards = (host: Host, record: FormRecord) => {
  const { YeWuLeiXing = '', QiYeDaLei = '' } = basics(host, record)
  const { infoflowId, serialNo } = host.application.keeper
  return { infoflowId, serialNo, ywlx: YeWuLeiXing, opeType: QiYeDaLei }
}

export const notSaved = '信息暂存失败，请检查信息是否正确'

export const saveDraft: Action = {
  busy: '提交中',
  collect: 0,
  operation: 'radedeout.saveForm',
  args: envelope,
  refused: notSaved,
  async next() {
    const leave = await ask('暂存成功,是否前往【业务查询】-【办理进度】继续办理', { ok: '是', cancel: '否' })
    if (leave) await replace(progressList)
  },
}

export const submit: Action = {
  busy: '提交中',
  collect: 1,
  operation: 'radedeout.saveRadede',
  args(host, record) {
    const { YeWuLeiXing, MingChengZhuJian } = basics(host, record)
    return { ...envelope(host, record), ywType: YeWuLeiXing, nameId: MingChengZhuJian, alterItemData: [], mobile: 'true' }
  },
  refused: '信息提交失败，请检查信息是否正确',
  done: '提交成功',
  next: (host, record) => replace('pages/index/matter/business/applyType/idCard', onwards(host, record)),
}

export const withdraw: Action = {
  question: '是否执行撤回操作！',
  busy: '提交中',
  operation: 'radedeout.outAutoBack',
  args(host, record) {
    const { QiYeDaLei, YeWuLeiXing, MingChengZhuJian } = basics(host, record)
    const { keeper, otherInfo } = host.application
    return {
      serialNo: keeper.serialNo,
      opetype: QiYeDaLei,
      ywType: YeWuLeiXing,
      nameId: MingChengZhuJian,
      userId: otherInfo.user_login_info!.userId,
      alterItemData: [],
    }
  },
  refused: '申请撤销失败',
  done: '申请撤销成功',
  next: () => replace(progressList),
}

/** Runs an action; true when the server has done it. */
export async function run(action: Action, host: Host, tell: (text: string) => void): Promise<boolean> {
  if (action.question && !(await ask(action.question))) return false
  tell(action.busy)
  const { keeper } = host.application
  const record = action.collect === undefined ? {} : await host.form.dataSave(action.collect)
  if (!record) return false
  if (action.collect !== undefined) keepForm(keeper, record)
  const answer = await call(action.operation, action.args(host, record))
  if (!answer.done) {
    await say((answer.code !== '0' && answer.words) || action.refused)
    return false
  }
  if (action.collect !== undefined) dropForm(keeper)
  if (action.done) {
    toast(action.done)
    await pause(1000)
  }
  await action.next?.(host, record)
  return true
}

// ---- The buttons that fit an application's state

interface Button {
  text: string
  main?: true
  tap: (host: Host, tell: (text: string) => void) => unknown
}

const leave = ({ application }: Host) => ('back' in application.query ? back() : replace(progressList))
const materials = (host: Host) => push('pages/index/matter/business/applyType/sciencefile', onwards(host, {}))

const goBack: Button = { text: '返回', tap: leave }
const files: Button = { text: '业务材料', tap: materials }
const open: Button[] = [
  { text: '上一步', tap: leave },
  { text: '暂存', tap: (host, tell) => run(saveDraft, host, tell) },
  { text: '提交', main: true, tap: (host, tell) => run(submit, host, tell) },
]
const bars: Record<string, Button[]> = {
  '': open,
  DraftOut: open,
  WaitSignNotAccept: open,
  WaitSign: [goBack, { text: '申请撤回', tap: (host, tell) => run(withdraw, host, tell) }, files],
  '1': [goBack],
}

/** Only the two establishments are submitted here; other forms are kept as drafts. */
const submitted = ['TQ_SCZT_NZGSSL_WW', 'TQ_SCZT_GTHSL_WW']

export const buttons = ({ bizState, formId }: Application) =>
  (bars[bizState] ?? [goBack, files]).filter((button) => !button.main || submitted.includes(formId))
