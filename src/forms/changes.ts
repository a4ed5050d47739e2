import { ask } from '@/platform/ask'
import { LoginLapsed, Refused } from '@/platform/http'
import { registeredRecord, registerFailed } from '@/toolkit/application/registered'
import { yesNo, type At, type Data, type Field, type FormHandle, type Rule, type SharedFields } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import type { FormRecord } from '@/toolkit/records'

/** What changes of a registered enterprise have in common: every value stands there as it was and as it will be. */

/** Stands above the single values. */
export const switchFirst = '需要变更的事项请打开开关，再填写变更后的内容。'

const unregistered = '没有带出登记信息，请使用该企业的账号登录后办理变更。'

/** The same, or why nothing stands before the change: the register shows an enterprise to its own account alone. */
export const switchNote = (name: string) => (name ? switchFirst : unregistered)

/** A change of nobody is not submitted. */
export const enterpriseMissing = (name: string, key: string) => !name && !key && unregistered

/** The register may write the two sides of a number differently, as "500.000000" and "500". */
const withoutZeros = (value: string) => (/^\d+\.\d+$/.test(value) ? value.replace(/\.?0+$/, '') : value)

/** Whether values are as they were; `codes` names those after the change with those before it. */
export const isUnchanged = (codes: Record<string, string>, { data: after }: FormHandle, { data: before }: FormHandle) =>
  Object.entries(codes).every(([code, codeBefore]) => withoutZeros(after[code]) === withoutZeros(before[codeBefore]))

/**
 * The rule for a field after the change, except for what a row before it holds there. The register has names and addresses
 * that no form takes. People who change something else leave them as they stand.
 */
export const unlessRegistered = (rule: Rule, table: string, field: string): Rule =>
  Object.assign(
    (value: string, data: Data, at: At) => rule(value, data, at) || at.rows(table).some((row) => row[field]?.trim() === value.trim()),
    { fault: rule.fault },
  )

/** The codes of a single value: its switch, as it was, as it will be. */
type ItemCodes<F extends string, B extends string = F, A extends string = F> = readonly [flag: F, before: B, after: A]

/** Whether any single value that is switched on is another one than before. */
export const anyItemChanged = <C extends string>(data: Data<C>, items: readonly ItemCodes<NoInfer<C>>[]) =>
  items.some(
    ([flag, before, after]) => !['', '0'].includes(data[flag]) && data[after] && withoutZeros(data[after]) !== withoutZeros(data[before]),
  )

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
      onChange: (data: Data) => void (on(data) || (data[after] = '')),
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

export interface Group<F extends string = string> {
  /** The forms that hold the side after. */
  after: F[]
  /** Those of the side before, one for each whose both sides the register fills. Without any, it gives the side before alone. */
  before?: (F | undefined)[]
  /** Whether the side after says something new, where its answers alone don't tell. */
  changed?: (forms: At['forms']) => boolean
  /** Whether what has no side before to be compared with only repeats what is registered. */
  repeated?: (forms: At['forms']) => boolean
  /**
   * Fills an empty side after when the switch goes on. What somebody has typed there before they saw the switch stays. A failure
   * puts the switch back.
   */
  copy?: (forms: At['forms']) => unknown
  /** Values that stay when the switch goes off. */
  keeps?: string[]
}

/** Whether all answers stand among the others, each as often. */
function allAmong(answers: string[], others: string[]) {
  const remaining = [...others]
  return answers.every((answer) => remaining.includes(answer) && remaining.splice(remaining.indexOf(answer), 1))
}

/** Whether a form says something else than the one before, in its own fields or in its rows. */
function differs(after: Pick<FormHandle, 'answers'>, before: Pick<FormHandle, 'answers'>) {
  const [[own, ...rows], [ownBefore, ...rowsBefore]] = [after, before].map(({ answers }) => answers.map((part) => part.map(withoutZeros)))
  return (
    own.length !== ownBefore.length ||
    !allAmong(own, ownBefore) ||
    rows.length !== rowsBefore.length ||
    !rows.every((row) => rowsBefore.some((was) => allAmong(row, was)))
  )
}

const hasAnswers = (after: string[], forms: At['forms']) => after.some((form) => forms[form].answers.flat().length)

/** Whether a group says something else than its side before, or will: a row that was left half-way counts. */
function hasNewValues({ after, before = [], changed, repeated }: Group, forms: At['forms']) {
  if (after.some((form) => forms[form].unconfirmedRows)) return true
  if (changed) return changed(forms)
  const differ = (form: string, was?: string) => (was ? differs(forms[form], forms[was]) : hasAnswers([form], forms) && !repeated?.(forms))
  return hasAnswers(after, forms) && after.some((form, at) => differ(form, before[at]))
}

/** What the register holds of the enterprise, by form; without a key there, nothing. */
const registeredForms = async ({ form, otherInfo }: At): Promise<FormRecord> =>
  form.QiYeZhuJian ? (await registeredRecord(otherInfo.formId, form.QiYeZhuJian)).sonData : {}

