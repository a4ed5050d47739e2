import { addressDetail, addressParts } from '@/forms/address'
import type { Group } from '@/forms/change-groups'
import { isUnchanged, withoutZeros } from '@/forms/changes'
import { levels, partsOf, placesOf } from '@/toolkit/address'
import { defineForm, type At, type Data } from '@/toolkit/definition'
import { getDataRt } from '@/toolkit/places'
import { amount, charactersSpecialCheck, wholeNumber } from '@/toolkit/rules'

const before = (at: At): Data | undefined => at.forms.TQ_SUB_SCZT_WGQY_BG_ZS_Y?.data
/**
 * Whether the address is still as registered. Such an address is accepted, so that people who change only the floor area don't
 * have to correct it.
 */
const isAsRegistered = (detail: string, at: At) => Boolean(before(at)?.ZhuSuo_Y.endsWith(detail))

/**
 * The detail of an address, without the names of province, city, district and street. Some registered addresses leave out some of
 * these names, or have blanks between them.
 */
function detailOf(address: string, names: string[]) {
  const region = names.join('')
  if (address.includes(region)) return address.replace(region, '')
  return names.reduce((rest, name) => (rest.startsWith(name) ? rest.slice(name.length).trimStart() : rest), address)
}

/** The new fields of the domicile, each with the field of its old value. */
const premises = {
  ZhuSuoTiGongFangShi: 'ZhuSuoTiGongFangShi_Y',
  YingYeMianJiPingFangMi: 'YingYeMianJiPingFangMi_Y',
  FangWuShiYongQiXianNian: 'FangWuShiYongQiXianNian_Y',
}

/** The group of forms that the domicile's switch turns on. */
export const domicile: Group<'TQ_SUB_SCZT_WGQY_BG_ZS'> = {
  after: ['TQ_SUB_SCZT_WGQY_BG_ZS'],
  /**
   * Fills in the registered domicile. The register has the whole address as one text, so the region and the detail are separated
   * here.
   */
  async copy({ TQ_SUB_SCZT_WGQY_BG_ZS_Y: { data: before }, TQ_SUB_SCZT_WGQY_BG_ZS: { data: after } }) {
    const codes = levels.map((level) => before[`ZhuSuoBianGengQ_${level}_hidden`])
    const { proname, cityname, couname, streename, showname } = await getDataRt(codes)
    const names = [proname, cityname, couname, streename]
    const places = names.map((text, at) => ({ text, value: codes[at] }))
    Object.assign(after, partsOf('ZhuSuoBianGengHHH_show', places))
    after.ZhuSuoBianGengHHH_show = showname
    after.ZhuSuoBianGengHou = detailOf(before.ZhuSuo_Y, names)
    for (const [code, codeBefore] of Object.entries(premises)) after[code] = withoutZeros(before[codeBefore])
  },
  repeated({ TQ_SUB_SCZT_WGQY_BG_ZS_Y: before, TQ_SUB_SCZT_WGQY_BG_ZS: after }) {
    const names = levels.map((level) => after.data[`ZhuSuoBianGengHHH_${level}`])
    /** Compares the codes of a place. If the register gives no code, the place's name must occur in the registered address. */
    const isSamePlace = (level: (typeof levels)[number], at: number) => {
      const was = before.data[`ZhuSuoBianGengQ_${level}_hidden`]
      return was ? after.data[`ZhuSuoBianGengHHH_${level}_hidden`] === was : before.data.ZhuSuo_Y.includes(names[at])
    }
    return (
      after.data.ZhuSuoBianGengHou === detailOf(before.data.ZhuSuo_Y, names) &&
      levels.every(isSamePlace) &&
      isUnchanged(premises, after, before)
    )
  },
}

/** A company's domicile after the change. */
export default defineForm({
  sections: [
    {
      fields: {
        ZhuSuoBianGengHHH_show: {
          label: '住所',
          kind: 'domicile',
          must: true,
          // If the register gives no codes for the region, the detail still contains the region's names. They are removed when
          // people choose the region.
          onChange(data, at) {
            const { ZhuSuo_Y: address, ZhuSuoBianGengQ_str_hidden: street } = before(at) ?? {}
            if (street && data.ZhuSuoBianGengHou !== address) return
            const names = placesOf(data, 'ZhuSuoBianGengHHH_show').map(({ text }) => text)
            data.ZhuSuoBianGengHou = detailOf(data.ZhuSuoBianGengHou, names)
          },
        },
        ...addressParts('ZhuSuoBianGengHHH'),
        ZhuSuoBianGengHHH_hidden: { fixed: (data) => data.ZhuSuoBianGengHHH_show + data.ZhuSuoBianGengHou },
        ZhuSuoBianGengHou: {
          ...addressDetail,
          label: '住所详细地址',
          checks: [(value, _, at) => charactersSpecialCheck(value) || isAsRegistered(value, at)],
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
