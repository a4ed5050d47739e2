import { defineForm, defineTable } from '@/toolkit/definition'
import { analyzeIDCard, certificateNumber, charactersSpecialCheck, checkIdCardString, email, mobile, telephone } from '@/toolkit/rules'

const liaisons = defineTable({
  title: '联络员信息',
  fields: {
    XingMingLLYZS: { label: '姓名', must: true, checks: [charactersSpecialCheck] },
    XingMingYingWenLLYZS: {},
    ZhengJianLeiXingLLYZS: {
      label: '证件类型',
      must: true,
      start: '10',
      fixed: (_, at) => (at.smart ? '10' : undefined),
      list: 'RADEDE_SC_CERTYPE',
    },
    ZhengJianHaoMaLLYZS: { label: '证件号码', must: true, checks: [certificateNumber('ZhengJianLeiXingLLYZS')] },
    LianXiDianHuaLLYZS: { label: '联系电话', kind: 'digits', must: true, checks: [mobile] },
    GuDingDianHuaLLYZS: { label: '固定电话', checks: [telephone] },
    DianZiYouJianLLYZS: { label: '电子邮件', checks: [email] },
    ZhengJianYouXiaoQiQiLLYZS: {},
    ZhengJianYouXiaoQiZhiLLYZS: {},
    RenYuanBiaoShiLLYZS: { fixed: 'gslly' },
  },
  // An enterprise has one.
  add: (at) => !at.rows('LianLuoYuanXinXi').length,
  accept(row) {
    if (row.ZhengJianLeiXingLLYZS !== '10') return
    if (!row.XingMingLLYZS) return '请填写姓名'
    if (!checkIdCardString(row.ZhengJianHaoMaLLYZS)) return '证件号码格式错误'
    if (Number(analyzeIDCard(row.ZhengJianHaoMaLLYZS)) < 18) return '年龄需大于18岁'
  },
})

/** The one person whom the registry contacts about the enterprise. */
export default defineForm({
  sections: [{ title: '联络员', open: true, fields: { LianLuoYuanXinXi: { table: liaisons, must: '至少有一条联络员' } } }],
})
