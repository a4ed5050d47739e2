/*
 * Puts the records of five forms together into one container record. The aliases serve as the keys
 * in sonData, so they must match the form codes.
 */
import { record as SUB_GQCZ_CZRXX } from './SUB_GQCZ_CZRXX'
import { record as SUB_GQCZ_SL_JBXX } from './SUB_GQCZ_SL_JBXX'
import { record as SUB_GQCZ_SQWT } from './SUB_GQCZ_SQWT'
import { record as SUB_GQCZ_YZJD } from './SUB_GQCZ_YZJD'
import { record as SUB_GQCZSL_SBSX } from './SUB_GQCZSL_SBSX'

export const record = { sonData: { SUB_GQCZ_SL_JBXX, SUB_GQCZ_CZRXX, SUB_GQCZSL_SBSX, SUB_GQCZ_SQWT, SUB_GQCZ_YZJD } }
