import { forgetPerson } from '@/forms/changes'
import { numberOf, person } from '@/forms/people'
import { defineForm, type At } from '@/toolkit/definition'

/**
 * Accepts seven or eight digits, without an area code. The registered number is also accepted, so that people who change
 * something else don't have to correct it.
 */
const localNumber = (number: string, _: unknown, at: At) =>
  /^\d{7,8}$/.test(number) || number === at.forms.TQ_SUB_SCZT_WGQY_BG_LLY_Y?.data.GuDingDianHuaLLY_Y

const forgetOldLiaison = forgetPerson('XingMingBGH', 'ZhengJianHaoMaLLYBG', [
  ['ZhengJianYouXiaoQiZiLLYBG'],
  ['ZhengJianYouXiaoQiZhiLLYBG'],
  ['YiDongDianHuaLLYBG'],
])

/** The one person whom the registry contacts about a company after the change. */
export default defineForm({
  sections: [
    {
      fields: {
        XingMingBGH: { label: '姓名', must: true, onChange: forgetOldLiaison },
        DianZiYouXiangLLYBG: person.email,
        ZhengJianLeiXingLLYBG: person.certificate,
        ZhengJianHaoMaLLYBG: { ...numberOf('ZhengJianLeiXingLLYBG'), onChange: forgetOldLiaison },
        ZhengJianYouXiaoQiZiLLYBG: {},
        ZhengJianYouXiaoQiZhiLLYBG: {},
        YiDongDianHuaLLYBG: person.mobile,
        GuDingDianHuaLLYBG: {
          label: '固定电话',
          kind: 'digits',
          checks: [[localNumber, '固定电话格式错误']],
          hint: '7或8位数字，不加区号',
        },
        RenYuanBiaoShiLLYBGH: { start: 'gslly' },
        BianGengLeiXingLLYBGH: { start: '2' },
      },
    },
  ],
})
