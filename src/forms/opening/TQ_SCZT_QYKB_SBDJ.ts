/*
 * Defines the social-security registration: a section about the employer and an optional table of
 * staff. The place of insurance is one `region` field that spreads its answer over six fields
 * without settings of their own, listed in `parts`, where each code must match a declared field.
 * The staff sizes and kinds of insurance come from a shared module, and the sizes get a prompt
 * with an empty value in front.
 */
import { insurances, staffSizes } from '@/forms/insurance'
import { numberOf, person } from '@/forms/people'
import { defineForm, defineTable, yesNo } from '@/toolkit/definition'

/**
 * The required fields apply to a row, while the table itself has no `must`, in keeping with 选填 in
 * its title. The code given to `numberOf` must stay equal to the key of the certificate field
 * above it. The birth date is a question of its own and isn't derived from the certificate number.
 */
const staff = defineTable({
  title: '员工参保信息填报（选填）',
  fields: {
    XingMingSB_list: { ...person.name, label: '职工姓名' },
    XingBieSheBao_list: person.sex,
    ZhengJianLeiXing_list: person.certificate,
    ShenFenZhengHao_list: numberOf('ZhengJianLeiXing_list'),
    ChuShengRiQiSheBao_list: person.birth,
    RenYuanZhuangTai_list: { label: '人员状态', must: true, list: 'RADEDE_SC_SOCPERSTATE' },
    ShouJiHaoMa_list: { ...person.mobile, label: '手机号码' },
    YongGongXingShi_list: { label: '用工形式', must: true, list: 'RADEDE_SC_SOCEMPLOY' },
    GongZiZongE_list: { label: '工资总额（元/月）', must: true },
    CanJiaGongZuoShiJian_list: { label: '参加工作时间', kind: 'date', must: true },
    JiShuDengJi_list: { label: '管理岗位/专业技术等级/职业技术等级', must: true, list: 'RADEDE_SC_SOCSKILLLEVEL' },
    TuiYiJunRen_list: { label: '退役军人类别', must: true, list: 'RADEDE_SC_SOCEXSERVICEMAN' },
    CanBaoRiQi_list: { label: '参保日期', kind: 'date', must: true },
    ChangZhuDiZhi_list: { label: '常住详细地址', must: true },
  },
})

/** Social-security registration: the employer's details, and the staff to be insured. */
export default defineForm({
  sections: [
    {
      title: '企业参保信息填报（必填）',
      open: true,
      fields: {
        DanWeiLeiXingSheBao: { label: '单位类型', must: true, list: 'RADEDE_SC_SOCUNITTYPE' },
        LiShuGuanXi: { label: '隶属关系', must: true, list: 'RADEDE_SC_SOCSUBJECTION' },
        ShiFuCunZaiYouXiaoYongGong: { label: '是否存在有效用工', kind: 'radio', must: true, list: yesNo },
        RenYuanGuiMo: {
          label: '人员规模',
          must: true,
          list: [{ value: '', text: '--请选择--' }, ...staffSizes],
        },
        CanBaoDiSheng: {},
        CanBaoDiShiHidden: {},
        CanBaoDiQuHidden: {},
        CanBaoDiShengName: {},
        CanBaoDiShi: {},
        CanBaoDiQu: {},
        CanBaodi: {
          label: '参保地',
          kind: 'region',
          must: true,
          parts: ['CanBaoDiSheng', 'CanBaoDiShengName', 'CanBaoDiShiHidden', 'CanBaoDiShi', 'CanBaoDiQuHidden', 'CanBaoDiQu'],
        },
        CanJiaXianZhong: insurances,
      },
    },
    { title: '员工参保信息填报（选填）', fields: { YuanGongCanBao: { table: staff } } },
  ],
})
