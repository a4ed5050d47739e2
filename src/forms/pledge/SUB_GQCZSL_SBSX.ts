import { defineForm } from '@/toolkit/definition'

/** The debt that the pledge secures, and the kinds of equity and pledgee. */
export default defineForm({
  sections: [
    {
      fields: {
        BDBZQSE: { label: '被担保债权数额（万元）' },
        GuQuanLeiXing: { label: '股权类型', must: true, list: 'RADEDE_SC_SHARTYPE' },
        ZQRLX: { label: '质权人类型', must: true, list: 'RADEDE_SC_IMPMORTYPE' },
        BZ: { label: '备注', kind: 'lines', max: 2000 },
      },
    },
  ],
})
