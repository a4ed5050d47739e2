import { pick, sayUnavailable } from '@/platform/ask'
import { yesNo, type Data, type Section } from '@/toolkit/definition'
import { needsPermitFirst, onNegativeList, type BusinessScopeResult, type ScopeQuestion } from '@/toolkit/services/scope'

/** The fields for the business scope that belongs to a name. */

export const permitNotice =
  '涉及前置审批事项和负面清单的，名称需提交至相应部门进行名称审核，审核通过后，携带相关审批材料到办事窗口进行办理。'

/** Two questions about the business scope. If people choose the scope in the scope service, the app answers both questions. */
export const permitFirst = { label: '经营范围中是否包含前置审批事项', list: yesNo, button: '查看前置审批事项', tap: sayUnavailable }
export const negativeList = { label: '经营范围是否属于负面清单', list: yesNo, button: '查看负面清单事项', tap: sayUnavailable }

/** The scope that is chosen in the scope service, and the answers that follow from it. */
export const scopeSections = (question: ScopeQuestion) =>
  [
    {
      when: (data) => data.isPerApproveItem === '1',
      note: permitNotice,
      fields: { isPerApproveItem: { ...permitFirst, kind: 'locked', start: '0', must: true } },
    },
    {
      when: (data) => data.isScopeBlackList === '1',
      fields: { isScopeBlackList: { ...negativeList, kind: 'locked', start: '0', must: true } },
    },
    {
      fields: {
        businessScope: {
          label: '经营范围',
          kind: 'tapped',
          must: '请填写经营范围',
          button: '选择',
          async tap(data: Data) {
            const chosen = await pick<BusinessScopeResult>('scope', { ...question, cNo: data.jyfwCno })
            if (!chosen) return
            data.businessScope = chosen.jyfwStr
            data.jyfwCno = chosen.cNo
            data.jyfwCode = chosen.busscopecode
            data.jyfwMainCode = chosen.firstcode
            data.jyfwMainText = chosen.firstName
            data.isPerApproveItem = needsPermitFirst(chosen) ? '1' : '0'
            data.isScopeBlackList = onNegativeList(chosen) ? '1' : '0'
          },
        },
        jyfwMainText: { label: '主营条目', kind: 'locked' },
        jyfwCno: {},
        jyfwCode: {},
        jyfwMainCode: {},
      },
    },
  ] satisfies Section[]
