import { defineForm, defineTable, yesNo } from '@/toolkit/definition'

const matters = defineTable({
  title: '多证合一',
  fields: {
    JingYingFanWeiGuanJianZi: { label: '经营范围' },
    ShiXiangMingChen: { label: '事项名称' },
    SuoShuBuMen: { label: '所属部门' },
  },
})

/** Registrations that people no longer need with other departments, because the business licence replaces them. */
export default defineForm({
  sections: [
    {
      title: '多证合一',
      open: true,
      fields: {
        ShiFuDuoZhengHeYi: { label: '是否多证合一', kind: 'radio', must: true, start: '0', take: () => true, list: yesNo },
      },
    },
    { title: '多证合一', fields: { DuoZhengHeYiShiXiang: { table: matters } } },
    { fields: { DZHY_Check: {}, DZHY_CaiJiXuHao: {}, DZHY_CaiJiBiaoDan: {} } },
  ],
})
