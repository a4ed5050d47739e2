/*
 * Shows the agent for a change of registration, who can't be edited here, and asks which powers
 * the agent has.
 */
import { agreeOrNot, defineForm, yesNo } from '@/toolkit/definition'

/**
 * Each power must be answered and starts at '1'. The "as const" keeps 'radio' a literal type
 * instead of a general string.
 */
const power = (label: string) => ({ label, kind: 'radio', must: true, list: agreeOrNot, start: '1' }) as const

/** The agent who handles the change of a registered enterprise, and the agent's powers. */
export default defineForm({
  sections: [
    {
      // The agent's fields are locked but required, so a person without these details can't go on
      // and is told which account to use.
      note: ({ applyer }) => (applyer ? '' : '经办人信息取自企业账号，请使用企业账号登录办理'),
      fields: {
        ywlx: {},
        applyer: { label: '经办人姓名', kind: 'locked', must: true },
        mobile: { label: '移动电话', kind: 'locked', must: true },
        certype: { label: '证件类型', kind: 'locked', must: true, list: 'RADEDE_SC_CERTYPE' },
        cerno: { label: '证件号码', kind: 'locked', must: true },
      },
    },
    {
      fields: {
        nameBG: { label: '是否进行名称变更', kind: 'radio', list: yesNo, start: '0', when: ({ ywlx }) => ['30', '61'].includes(ywlx) },
        isAccept: power('是否同意核对登记材料中的复印件并签署核对意见'),
        isFileYes: power('是否同意修改企业自备文件的错误'),
        isTableYes: power('是否同意修改有关表格的填写错误'),
        isLicense: power('是否同意领取营业执照和有关文书'),
      },
    },
  ],
})
