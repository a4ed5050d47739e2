/*
 * Keeps one pledgor row and wraps it in a table. Other samples build on the exported row, so a
 * change here reaches them too.
 */
import { table } from '../table'

export const pledgor = {
  CZRXM_list: '周文博',
  CZRZJHM_list: '110105198510150535',
  CZRLX_list: '1',
  CZRLX_listName: '自然人',
  CZGQSE_list: '30',
  CZEDW_list: '1',
  CZEDW_listName: '比例（%）',
}

export const record = { CZRXX: table(pledgor) }
