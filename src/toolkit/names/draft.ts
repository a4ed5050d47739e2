import type { Draft } from '@/toolkit/keeping/typed'
import type { NameRecord } from './record'

/** People know their name by these values; another window or the web page may have changed them since. */
const standing = ({ info, extendInfo, shareHolderList = [] }: NameRecord) =>
  JSON.stringify([info.enterpriseName, info.businessScope, extendInfo.regorg, shareHolderList.map(({ numbers }) => numbers)])

/** A stored name, as what is typed on its pages belongs to it. */
export const draftOf = (stored?: NameRecord): Draft | undefined =>
  stored && { id: stored.info.id ?? '', open: stored.info.approvalState === '24', stood: standing(stored) }
