import { address } from '@/forms/address'
import { defineForm, yesNo } from '@/toolkit/definition'

/** The premises of an individual business after the change. */
export default defineForm({
  sections: [
    {
      fields: {
        BianGengHouShiFuChunWangDian: { label: '变更后是否纯网店', kind: 'radio', list: yesNo },
        WangLuoDiZhi: { label: '网络地址' },
        ...address('JingYingChangSuoNO', '经营场所', '经营场所详细地址'),
      },
    },
  ],
})
