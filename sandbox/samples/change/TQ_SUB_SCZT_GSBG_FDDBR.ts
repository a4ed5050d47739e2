/** In this sample, the only key person is also the representative. */
export const record = {
  ShiFuSheLiDongShiHui: '0',
  ShiFuSheLiJianShiHui: '0',
  FaDingDaiBiaoRen: '赵敏;140105197511202027;436A',
  FDDBR_XingMing: '赵敏',
  FDDBR_ZhengJianLeiXing: '10',
  FDDBR_ZhengJianHaoMa: '140105197511202027',
  FDDBR_DianHua: '13800000004',
  FDDBR_RenYuanBiaoShi: '',
  FDDBR_GuoBie: '156',
  FDDBR_XingBie: '2',
  FDDBR_WenHuaChengDu: '20',
  FDDBR_MinZu: '01',
  FDDBR_ZhengZhiMianMa: '',
  FDDBR_ZhuSuoSheng: '990000',
  FDDBR_ZhuSuoShi: '990100',
  FDDBR_ZhuSuoQu: '990101',
  FDDBR_ZhuSuoXiangXi: '长宁路18号',
  FDDBR_BianGengBiaoShi: '',
  FDDBR_YiDongDianHua: '13800000004',
  FDDBR_GuDingDianHua: '0990-2300014',
  fddbrtelHidden: '0990-2300014',
}

const asked = ['ShiFuSheLiDongShiHui', 'ShiFuSheLiJianShiHui', 'FDDBR_YiDongDianHua', 'FDDBR_GuDingDianHua']
/** Nobody fills in these fields, because their values come from the key persons. People enter the key persons in another form. */
export const given = Object.keys(record).filter((code) => !asked.includes(code))
