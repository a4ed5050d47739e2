import { ask } from '@/platform/ask'
import { LoginLapsed, Refused } from '@/platform/http'
import { ownEnterpriseRecord, registeredRecord, registerFailed } from '@/toolkit/application/registered'
import { yesNo, type At, type Data, type Field, type FormHandle, type SharedFields, type Son } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import type { FormRecord } from '@/toolkit/records'
import { withoutZeros } from './changes'

/**
 * Groups of forms that change together, such as a company's shareholders and its capital.
 *
 * A group has an old side with the registered values, and a new side for the values after the change. Its switch stands beside the
 * title of the section. While the switch is on, people can edit the new side, and a submit checks it. If they switch it off, the
 * new side is as the register fills it: with the registered values, or empty.
 *
 * The switches aren't saved. So in a draft, a group is on if its new side has changed. The register can fill the two sides
 * differently, so the new side is compared with both the old side and the register's own values.
 */

export interface Group<F extends string = string> {
  /** The new side: the forms that hold the values after the change. */
  after: F[]
  /**
   * The old side: for each form of `after`, the form that holds its values before the change. Leave out the forms of `after` that
   * the register doesn't fill.
   */
  before?: { [New in F]?: F }
  /** Whether the new side has new values. Leave this out if it is enough to compare the answers of both sides. */
  changed?: (forms: At['forms']) => boolean
  /** Whether the new side only repeats the registered values. This is asked only for forms that aren't in `before`. */
  repeated?: (forms: At['forms']) => boolean
  /**
   * Fills in the new side when the switch is turned on, but only if the new side is empty. So the values that people have already
   * typed stay. If the copy fails, the switch is turned off again.
   */
  copy?: (forms: At['forms']) => unknown
  /** The codes of values that stay when the switch is turned off. */
  keeps?: string[]
}

/** Whether `others` contains all `answers`. An answer that occurs twice in `answers` must also occur twice in `others`. */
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

const hasAnswers = (codes: string[], forms: At['forms']) => codes.some((form) => forms[form].answers.flat().length)

const oldForms = ({ before = {} }: Group) => Object.values(before) as string[]

/** Whether a group has new values. An unconfirmed row counts too, because people can still confirm new values there. */
function hasNewValues({ after, before = {}, changed, repeated }: Group, forms: At['forms']) {
  if (after.some((form) => forms[form].unconfirmedRows)) return true
  if (changed) return changed(forms)
  const differ = (form: string, was?: string) => (was ? differs(forms[form], forms[was]) : hasAnswers([form], forms) && !repeated?.(forms))
  return hasAnswers(after, forms) && after.some((form) => differ(form, before[form]))
}

/**
 * Whether people have deleted everything on the new side. A group without `copy` begins with the registered values there, unless
 * the register gives only the old side.
 */
const isEmptied = (group: Group, forms: At['forms']) => !group.copy && !hasAnswers(group.after, forms) && hasAnswers(oldForms(group), forms)

const isChanged = (group: Group, forms: At['forms']) => hasNewValues(group, forms) || isEmptied(group, forms)

/**
 * The registered values of the enterprise, by form. If the key of the enterprise is missing, it is the account's own enterprise, as
 * when the form was begun.
 */
export async function registeredForms({ form, otherInfo }: At): Promise<FormRecord> {
  const { formId, zhujianid } = otherInfo
  const key = form.QiYeZhuJian || zhujianid
  const { sonData = {} } = await (key ? registeredRecord(formId, key) : ownEnterpriseRecord(formId, otherInfo))
  return sonData
}

/** The forms whose answers differ from the register's answers, and the forms with an unconfirmed row. */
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
 * The forms to reset when a group is switched off, each with its new record. If the register gives no values for the group, the
 * new records are empty. But if the old side shows registered values, an empty answer from the register counts as a failure.
 */
