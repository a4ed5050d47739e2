export const record = {
  JingYingFanWei_Y: '一般项目：日用百货销售；新鲜水果零售。（除依法须经批准的项目外，凭营业执照依法自主开展经营活动）',
  JingYingFanWeiDaiMa_Y: 'F1001;F1003',
  cNo_Y: '0103',
}

/** Nobody fills in these fields, because their values come from the register. */
export const given = ['JingYingFanWeiDaiMa_Y', 'cNo_Y']
