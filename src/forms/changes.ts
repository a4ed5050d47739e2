import { ask } from '@/platform/ask'
import { Refused } from '@/platform/http'
import { registeredAs, registerUnread } from '@/toolkit/application/registered'
import { yesNo, type At, type Data, type Field, type FormHandle, type SharedFields } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'

/** What changes of a registered enterprise have in common: every value stands there as it was and as it will be. */

/** Stands above the single values. */
export const switchFirst = '需要变更的事项请打开开关，再填写变更后的内容。'

const unregistered = '没有带出登记信息，请使用该企业的账号登录后办理变更。'

/** The same, or why nothing stands before the change: the register shows an enterprise to its own account alone. */
export const switchRegistered = (name: string) => (name ? switchFirst : unregistered)

/** A change of nobody is not submitted. */
export const ofNobody = (name: string, key: string) => !name && !key && unregistered

/** Whoever changes nothing may have overlooked the switches. True when they take the submit back. */
export const askIfUnchanged = async (changed: boolean) => !changed && !(await ask('未变更任何事项，是否仍要提交？'))

/** The register may write the two sides of a number differently, as "500.000000" and "500". */
const plain = (value: string) => (/^\d+\.\d+$/.test(value) ? value.replace(/\.?0+$/, '') : value)

/** Whether values are as they were; `codes` names those after the change with those before it. */
export const repeats = (codes: Record<string, string>, { data: after }: FormHandle, { data: before }: FormHandle) =>
  Object.entries(codes).every(([code, codeBefore]) => plain(after[code]) === plain(before[codeBefore]))

/** The codes of a single value: its switch, as it was, as it will be. */
type ItemCodes<F extends string, B extends string = F, A extends string = F> = readonly [flag: F, before: B, after: A]

/** Whether any single value that is switched on is another one than before. */
export const itemsChange = <C extends string>(data: Data<C>, items: readonly ItemCodes<NoInfer<C>>[]) =>
  items.some(([flag, before, after]) => !['', '0'].includes(data[flag]) && data[after] && plain(data[after]) !== plain(data[before]))

/**
 * A single value: a switch, the old value, and a new one that is open only while the switch is on. `on` is what the
 * switch stores then.
 */
export function changeItem<F extends string, B extends string, A extends string>(
  title: string,
  [flag, before, after]: ItemCodes<F, B, A>,
  { must = true, lock = () => false, ...more }: Pick<Field, 'must' | 'lock' | 'list' | 'kind' | 'max'> = {},
  [offValue, onValue] = ['0', '1'],
): SharedFields<F | B | A> {
  const on = (data: Data) => data[flag] === onValue
  const asked = `${more.list ? '请选择' : '请填写'}变更后${title}`
  return {
    [flag]: {
      label: title,
      kind: 'switch',
      start: offValue,
      list: [
        { value: offValue, text: '不变更' },
        { value: onValue, text: '变更' },
      ],
      lock,
      chosen: (data: Data) => void (on(data) || (data[after] = '')),
    },
    [before]: { label: '变更前', kind: 'locked', list: more.list },
    [after]: {
      ...more,
      label: '变更后',
      placeholder: asked,
      must: (data: Data) => on(data) && must && `${title}不能为空`,
      lock: (data: Data, at: At) => !on(data) || lock(data, at),
      take: (saved: Data) => String(saved[flag]) === onValue && Boolean(saved[after]),
    },
  } as SharedFields<F | B | A>
}

interface Group<F extends string> {
  /** The forms that hold the side after. */
  after: F[]
  /** Those of the side before, one for each whose both sides the register fills. */
  before?: (F | undefined)[]
  /** Whether the side after says something new, where its answers alone don't tell. */
  changed?: (forms: At['forms']) => boolean
  /** Whether what has no side before to be compared with only repeats what is registered. */
  repeated?: (forms: At['forms']) => boolean
  /**
   * For what the register gives on the side before alone: fills an empty side after when the switch goes on, and empties it
   * when it goes off. What somebody has typed there before they saw the switch stays. A failure puts the switch back.
   */
  copy?: (on: boolean, forms: At['forms']) => unknown
}

/** Whether all answers stand among the others, each as often. */
function among(answers: string[], others: string[]) {
  const left = [...others]
  return answers.every((answer) => left.includes(answer) && left.splice(left.indexOf(answer), 1))
}

/** Whether a form says something else than the one before, in its own fields or in its rows. */
function differs(after: Pick<FormHandle, 'answers'>, before: Pick<FormHandle, 'answers'>) {
  const [[own, ...rows], [ownBefore, ...rowsBefore]] = [after, before].map(({ answers }) => answers.map((part) => part.map(plain)))
  return (
    own.length !== ownBefore.length ||
    !among(own, ownBefore) ||
    rows.length !== rowsBefore.length ||
    !rows.every((row) => rowsBefore.some((was) => among(row, was)))
  )
}

const answered = (after: string[], forms: At['forms']) => after.some((form) => forms[form].answers.flat().length)

