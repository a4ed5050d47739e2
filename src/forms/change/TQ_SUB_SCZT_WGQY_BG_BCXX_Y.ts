import { addressParts } from '@/forms/address'
import { defineForm } from '@/toolkit/definition'

/** A company's contact data, number of staff and place of production before the change. */
export default defineForm({
  sections: [
    {
      title: '基本信息',
      open: true,
      fields: {
        YouZhengBianMaBCXXBG_Y: { label: '邮政编码', kind: 'digits' },
        LianXiDianHuaBCXXBG_Y: { label: '联系电话' },
        DianZiYouXiangBCXXBG_Y: { label: '电子邮箱' },
        CongYeRenShuBCXXBG_Y: { label: '从业人数', kind: 'digits' },
        SCJYDBCXXBG_show: { label: '生产经营地', kind: 'address' },
        ...addressParts('SCJYDBCXXBG'),
        SCJYDBCXXBG_hidden: { fixed: (data) => data.SCJYDBCXXBG_show + data.SCJYDBCXXBG_Y },
        SCJYDBCXXBG_Y: { label: '生产经营地详细地址' },
      },
    },
  ],
})
