/**
 * Holds a liaison who is the same person as the representative in TQ_SUB_SCZT_GSBG_FDDBR_Y. The
 * change type is 1 here and 2 in the sample without _Y.
 */
export const record = {
  XingMingLLY_Y: '周文博',
  DianZiYouXiangLLY_Y: 'qiye@example.com',
  ZhengJianLeiXingLLY_Y: '10',
  ZhengJianHaoMaLLY_Y: '110105198510150535',
  ZhengJianYouXiaoQiZiLLY_Y: '',
  ZhengJianYouXiaoQiZhiLLY_Y: '',
  YiDongDianHuaLLY_Y: '13800000005',
  GuDingDianHuaLLY_Y: '5550105',
  RenYuanBiaoShiLLY_Y: 'gslly',
  BianGengLeiXingLLY_Y: '1',
}
