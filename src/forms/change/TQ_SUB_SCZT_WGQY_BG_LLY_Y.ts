import { defineForm } from '@/toolkit/definition'

/** The one person whom the registry contacted about a company before the change. */
export default defineForm({
  sections: [
    {
      fields: {
        XingMingLLY_Y: { label: '姓名' },
        DianZiYouXiangLLY_Y: { label: '电子邮箱' },
        ZhengJianLeiXingLLY_Y: { label: '证件类型', list: 'RADEDE_SC_CERTYPE' },
        ZhengJianHaoMaLLY_Y: { label: '证件号码' },
        ZhengJianYouXiaoQiZiLLY_Y: {},
        ZhengJianYouXiaoQiZhiLLY_Y: {},
        YiDongDianHuaLLY_Y: { label: '移动电话', kind: 'digits' },
        GuDingDianHuaLLY_Y: { label: '固定电话' },
        RenYuanBiaoShiLLY_Y: { start: 'gslly' },
        BianGengLeiXingLLY_Y: { start: '1' },
      },
    },
  ],
})
