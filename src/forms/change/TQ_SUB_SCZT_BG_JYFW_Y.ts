import { defineForm } from '@/toolkit/definition'

/** The business scope of an enterprise before the change. */
export default defineForm({
  sections: [{ fields: { JingYingFanWei_Y: { label: '经营范围', kind: 'lines', max: 2000 }, JingYingFanWeiDaiMa_Y: {}, cNo_Y: {} } }],
})
