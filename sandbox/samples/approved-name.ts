import { approvedName as columns } from '../../server/approved-name'
import { firstNames, kindOf } from '../../server/names'
import type { OtherInfo } from '@/toolkit/records'

/** An approved name as the server hands it to a new form; most keys carry double quotes, those of its persons don't. */
export const approvedName = (kind: string): Pick<OtherInfo, 'dinfo' | 'zzrinfo' | 'fzrrinfo'> =>
  columns(firstNames().find((name) => kindOf(name) === kind)!)
