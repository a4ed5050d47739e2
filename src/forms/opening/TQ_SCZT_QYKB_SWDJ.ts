import { person } from '@/forms/people'
import { defineForm, yesNo } from '@/toolkit/definition'
import { charactersSpecialCheck, checkIdCardString, digits, fixedLine, mobile, personName, webAddress } from '@/toolkit/rules'

/** Tax registration: invoices, who deals with the tax office, and how the enterprise is taxed. */
export default defineForm({
  sections: [
    {
      fields: {
        ShiFuShenLingFaPiao: { label: '是否申领发票', kind: 'radio', must: true, list: yesNo },
      },
    },
    {
      title: '办税人信息',
      fields: {
        BSR_XingMing: { ...person.name, label: '办税人姓名' },
        BSR_GuDingDianHua: { label: '固定电话', checks: [fixedLine] },
        BSR_ShenFenZhengJianHao: { label: '办税人身份证件号', kind: 'idcard', must: true, checks: [checkIdCardString] },
        BSR_DianZiYouXiang: person.email,
        BSR_YiDongDianHua: person.mobile,
      },
    },
    {
      title: '税务代理人信息（选填）',
      fields: {
        SWDLR_XingMing: { label: '税务代理人姓名', checks: [personName] },
        SWDLR_GuDingDianHua: { label: '固定电话', checks: [fixedLine] },
        SWDLR_ShenFenZhengJian: { label: '税务代理人身份证件号', kind: 'idcard', checks: [checkIdCardString] },
        SWDLR_DianZiYouXiang: person.email,
        SWDLR_YiDongDianHua: { label: '移动电话', kind: 'digits', checks: [mobile] },
      },
    },
    {
      title: '其他登记信息',
      fields: {
        KeZhengZhuTiDengJiLeiXing: { label: '课征主体登记类型', must: true, list: 'RADEDE_SC_TAXREGTYPE' },
        ShiYongHuiJiZhiDu: { label: '适用会计制度', must: true, list: 'RADEDE_SC_ACCOUNTANT' },
        DaiShouDaiJiaoShuiZhong: { label: '代收代缴税种', list: 'RADEDE_SC_TAXPAYTYPE' },
        DaiShouDaiJiaoShuiKuanYeWuNaRo: {
          label: '代收代缴税款业务内容',
          kind: 'lines',
          checks: [charactersSpecialCheck],
          hint: '不能有空格和标点符号',
        },
        LiShuGuanXi: { label: '隶属关系', must: true, list: 'RADEDE_SC_SOCSUBJECTION' },
        FuYingXingYe: { label: '附营行业', list: 'RADEDE_SC_TAXSUBBUSIND' },
        WaiJiCongYeRenYuanRenShu: { label: '外籍从业人员人数（人）', kind: 'digits', checks: [digits] },
        WangZhanWangZhi: { label: '网站网址', checks: [webAddress] },
      },
    },
  ],
})
