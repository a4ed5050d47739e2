import type { ZoneTable } from '@/toolkit/records'

/** Builds a saved sub-table from these rows. Each row gets a key, a number and a state. */
export const table = (...rows: Record<string, string>[]): ZoneTable => ({
  zoneData: rows.map((row, at) => ({ ...row, SUB_TBL_PK: `sample${at + 1}`, SUB_TBL_NUM: String(at + 1), cf_recordState: '1' })),
  pageInfo: { isPaging: false },
})
