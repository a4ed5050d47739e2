/*
 * Asks which services are ordered together with an establishment, and which powers the agent gets.
 * Every question starts at '1', so the services are ordered and the powers granted unless people
 * answer otherwise. In the first section, each question about a service is followed by a locked
 * row that repeats the service's name with one shared text, and the row's `when` ties it to that
 * answer. The question about the name registration has no such row, and neither have the agent's
 * powers.
 */
import { agreeOrNot, defineForm, yesNo } from '@/toolkit/definition'

/**
 * The five locked rows share this text, so a new wording here changes them all.
 */
const together = '一并办理'

/** The services ordered together with an establishment, and the powers of the agent. */
export default defineForm({
  sections: [
    {
      title: '主体名称',
      open: true,
      note: '温馨提示：选好需要一并办理的事项后，点击“申请营业执照”',
      fields: {
        isapplyname: { label: '您是否已完成名称登记？', kind: 'radio', start: '1', list: yesNo },
        isseal: { label: '您是否同时申请刻制印章？', kind: 'radio', start: '1', list: yesNo },
        seal: { label: '刻制印章', screenOnly: true, kind: 'locked', fixed: together, when: ({ isseal }) => isseal === '1' },
        isreceipt: { label: '您是否同时申请初次申领发票？', kind: 'radio', start: '1', list: yesNo },
        receipt: {
          label: '申请初次申领发票',
          screenOnly: true,
          kind: 'locked',
          fixed: together,
          // The row follows `isreceipt` alone: it is there with the starting answer '1' and goes
          // away with '0'.
          when: ({ isreceipt }) => isreceipt === '1',
        },
        isinsured: { label: '您是否同时填报企业参保信息和职工参保信息？', kind: 'radio', start: '1', list: yesNo },
        insured: {
          label: '企业参保信息和职工参保信息',
          screenOnly: true,
          kind: 'locked',
          fixed: together,
          when: ({ isinsured }) => isinsured === '1',
        },
        isaccumulation: { label: '您是否进行公积金信息填报？', kind: 'radio', start: '1', list: yesNo },
        accumulation: {
          label: '公积金信息填报',
          screenOnly: true,
          kind: 'locked',
          fixed: together,
          when: ({ isaccumulation }) => isaccumulation === '1',
        },
        isbankappoint: { label: '您是否进行银行预约开户？', kind: 'radio', start: '1', list: yesNo },
        bankappoint: {
          label: '银行预约开户',
          screenOnly: true,
          kind: 'locked',
          fixed: together,
          when: ({ isbankappoint }) => isbankappoint === '1',
        },
      },
    },
    {
      title: '指定代表/委托代理人的委托权限',
      open: true,
      fields: {
        ischeckopinion: { label: '核对登记材料中的复印件并签署核对意见。', kind: 'radio', start: '1', list: agreeOrNot },
        isformwrong: { label: '修改有关表格的填写错误。', kind: 'radio', start: '1', list: agreeOrNot },
        isfilewrong: { label: '修改企业自备文件的错误。', kind: 'radio', start: '1', list: agreeOrNot },
        isbusinesslicense: { label: '领取营业执照和有关文书。', kind: 'radio', start: '1', list: agreeOrNot },
      },
    },
  ],
})
