import { levels } from '@/toolkit/address'
import type { Field, SharedFields } from '@/toolkit/definition'
import { charactersSpecialCheck } from '@/toolkit/rules'

type Level = (typeof levels)[number]
type PartCode<P extends string> = `${P}_${'hidden' | Level | `${Level}_hidden`}`

/** The hidden fields of an address down to the street. People see only the text of its region and its detail. */
export function addressParts<P extends string>(prefix: P): SharedFields<PartCode<P>> {
  const codes = ['hidden', ...levels.flatMap((level) => [level, `${level}_hidden`])]
  return Object.fromEntries(codes.map((code) => [`${prefix}_${code}`, {}])) as SharedFields<PartCode<P>>
}

/** A whole address, with the usual questions for region and detail. */
export const address = <P extends string>(prefix: P, label: string, detail: string): SharedFields<P | `${P}_show` | PartCode<P>> => {
  const seen = {
    [`${prefix}_show`]: { label, kind: 'address', must: true },
    [prefix]: { label: detail, must: true, checks: [charactersSpecialCheck] },
  } as SharedFields<P | `${P}_show`>
  return { ...seen, ...addressParts(prefix) }
}

/** Province, city and district of a person. The field `text` shows them. Each of the `parts` is saved as a code with its name. */
export function region<T extends string, P extends string>(
  label: string,
  text: T,
  parts: readonly [P, P, P],
  more: Pick<Field, 'must' | 'when' | 'screenOnly'> = {},
): SharedFields<T | P | `${P}Name`> {
  const codes = parts.flatMap((code) => [code, `${code}Name`])
  return {
    [text]: { label, kind: 'region', must: true, parts: codes, ...more },
    ...Object.fromEntries(codes.map((code) => [code, {}])),
  } as SharedFields<T | P | `${P}Name`>
}
