/*
 * Declares a form whose first section describes the employer and whose second holds a table, with
 * the fields of `staff` in its rows. While the form is open, the kinds of insurance are one text
 * with commas. `saved` splits it, so "a,b" becomes ["a", "b"], and the filter turns an empty text
 * into an empty list instead of a list with one empty entry.
 */
import { insurances, staffSizes } from '@/forms/insurance'
import { numberOf, person } from '@/forms/people'
import { defineForm, defineTable, yesNo } from '@/toolkit/definition'

/**
 * ZhengJianHaoMa is tied to the certificate type by the code given to `numberOf`, so the two must
 * be renamed together. In ShouJiHaoMa the label comes after the spread, because it has to replace
 * any label of the shared settings.
 */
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

/** Social-security registration, ordered separately from an establishment: the employer's details, and the staff to insure. */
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
        RenYuanGuiMo: { label: '人员规模', must: true, list: staffSizes },
        CanBaoDiQu: { label: '参保地', kind: 'region', must: true },
        CanJiaXianZhong: insurances,
      },
    },
    { title: '员工参保信息填报（选填）', fields: { YuanGongCanBao: { table: staff } } },
  ],
  // The field holds the kinds of insurance as one text, but the server gets them as a list.
  saved: { CanJiaXianZhong: ({ CanJiaXianZhong }) => CanJiaXianZhong.split(',').filter(Boolean) },
})
