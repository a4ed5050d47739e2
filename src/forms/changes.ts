import { ask } from '@/platform/ask'
import { LoginLapsed, Refused } from '@/platform/http'
import { ownEnterpriseRecord, registeredRecord, registerFailed } from '@/toolkit/application/registered'
import { yesNo, type At, type Data, type Field, type FormHandle, type Rule, type SharedFields, type Son } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import type { FormRecord } from '@/toolkit/records'

/**
 * The parts that all forms for changing a registered enterprise share. Such a form holds every value twice: as it was (the
 * old side) and as it will be (the new side).
 */

/** The note above the values that have a switch of their own. */
export const switchFirst = '需要变更的事项请打开开关，再填写变更后的内容。'

const unregistered = '没有查到登记信息，请使用该企业或个体户的账号登录后办理变更。如已使用该账号，请联系登记机关。'

/**
 * Gives `switchFirst`. If the registered values are missing, gives a note that says why. The register shows an enterprise only to
 * its own account.
 */
export const switchNote = (name: string) => (name ? switchFirst : unregistered)

/** Refuses to submit a change that names no enterprise. */
export const enterpriseMissing = (name: string, key: string) => !name && !key && unregistered

/** Writes "500.000000" as "500", because the register uses both for the same number. */
export const withoutZeros = (value: string) => (/^\d+\.\d+$/.test(value) ? value.replace(/\.?0+$/, '') : value)

/** Whether no value has changed. `codes` gives the old field for each new field. */
export const isUnchanged = (codes: Record<string, string>, { data: after }: FormHandle, { data: before }: FormHandle) =>
  Object.entries(codes).every(([code, codeBefore]) => withoutZeros(after[code]) === withoutZeros(before[codeBefore]))

/**
 * Accepts everything that `rule` accepts, and also the registered values of `field`, which are in the table before the change.
 * The register has names and addresses that `rule` refuses. People who change something else don't have to correct them.
 */
export const unlessRegistered = (rule: Rule, table: string, field: string): Rule =>
  Object.assign(
    (value: string, data: Data, at: At) => rule(value, data, at) || at.rows(table).some((row) => row[field]?.trim() === value.trim()),
    { fault: rule.fault },
  )

/**
 * Whether two names or numbers are the same. Blanks don't count, because the register pads some names with blanks, and these
 * disappear when people leave the field.
 */
export function isSame(one = '', other = '') {
  const plain = (text: string) => text.replace(/\s/g, '').toUpperCase()
  return plain(one) === plain(other)
}

/**
 * Whether another row has the same number as this row. A row that keeps its number passes, because the register lists some
 * shareholders twice.
 */
export function isAlreadyAdded<C extends string>(code: C, row: Data<C>, { before, otherRows }: At) {
  const number = row[code]
  return number !== '' && !isSame(number, before?.[code]) && otherRows.some((other) => isSame(number, other[code]))
}

/**
 * Gives the `onChange` for the name and the number of a registered person. If both differ from the values before the edit, somebody
 * else was typed over this person. Then the details of the old person are emptied, because they would be filed for the new one.
 * They come back if the old person is typed again. If only the name or only the number is corrected, nothing is emptied.
 *
 * Each item of `details` holds the codes of one value, such as those of a region.
 */
export function forgetPerson<C extends string>(name: C, number: C, details: C[][]) {
  /** The values of people who were typed over. The key is the object with the values before the edit. */
  const forgotten = new WeakMap<Data, Data>()
  return (data: Data<C>, { before }: At, replaced: Data) => {
    if (!before) return
    const isAsBefore = (code: C, values: Data = data) => isSame(values[code], before[code])
    const isSomebodyElse = (values?: Data) => !isAsBefore(name, values) && !isAsBefore(number, values)
    // An editor or a form can open with unconfirmed or unsaved values. Then the new person is already there.
    const wasSomebodyElse = forgotten.has(before) || isSomebodyElse({ ...data, ...replaced })
    if (!wasSomebodyElse && isSomebodyElse()) {
      forgotten.set(before, { ...data })
      // Changed details stay, because they can belong to the new person.
      for (const code of details.filter((codes) => codes.every((one) => isAsBefore(one))).flat()) data[code] = ''
    }
    // An empty field doesn't mean that the old person is back, even if the field was empty before.
    if (wasSomebodyElse && [name, number].some((code) => data[code] && isAsBefore(code))) {
      const old = forgotten.get(before) ?? before
      forgotten.delete(before)
      for (const code of details.flat()) data[code] = old[code] ?? ''
    }
  }
}

/** The codes of the three fields for one value: its switch, the old value and the new value. */
type ItemCodes<F extends string, B extends string = F, A extends string = F> = readonly [flag: F, before: B, after: A]

