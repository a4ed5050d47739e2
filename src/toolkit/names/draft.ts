import type { Draft } from '@/toolkit/keeping/typed'
import type { NameRecord } from './record'

/**
 * For each step of declaring a name, these stored values are compared with their earlier version. If they differ, the name was
 * changed in another window or on the web page.
 */
const steps = {
  name: ({ info, extendInfo }: NameRecord) => [info.enterpriseName, extendInfo.regorg],
  otherInformation: ({ info, shareHolderList = [] }: NameRecord) => [info.businessScope, shareHolderList.map(({ numbers }) => numbers)],
}

/** A stored name as a draft. Unsaved values are offered again only if the name is still open and hasn't changed. */
export const draftOf = (step: keyof typeof steps, stored?: NameRecord): Draft | undefined =>
  stored && { id: stored.info.id ?? '', open: stored.info.approvalState === '24', version: JSON.stringify(steps[step](stored)) }
