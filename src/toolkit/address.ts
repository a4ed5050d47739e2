import type { Data, Item, Kind } from './definition'

/**
 * An address with a street is stored in several fields. For example, these are the fields for the address of a shop:
 * - `shop_show`: the region, as one text
 * - `shop_pro`, `shop_pro_hidden`: the name and the code of the province. City, district and street each have such a pair too
 * - `shop`: the detail that people type, such as a house number
 * - `shop_hidden`: region and detail in one text
 */
export const levels = ['pro', 'city', 'cou', 'str'] as const
const prefixOf = (code: string) => code.replace(/show$/, '')

export const isAddress = (kind: Kind) => kind === 'address' || kind === 'domicile'

/** The places of a region, the largest first. */
export const placesOf = (data: Data, code: string): Item[] =>
  levels.map((level) => ({ text: data[prefixOf(code) + level] ?? '', value: data[`${prefixOf(code)}${level}_hidden`] ?? '' }))

export const namesOfPlaces = (places: readonly Item[]) => places.map(({ text }) => text).join('')

/** The names and codes of the chosen places, by field code. */
export const partsOf = (code: string, places: readonly Item[]): Data =>
  Object.fromEntries(
    levels.flatMap((level, at) => [
      [prefixOf(code) + level, places[at]?.text ?? ''],
      [`${prefixOf(code)}${level}_hidden`, String(places[at]?.value ?? '')],
    ]),
  )

/** Joins the region and the detail. This is done only before saving, because people can still change the detail until then. */
export function joinDetail(data: Data, code: string) {
  const prefix = prefixOf(code)
  if (`${prefix}hidden` in data) data[`${prefix}hidden`] = data[code] + (data[prefix.slice(0, -1)] ?? '')
}
