import { numberOf, person } from '@/forms/people'
import { defineForm, defineTable, yesNo } from '@/toolkit/definition'

const staff = defineTable({
  title: '员工参保信息填报（选填）',
  fields: {
    ZhiGongXingMing: { label: '职工姓名', must: true },
    XingBie: person.sex,
    ZhengJianLeiXing: person.certificate,
    ZhengJianHaoMa: numberOf('ZhengJianLeiXing'),
    ChuShengRiQi: person.birth,
    RenYuanZhuangTai: { label: '人员状态', must: true, list: 'RADEDE_SC_SOCPERSTATE' },
    ShouJiHaoMa: { ...person.mobile, label: '手机号码' },
    YongGongXingShi: { label: '用工形式', must: true, list: 'RADEDE_SC_SOCEMPLOY' },
    GongZiZongE: { label: '工资总额（元/月）', must: true },
    CanJiaGongZuoShiJian: { label: '参加工作时间', kind: 'date', must: true },
    GuanLiGangWeiZhuanYeJiShuDengJ: { label: '管理岗位/专业技术等级/职业技术等级', must: true, list: 'RADEDE_SC_SOCSKILLLEVEL' },
    TuiYiJunRenLeiBie: { label: '退役军人类别', must: true, list: 'RADEDE_SC_SOCEXSERVICEMAN' },
    CanBaoRiQi: { label: '参保日期', kind: 'date', must: true },
    ChangZhuXiangXiDiZhi: { label: '常住详细地址', must: true },
  },
})

/** Social-security registration by itself: the unit's particulars, and the staff who are insured at once. */
export default defineForm({
  title: '社保登记',
  sections: [
    {
      title: '企业参保信息填报（必填）',
      open: true,
      fields: {
        DanWeiLeiXing: { label: '单位类型', must: true, list: 'RADEDE_SC_SOCUNITTYPE' },
        LiShuGuanXi: { label: '隶属关系', must: true, list: 'RADEDE_SC_SOCSUBJECTION' },
        ShiFuCunZaiYouXiaoYongGong: { label: '是否存在有效用工', kind: 'radio', must: true, list: yesNo },
        RenYuanGuiMo: {
          label: '人员规模',
          must: true,
          list: [
            { value: '3000', text: '3000人以上' },
            { value: '1000', text: '1000-2999人' },
            { value: '500', text: '500-999人' },
            { value: '100', text: '100-499人' },
            { value: '10', text: '10-99人' },
            { value: '1', text: '10人以下' },
          ],
        },
        CanBaoDiQu: { label: '参保地', kind: 'region', must: true },
        CanJiaXianZhong: {
          label: '参加险种',
          kind: 'checks',
          must: true,
          list: [
            { value: '1', text: '企业养老保险' },
            { value: '2', text: '工伤保险' },
            { value: '3', text: '失业保险' },
            { value: '4', text: '生育保险' },
            { value: '5', text: '基本医疗保险' },
            { value: '6', text: '大额医疗保险' },
            { value: '7', text: '公务员医疗补助' },
          ],
        },
      },
    },
    { title: '员工参保信息填报（选填）', fields: { YuanGongCanBao: { table: staff } } },
  ],
  // The kinds travel as a list.
  saved: { CanJiaXianZhong: ({ CanJiaXianZhong }) => CanJiaXianZhong.split(',').filter(Boolean) },
})
