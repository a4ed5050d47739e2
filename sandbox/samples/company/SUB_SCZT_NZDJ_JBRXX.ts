export const record = {
  JBR_NAME: '陈晓雨',
  JBR_LXDH: '13800000001',
  JBR_ZJLX: '10',
  JBR_ZJHM: '11010119900307168X',
  WeiTuoDaiLiRenZhuSuo: '云屏市云岭区长宁路18号',
}

/** Nobody fills in this field, because its value comes from elsewhere. */
export const given = ['WeiTuoDaiLiRenZhuSuo']