/** Which of these forms say something else than the register, more or less, or hold a row that was left half-way. */
async function formsUnlike(register: FormRecord, codes: string[], { forms }: At) {
  const found: string[] = []
  for (const code of codes) {
    const was = new Form(forms[code].def, { model: register[code] })
    await was.load(false)
    if (forms[code].unconfirmedRows || differs(forms[code], was) || differs(was, forms[code])) found.push(code)
  }
  return found
}

/**
 * What a group's forms hold once its switch is off: each that has to change for it, with its new record. The register may have
 * nothing of a group at all; an answer that lacks what stands here as registered is a failure.
 */
async function recordsWhenOff({ after, before, keeps = [] }: Group, at: At): Promise<[form: string, record: FormRecord][]> {
  const { forms } = at
  if (!before) return after.map((form) => [form, Object.fromEntries(keeps.map((code) => [code, forms[form].data[code]]))])
  const register = await registeredForms(at)
  const registered = before.filter((form) => form && hasAnswers([form], forms))
  if (at.form.QiYeZhuJian && registered.length && ![...after, ...registered].some((form) => register[form!])) {
    throw new Refused(registerFailed)
  }
  return (await formsUnlike(register, after, at)).map((form) => [form, register[form] ?? {}])
}

/**
 * Groups of forms, each with a switch of its own on top of its section. Switches aren't saved: in a draft a group is on
 * when its side after says something new.
 */
export function changeGroups<C extends string, F extends string>(groups: Record<C, Group<F>>) {
  const codes = Object.keys(groups) as C[]
  const on = (data: Data, code: C) => data[code] === '1'
  /**
   * Those that say something new. The register may fill its two sides differently: what it gave itself is nothing new. While it
   * doesn't answer, the side before is enough; also for a submitted change, whose new values the register may hold by now.
   */
  async function groupsWithNews(candidates: C[], at: At) {
    const found = candidates.filter((code) => hasNewValues(groups[code], at.forms))
    const both: string[] = found.flatMap((code) => (groups[code].before ? groups[code].after : []))
    const compared = async () => formsUnlike(await registeredForms(at), both, at)
    const unread = (error: unknown) => {
      if (error instanceof LoginLapsed) throw error
      return both
    }
    const news = both.length && at.operation < 3 ? await compared().catch(unread) : both
    return found.filter((code) => !groups[code].before || groups[code].after.some((form) => news.includes(form)))
  }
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
        screenOnly: true,
        async onChange(data, at) {
          const { forms } = at
          const { after, copy } = groups[code]
          if (on(data, code)) {
            if (!hasAnswers(after, forms)) await copy?.(forms)
          } else {
            const typed = hasNewValues(groups[code], forms)
            const back = await recordsWhenOff(groups[code], at).catch((error) => {
              // Nobody is held up where nothing was changed, as far as the side before tells.
              if (typed || !hasAnswers(after, forms)) throw error
              return []
            })
            const asked = typed && back.length
            if (asked && !(await ask('关闭后将恢复为登记信息，已填写的内容将被清除，是否关闭？'))) return void (data[code] = '1')
            for (const [form, record] of back) await forms[form].restart(record)
          }
          for (const form of after) forms[form].detailDisabled = !on(data, code)
        },
      }
      return { [code]: field } as SharedFields<D>
    },
    /** Whoever fills in a side after without its switch turns it on: what is sent is checked. */
    onFormChange(form: string, { form: data, forms }: At) {
      for (const code of codes) {
        if (!on(data, code) && groups[code].after.some((one) => one === form) && hasNewValues(groups[code], forms)) data[code] = '1'
      }
    },
    async loaded(data: Data, at: At) {
      if (at.operation !== 1) for (const code of await groupsWithNews(codes, at)) data[code] = '1'
    },
    /** A submit asks for the new values alone, and only for those of the groups that are on. */
    check: ({ form }: At) => codes.flatMap((code) => (on(form, code) ? groups[code].after : [])),
    /**
     * Whoever changes nothing may have overlooked the switches: true when they take the submit back. `changed` tells of the
     * single values, `alone` names the forms without a switch. The side before doesn't tell when a value was emptied in a row.
     */
    async unchanged(changed: boolean, at: At, alone: string[] = []) {
      const switched = codes.filter((code) => on(at.form, code))
      if (changed || (await groupsWithNews(switched, at)).length) return false
      const register = await registeredForms(at).catch((error) => {
        // What the register refuses to tell is nothing.
        if (error instanceof Refused) return {}
        throw error
      })
      const paired = codes.flatMap((code) => groups[code].after.filter((_, place) => groups[code].before?.[place]))
      return !(await formsUnlike(register, [...paired, ...alone], at)).length && !(await ask('未变更任何事项，是否仍要提交？'))
    },
  }
}
