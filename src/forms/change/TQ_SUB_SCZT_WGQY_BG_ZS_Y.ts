import { defineForm } from '@/toolkit/definition'

/**
 * A company's domicile before the change. The address is one text, with the codes of province, city, district and street beside
 * it.
 */
export default defineForm({
  sections: [
    {
      fields: {
        ZhuSuo_Y: { label: '住所', max: 255 },
        ZhuSuoBianGengQ_pro_hidden: {},
        ZhuSuoBianGengQ_city_hidden: {},
        ZhuSuoBianGengQ_cou_hidden: {},
        ZhuSuoBianGengQ_str_hidden: {},
        ZhuSuoTiGongFangShi_Y: { label: '住所提供方式', list: 'RADEDE_SC_DOMPROMODE' },
        YingYeMianJiPingFangMi_Y: { label: '营业面积（平方米）', max: 255 },
        FangWuShiYongQiXianNian_Y: { label: '房屋使用期限（年）', max: 255 },
      },
    },
  ],
})
