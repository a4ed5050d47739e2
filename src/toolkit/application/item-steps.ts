import { dataSplicing } from '@/app/form-data'
import { progressPath } from '@/app/page-table'
import { call, valueOrThrow } from '@/app/request'
import { onForget } from '@/app/session'
import { timetostring } from '@/app/text'
import { pick, say, type Tell } from '@/platform/ask'
import { NoReply } from '@/platform/http'
import { replace, top } from '@/platform/pages'
import { defineForm } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import type { FormRecord } from '@/toolkit/records'
import { length } from '@/toolkit/rules'
import { goLookover, runAction, runOnTap, type Action, type Button } from './host'
import { missingMaterial } from './item-materials'
import { applicant, isChangeable, type Item } from './items'

type Step = Action<Item>

const psUserInfo = (item: Item) => ({ javaClass: 'HashMap', map: applicant(item) })

export const formData = ({ formId, formDataId }: Item, record: FormRecord) => dataSplicing(formId, formDataId, record)

const envelope = (item: Item, record: FormRecord) => ({
  formData: formData(item, record),
  formId: item.formId,
  infoflowId: item.keeper.infoflowId,
  serialNo: item.keeper.serialNo,
  flag: 'out',
  useDistrictCode: item.query.itemcity_code ?? '',
  psUserInfo: psUserInfo(item),
})
const whole = (item: Item, record: FormRecord) => ({
  formData: formData(item, record),
  ...applicant(item),
  serialNo: item.keeper.serialNo,
})
export const byApplicant = (item: Item) => ({ serialNo: item.keeper.serialNo, psUserInfo: psUserInfo(item) })

/** The state of an application in its workflow. */
const stateOf = async (serialNo: string) => {
  const answer = await call('olmu.out.getApplyBaseAndInfoFlow', { serialNo })
  return answer.done ? { ...answer, value: answer.value.applyBase?.taskState ?? '' } : answer
}
const byTaskState: Pick<Step, 'wasDone' | 'stateOf'> = {
  wasDone(state, refused, { formDataId, taskState }) {
    // If the server refused the step, a new state proves nothing. Perhaps the state was changed from another window.
    if (refused) return false
    // A saved application always has a state. If the server left out the old or the new state, the result is unknown.
    if (formDataId && !(taskState && state)) return undefined
    return state !== taskState && !isChangeable(state)
  },
  stateOf,
}

/**
 * Checks whether the server still has an application. If so, the result is the application's state, or "saved" if only its form
 * is left. If not, the result is an empty text.
 */
const readRemains = async (serialNo: string) => {
  const state = await stateOf(serialNo)
  if (!state.done || state.value) return state
  const form = await call('olmu.out.getFormDataByserialNo', { serialNo })
  return form.done ? { ...form, value: form.value ? 'saved' : '' } : form
}

export const openProgressList = () => replace(progressPath)

const holdForMaterial = async (item: Item) => {
  item.lacks.id = undefined
  const missing = await missingMaterial(item)
  item.lacks.id = missing?.id
  return missing && `${missing.name}不能为空`
}

export const saveItem: Step = {
  busy: '提交中',
  collect: 0,
  operation: 'olmu.out.save',
  args: envelope,
  refused: '信息暂存失败，请检查信息是否正确',
  done: '暂存成功',
  next: openProgressList,
}

export const submitItem: Step = {
  busy: '提交中',
  collect: 1,
  operation: 'olmu.out.submit',
  args: envelope,
  holdBack: (item, { licenseInformation }) =>
    licenseInformation !== undefined && String(licenseInformation) !== '1'
      ? '请点击“获取证照信息”按钮加载原证照信息！'
      : holdForMaterial(item),
  ...byTaskState,
  refused: '信息提交失败，请检查信息是否正确',
  done: '提交成功',
  next: openProgressList,
}

export const revoke: Step = {
  question: '是否确认撤销',
  busy: '撤销中',
  operation: 'olmu.out.outAutoBack',
  args: byApplicant,
  wasDone: (state) => state === 'DRAFTOUT',
  stateOf,
  refused: '撤销失败，请稍后重试',
  next: ({ keeper: { infoflowId, serialNo } }) => replace(top()!.path, { infoflowId, serialNo }),
}

/** `collect` is set so that the phone's copy of the form is deleted together with the draft. */
export const deleteItem: Step = {
  question: '是否确认删除',
  busy: '删除中',
  collect: 0,
  operation: 'olmu.out.deleteDrafts',
  args: byApplicant,
  holdBack: ({ formDataId }) => (formDataId ? undefined : '该业务还没保存，不能删除。'),
  wasDone: (state, refused, { taskState }) => !refused && !state && (taskState ? true : undefined),
  stateOf: readRemains,
  refused: '删除失败，请稍后重试',
  done: '删除成功',
  next: openProgressList,
}

/** Removes the acceptance numbers of the old application, because the new application has none yet. */
const withoutNumbers = (record: FormRecord) =>
  Object.fromEntries(
    Object.entries(record).map(([code, value]) => [
      code,
      ['WangShangShouLiHao', 'ShouLiHaoSQJBQK', 'ShouLiHao'].includes(code) ? '' : value,
    ]),
  )

