import type { ArgsOf } from '@/app/operations'
import { call } from '@/app/request'
import { Refused } from '@/platform/http'

/**
 * An enterprise's name as it was typed, then with each kind of brackets. Registers write some names with wide brackets and others
 * with narrow ones. So if the typed name isn't found, both are tried.
 */
export function withEachBrackets(name: string): Set<string> {
  const wide = name.replaceAll('(', '（').replaceAll(')', '）')
  const narrow = wide.replaceAll('（', '(').replaceAll('）', ')')
  return new Set([name, wide, narrow])
}

/** Checks that an enterprise, its code and its legal representative belong together. Gives the name that the register accepts. */
export async function registeredName(typed: ArgsOf<'psout.checkEntInfo'>, otherwise = '验证失败，请填写正确信息'): Promise<string> {
  let words: string | undefined
  for (const entName of withEachBrackets(typed.entName)) {
    const answer = await call('psout.checkEntInfo', { ...typed, entName })
    if (answer.done) return entName
    words ??= answer.words
  }
  throw new Refused(words || otherwise)
}
