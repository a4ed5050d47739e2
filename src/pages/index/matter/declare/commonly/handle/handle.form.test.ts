/*
 * Opens a stored company record in the form and turns it back into a record, to prove that nothing
 * changes on the way.
 */
import { expect, test } from 'vitest'
import type { NameRecord } from '@/toolkit/names/record'
import { nameInfo, openForm } from './handle.form'

const holder = (attributes: string) => ({
  id: `p${attributes}`,
  enterpriseInfoId: 'n1',
  attributes,
  names: '陈晓雨',
  nation: '156',
  numberType: '10',
  numbers: '1',
})
/**
 * There is no `enterpriseTypeCode` '1151' here, so the enterprise category '01' stays among the
 * choices.
 */
const record: NameRecord = {
  info: {
    id: 'n1',
    applier: 'geren',
    businessScope: '餐饮服务',
    jyfwCno: '1',
    jyfwCode: 'a,b',
    jyfwMainCode: 'b',
    jyfwMainText: '餐饮服务',
    isPerApproveItem: '1',
    isScopeBlackList: '1',
  },
  extendInfo: {},
  shareHolderList: [holder('01'), holder('20')],
}

test('saved investors show under their own labels, and an unchanged record is saved as it was', async () => {
  const form = await openForm(record, { individual: false, serialNo: 's1' })
  const table = form.tables.get('shareHolderList')!
  expect(table.rows.map((row) => table.text(row, 'attributes'))).toEqual(['法人股东', '自然人股东'])
  // `info` has just the fields that `nameInfo` writes, so the whole objects can be compared.
  expect(nameInfo(form, record.info, false)).toEqual({ info: record.info, shareHolderList: record.shareHolderList })
})