/** Whether a group says something new, or will: a row that was left half-way counts. */
function saysNew<F extends string>({ after, before = [], changed, repeated }: Group<F>, forms: At['forms']) {
  if (after.some((form) => forms[form].unfinished)) return true
  if (changed) return changed(forms)
  const differ = (form: F, was?: F) => (was ? differs(forms[form], forms[was]) : answered([form], forms) && !repeated?.(forms))
  return answered(after, forms) && after.some((form, at) => differ(form, before[at]))
}

/** What the register holds of an enterprise; without a key there, nothing. */
const held = async (key: string, { otherInfo }: At) => (key ? registeredAs(otherInfo.formId, key) : { sonData: {} })

/**
 * Whether any of these forms says something else than the register gave for it: the side before alone doesn't tell when there
 * is none, or when a value was emptied in a row. What the register refuses to tell is nothing.
 */
export async function differsFromRegister(codes: string[], key: string, at: At) {
  const { forms } = at
  const { sonData } = await held(key, at).catch((error) => {
    if (error instanceof Refused) return { sonData: {} }
    throw error
  })
  for (const code of codes) {
    const was = new Form(forms[code].def, { model: sonData[code] })
    await was.load(false)
    if (differs(forms[code], was) || differs(was, forms[code])) return true
  }
  return false
}

/**
 * The side after as the register holds it; without a key there it is empty. The register may give the side before alone, or
 * have nothing of a group at all; an answer that lacks what stands here as registered is a failure.
 */
async function restore<F extends string>({ after, before = [] }: Group<F>, key: string, at: At) {
  const { forms } = at
  const { sonData } = await held(key, at)
  const registered = before.filter((form) => form && answered([form], forms))
  if (key && registered.length && ![...after, ...registered].some((form) => sonData[form!])) throw new Refused(registerUnread)
  for (const form of after) await forms[form].restart(sonData[form] ?? {})
}

/**
 * Groups of forms, each with a switch of its own on top of its section. Switches aren't saved: in a draft a group is on
 * when its side after says something new.
 */
export function changeGroups<C extends string, F extends string>(groups: Record<C, Group<F>>) {
  const each = Object.entries(groups) as [C, Group<F>][]
  const on = (data: Data, code: C) => data[code] === '1'
  return {
    /** Whose section is unfolded at start. */
    open: (code: C) => (data: Data) => on(data, code),
    /** Whether any group that is on says something new. */
    change: ({ form, forms }: At) => each.some(([code, group]) => on(form, code) && saysNew(group, forms)),
    /** The first row of a group's section. */
    switch<D extends C>(code: D) {
      const field: Field = {
        label: '是否变更',
        kind: 'switch',
        start: '0',
        list: [...yesNo].reverse(),
        passing: true,
        async chosen(data, at) {
          const { forms } = at
          const { after, copy } = groups[code]
          if (on(data, code)) {
            if (!answered(after, forms)) await copy?.(true, forms)
          } else {
            const typed = saysNew(groups[code], forms)
            if (typed && !(await ask('关闭后将恢复为登记信息，已填写的内容将被清除，是否关闭？'))) return void (data[code] = '1')
            const needed = typed || !answered(after, forms)
            if (copy) await copy(false, forms)
            else {
              // A value that was only emptied in a row shows in no comparison; nobody is held up for its sake.
              await restore(groups[code], data.QiYeZhuJian, at).catch((error) => {
                if (needed) throw error
              })
            }
          }
          for (const form of after) forms[form].detailDisabled = !on(data, code)
        },
      }
      return { [code]: field } as SharedFields<D>
    },
    /** Whoever fills in a side after without its switch turns it on: what is sent is checked. */
    heard(form: string, { form: data, forms }: At) {
      for (const [code, group] of each) {
        if (!on(data, code) && group.after.some((one) => one === form) && saysNew(group, forms)) data[code] = '1'
      }
    },
    loaded(data: Data, { forms, operation }: At) {
      if (operation === 1) return
      for (const [code, group] of each) if (saysNew(group, forms)) data[code] = '1'
    },
    /** A submit asks for the new values alone, and only for those of the groups that are on. */
    check: ({ form }: At) => each.flatMap(([code, { after }]) => (on(form, code) ? after : [])),
  }
}

/** What an enterprise does. An emptied scope is a change too, as long as the codes of its items are left. */
export const scope: Group<'TQ_SUB_SCZT_BG_JYFW'> = {
  after: ['TQ_SUB_SCZT_BG_JYFW'],
  changed({ TQ_SUB_SCZT_BG_JYFW_Y: { data: before }, TQ_SUB_SCZT_BG_JYFW: { data: after } }) {
    const { JingYingFanWeiBGH: text, JingYingFanWeiDaiMa: codes } = after
    return Boolean(text || codes) && text !== before.JingYingFanWei_Y
  },
  /** The scope begins as it was. */
  copy(on, { TQ_SUB_SCZT_BG_JYFW_Y: { data: before }, TQ_SUB_SCZT_BG_JYFW: { data: after } }) {
    after.JingYingFanWeiBGH = on ? before.JingYingFanWei_Y : ''
    after.JingYingFanWeiDaiMa = on ? before.JingYingFanWeiDaiMa_Y : ''
    after.cNo = on ? before.cNo_Y : ''
  },
}
