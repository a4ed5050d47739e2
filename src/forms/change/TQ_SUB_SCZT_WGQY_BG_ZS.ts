import { addressParts } from '@/forms/address'
import { defineForm, type At } from '@/toolkit/definition'
import { amount, charactersSpecialCheck, wholeNumber } from '@/toolkit/rules'

/** Whoever only changes the floor area need not write the address otherwise than the register does. */
const registered = (detail: string, at: At) => Boolean(at.forms.TQ_SUB_SCZT_WGQY_BG_ZS_Y?.data.ZhuSuo_Y.endsWith(detail))

/** A company's domicile after the change. */
export default defineForm({
  sections: [
    {
      fields: {
        ZhuSuoBianGengHHH_show: { label: '住所', kind: 'domicile', must: true },
        ...addressParts('ZhuSuoBianGengHHH'),
        ZhuSuoBianGengHHH_hidden: { fixed: (data) => data.ZhuSuoBianGengHHH_show + data.ZhuSuoBianGengHou },
        ZhuSuoBianGengHou: {
          label: '住所详细地址',
          must: true,
          checks: [(value, _, at) => charactersSpecialCheck(value) || registered(value, at)],
        },
        ZhuSuoTiGongFangShi: { label: '住所提供方式', must: true, list: 'RADEDE_SC_DOMPROMODE' },
        YingYeMianJiPingFangMi: {
          label: '营业面积（平方米）',
          kind: 'number',
          must: true,
          checks: [[amount(2), '请输入正确的营业面积']],
        },
        FangWuShiYongQiXianNian: {
          label: '房屋使用期限（年）',
          kind: 'digits',
          must: true,
          checks: [[wholeNumber, '请输入大于0的整数']],
        },
      },
    },
  ],
})
