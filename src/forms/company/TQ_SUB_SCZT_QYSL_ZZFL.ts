/*
 * Shows a yes-or-no answer, which starts as no, above a table of the separate permits with the
 * scope, matter and department of each. Neither part depends on the other here.
 */
import { defineForm, defineTable, yesNo } from '@/toolkit/definition'

const matters = defineTable({
  title: '证照分离信息',
  fields: {
    ZZFL_Keyword: { label: '经营范围' },
    ZZFL_ShiXiangMingChen: { label: '事项名称' },
    ZZFL_BanLiBuMen: { label: '办理部门' },
  },
})

/** Permits that are handled separately from the business licence. */
export default defineForm({
  sections: [
    {
      title: '证照分离',
      open: true,
      fields: {
        ShiFuZhengZhaoFenli: { label: '证照分离', kind: 'radio', start: '0', list: yesNo },
      },
    },
    { title: '证照分离信息', fields: { ZhengZhaoFenLiXinXi: { table: matters } } },
  ],
})
