/*
 * Defines the registration with the housing fund in two sections, one for the person who handles
 * it and one for the account and payments. The handler's questions come from the shared `person`
 * set, with a different label for the mobile number. `numberOf` receives the code of the
 * certificate type, so the check of the number depends on that field. No answer here shows or
 * hides another.
 */
import { numberOf, person } from '@/forms/people'
import { defineForm, yesNo } from '@/toolkit/definition'
import { charactersSpecialCheck, enterpriseName } from '@/toolkit/rules'

/**
 * Both percentage fields share this list. Its first entry is a prompt with an empty value, and the
 * others use the same string as value and text, so '5' stands for 5%, with the percent sign in the
 * label.
 */
const ratios = [{ value: '', text: '--请选择--' }, ...['5', '6', '7', '8', '9', '10', '11', '12'].map((value) => ({ value, text: value }))]

/** Registration with the housing fund: the person who handles it, and the percentages that the employer and the staff pay. */
export default defineForm({
  sections: [
    {
      title: '经办人信息',
      open: true,
      fields: {
        XingMingGJJing: person.name,
        LianXiDianHua_H: { ...person.mobile, label: '联系电话' },
        ZhengJianLeiXing_X: person.certificate,
        ZhengJianHaoMa_M: numberOf('ZhengJianLeiXing_X'),
      },
    },
    {
      title: '公积金信息',
      fields: {
        DanWeiLiShuGuanXi: { label: '单位隶属关系', must: true, list: 'RADEDE_SC_SUBJECTION' },
        DanWeiJingJiLeiXing: { label: '单位经济类型', must: true, list: 'RADEDE_SC_ACCECOTYPE' },
        DanWeiFaXinRi: { label: '单位发薪日', kind: 'monthday', must: true },
        JiaoJiaoRi: { label: '缴交日', kind: 'monthday', must: true },
        DanWeiKaiHuYinXingMingChen: { label: '单位开户银行名称', checks: [charactersSpecialCheck], hint: '不能有空格、括号等符号' },
        DanWeiKaiHuYinXingZhangHao: { label: '单位开户银行账号', checks: [charactersSpecialCheck], hint: '不能有空格' },
        DanWeiKaiHuMingChen: { label: '单位开户名称', checks: [enterpriseName] },
        DanWeiXingZhi: { label: '单位性质', must: true, list: 'RADEDE_SC_ACCUNITPROP' },
        DanWeiJiaoCunBiLi: { label: '单位缴存比例（%）', must: true, list: ratios },
        GeRenJiaoCunBiLi: { label: '个人缴存比例（%）', must: true, list: ratios },
        QiYeYuanGongCanBaoRenYuan: { label: '企业员工参保人员', kind: 'radio', must: true, list: yesNo },
        ZhongXinDaiMaShi: { label: '中心代码', list: 'RADEDE_SC_ACCCENTERCODE' },
        ZhongXinDaiMaQu: { label: '中心代码', list: 'RADEDE_SC_ACCCENTERCODE' },
      },
    },
  ],
})
