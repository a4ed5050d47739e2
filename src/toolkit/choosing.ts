import { act, pick } from '../platform/ask'
import { prefixOf, type FieldSet } from './fields'
import type { Item } from './definition'

/** What a tap on a field opens. Pickers answer to whoever asked; the answer goes into the field and its parts. */

const choice = (set: FieldSet, code: string) => {
  const { placeholder, label } = set.fields.get(code)!
  return placeholder ?? `请选择${label!.replace(/^请选择/, '')}`
}

async function chooseFromList(set: FieldSet, code: string) {
  const { list } = set.fields.get(code)!
  for (;;) {
    await set.lists.load(code, list, set.data, set.at)
    const value = await pick<string>('list', {
      title: choice(set, code),
      items: set.items(code),
      value: set.value(code),
      failed: set.lists.failed(code, list),
    })
    if (value === undefined) return
    // Any other answer asks for the list again.
    if (set.items(code).some((item) => item.value === value)) return set.choose(code, value)
  }
}

async function chooseDate(set: FieldSet, code: string) {
  const day = await pick<string>('date', { title: choice(set, code), value: set.value(code), between: set.fields.get(code)!.between?.() })
  if (day) await set.choose(code, day)
}

async function chooseMonthday(set: FieldSet, code: string) {
  const day = await pick<string>('monthday', { title: choice(set, code), value: set.value(code) })
  if (day) await set.choose(code, day)
}

async function chooseRegion(set: FieldSet, code: string) {
  const { data } = set
  const parts = set.fields.get(code)!.parts!
  const at = [0, 2, 4]
  const start = data[code] ? at.map((part) => ({ value: data[parts[part]], text: data[parts[part + 1]] })) : []
  const places = await pick<Item[]>('place', { title: choice(set, code), dictCode: 'RADEDE_SC_DISTRICT', depth: 3, start })
  if (!places) return
  at.forEach((part, level) => {
    data[parts[part]] = String(places[level]?.value ?? '')
    data[parts[part + 1]] = places[level]?.text ?? ''
  })
  await set.choose(code, places.map(({ text }) => text).join(''))
}

async function chooseAddress(set: FieldSet, code: string) {
  const { data } = set
  const prefix = prefixOf(code)
  const levels = ['pro', 'city', 'cou', 'str']
  const start = data[code] ? levels.map((level) => ({ value: data[`${prefix}${level}_hidden`], text: data[prefix + level] })) : []
  const places = await pick<Item[]>('place', {
    title: choice(set, code),
    dictCode: 'OLMU_TQVCODE',
    depth: 4,
    start,
    keepLevels: set.fields.get(code)!.keepLevels,
  })
  if (!places) return
  levels.forEach((level, at) => {
    data[prefix + level] = places[at]?.text ?? ''
    data[`${prefix}${level}_hidden`] = String(places[at]?.value ?? '')
  })
  await set.choose(code, set.addressText(code))
}

const openers: Record<string, (set: FieldSet, code: string) => Promise<void>> = {
  select: chooseFromList,
  date: chooseDate,
  monthday: chooseMonthday,
  region: chooseRegion,
  address: chooseAddress,
}

export const opens = (set: FieldSet, code: string) => set.kind(code) in openers

export const openPicker = (set: FieldSet, code: string) =>
  act('加载中', async () => {
    const { tap } = set.fields.get(code)!
    if (!tap || (await tap(set.data, set.at)) === true) await openers[set.kind(code)](set, code)
  })
