import type { ZoneTable } from '@/toolkit/records'

/** A sub-table as it was saved: its rows with keys, numbers and states. */
export const table = (...rows: Record<string, string>[]): ZoneTable => ({
  zoneData: rows.map((row, at) => ({ ...row, SUB_TBL_PK: `sample${at + 1}`, SUB_TBL_NUM: String(at + 1), cf_recordState: '1' })),
  pageInfo: { isPaging: false },
})
