import { table } from '../table'
import { pledgor } from './SUB_GQCZ_CZRXX'

/**
 * `CZRXM_list` becomes `Y_CZRXM_list`, but the keys that `table` adds stay without the prefix.
 */
export const record = { CZRXX_Y: table(Object.fromEntries(Object.entries(pledgor).map(([code, value]) => [`Y_${code}`, value]))) }
