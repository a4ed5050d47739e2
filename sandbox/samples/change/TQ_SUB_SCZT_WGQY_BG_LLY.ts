/**
 * Holds a liaison who is the same person as the representative in TQ_SUB_SCZT_GSBG_FDDBR, with the
 * same identity and mobile numbers.
 */
export const record = {
  XingMingBGH: '赵敏',
  DianZiYouXiangLLYBG: 'zhuanjia@example.com',
  ZhengJianLeiXingLLYBG: '10',
  ZhengJianHaoMaLLYBG: '140105197511202027',
  ZhengJianYouXiaoQiZiLLYBG: '',
  ZhengJianYouXiaoQiZhiLLYBG: '',
  YiDongDianHuaLLYBG: '13800000004',
  GuDingDianHuaLLYBG: '5550104',
  RenYuanBiaoShiLLYBGH: 'gslly',
  BianGengLeiXingLLYBGH: '2',
}
