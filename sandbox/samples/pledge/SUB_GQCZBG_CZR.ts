/*
 * Builds a one-row table from the shared pledgor row.
 */
import { table } from '../table'
import { pledgor } from './SUB_GQCZ_CZRXX'

/**
 * `CZGQSE_list` must follow the spread, so that 45 replaces the pledgor's 30.
 */
export const record = { CZRXX_BG: table({ ...pledgor, CZGQSE_list: '45' }) }
