import type { Draft } from '@/toolkit/keeping/typed'
import type { NameRecord } from './record'

/** What people fill in on either step of a name; another window or the web page may have changed it since. */
const steps = {
  name: ({ info, extendInfo }: NameRecord) => [info.enterpriseName, extendInfo.regorg],
  otherInformation: ({ info, shareHolderList = [] }: NameRecord) => [info.businessScope, shareHolderList.map(({ numbers }) => numbers)],
}

/** A stored name, as what is typed on one of its steps belongs to it. */
export const draftOf = (step: keyof typeof steps, stored?: NameRecord): Draft | undefined =>
  stored && { id: stored.info.id ?? '', open: stored.info.approvalState === '24', stood: JSON.stringify(steps[step](stored)) }
