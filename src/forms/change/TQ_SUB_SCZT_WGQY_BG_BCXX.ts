import { address } from '@/forms/address'
import { person } from '@/forms/people'
import { defineForm } from '@/toolkit/definition'
import { digits } from '@/toolkit/rules'

/** A company's contact data, number of staff and place of production after the change. */
export default defineForm({
  sections: [
    {
      title: '补充信息',
      open: true,
      fields: {
        YouZhengBianMaBCXXBG: { ...person.postcode, must: false },
        LianXiDianHuaBCXXBG: { ...person.mobile, label: '联系电话' },
        DianZiYouXiangBCXXBG: person.email,
        CongYeRenShuBCXXBG: { label: '从业人数', kind: 'digits', must: true, checks: [digits] },
        ...address('SCJYDBCXXBG', '生产经营地', '生产经营地详细地址'),
        SCJYDBCXXBG: { label: '生产经营地详细地址', must: true },
      },
    },
  ],
})
