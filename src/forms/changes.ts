import { yesNo, type At, type Data, type Field, type SharedFields } from '@/toolkit/definition'

/** What changes of a registered enterprise have in common: every value stands there as it was and as it will be. */

/** Stands above the single values. */
export const switchFirst = '需要变更的事项请打开开关，再填写变更后的内容。'

/** The same, or why nothing stands before the change: the register shows an enterprise to its own account alone. */
export const switchRegistered = (name: string) => (name ? switchFirst : '没有带出登记信息，请使用该企业的账号登录后办理变更。')

/**
 * A single value: a switch, the old value, and a new one that is open only while the switch is on. `on` is what the
 * switch stores then.
 */
export function changeItem<F extends string, B extends string, A extends string>(
  title: string,
  [flag, before, after]: readonly [F, B, A],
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
  /**
   * Fills an empty side after when the switch goes on, and empties it when it goes off: what somebody has typed there before
   * they saw the switch stays. A failure puts the switch back.
   */
  copy?: (on: boolean, forms: At['forms']) => unknown
}

/** Whether all answers stand among the others, each as often. */
function among(answers: string[], others: string[]) {
  const left = [...others]
  return answers.every((answer) => left.includes(answer) && left.splice(left.indexOf(answer), 1))
}

/** Whether a form says something else than the one before, in its own fields or in its rows. */
const differs = ([own, ...rows]: string[][], [ownBefore, ...rowsBefore]: string[][]) =>
  own.length !== ownBefore.length ||
  !among(own, ownBefore) ||
  rows.length !== rowsBefore.length ||
  !rows.every((row) => rowsBefore.some((was) => among(row, was)))

/**
 * Groups of forms, each with a switch of its own on top of its section. Switches aren't saved: in a draft a group is on
 * when its side after holds anything; where the register may have filled it, only when that differs from the side before.
 */
export function changeGroups<C extends string, F extends string>(groups: Record<C, Group<F>>) {
  const each = Object.entries(groups) as [C, Group<F>][]
  const on = (data: Data, code: C) => data[code] === '1'
  return {
    /** Whose section is unfolded at start. */
    open: (code: C) => (data: Data) => on(data, code),
    /** The first row of a group's section. */
    switch<D extends C>(code: D) {
      const field: Field = {
        label: '是否变更',
        kind: 'switch',
        start: '0',
        list: [...yesNo].reverse(),
        passing: true,
        async chosen(data, { forms }) {
          const { after, copy } = groups[code]
          const typed = on(data, code) && after.some((form) => forms[form].answers.flat().length)
          if (!typed) await copy?.(on(data, code), forms)
          for (const form of after) forms[form].detailDisabled = !on(data, code)
        },
      }
      return { [code]: field } as SharedFields<D>
    },
    loaded(data: Data, { forms, operation }: At) {
      if (operation === 1) return
      for (const [code, { after, before }] of each) {
        const answers = after.map((form) => forms[form].answers)
        const registered = answers.map((_, at) => (before?.[at] ? forms[before[at]].answers : [[]]))
        const changed = answers.some((own, at) => differs(own, registered[at]))
        if (changed && answers.flat(2).length) data[code] = '1'
      }
    },
    /** A submit asks for the new values alone, and only for those of the groups that are on. */
    check: ({ form }: At) => each.flatMap(([code, { after }]) => (on(form, code) ? after : [])),
  }
}

/** The scope begins as it was. */
export function copyScope(on: boolean, { TQ_SUB_SCZT_BG_JYFW_Y: before, TQ_SUB_SCZT_BG_JYFW: after }: At['forms']) {
  after.data.JingYingFanWeiBGH = on ? before.data.JingYingFanWei_Y : ''
  after.data.JingYingFanWeiDaiMa = on ? before.data.JingYingFanWeiDaiMa_Y : ''
  after.data.cNo = on ? before.data.cNo_Y : ''
}