async function recordsWhenOff(group: Group, at: At): Promise<[form: string, record: FormRecord][]> {
  const { after, before, keeps = [] } = group
  const { forms } = at
  if (!before) return after.map((form) => [form, Object.fromEntries(keeps.map((code) => [code, forms[form].data[code]]))])
  const register = await registeredForms(at)
  const registered = oldForms(group).filter((form) => hasAnswers([form], forms))
  if (registered.length && ![...after, ...registered].some((form) => register[form])) throw new Refused(registerFailed)
  return (await formsUnlike(register, after, at)).map((form) => [form, register[form] ?? {}])
}

/**
 * Whether people have changed or emptied a group. This is asked only if the register doesn't answer. Some registers fill only one
 * side. So a group that was off at first counts as untouched while it has its first values.
 */
async function isTouched(wasOff: boolean, group: Group, at: At) {
  const { after } = group
  const firstValues = Object.fromEntries(after.map((form) => [form, at.forms[form].model]))
  if (wasOff && !(await formsUnlike(firstValues, after, at)).length) return false
  return hasNewValues(group, at.forms) || !hasAnswers(after, at.forms)
}

/** What a form needs for its groups. The keys of `groups` are the codes of the switches. */
export function changeGroups<C extends string, F extends string>(groups: Record<C, Group<F>>) {
  const codes = Object.keys(groups) as C[]
  const on = (data: Data, code: C) => data[code] === '1'
  /**
   * The groups that have changed. The register can fill the two sides differently, so the new side is also compared with the
   * register's own values. This second comparison is left out if the register doesn't answer. It is also left out for a submitted
   * change, because the new values are perhaps in the register already.
   */
  async function changedGroups(candidates: C[], at: At) {
    // A submitted change passed its check, so an empty new side there only means that the register gave no values for it.
    const isOn = at.operation < 3 ? isChanged : hasNewValues
    const found = candidates.filter((code) => isOn(groups[code], at.forms))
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
    /** The section of a group, with the group's switch beside its title. While the group is off, the section is folded at first. */
    section<D extends C, S extends string>(title: string, code: D, forms: Record<S, Son>) {
      const field: Field = {
        label: `变更${title}`,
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
            const back = await recordsWhenOff(groups[code], at).catch(async (error) => {
              // People can switch off an untouched group even if the register doesn't answer.
              if (await isTouched(at.before?.[code] === '0', groups[code], at)) throw error
              return []
            })
            const asked = typed && back.length
            if (asked && !(await ask('关闭后将恢复为登记信息，已填写的内容将被清除，是否关闭？'))) return void (data[code] = '1')
            for (const [form, record] of back) await forms[form].restart(record)
          }
          for (const form of after) forms[form].detailDisabled = !on(data, code)
        },
      }
      return { title, switch: code, fields: { [code]: field } as SharedFields<D>, forms }
    },
    /** Changes turn on the switch of their group. Otherwise they would be sent without a check. */
    onFormChange(form: string, { form: data, forms }: At) {
      for (const code of codes) {
        if (!on(data, code) && groups[code].after.some((one) => one === form) && isChanged(groups[code], forms)) data[code] = '1'
      }
    },
    async loaded(data: Data, at: At) {
      if (at.operation !== 1) for (const code of await changedGroups(codes, at)) data[code] = '1'
    },
    /** A submit checks only the new side of groups that are on. */
    check: ({ form }: At) => codes.flatMap((code) => (on(form, code) ? groups[code].after : [])),
    /**
     * If nothing has changed, asks people whether they still want to submit, because they have perhaps overlooked the switches.
     * Gives true if they don't want to submit. `changed` says whether a value outside the groups has changed. `alone` names the
     * forms without a switch. The forms are also compared with the register, because a comparison with the old side doesn't
     * notice a value that was deleted in a row.
     */
    async unchanged(changed: boolean, at: At, alone: string[] = []) {
      const switched = codes.filter((code) => on(at.form, code))
      if (changed || (await changedGroups(switched, at)).length) return false
      const register = await registeredForms(at).catch((error) => {
        // If the register refuses to answer, it counts as empty.
        if (error instanceof Refused) return {}
        throw error
      })
      const paired = codes.flatMap((code) => Object.keys(groups[code].before ?? {}))
      return !(await formsUnlike(register, [...paired, ...alone], at)).length && !(await ask('未变更任何事项，是否仍要提交？'))
    },
  }
}
