/*
 * Declares a form that asks for the same kinds of details about two persons, under the prefixes
 * BSR_ and SWDLR_, and then for the other tax data. Both persons use the same shared settings from
 * `person` and the same `ownMobile`, so a change to one of these affects both sections. Their
 * certificate numbers carry the same check.
 */
import { person } from '@/forms/people'
import { defineForm } from '@/toolkit/definition'
import { checkIdCardString } from '@/toolkit/rules'

/**
 * `must` comes after the spread, so it wins over the shared setting while the others stay. The
 * spread makes a new object, so other forms that use `person.mobile` keep their own requirement.
 */
const ownMobile = { ...person.mobile, must: false }

/** Tax registration, ordered separately from an establishment. The persons who deal with the tax office are optional. */
export default defineForm({
  title: '税务登记',
  sections: [
    {
      title: '办税人信息（选填）',
      open: true,
      fields: {
        BSR_XingMing: { label: '办税人姓名' },
        BSR_GuDingDianHua: person.phoneWithAreaCode,
        BSR_ShenFenZhengJianHao: { label: '办税人身份证件号', kind: 'idcard', checks: [checkIdCardString] },
        BSR_DianZiYouXiang: person.email,
        BSR_YiDongDianHua: ownMobile,
      },
    },
    {
      title: '税务代理人信息（选填）',
      fields: {
        SWDLR_XingMing: { label: '税务代理人姓名' },
        SWDLR_GuDingDianHua: person.phoneWithAreaCode,
        SWDLR_ShenFenZhengJian: { label: '税务代理人身份证件号', kind: 'idcard', checks: [checkIdCardString] },
        SWDLR_DianZiYouXiang: person.email,
        SWDLR_YiDongDianHua: ownMobile,
      },
    },
    {
      title: '其他登记信息',
      fields: {
        KeZhengZhuTiDengJiLeiXing: { label: '课征主体登记类型', must: true, list: 'RADEDE_SC_TAXREGTYPE' },
        ShiYongHuiJiZhiDu: { label: '适用会计制度', must: true, list: 'RADEDE_SC_ACCOUNTANT' },
        DaiShouDaiJiaoShuiZhong: { label: '代收代缴税种', list: 'RADEDE_SC_TAXPAYTYPE' },
        DaiShouDaiJiaoShuiKuanYeWuNaRo: { label: '代收代缴税款业务内容', kind: 'lines', max: 2000 },
        LiShuGuanXi: { label: '隶属关系', must: true, list: 'RADEDE_SC_SOCSUBJECTION' },
        FuYingXingYe: { label: '附营行业', list: 'RADEDE_SC_TAXSUBBUSIND' },
        WaiJiCongYeRenYuanRenShu: { label: '外籍从业人员人数（人）' },
        WangZhanWangZhi: { label: '网站网址', max: 2000 },
      },
    },
  ],
})
