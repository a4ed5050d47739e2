export const record = {
  JingYingFanWeiBGH: '一般项目：日用百货销售；新鲜水果零售；茶叶零售。（除依法须经批准的项目外，凭营业执照依法自主开展经营活动）',
  JingYingFanWeiDaiMa: 'F1001;F1003',
  cNo: '0103',
  isPerApproveItem: '',
}

/** Nobody fills in these fields, because their values come from the register. */
export const given = ['JingYingFanWeiDaiMa', 'cNo']
