import { seals } from '@/forms/seals'
import { defineForm } from '@/toolkit/definition'

/**
 * Seals, ordered separately from an establishment. People can correct the data of the company that makes the seals, because the
 * server's data can be wrong.
 */
export default defineForm({
  title: '刻制印章',
  sections: [
    {
      fields: {
        ...seals,
        KeZhangQiYeMingChen: { label: '刻章企业名称' },
        KeZhangQiYeSuoZaiDiZhi: { label: '刻章企业所在地址' },
        KeZhangQiYeLianXiRen: { label: '刻章企业联系人' },
        KeZhangQiYeYiDongDianHua: { label: '刻章企业移动电话' },
        KeZhangQiYeLianXiDianHua: { label: '刻章企业联系电话' },
      },
    },
  ],
})
