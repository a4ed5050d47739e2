import type { OtherInfo } from '../../src/toolkit/records'

/** An approved name as the server hands it to a new form; most keys carry double quotes, those of its persons don't. */
export function approvedName(kind: string): Pick<OtherInfo, 'dinfo' | 'zzrinfo' | 'fzrrinfo'> {
  void kind
  return { dinfo: {}, zzrinfo: [], fzrrinfo: [] }
}
