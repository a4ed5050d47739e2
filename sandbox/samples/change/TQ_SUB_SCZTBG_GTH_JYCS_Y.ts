/**
 * The three hidden parts hold region names here, whereas the sample for TQ_SUB_SCZT_WGQY_BG_ZS_Y
 * holds region codes under the same field codes.
 */
export const record = {
  JingYingChangSuo_Y: 'Kelvar自治区云屏市云岭区红旗街道长宁路18号',
  ShiFuChunWangDian_Y: '否',
  ZhuSuoBianGengQ_pro_hidden: 'Kelvar自治区',
  ZhuSuoBianGengQ_city_hidden: '云屏市',
  ZhuSuoBianGengQ_cou_hidden: '云岭区',
}
