/**
 * Describes a company's representative in single fields instead of a table, then splits the field
 * codes into those in a short list and the rest, which are exported as given.
 */
export const record = {
  ShiFuSheLiDongShiHui_Y: '0',
  ShiFuSheLiJianShiHui_Y: '0',
  FDDBR_XingMing_Y: '周文博',
  FDDBR_YiDongDianHua_bef: '13800000005',
  FDDBR_GuDingDianHua_bef: '0990-2300015',
  FDDBR_ZhengJianLeiXing_Y: '10',
  FDDBR_ZhengJianHaoMa_Y: '110105198510150535',
  FDDBR_DianHua_Y: '',
  FDDBR_RenYuanBiaoShi_Y: 'fddbr',
  FDDBR_GuoBie_Y: '156',
  FDDBR_XingBie_Y: '1',
  FDDBR_WenHuaChengDu_Y: '',
  FDDBR_MinZu_Y: '01',
  FDDBR_ZhengZhiMianMa_Y: '',
  FDDBR_ZhuSuoSheng_Y: '990000',
  FDDBR_ZhuSuoShi_Y: '990100',
  FDDBR_ZhuSuoQu_Y: '990101',
  FDDBR_ZhuSuoXiangXi_Y: '长宁路16号',
  FDDBR_BianGengBiaoShi_Y: '1',
}

/**
 * The list of given fields is whatever is left over: 19 codes less these five makes 14. So a code
 * added to the record counts as given unless it is named here too.
 */
const seen = ['ShiFuSheLiDongShiHui_Y', 'ShiFuSheLiJianShiHui_Y', 'FDDBR_XingMing_Y', 'FDDBR_YiDongDianHua_bef', 'FDDBR_GuDingDianHua_bef']
/** Nobody fills in these fields, because their values come from the register. */
export const given = Object.keys(record).filter((code) => !seen.includes(code))
