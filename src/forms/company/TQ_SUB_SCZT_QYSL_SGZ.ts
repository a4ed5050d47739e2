import { defineForm, defineTable } from '@/toolkit/definition'

const notices = defineTable({
  title: '双告知信息',
  fields: {
    ShiFouQianZhi: { label: '经营范围' },
    ShenPiXiangMuMingChen: { label: '审批项目名称' },
    ShenPiBuMenMingChen: { label: '审批部门名称' },
    ShuangGaoZhiID: {},
  },
})

/** The authorities that are informed about a new enterprise, and the approvals that it needs from them. */
export default defineForm({
  sections: [
    {
      title: '公示告知',
      open: true,
      fields: {
        ShiFuGongShiGaoZhi: {
          label: '是否公示告知',
          kind: 'radio',
          start: '0',
          take: () => true,
          list: [
            { value: '1', text: '明确审批单位及事项' },
            { value: '0', text: '无需审批或未明确审批事项单位' },
          ],
        },
      },
    },
    { title: '双告知信息', fields: { ShuangGaoZhiXinXi: { table: notices } } },
  ],
})
