import { approvedName as columns } from '../../server/approved-name'
import { firstNames, kindOf } from '../../server/names'
import type { OtherInfo } from '@/toolkit/records'

/** An approved name as the server gives it to a new form. If `type` is set, the name has this enterprise type. */
export function approvedName(kind: string, type = ''): Pick<OtherInfo, 'dinfo' | 'zzrinfo' | 'fzrrinfo'> {
  const names = firstNames().filter((name) => kindOf(name) === kind)
  const record = columns(names.find(({ info }) => info.enterpriseTypeCode === type) ?? names[0])
  if (type) record.dinfo['"RA_MER_BASE.ENTTYPE"'] = type
  return record
}
