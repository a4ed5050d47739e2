import type { ArgsOf } from '@/app/operations'
import { call } from '@/app/request'
import { Refused } from '@/platform/http'

/**
 * Checks that an enterprise, its code and its legal representative belong together. Gives the name that the register accepts.
 * Registers write some names with wide brackets and others with narrow ones. So if the typed name isn't accepted, both are tried.
 */
export async function registeredName(typed: ArgsOf<'psout.checkEntInfo'>, otherwise = '验证失败，请填写正确信息'): Promise<string> {
  const wide = typed.entName.replaceAll('(', '（').replaceAll(')', '）')
  const narrow = wide.replaceAll('（', '(').replaceAll('）', ')')
  let words: string | undefined
  for (const entName of new Set([typed.entName, wide, narrow])) {
    const answer = await call('psout.checkEntInfo', { ...typed, entName })
    if (answer.done) return entName
    words ??= answer.words
  }
  throw new Refused(words || otherwise)
}
