import type { Item } from '@/toolkit/definition'
import { amount } from '@/toolkit/rules'

/** What founders bring in, and how it adds up. Amounts are texts in units of 10,000 yuan. */

const modes: Record<string, string> = {
  1: '货币',
  2: '实物',
  3: '知识产权',
  4: '债权',
  6: '土地使用权',
  7: '股权',
  9: '其他',
  A: '劳务',
}
/** The modes that a form offers, in its order; the empty one takes a choice back. */
export const contributionModes = (...codes: string[]): Item[] => [
  { value: '', text: '--请选择--' },
  ...codes.map((value) => ({ value, text: modes[value] })),
]

export const subscribed = amount(6)
/** Nothing may be paid in yet. */
export const paidIn = Object.assign((text: string) => Number(text) === 0 || subscribed(text), { fault: subscribed.fault })

/** Decimals are reckoned as whole numbers of their smallest unit: 0.1 and 0.2 make 0.3. What is no number counts as nothing. */
const digits = 12
function units(text: string) {
  const [, whole, part = ''] = /^(\d+)(?:\.(\d+))?$/.exec(text?.trim() ?? '') ?? []
  return whole ? BigInt(whole + part.slice(0, digits).padEnd(digits, '0')) : 0n
}

/** The exact sum of amounts. */
export function sum(amounts: string[]) {
  const total = String(amounts.reduce((all, text) => all + units(text), 0n)).padStart(digits + 1, '0')
  return `${total.slice(0, -digits)}.${total.slice(-digits)}`.replace(/\.?0+$/, '')
}

/** Whole percent, cut off: 29 of 100 is 29, 1 of 3 is 33. Empty where there is no whole. */
export function percent(part: string, whole: string) {
  const all = units(whole)
  return all ? String((units(part) * 100n) / all) : ''
}
