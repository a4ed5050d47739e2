import { ask } from '@/platform/ask'
import type { Item } from '@/toolkit/definition'
import { amount } from '@/toolkit/rules'

/** The contributions of founders, and their sums. Amounts are texts in units of 10,000 yuan. */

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
/** The list items for the given modes of contribution, in the same order. The empty item clears the choice. */
export const contributionModes = (...codes: string[]): Item[] => [
  { value: '', text: '--请选择--' },
  ...codes.map((value) => ({ value, text: modes[value] })),
]

export const subscribed = amount(6)
/** A rule for the amount that is already paid in. The amount can be 0, because nothing has to be paid in yet. */
export const paidIn = Object.assign((text: string) => Number(text) === 0 || subscribed(text), { fault: subscribed.fault })

/**
 * Asks about an amount above `most`, because people type yuan where units of 10,000 yuan belong. Gives true unless they want to
 * correct the amount.
 */
export async function confirmAmount(value: string, most: number) {
  const isLarge = Number(value) > most
  const words = `请确认您填写的出资额是否正确。出资额是以“万元”计算，如出资${most}0000元应填写数字${most}。`
  return !isLarge || (await ask(words, { cancel: '返回修改' }))
}

/**
 * The number of decimal places. Amounts are added as whole numbers, so that 0.1 and 0.2 make exactly 0.3. A text that isn't an
 * amount counts as 0.
 */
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

/** A share in whole percent, rounded down: 29 of 100 is 29, 1 of 3 is 33. Empty if the whole is 0. */
export function percent(part: string, whole: string) {
  const all = units(whole)
  return all ? String((units(part) * 100n) / all) : ''
}
