import { ask } from '@/platform/ask'
import { LoginLapsed, Refused } from '@/platform/http'
import { registeredRecord, registerFailed } from '@/toolkit/application/registered'
import { yesNo, type At, type Data, type Field, type FormHandle, type Rule, type SharedFields } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import type { FormRecord } from '@/toolkit/records'

/**
 * The parts that all forms for changing a registered enterprise share. Such a form holds every value twice: as it was (the
 * old side) and as it will be (the new side).
 */

/** The note above the single values. */
export const switchFirst = '需要变更的事项请打开开关，再填写变更后的内容。'

const unregistered = '没有带出登记信息，请使用该企业的账号登录后办理变更。'

/** Gives `switchFirst`, or says why the old values are missing. The register shows an enterprise only to its own account. */
export const switchNote = (name: string) => (name ? switchFirst : unregistered)

/** Refuses to submit a change that names no enterprise. */
export const enterpriseMissing = (name: string, key: string) => !name && !key && unregistered

/** The register may write the same number in two ways, as "500.000000" and as "500". */
const withoutZeros = (value: string) => (/^\d+\.\d+$/.test(value) ? value.replace(/\.?0+$/, '') : value)

/** Whether no value has changed. `codes` gives the old field for each new field. */
export const isUnchanged = (codes: Record<string, string>, { data: after }: FormHandle, { data: before }: FormHandle) =>
  Object.entries(codes).every(([code, codeBefore]) => withoutZeros(after[code]) === withoutZeros(before[codeBefore]))

/**
 * Accepts what `rule` accepts, and every value that `field` has in the table before the change. The register has names and
 * addresses that the rules refuse. People who change something else may leave them as they are.
 */
export const unlessRegistered = (rule: Rule, table: string, field: string): Rule =>
  Object.assign(
    (value: string, data: Data, at: At) => rule(value, data, at) || at.rows(table).some((row) => row[field]?.trim() === value.trim()),
    { fault: rule.fault },
  )

/** The codes of a single value: its switch, the old value and the new value. */
type ItemCodes<F extends string, B extends string = F, A extends string = F> = readonly [flag: F, before: B, after: A]

/** Whether any single value is switched on and differs from the old one. */
export const anyItemChanged = <C extends string>(data: Data<C>, items: readonly ItemCodes<NoInfer<C>>[]) =>
  items.some(
    ([flag, before, after]) => !['', '0'].includes(data[flag]) && data[after] && withoutZeros(data[after]) !== withoutZeros(data[before]),
  )

/**
 * The fields of a single value: a switch, the old value, and a new value that people can change only while the switch is on. The
 * last argument holds the two values of the switch, first for off, then for on.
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
  /** The forms of the new side. */
  after: F[]
  /**
   * The forms of the old side, in the same order as `after`. If the register doesn't fill a new form, `undefined` stands in its
   * place. If the register fills no new form at all, `before` is left out.
   */
  before?: (F | undefined)[]
  /** Whether the new side has new values. Left out if it is enough to compare the answers of both sides. */
  changed?: (forms: At['forms']) => boolean
  /** Whether the new forms that the register doesn't fill only repeat the registered values. */
  repeated?: (forms: At['forms']) => boolean
  /**
   * Fills an empty new side when the switch is turned on. Values that people typed before they saw the switch stay. If the copy
   * fails, the switch is turned off again.
   */
  copy?: (forms: At['forms']) => unknown
  /** The codes of values that stay when the switch is turned off. */
  keeps?: string[]
}

/** Whether `others` contains all `answers`. If an answer is there twice, `others` must have it twice too. */
function allAmong(answers: string[], others: string[]) {
  const remaining = [...others]
  return answers.every((answer) => remaining.includes(answer) && remaining.splice(remaining.indexOf(answer), 1))
}

/** Whether a form has other answers than its old form, in its own fields or in its rows. */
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

/** Whether a group has new values. An unconfirmed row counts too, because people may still confirm new values there. */
function hasNewValues({ after, before = [], changed, repeated }: Group, forms: At['forms']) {
  if (after.some((form) => forms[form].unconfirmedRows)) return true
  if (changed) return changed(forms)
  const differ = (form: string, was?: string) => (was ? differs(forms[form], forms[was]) : hasAnswers([form], forms) && !repeated?.(forms))
  return hasAnswers(after, forms) && after.some((form, at) => differ(form, before[at]))
}

/** The registered values of the enterprise, by form. If the form lacks the enterprise's key, there are none. */
const registeredForms = async ({ form, otherInfo }: At): Promise<FormRecord> =>
  form.QiYeZhuJian ? (await registeredRecord(otherInfo.formId, form.QiYeZhuJian)).sonData : {}

/** The forms that have more, fewer or other answers than the register, or an unconfirmed row. */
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
 * The forms to reset when a group is switched off, each with its new record. The register may have no values for a group. But if
 * the old side shows registered values, an answer without them is a failure.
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
 * Groups of forms, each with a switch of its own at the top of its section. Switches aren't saved. In a draft a group is on
 * if it has new values.
 */
export function changeGroups<C extends string, F extends string>(groups: Record<C, Group<F>>) {
  const codes = Object.keys(groups) as C[]
  const on = (data: Data, code: C) => data[code] === '1'
  /**
   * The groups that have new values. The register may fill the two sides differently, so the new side is also compared with the
   * register's own values. If the register doesn't answer, comparing the two sides is enough. That is also enough for a submitted
   * change, because the register may already hold its new values.
   */
  async function groupsWithNewValues(candidates: C[], at: At) {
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
    /** If a group is on, its section is unfolded at the start. */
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
              // If the new side only repeats the old side, people can switch the group off without the register.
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
    /** New values turn on the switch of their group, because everything that is sent has to be checked. */
    onFormChange(form: string, { form: data, forms }: At) {
      for (const code of codes) {
        if (!on(data, code) && groups[code].after.some((one) => one === form) && hasNewValues(groups[code], forms)) data[code] = '1'
      }
    },
    async loaded(data: Data, at: At) {
      if (at.operation !== 1) for (const code of await groupsWithNewValues(codes, at)) data[code] = '1'
    },
    /** A submit checks only the new side, and only of groups that are on. */
    check: ({ form }: At) => codes.flatMap((code) => (on(form, code) ? groups[code].after : [])),
    /**
     * Asks people who change nothing whether they still want to submit, because they may have overlooked the switches. True if
     * they don't want to. `changed` says whether a single value has changed, `alone` names the forms without a switch. The forms
     * are also compared with the register, because a comparison with the old side misses a value that was emptied in a row.
     */
    async unchanged(changed: boolean, at: At, alone: string[] = []) {
      const switched = codes.filter((code) => on(at.form, code))
      if (changed || (await groupsWithNewValues(switched, at)).length) return false
      const register = await registeredForms(at).catch((error) => {
        // If the register refuses to answer, it counts as empty.
        if (error instanceof Refused) return {}
        throw error
      })
      const paired = codes.flatMap((code) => groups[code].after.filter((_, place) => groups[code].before?.[place]))
      return !(await formsUnlike(register, [...paired, ...alone], at)).length && !(await ask('未变更任何事项，是否仍要提交？'))
    },
  }
}