/** Whether any value with a switch of its own is switched on and differs from its old value. */
export const anyItemChanged = <C extends string>(data: Data<C>, items: readonly ItemCodes<NoInfer<C>>[]) =>
  items.some(
    ([flag, before, after]) => !['', '0'].includes(data[flag]) && data[after] && withoutZeros(data[after]) !== withoutZeros(data[before]),
  )

/**
 * The three fields for changing one value: a switch, the old value and the new value. People can fill in the new value only while
 * the switch is on. The last argument holds the two values of the switch, first for off, then for on.
 */
export function changeItem<F extends string, B extends string, A extends string>(
  title: string,
  [flag, before, after]: ItemCodes<F, B, A>,
  { must = true, lock = () => false, ...more }: Pick<Field, 'must' | 'lock' | 'list' | 'kind' | 'max' | 'hint'> = {},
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
  /** The new side: the forms that hold the values after the change. */
  after: F[]
  /**
   * The old side: the forms that hold the values before the change, in the same order as `after`. If the register gives no values
   * for a form of `after`, write `undefined` in its place. If this is so for all forms, leave out `before`.
   */
  before?: (F | undefined)[]
  /** Whether the new side has new values. Leave this out if it is enough to compare the answers of both sides. */
  changed?: (forms: At['forms']) => boolean
  /** Whether the new side only repeats the registered values. This is asked only for forms without a partner in `before`. */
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

const hasAnswers = (after: string[], forms: At['forms']) => after.some((form) => forms[form].answers.flat().length)

/** Whether a group has new values. An unconfirmed row counts too, because people can still confirm new values there. */
function hasNewValues({ after, before = [], changed, repeated }: Group, forms: At['forms']) {
  if (after.some((form) => forms[form].unconfirmedRows)) return true
  if (changed) return changed(forms)
  const differ = (form: string, was?: string) => (was ? differs(forms[form], forms[was]) : hasAnswers([form], forms) && !repeated?.(forms))
  return hasAnswers(after, forms) && after.some((form, at) => differ(form, before[at]))
}

/**
 * Whether people have deleted everything on the new side. A group without `copy` begins with the registered values there, unless
 * the register gives only the old side.
 */
const isEmptied = ({ after, before = [], copy }: Group, forms: At['forms']) =>
  !copy && !hasAnswers(after, forms) && before.some((form) => form && hasAnswers([form], forms))

const isChanged = (group: Group, forms: At['forms']) => hasNewValues(group, forms) || isEmptied(group, forms)

/**
 * The registered values of the enterprise, by form. If the form lacks the enterprise's key, the enterprise is the account's own, as
 * when the form was begun.
 */
async function registeredForms({ form: { QiYeZhuJian: key }, otherInfo }: At): Promise<FormRecord> {
  const { formId } = otherInfo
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
async function recordsWhenOff({ after, before, keeps = [] }: Group, at: At): Promise<[form: string, record: FormRecord][]> {
  const { forms } = at
  if (!before) return after.map((form) => [form, Object.fromEntries(keeps.map((code) => [code, forms[form].data[code]]))])
  const register = await registeredForms(at)
  const registered = before.filter((form) => form && hasAnswers([form], forms))
  if (registered.length && ![...after, ...registered].some((form) => register[form!])) throw new Refused(registerFailed)
  return (await formsUnlike(register, after, at)).map((form) => [form, register[form] ?? {}])
}

/**
 * Whether people have changed or emptied a group. This is asked only if the register doesn't answer. Some registers fill only one
 * side, so the sides can differ although nobody has changed anything. If the group was off at first, the new side is therefore
 * compared with its first values.
 */
async function isTouched(wasOff: boolean, group: Group, at: At) {
  const { after } = group
  if (hasAnswers(after, at.forms) && !hasNewValues(group, at.forms)) return false
  const first = Object.fromEntries(after.map((form) => [form, at.forms[form].model]))
  return !wasOff || (await formsUnlike(first, after, at)).length > 0
}

/**
 * Groups of forms. Each group has a switch at the top of its section. The switches aren't saved, so in a draft a group is on if
 * it has changed.
 */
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
    /** The section of a group. Its first row is the group's switch. If the group is on, the section is unfolded at the start. */
    section<D extends C, S extends string>(title: string, code: D, forms: Record<S, Son>) {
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
      return { title, open: (data: Data) => on(data, code), fields: { [code]: field } as SharedFields<D>, forms }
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
      const paired = codes.flatMap((code) => groups[code].after.filter((_, place) => groups[code].before?.[place]))
      return !(await formsUnlike(register, [...paired, ...alone], at)).length && !(await ask('未变更任何事项，是否仍要提交？'))
    },
  }
}
