import { sameNumber } from './values.ts'

/**
 * An official restriction against a person, and the checks that find it. Check "11" is only for a company's shareholders, and check
 * "26" only for legal representatives.
 */
interface Restriction {
  name: string
  cerNo: string
  checks: string[]
  words: string
}

export const restrictions: Restriction[] = [
  { name: '王建国', cerNo: '130102198001010117', checks: ['31'], words: '该人员存在未履行完毕的限制记录，暂不能办理登记业务。' },
  { name: '高志远', cerNo: '130102198206110031', checks: ['26'], words: '该人员担任法定代表人的企业被吊销未满三年，不能担任法定代表人。' },
  { name: '何静怡', cerNo: '130102198507220023', checks: ['11'], words: '该人员有未履行完毕的出资义务，不能成为公司股东。' },
]

/** Whether a person can do no registration business at all. */
export const isBarred = (number: string) => restrictions.some(({ cerNo, checks }) => sameNumber(cerNo, number) && checks.includes('31'))
