import type { Draft } from '@/toolkit/keeping/typed'
import type { NameRecord } from './record'

/** A few values of each step of a name. They show whether another window or the web page has changed it in the meantime. */
const steps = {
  name: ({ info, extendInfo }: NameRecord) => [info.enterpriseName, extendInfo.regorg],
  otherInformation: ({ info, shareHolderList = [] }: NameRecord) => [info.businessScope, shareHolderList.map(({ numbers }) => numbers)],
}

/** A stored name as a draft, to which the values typed on one of its steps belong. */
export const draftOf = (step: keyof typeof steps, stored?: NameRecord): Draft | undefined =>
  stored && { id: stored.info.id ?? '', open: stored.info.approvalState === '24', stood: JSON.stringify(steps[step](stored)) }
