import type { ArgsOf } from '@/app/operations'
import { call } from '@/app/request'
import { Refused } from '@/platform/http'

/**
 * Checks that an enterprise, its code and its legal representative belong together. Gives the name that the register accepts.
 * Many people type narrow brackets, but the register usually writes wide ones. So it is asked again with those.
 */
export async function registeredName(typed: ArgsOf<'psout.checkEntInfo'>, otherwise = '验证失败，请填写正确信息'): Promise<string> {
  const withWideBrackets = typed.entName.replaceAll('(', '（').replaceAll(')', '）')
  let words = ''
  for (const entName of new Set([typed.entName, withWideBrackets])) {
    const answer = await call('psout.checkEntInfo', { ...typed, entName })
    if (answer.done) return entName
    words = answer.words
  }
  throw new Refused(words || otherwise)
}
