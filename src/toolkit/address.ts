import type { Data, Item, Kind } from './definition'

/**
 * An address down to the street. The field `<prefix>show` shows its region. Beside it stand the name and the code of each
 * level (`<prefix>pro`, `<prefix>pro_hidden`), the detail that is typed (the prefix without its "_") and both together
 * (`<prefix>hidden`).
 */
export const levels = ['pro', 'city', 'cou', 'str'] as const
const prefixOf = (code: string) => code.replace(/show$/, '')

export const isAddress = (kind: Kind) => kind === 'address' || kind === 'domicile'

/** The places of a region, the largest first. */
export const placesOf = (data: Data, code: string): Item[] =>
  levels.map((level) => ({ text: data[prefixOf(code) + level] ?? '', value: data[`${prefixOf(code)}${level}_hidden`] ?? '' }))

export const namesOfPlaces = (places: readonly Item[]) => places.map(({ text }) => text).join('')

/** The values under which chosen places are kept. */
export const partsOf = (code: string, places: readonly Item[]): Data =>
  Object.fromEntries(
    levels.flatMap((level, at) => [
      [prefixOf(code) + level, places[at]?.text ?? ''],
      [`${prefixOf(code)}${level}_hidden`, String(places[at]?.value ?? '')],
    ]),
  )

/** The whole address follows the detail, which may have been typed after the region was chosen. */
export function joinDetail(data: Data, code: string) {
  const prefix = prefixOf(code)
  if (`${prefix}hidden` in data) data[`${prefix}hidden`] = data[code] + (data[prefix.slice(0, -1)] ?? '')
}
