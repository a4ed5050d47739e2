import { levels } from '@/toolkit/address'
import type { Field, SharedFields } from '@/toolkit/definition'
import { charactersSpecialCheck } from '@/toolkit/rules'

type Level = (typeof levels)[number]
type PartCode<P extends string> = `${P}_${'hidden' | Level | `${Level}_hidden`}`

/**
 * The hidden fields of an address, such as the names and codes of its city and street. People see only two fields: the region and
 * the detail.
 */
export function addressParts<P extends string>(prefix: P): SharedFields<PartCode<P>> {
  const codes = ['hidden', ...levels.flatMap((level) => [level, `${level}_hidden`])]
  return Object.fromEntries(codes.map((code) => [`${prefix}_${code}`, {}])) as SharedFields<PartCode<P>>
}

/** The detail of an address, which people type. Each form adds its own label. */
export const addressDetail = { must: true, checks: [charactersSpecialCheck], hint: '不能有空格、括号、#等符号' } satisfies Field

/** A whole address: a region to choose, a detail to type, and the hidden fields. */
export const address = <P extends string>(prefix: P, label: string, detail: string): SharedFields<P | `${P}_show` | PartCode<P>> => {
  const seen = {
    [`${prefix}_show`]: { label, kind: 'address', must: true },
    [prefix]: { ...addressDetail, label: detail },
  } as SharedFields<P | `${P}_show`>
  return { ...seen, ...addressParts(prefix) }
}

/**
 * The fields for province, city and district. People see the three names together in the field `text`. The codes are saved in the
 * fields `parts`, each with its name beside it.
 */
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
