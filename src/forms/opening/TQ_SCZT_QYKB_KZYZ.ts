import { seals } from '@/forms/seals'
import { defineForm, yesNo } from '@/toolkit/definition'

/** Seals that are engraved as part of the registration: which ones, and who makes them. */
export default defineForm({
  sections: [
    {
      fields: {
        ShiFuShenQingKeZhang: { label: '是否申请刻章', kind: 'radio', must: true, list: yesNo },
      },
    },
    {
      when: (data) => data.ShiFuShenQingKeZhang === '1',
      fields: {
        ...seals,
        KeZhangQiYeMingChen: { label: '刻章企业名称', kind: 'locked' },
        KeZhangQiYeSuoZaiDiZhi: { label: '刻章企业所在地址', kind: 'locked' },
        KeZhangQiYeLianXiRen: { label: '刻章企业联系人', kind: 'locked' },
        KeZhangQiYeYiDongDianHua: { label: '刻章企业移动电话', kind: 'locked' },
        KeZhangQiYeLianXiDianHua: { label: '刻章企业联系电话', kind: 'locked' },
      },
    },
  ],
})
