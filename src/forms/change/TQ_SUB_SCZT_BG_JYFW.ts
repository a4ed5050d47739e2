import { defineForm } from '@/toolkit/definition'

/** What an enterprise does after the change. */
export default defineForm({
  sections: [
    {
      fields: {
        JingYingFanWeiBGH: { label: '经营范围', kind: 'lines', must: true, max: 2000 },
        JingYingFanWeiDaiMa: {},
        cNo: {},
        isPerApproveItem: {},
      },
    },
  ],
})
