import { defineForm } from '@/toolkit/definition'

/** The premises of an individual business before the change, in the words of the register. */
export default defineForm({
  sections: [
    {
      fields: {
        JingYingChangSuo_Y: { label: '经营场所' },
        ShiFuChunWangDian_Y: { label: '是否纯网店' },
        ZhuSuoBianGengQ_pro_hidden: { label: '住所变更前省' },
        ZhuSuoBianGengQ_city_hidden: { label: '住所变更前市' },
        ZhuSuoBianGengQ_cou_hidden: { label: '住所变更前区县' },
      },
    },
  ],
})
