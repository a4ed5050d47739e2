/*
 * Nests four sample sub-forms under `sonData`, each keyed by its form code through its import
 * name.
 */
import { record as SUB_GQCZ_CZRXX } from './SUB_GQCZ_CZRXX'
import { record as SUB_GQCZ_SQWT } from './SUB_GQCZ_SQWT'
import { record as SUB_GQCZ_YZJD } from './SUB_GQCZ_YZJD'
import { record as SUB_GQCZ_ZXXX } from './SUB_GQCZ_ZXXX'

export const record = { sonData: { SUB_GQCZ_ZXXX, SUB_GQCZ_CZRXX, SUB_GQCZ_SQWT, SUB_GQCZ_YZJD } }
