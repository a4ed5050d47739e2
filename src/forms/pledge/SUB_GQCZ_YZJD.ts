import { defineForm, yesNo } from '@/toolkit/definition'

/** Whether the certificate is sent by post, and to whom. */
export default defineForm({
  sections: [
    {
      fields: {
        ShiFouYouJi: { label: '是否邮寄', kind: 'radio', list: [...yesNo].reverse() },
        ShouJianRenXingMing: { label: '收件人姓名' },
        ShouJianRenShouJiHao: { label: '联系电话' },
        ShouJianRenZhengJianHaoMa: { label: '收件人证件号码' },
        ShouJianRenDiZhi: { label: '收件人地址' },
      },
    },
  ],
})
