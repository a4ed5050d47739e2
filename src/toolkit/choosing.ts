import { dayText } from '@/app/text'
import { act, pick, say, type Tell } from '@/platform/ask'
import { namesOfPlaces, partsOf, placesOf } from './address'
import type { Data, Item, Kind } from './definition'
import { changes, nameOf, type FieldSet } from './fields'

/** Handles a tap on a field. Most openers show a picker and store what the person chooses. */
type Opener = (set: FieldSet, code: string, tell: Tell) => Promise<unknown>

const chooseFrom =
  (picker: 'list' | 'tree'): Opener =>
  async (set, code) => {
    const { list } = set.fields.get(code)!
    for (;;) {
      const words = await set.lists.load(code, list, set.data, set.at)
      if (words) return say(words)
      const value = await pick<string>(picker, {
        title: placeholder(set, code),
        items: set.items(code),
        value: set.data[code],
        failed: set.lists.missing(code, list),
      })
      if (value === undefined) return
      // If the list could not be loaded, the person can try again. The picker then returns "retry", and the loop continues.
      if (set.items(code).some((item) => item.value === value)) return set.choose(code, value)
    }
  }

const chooseDay =
  (kind: string): Opener =>
  async (set, code) => {
    const day = await pick<string>(kind, { title: placeholder(set, code), value: set.data[code] })
    if (day) await set.choose(code, day)
  }

const chooseDate: Opener = async (set, code, tell) => {
  const { between } = set.fields.get(code)!
  if (!between) return chooseDay('date')(set, code, tell)
  const day = await pick<Date>('calendar', { title: placeholder(set, code), between: between() })
  if (day) await set.choose(code, dayText(day))
}

/**
 * The stored places down to the first one that lacks its code or its name. The picker begins after them, so that people can choose
 * the missing place.
 */
function placesBeforeGap(places: Item[]) {
  const gap = places.findIndex(({ value, text }) => !value || !text)
  return gap < 0 ? places : places.slice(0, gap)
}

async function chooseRegion(set: FieldSet, code: string) {
  const { data } = set
  const { parts } = set.fields.get(code)!
  const at = parts ? [0, 2, 4] : []
  const stored = data[code] && parts ? at.map((part) => ({ value: data[parts[part]], text: data[parts[part + 1]] })) : []
  const start = placesBeforeGap(stored)
  const places = await pick<Item[]>('place', { title: placeholder(set, code), dictCode: 'RADEDE_SC_DISTRICT', depth: 3, start })
  if (!places) return
  const chosen: Data = {}
  at.forEach((part, level) => {
    chosen[parts![part]] = String(places[level]?.value ?? '')
    chosen[parts![part + 1]] = places[level]?.text ?? ''
  })
  await set.choose(code, namesOfPlaces(places), chosen)
}

const chooseAddress =
  (keepLevels: number): Opener =>
  async (set, code) => {
    const start = set.data[code] ? placesBeforeGap(placesOf(set.data, code)) : []
    const levels = { depth: 4, start, keepLevels: Math.min(keepLevels, start.length) }
    const places = await pick<Item[]>('place', { title: placeholder(set, code), dictCode: 'OLMU_TQVCODE', ...levels })
    if (places) await set.choose(code, namesOfPlaces(places), partsOf(code, places))
  }

const ownTap: Opener = async (set, code, tell) => {
  await set.fields.get(code)!.tap?.(set.data, set.at, tell)
  changes.value++
}

const openers: Partial<Record<Kind, Opener>> = {
  select: chooseFrom('list'),
  tree: chooseFrom('tree'),
  date: chooseDate,
  monthday: chooseDay('monthday'),
  region: chooseRegion,
  address: chooseAddress(0),
  domicile: chooseAddress(3),
  tapped: ownTap,
}

/** Whether people fill in a field by a tap instead of by typing. */
export const opensPicker = (set: FieldSet, code: string) => set.kind(code) in openers

/**
 * The value that takes back the choice in a field. It is `undefined` if the field has to keep a choice. A list that begins with an
 * empty item can always be emptied. Other lists and dates can be emptied if they are optional and don't start with a value.
 */
export function emptyChoice(set: FieldSet, code: string): string | undefined {
  const kind = set.kind(code)
  const first = kind === 'select' ? set.items(code)[0]?.value : undefined
  if (first?.trim() === '') return first
  const isOptional = set.fields.get(code)!.start === undefined && !set.must(code)
  return isOptional && ['select', 'tree', 'date', 'monthday'].includes(kind) ? '' : undefined
}

export const openPicker = (set: FieldSet, code: string) => act('加载中', (tell) => openers[set.kind(code)]!(set, code, tell))

/** Handles a tap on the button beside a field. */
export const tapButton = (set: FieldSet, code: string) => act('加载中', (tell) => ownTap(set, code, tell))

/** The text in an empty field, which is also the title of its picker. */
export function placeholder(set: FieldSet, code: string) {
  const { placeholder, must, label } = set.fields.get(code)!
  const asks = typeof must === 'string' && must.startsWith('请') ? must : undefined
  return placeholder ?? asks ?? `请${opensPicker(set, code) ? '选择' : '填写'}${nameOf(label)}`
}
