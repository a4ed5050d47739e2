/*
 * Nests five sample sub-forms under `sonData`. Two derive from the same pledgor row: one renames
 * its keys, the other changes a value.
 */
import { record as SUB_GQCZ_CZRXX_Y } from './SUB_GQCZ_CZRXX_Y'
import { record as SUB_GQCZ_SQWT } from './SUB_GQCZ_SQWT'
import { record as SUB_GQCZ_YZJD } from './SUB_GQCZ_YZJD'
import { record as SUB_GQCZBG_CZR } from './SUB_GQCZBG_CZR'
import { record as SUB_QGCZ_BGSX } from './SUB_QGCZ_BGSX'

export const record = { sonData: { SUB_QGCZ_BGSX, SUB_GQCZ_CZRXX_Y, SUB_GQCZBG_CZR, SUB_GQCZ_SQWT, SUB_GQCZ_YZJD } }
