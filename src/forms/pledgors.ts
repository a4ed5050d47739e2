import { defineTable, type Field } from '@/toolkit/definition'

const fields = {
  CZRXM_list: { label: '出质人姓名', must: true },
  CZRZJHM_list: { label: '出质人证件号码', must: true },
  CZRLX_list: { label: '出质人类型', must: true, list: 'RADEDE_SC_EXPMORTYPE' },
  CZGQSE_list: { label: '出质股权数额', must: true },
  CZEDW_list: {
    label: '出资额单位',
    must: true,
    list: [
      { value: '1', text: '比例（%）' },
      { value: '2', text: '股数' },
    ],
  },
} satisfies Record<string, Field>

/** The owners who pledge their equity. */
export const pledgors = defineTable({ title: '出质人信息', fields })

/** The pledgors before a change. Their fields have codes of their own, and none of the fields is required. */
export const pledgorsBefore = defineTable({
  title: '出质人信息',
  fields: Object.fromEntries(Object.entries(fields).map(([code, field]) => [`Y_${code}`, { ...field, must: false }])),
})
