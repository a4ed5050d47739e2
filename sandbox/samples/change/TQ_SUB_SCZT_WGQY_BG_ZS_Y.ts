export const record = {
  ZhuSuo_Y: 'Kelvar自治区云屏市云岭区红旗街道长宁路66号',
  ZhuSuoBianGengQ_pro_hidden: '990000',
  ZhuSuoBianGengQ_city_hidden: '990100',
  ZhuSuoBianGengQ_cou_hidden: '990101',
  ZhuSuoBianGengQ_str_hidden: '990101001',
  ZhuSuoTiGongFangShi_Y: '2',
  YingYeMianJiPingFangMi_Y: '120',
  FangWuShiYongQiXianNian_Y: '5',
}

/** Nobody fills in these fields, because their values come from the register. */
export const given = Object.keys(record).filter((code) => code.endsWith('_hidden'))
