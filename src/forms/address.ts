import type { Field } from '@/toolkit/definition'
import { dictionary } from '@/toolkit/dictionaries'
import { charactersSpecialCheck } from '@/toolkit/rules'

type Level = 'pro' | 'city' | 'cou' | 'str'
type AddressCode<P extends string> = P | `${P}_${'show' | 'hidden' | Level | `${Level}_hidden`}`
/** Without `NoInfer` a form that spreads the fields would no longer be checked for its codes. */
type Fields<C extends string> = { [K in NoInfer<C>]: Omit<Field, 'parts'> }

/** An address down to the street, and its detail: nine of its eleven fields are only carried. */
export function address<P extends string>(prefix: P, label: string, detail: string): Fields<AddressCode<P>> {
  const carried = ['hidden', ...['pro', 'city', 'cou', 'str'].flatMap((level) => [level, `${level}_hidden`])]
  return {
    [`${prefix}_show`]: { label, kind: 'address', must: true },
    ...Object.fromEntries(carried.map((code) => [`${prefix}_${code}`, {}])),
    [prefix]: { label: detail, must: true, checks: [charactersSpecialCheck] },
  } as Fields<AddressCode<P>>
}

/** Province, city and district of a person: `text` shows them, each part is carried as a code with its name. */
export function region<T extends string, P extends string>(label: string, text: T, parts: readonly [P, P, P]): Fields<T | P | `${P}Name`> {
  const codes = parts.flatMap((code) => [code, `${code}Name`])
  return {
    [text]: { label, kind: 'region', must: true, parts: codes },
    ...Object.fromEntries(codes.map((code) => [code, {}])),
  } as Fields<T | P | `${P}Name`>
}

/** Whether a district has streets on record: some have none, and nobody there could name one. */
export const hasStreets = async (district: string) => (await dictionary('OLMU_TQVCODE', { parentCode: district })).length > 0
