import type { Group } from '@/forms/change-groups'
import { defineForm } from '@/toolkit/definition'

/**
 * The forms that appear when the business scope is switched on. An emptied scope, without text and codes, doesn't count as a
 * change.
 */
export const scope: Group<'TQ_SUB_SCZT_BG_JYFW'> = {
  after: ['TQ_SUB_SCZT_BG_JYFW'],
  changed({ TQ_SUB_SCZT_BG_JYFW_Y: { data: before }, TQ_SUB_SCZT_BG_JYFW: { data: after } }) {
    const { JingYingFanWeiBGH: text, JingYingFanWeiDaiMa: codes } = after
    return Boolean(text || codes) && text !== before.JingYingFanWei_Y
  },
  /** Fills in the registered scope, so that people only have to change it. */
  copy({ TQ_SUB_SCZT_BG_JYFW_Y: { data: before }, TQ_SUB_SCZT_BG_JYFW: { data: after } }) {
    after.JingYingFanWeiBGH = before.JingYingFanWei_Y
    after.JingYingFanWeiDaiMa = before.JingYingFanWeiDaiMa_Y
    after.cNo = before.cNo_Y
  },
  keeps: ['isPerApproveItem'],
}

/** The business scope of an enterprise after the change. */
export default defineForm({
  sections: [
    {
      fields: {
        JingYingFanWeiBGH: { label: '经营范围', kind: 'lines', must: true, max: 5000 },
        JingYingFanWeiDaiMa: {},
        cNo: {},
        isPerApproveItem: {},
      },
    },
  ],
})