export const saveWhenReject: Step = {
  question: '是否另存为新业务',
  busy: '提交中',
  collect: 0,
  operation: 'olmu.out.saveWhenReject',
  args: (item, record) => whole(item, withoutNumbers(record)),
  refused: '另存新业务失败',
  done: '另存新业务成功',
  next: openProgressList,
}

export const supplySubmit: Step = {
  busy: '提交中',
  collect: 1,
  operation: 'olmu.out.supplySubmit',
  args: whole,
  holdBack: holdForMaterial,
  ...byTaskState,
  refused: '提交失败',
  done: (words) => String(words || '提交成功'),
  next: openProgressList,
}

const withdrawal = (reason: string): Step => ({
  busy: '提交中',
  operation: 'olmu.out.outApplyBack',
  args: (item) => ({ serialNo: item.keeper.serialNo, ...applicant(item), applyBackOpinion: reason }),
  refused: '申请撤回失败，请稍后重试',
  done: '申请撤回成功',
  next: openProgressList,
})

// ---- Small forms in a sheet

const reason = defineForm({
  sections: [
    {
      fields: {
        reason: { label: '撤回原因', kind: 'lines', must: true, max: 2000, checks: [[length(1, 2000), '撤回原因最多2000个字符']] },
      },
    },
  ],
})

const notice = defineForm({
  sections: [
    {
      fields: {
        createTime: { label: '开始时间' },
        timeLimit: { label: '时限' },
        warnTime: { label: '预警时间' },
        limitTime: { label: '超时时间' },
        supplyReason: { label: '补齐补正原因', kind: 'lines' },
      },
    },
  ],
})

/**
 * Runs a step that must not be taken twice. The application's state doesn't show whether the step was taken. So if the answer
 * gets lost, the person is asked to look in the progress list.
 */
async function runOnce(step: Step, what: string, item: Item, tell: Tell) {
  try {
    return await runAction(step, item, tell)
  } catch (error) {
    if (!(error instanceof NoReply)) throw error
    await say(`未收到服务器的答复，请在办理进度中查看是否已${what}`)
    await openProgressList()
  }
}

/**
 * The forms with the reasons for withdrawing applications, by serial number. A reason is kept until it is sent or the person
 * cancels.
 */
const reasons = new Map<string, Form>()
onForget(() => reasons.clear())

const askBack: Button<Item> = {
  text: '申请撤回',
  async tap(item, tell) {
    const { serialNo } = item.keeper
    const form = reasons.get(serialNo) ?? new Form(reason)
    reasons.set(serialNo, form)
    const asked = await pick<boolean>('form', { title: '申请撤回', form, submit: '提交' })
    const ended = asked ? await runOnce(withdrawal(form.data.reason), '申请撤回', item, tell) : asked === false
    if (ended) reasons.delete(serialNo)
  },
}

const time = (text: string) => text && timetostring(text)

const readNotice: Button<Item> = {
  text: '补齐补正原因',
  async tap({ keeper }, tell) {
    tell('加载中')
    const found = await valueOrThrow(call('olmu.out.querySupplyBySerialNo', { SERIAL_NO: keeper.serialNo }))
    const { createTime, warnTime, limitTime } = found
    const model = { ...found, createTime: time(createTime), warnTime: time(warnTime), limitTime: time(limitTime) }
    const form = new Form(notice, { model, operation: 3 })
    await form.load()
    await pick('form', { title: '补齐补正原因', form })
  },
}

const asNew: Button<Item> = { text: '另存为新业务', tap: (item, tell) => runOnce(saveWhenReject, '另存为新业务', item, tell) }

// ---- The buttons that fit an application's state

const goBack: Button<Item> = { text: '返回', tap: ({ query }) => goLookover(query) }
const previous = { ...goBack, text: '上一步' }

/** If a form was opened without a matter, it can't be submitted anywhere. So this button only checks it. */
const onlyCheck: Button<Item> = {
  text: '提交',
  main: true,
  async tap({ form }) {
    if (await form.dataVerification()) await say('该业务暂不能在手机端提交，请前往电脑端办理')
  },
}

const bars: [fits: (item: Item) => boolean, buttons: Button<Item>[]][] = [
  [({ filed }) => !filed, [previous, onlyCheck]],
  [({ bizState }) => bizState === 'WaitAccept', [{ text: '撤销', tap: runOnTap(revoke) }, goBack]],
  [
    ({ bizState }) => ['Supply', 'NotSupply'].includes(bizState),
    [goBack, readNotice, { text: '补齐补正提交', main: true, tap: runOnTap(supplySubmit) }],
  ],
  [({ taskState }) => taskState === 'TODO', [goBack, askBack]],
  [({ taskState }) => taskState === 'REJECT', [goBack, asNew]],
  [({ taskState }) => !isChangeable(taskState), [goBack]],
]

/** `next` runs after a submit. By default, it opens the progress list. */
export const itemButtons = (item: Item, next: Step['next'] = openProgressList): Button<Item>[] =>
  bars.find(([fits]) => fits(item))?.[1] ?? [
    previous,
    { text: '暂存', tap: runOnTap(saveItem) },
    { text: '删除', tap: runOnTap(deleteItem) },
    { text: '提交', main: true, tap: runOnTap({ ...submitItem, next }) },
  ]
