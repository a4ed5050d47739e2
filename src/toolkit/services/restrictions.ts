import { call, type CallOptions } from '@/app/request'
import { say } from '@/platform/ask'

interface CheckedPerson {
  /** Certificate number. */
  number: string
  serialNo?: string
  certificateType?: string
  position?: string
}

type Check = [checktype: string, param: (person: Required<CheckedPerson>) => string]

/**
 * The kinds of check, each with the server's code and its argument as one text. Only the server knows what a kind looks for.
 * The app asks about these people:
 * - `311`, `46`: the person who begins an individual business's registration
 * - `313`: an individual business's operator, and investors who are people
 * - `11`: a company's shareholders who are people, and the person who is to own a company alone
 * - `10`, `18`: directors, managers, supervisors and the legal representative
 * - `314`: an officer, with the position that they are to take
 * - `02`, `04`, `26`: the legal representative alone
 */
const kinds: Record<string, Check> = {
  '02': ['02', ({ number }) => number],
  '04': ['04', ({ number }) => number],
  '10': ['10', ({ number, serialNo }) => `${number},${serialNo}`],
  '11': ['11', ({ number, serialNo }) => `${number},${serialNo},,`],
  '18': ['18', ({ number, serialNo }) => `${number},${serialNo},法定代表人/负责人`],
  '26': ['26', ({ number }) => number],
  '311': ['31', ({ number }) => `1_${number}`],
  '313': ['31', ({ number }) => `3_${number}`],
  '314': ['31', ({ number, position }) => `4_${number}_${position}`],
  '46': ['46', ({ number, certificateType, serialNo }) => `${number},${certificateType},${serialNo}`],
}

/**
 * Asks the server whether a person has a restriction on record. If the answer has a message, the message is shown.
 * - `passed`: the person has no restriction
 * - `found`: the person must not be accepted
 * - `failed`: the server could not run the checks; some callers go on after the message
 */
export async function paramquery(types: string[], person: CheckedPerson, options?: CallOptions): Promise<'passed' | 'found' | 'failed'> {
  const { number, serialNo = '', certificateType = '', position = '' } = person
  const whole = { number, serialNo, certificateType, position }
  const list = types
    .filter((type) => kinds[type])
    .map((type) => {
      const [checktype, param] = kinds[type]
      return { javaClass: 'HashMap', map: { checktype, param: param(whole) }, length: 2 }
    })
  const answer = await call('radedeout.paramquery', { serialNo, rtnType: 'list', paramlist: { javaClass: 'ArrayList', list } }, options)
  if (!answer.done) {
    await say(answer.words)
    return 'failed'
  }
  if (!answer.value.length) return 'passed'
  await say(answer.value.join(''))
  return 'found'
}
