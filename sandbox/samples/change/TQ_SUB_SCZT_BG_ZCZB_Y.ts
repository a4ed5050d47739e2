/**
 * The capital equals the amount that the person in TQ_SUB_SCZT_BG_GDZRR_Y subscribes.
 */
export const record = { ZhuCeZiBenWanYuan_Y: '500' }
