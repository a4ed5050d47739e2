import { defineForm, defineTable } from '../../toolkit/definition'
import { analyzeIDCard, charactersSpecialCheck, checkIdCardString, email, mobile, telephone } from '../../toolkit/rules'

const liaisons = defineTable({
  title: '联络员信息',
  fields: {
    XingMingLLYZS: { label: '姓名', must: true, checks: [[charactersSpecialCheck, '姓名不正确']] },
    XingMingYingWenLLYZS: {},
    ZhengJianLeiXingLLYZS: {
      label: '证件类型',
      kind: 'select',
      must: true,
      start: '10',
      fixed: (_, at) => (at.smart ? '10' : undefined),
      list: 'RADEDE_SC_CERTYPE',
    },
    ZhengJianHaoMaLLYZS: {
      label: '证件号码',
      must: true,
      checks: [[(number, row) => row.ZhengJianLeiXingLLYZS !== '10' || checkIdCardString(number), '证件号码身份证格式错误']],
    },
    LianXiDianHuaLLYZS: { label: '联系电话', kind: 'digits', must: true, checks: [[mobile, '联系电话不正确']] },
    GuDingDianHuaLLYZS: { label: '固定电话', checks: [[telephone, '固定电话电话格式错误']] },
    DianZiYouJianLLYZS: { label: '电子邮件', checks: [[email, '电子邮件邮箱格式错误']] },
    ZhengJianYouXiaoQiQiLLYZS: {},
    ZhengJianYouXiaoQiZhiLLYZS: {},
    RenYuanBiaoShiLLYZS: { fixed: 'gslly' },
  },
  // An enterprise has one.
  add: (at) => !at.table('LianLuoYuanXinXi').length,
  accept(row) {
    if (row.ZhengJianLeiXingLLYZS !== '10') return
    if (!row.XingMingLLYZS) return '请填写姓名'
    if (!checkIdCardString(row.ZhengJianHaoMaLLYZS)) return '证件号码格式错误'
    if (Number(analyzeIDCard(row.ZhengJianHaoMaLLYZS)) < 18) return '年龄需大于18岁'
  },
})

/** The one person whom the registry contacts about the enterprise. */
export default defineForm({
  sections: [{ title: '联络员', open: true, fields: { LianLuoYuanXinXi: { table: liaisons } } }],
  verify: (_, at) => (at.table('LianLuoYuanXinXi').length ? undefined : ['LianLuoYuanXinXi', '至少有一条联络员']),
})
