import { dataSplicing } from '@/app/form-data'
import { progressPath } from '@/app/page-table'
import { ask } from '@/platform/ask'
import { push, replace } from '@/platform/pages'
import type { FormRecord } from '@/toolkit/records'
import { goLookover, runOnTap, type Action, type Button, type Host } from './host'
import type { Application } from './load'

/** A registration of the market regulator: an establishment or a change. */
export interface Registration extends Application, Host {}
type Step = Action<Registration>

/**
 * The business type, the approved name's key and the kind of enterprise. An establishment has them in its basic information. A
 * change has them in its own fields, some under different codes.
 */
function basics({ form }: Registration): Record<string, string> {
  if (form.def.basic) return form.at.basic
  const own: Record<string, string> = form.data
  return { ...own, QiYeDaLei: own.QiYeDaLei || own.BG_QiYeDaLei, MingChengZhuJian: own.MingChengZhuJian || own.MingChenZhuJian }
}

/** The arguments of every save and submit. */
export const envelope = ({ keeper, formId, formDataId, otherInfo }: Registration, record: FormRecord) => ({
  formData: dataSplicing(formId, formDataId, record),
  formId,
  infoflowId: keeper.infoflowId,
  serialNo: keeper.serialNo,
  flag: 'out',
  userId: otherInfo.user_login_info!.userId,
})

/** The query that tells the next pages which application they are about. */
function nextQuery(host: Registration) {
  const { YeWuLeiXing = '', QiYeDaLei = '' } = basics(host)
  const { infoflowId, serialNo } = host.keeper
  return { infoflowId, serialNo, ywlx: YeWuLeiXing, opeType: QiYeDaLei }
}

export const notSaved = '信息暂存失败，请检查信息是否正确'

export const saveDraft: Step = {
  busy: '提交中',
  collect: 0,
  operation: 'radedeout.saveForm',
  args: envelope,
  refused: notSaved,
  async next() {
    const leave = await ask('暂存成功,是否前往【业务查询】-【办理进度】继续办理', { ok: '是', cancel: '否' })
    if (leave) await replace(progressPath)
  },
}

export const submit: Step = {
  busy: '提交中',
  collect: 1,
  operation: 'radedeout.saveRadede',
  args(host, record) {
    const { YeWuLeiXing, MingChengZhuJian } = basics(host)
    return { ...envelope(host, record), ywType: YeWuLeiXing, nameId: MingChengZhuJian, alterItemData: [], mobile: 'true' }
  },
  refused: '信息提交失败，请检查信息是否正确',
  done: '提交成功',
  next: (host) => replace('pages/index/matter/business/applyType/idCard', nextQuery(host)),
}

export const withdraw: Step = {
  question: '是否执行撤回操作！',
  busy: '提交中',
  operation: 'radedeout.outAutoBack',
  args(host) {
    const { QiYeDaLei, YeWuLeiXing, MingChengZhuJian } = basics(host)
    return {
      serialNo: host.keeper.serialNo,
      opetype: QiYeDaLei,
      ywType: YeWuLeiXing,
      nameId: MingChengZhuJian,
      userId: host.otherInfo.user_login_info!.userId,
      alterItemData: [],
    }
  },
  wasDone: (state) => state === 'DraftOut',
  refused: '申请撤回失败',
  done: '申请撤回成功',
  next: () => replace(progressPath),
}

// ---- The buttons that fit an application's state

const goBack: Button<Registration> = { text: '返回', tap: ({ query }) => goLookover(query) }
const files: Button<Registration> = {
  text: '业务材料',
  tap: (host) => push('pages/index/matter/business/applyType/sciencefile', nextQuery(host)),
}
const open: Button<Registration>[] = [
  { ...goBack, text: '上一步' },
  { text: '暂存', tap: runOnTap(saveDraft) },
  { text: '提交', main: true, tap: runOnTap(submit) },
]
const bars: Record<string, Button<Registration>[]> = {
  '': open,
  DraftOut: open,
  WaitSignNotAccept: open,
  WaitSign: [goBack, { text: '申请撤回', tap: runOnTap(withdraw) }, files],
  '1': [goBack],
}

/** Only these two forms, for establishments, can be submitted here. All other forms can only be saved as drafts. */
const submittedForms = ['TQ_SCZT_NZGSSL_WW', 'TQ_SCZT_GTHSL_WW']

export const buttons = ({ bizState, formId }: Application) =>
  (bars[bizState] ?? [goBack, files]).filter((button) => !button.main || submittedForms.includes(formId))
