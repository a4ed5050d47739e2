/*
 * Exports an empty map of records, next to a helper that wraps rows as a sub-table.
 */
import type { FormRecord } from '../../src/toolkit/records'

/**
 * The row is spread first, so the generated key, number and state replace any that it has. The
 * first row gets sample-1 and number 1.
 */
const table = (...rows: object[]) => ({
  zoneData: rows.map((row, at) => ({ ...row, SUB_TBL_PK: `sample-${at + 1}`, SUB_TBL_NUM: String(at + 1), cf_recordState: '1' })),
  pageInfo: { isPaging: false },
})

export const records: Record<string, FormRecord> = {}
void table
