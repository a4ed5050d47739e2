/*
 * Declares a form with a section for the person who handles the registration and one for the fund
 * details. Most settings are fixed, but some work through the form's data while people fill it in:
 * the personal percentage is read from DanWeiJiaoCunBiLi, and the second centre field takes its
 * choices from the first.
 */
import { numberOf, person } from '@/forms/people'
import { defineForm } from '@/toolkit/definition'
import { dictionary } from '@/toolkit/dictionaries'

/**
 * Value and text are the same, so a percentage reads alike here and in the field that copies it.
 */
const ratios = ['5', '6', '7', '8', '9', '10', '11', '12'].map((value) => ({ value, text: value }))

/** Housing-fund registration, ordered separately from an establishment. The staff pay the same percentage as their employer. */
export default defineForm({
  title: '公积金登记',
  sections: [
    {
      title: '经办人信息',
      open: true,
      fields: {
        XingMing: { label: '姓名', must: true },
        LianXiDianHua: { ...person.mobile, label: '联系电话' },
        ZhengJianLeiXing: person.certificate,
        ZhengJianHaoMa: numberOf('ZhengJianLeiXing'),
      },
    },
    {
      title: '公积金信息',
      fields: {
        DanWeiLiShuGuanXi: { label: '单位隶属关系', must: true, list: 'RADEDE_SC_SUBJECTION' },
        DanWeiJingJiLeiXing: { label: '单位经济类型', must: true, list: 'RADEDE_SC_ACCECOTYPE' },
        DanWeiFaXinRi: { label: '单位发薪日', kind: 'date', must: true },
        JiaoJiaoRi: { label: '缴交日', must: true },
        DanWeiKaiHuYinXingMingChen: { label: '单位开户银行名称' },
        DanWeiKaiHuYinXingZhangHao: { label: '单位开户银行账号' },
        DanWeiKaiHuMingChen: { label: '单位开户名称' },
        DanWeiXingZhi: { label: '单位性质', must: true, list: 'RADEDE_SC_ACCUNITPROP' },
        DanWeiJiaoCunBiLi: { label: '单位缴存比例（%）', must: true, list: ratios },
        GeRenJiaoCunBiLi: { label: '个人缴存比例（%）', must: true, fixed: (data) => data.DanWeiJiaoCunBiLi },
        ZhongXinDaiMaShi: {
          label: '中心代码',
          list: 'RADEDE_SC_ACCCENTERCODE',
          // The code chosen below belongs to the former parent, so it is emptied; otherwise the
          // two codes could contradict each other.
          onChange: (data) => (data.ZhongXinDaiMaQu = ''),
        },
        ZhongXinDaiMaQu: {
          label: '',
          placeholder: '请选择中心代码',
          // Without a parent code, a text takes the place of the choices and no dictionary is
          // requested.
          list: ({ ZhongXinDaiMaShi: parentCode }) =>
            parentCode ? dictionary('RADEDE_SC_ACCCENTERCODE', { parentCode }) : '请先选择公积金中心',
        },
      },
    },
  ],
})
