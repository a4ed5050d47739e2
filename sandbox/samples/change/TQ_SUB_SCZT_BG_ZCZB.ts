/**
 * The capital equals the 500 in the sample with _Y plus the 30.3 that the person in
 * TQ_SUB_SCZT_BG_GDZRR subscribes.
 */
export const record = { ZhuCeZiBenWanYuan: '530.3' }
