/*
 * Wraps the record of one form, which GQCZ_SL_WW includes too.
 */
import { record as SUB_GQCZ_SQWT } from './SUB_GQCZ_SQWT'

export const record = { sonData: { SUB_GQCZ_SQWT } }
