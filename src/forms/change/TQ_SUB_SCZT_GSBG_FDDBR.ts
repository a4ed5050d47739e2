import { person } from '@/forms/people'
import { toast } from '@/platform/ask'
import { defineForm, yesNo, type At, type Data, type Field } from '@/toolkit/definition'
import type { ZoneRow } from '@/toolkit/records'
import { mobile } from '@/toolkit/rules'
import { telephoneAfter } from './TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR'

/**
 * Whether the application also contains the form of the key persons. If it does, people choose the representative among these
 * persons.
 */
const besidePersons = (_: unknown, at: At) => at.otherInfo.formId === 'TQ_SCZT_NZGSBGX'
const keyOf = (row: ZoneRow) => [row.XingMingXZZYRYZS, row.ZhengJianHaoMaXZZYRYZS, row.ZhiWuXZZYRYZS].join(';')
const describe = ({ XingMingXZZYRYZS: name, ZhiWuXZZYRYZSName: position }: ZoneRow) => (position ? `${name}(${position})` : name)
/** The codes 408A to 408E are the positions of supervisors. */
const isSupervisor = (row: ZoneRow) => row.ZhiWuXZZYRYZS?.startsWith('408')
const representative = ({ FaDingDaiBiaoRen: key }: Data<'FaDingDaiBiaoRen'>, at: At) =>
  at.rows('XinZengZhuYaoRenYuan').find((row) => keyOf(row) === key)

/** Copies a field from the row of the chosen key person. If no key person is chosen, the loaded value stays. */
const copiedFrom = (field: string): Field<'FaDingDaiBiaoRen'> => ({
  fixed(data, at) {
    const row = representative(data, at)
    return row && (row[field] ?? '')
  },
})
const own = {
  FDDBR_XingMing: copiedFrom('XingMingXZZYRYZS'),
  FDDBR_ZhengJianLeiXing: copiedFrom('ZhengJianLeiXingXZZYRYZS'),
  FDDBR_ZhengJianHaoMa: copiedFrom('ZhengJianHaoMaXZZYRYZS'),
  FDDBR_DianHua: copiedFrom('YiDongDianHuaXZZYRYZS'),
  FDDBR_GuoBie: copiedFrom('GuoBieHeDiQuXZZYRYZS'),
  FDDBR_XingBie: copiedFrom('XingBieXZZYRYZS'),
  FDDBR_WenHuaChengDu: copiedFrom('WenHuaChengDuXZZYRYZS'),
  FDDBR_MinZu: copiedFrom('MinZuXZZYRYZS'),
  // The rows of key persons have no political status, so this field is emptied.
  FDDBR_ZhengZhiMianMa: copiedFrom(''),
  FDDBR_ZhuSuoSheng: copiedFrom('ZhuSuoShengXZZYRYZS'),
  FDDBR_ZhuSuoShi: copiedFrom('ZhuSuoShiXZZYRYZS'),
  FDDBR_ZhuSuoQu: copiedFrom('ZhuSuoQuXZZYRYZS'),
  FDDBR_ZhuSuoXiangXi: copiedFrom('ZhuSuoXiangXiDiZhiXZZYRYZS'),
  fddbrtelHidden: copiedFrom('GuDingDianHuaXZZYRYZS'),
}

/** If the representative is no longer among the key persons, the choice is cleared and has to be made again. */
export function askForRepresentativeAgain(data: Data, at: At) {
  if (!data.FaDingDaiBiaoRen || representative(data, at)) return
  for (const code of ['FaDingDaiBiaoRen', 'FDDBR_YiDongDianHua', 'FDDBR_GuDingDianHua', ...Object.keys(own)]) data[code] = ''
  toast('人员有变动，请重新选择法定代表人')
}

/** The boards and the representative of a company after the change. */
export default defineForm({
  sections: [
    {
      fields: {
        ShiFuSheLiDongShiHui: { label: '是否设立董事会', kind: 'radio', must: true, list: yesNo },
        ShiFuSheLiJianShiHui: { label: '是否设立监事会', kind: 'radio', must: true, list: yesNo },
        FaDingDaiBiaoRen: {
          label: '法定代表人',
          must: true,
          when: besidePersons,
          hint: '从“变更主要人员”中选择，监事除外。',
          list(data, at) {
            const { FaDingDaiBiaoRen: value, FDDBR_XingMing: text } = data
            const candidates = at.rows('XinZengZhuYaoRenYuan').filter((row) => !isSupervisor(row) || keyOf(row) === value)
            const people = candidates.map((row) => ({ value: keyOf(row), text: describe(row) }))
            if (value && !representative(data, at)) people.unshift({ value, text })
            return people.length ? people : '请先在“变更主要人员”中添加监事以外的人员'
          },
          onChange(data, at) {
            const row = representative(data, at)
            data.FDDBR_YiDongDianHua = row?.YiDongDianHuaXZZYRYZS ?? ''
            data.FDDBR_GuDingDianHua = row?.GuDingDianHuaXZZYRYZS ?? ''
          },
        },
        ...own,
        FDDBR_RenYuanBiaoShi: {},
        FDDBR_BianGengBiaoShi: {},
        FDDBR_YiDongDianHua: { label: '法定代表人（移动电话）', kind: 'digits', must: true, checks: [mobile] },
        FDDBR_GuDingDianHua: { ...person.phoneWithAreaCode, label: '法定代表人（固定电话）', checks: [telephoneAfter] },
      },
    },
  ],
})
