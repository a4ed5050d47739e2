import { defineForm, yesNo } from '@/toolkit/definition'

/** The boards and the representative of a company before the change. */
export default defineForm({
  sections: [
    {
      fields: {
        ShiFuSheLiDongShiHui_Y: { label: '是否设立董事会', kind: 'radio', list: yesNo },
        ShiFuSheLiJianShiHui_Y: { label: '是否设立监事会', kind: 'radio', list: yesNo },
        FDDBR_XingMing_Y: { label: '法定代表人姓名' },
        FDDBR_YiDongDianHua_bef: { label: '法定代表人（移动电话）' },
        FDDBR_GuDingDianHua_bef: { label: '法定代表人（固定电话）' },
        FDDBR_ZhengJianLeiXing_Y: {},
        FDDBR_ZhengJianHaoMa_Y: {},
        FDDBR_DianHua_Y: {},
        FDDBR_RenYuanBiaoShi_Y: {},
        FDDBR_GuoBie_Y: {},
        FDDBR_XingBie_Y: {},
        FDDBR_WenHuaChengDu_Y: {},
        FDDBR_MinZu_Y: {},
        FDDBR_ZhengZhiMianMa_Y: {},
        FDDBR_ZhuSuoSheng_Y: {},
        FDDBR_ZhuSuoShi_Y: {},
        FDDBR_ZhuSuoQu_Y: {},
        FDDBR_ZhuSuoXiangXi_Y: {},
        FDDBR_BianGengBiaoShi_Y: {},
      },
    },
  ],
})
