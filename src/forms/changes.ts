import type { At, Data, Field, FormHandle, Rule, SharedFields } from '@/toolkit/definition'

/**
 * What the forms for changing a registered enterprise share for single values and persons. Such a form holds every value twice: as
 * it was (the old side) and as it will be (the new side).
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
 * They come back if the old person is typed again. If only the name or only the number is corrected, nothing is emptied. An
 * enterprise counts as a person here.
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
