import { person } from '@/forms/people'
import { defineForm } from '@/toolkit/definition'
import { certificateNumber, mobile } from '@/toolkit/rules'

/** The agent who submits a pledge for the applicant, and the period in which the agent is allowed to do so. */
export default defineForm({
  sections: [
    {
      fields: {
        WTDLR: { label: '委托代理人', must: true },
        WTDLRZJLX: { label: '证件类型', must: true, list: 'RADEDE_SC_CERTYPE' },
        WTDLRZJHM: { label: '证件号码', must: true, checks: [certificateNumber('WTDLRZJLX')] },
        WTRGDDH: { ...person.phoneWithAreaCode, label: '指定代表或委托代理人或者经办人信息固定电话' },
        YDDH: { label: '移动电话', kind: 'digits', must: true, checks: [mobile] },
        WTRYXQ: { label: '指定或者委托的有效期起', kind: 'date' },
        WTRYXQ_E: { label: '指定或者委托的有效期止', kind: 'date' },
      },
    },
  ],
})
