import { isSame, unlessRegistered } from '@/forms/changes'
import { person } from '@/forms/people'
import { toast } from '@/platform/ask'
import { defineForm, yesNo, type At, type Data, type Field } from '@/toolkit/definition'
import type { ZoneRow } from '@/toolkit/records'
import { mobile, telephone } from '@/toolkit/rules'

const telephoneOfPerson = unlessRegistered(telephone, 'XinZengZhuYaoRenYuan_Y', 'GuDingDianHuaXZZYRYZS_Y')
/**
 * Accepts a number with area code and hyphen. The registered number is also accepted, so that people who change something else
 * don't have to correct it.
 */
export const telephoneAfter = Object.assign(
  (number: string, data: Data, at: At) =>
    telephoneOfPerson(number, data, at) || number === at.forms.TQ_SUB_SCZT_GSBG_FDDBR_Y?.data.FDDBR_GuDingDianHua_bef,
  { fault: telephone.fault },
)

/**
 * Whether the application also contains the form of the key persons. If it does, people choose the representative among these
 * persons.
 */
const besidePersons = (_: unknown, at: At) => at.otherInfo.formId === 'TQ_SCZT_NZGSBGX'
const keyOf = (row: Data) => [row.XingMingXZZYRYZS, row.ZhengJianHaoMaXZZYRYZS, row.ZhiWuXZZYRYZS].join(';')
const describe = ({ XingMingXZZYRYZS: name, ZhiWuXZZYRYZSName: position }: ZoneRow) => (position ? `${name}(${position})` : name)
/** The codes 408A to 408E are the positions of supervisors. */
const isSupervisor = (row: Data) => row.ZhiWuXZZYRYZS?.startsWith('408')
/** Supervisors can't be chosen. But if the chosen person already is a supervisor, the choice stays valid. */
const isCandidate = (row: Data, chosen: string) => !isSupervisor(row) || keyOf(row) === chosen
const representative = ({ FaDingDaiBiaoRen: key }: Data<'FaDingDaiBiaoRen'>, at: At) =>
  at.rows('XinZengZhuYaoRenYuan').find((row) => keyOf(row) === key)

/**
 * Copies a field from the row of the chosen key person. If no key person is chosen, the loaded value stays. If the row lacks the
 * field, the loaded value stays until people choose again.
 */
const copiedFrom = (field: string): Field<'FaDingDaiBiaoRen'> => ({ fixed: (data, at) => representative(data, at)?.[field] })
const own = {
  FDDBR_XingMing: copiedFrom('XingMingXZZYRYZS'),
  FDDBR_ZhengJianLeiXing: copiedFrom('ZhengJianLeiXingXZZYRYZS'),
  FDDBR_ZhengJianHaoMa: copiedFrom('ZhengJianHaoMaXZZYRYZS'),
  FDDBR_DianHua: copiedFrom('YiDongDianHuaXZZYRYZS'),
  FDDBR_GuoBie: copiedFrom('GuoBieHeDiQuXZZYRYZS'),
  FDDBR_XingBie: copiedFrom('XingBieXZZYRYZS'),
  FDDBR_WenHuaChengDu: copiedFrom('WenHuaChengDuXZZYRYZS'),
  FDDBR_MinZu: copiedFrom('MinZuXZZYRYZS'),
  // The rows of key persons have no political status.
  FDDBR_ZhengZhiMianMa: {},
  FDDBR_ZhuSuoSheng: copiedFrom('ZhuSuoShengXZZYRYZS'),
  FDDBR_ZhuSuoShi: copiedFrom('ZhuSuoShiXZZYRYZS'),
  FDDBR_ZhuSuoQu: copiedFrom('ZhuSuoQuXZZYRYZS'),
  FDDBR_ZhuSuoXiangXi: copiedFrom('ZhuSuoXiangXiDiZhiXZZYRYZS'),
  fddbrtelHidden: copiedFrom('GuDingDianHuaXZZYRYZS'),
}

const ownCodes = Object.keys(own) as (keyof typeof own)[]

/** The representative's telephone numbers, each with its field in the rows of the key persons. */
const telephones = { FDDBR_YiDongDianHua: 'YiDongDianHuaXZZYRYZS', FDDBR_GuDingDianHua: 'GuDingDianHuaXZZYRYZS' } as const
const telephoneCodes = Object.keys(telephones) as (keyof typeof telephones)[]

/**
 * If people correct the row of the chosen person, the choice follows. A telephone number follows too, unless people have typed
 * another number for the representative. If the certificate number is changed, the row may be about somebody else. Then the choice
 * doesn't follow.
 */
export function followRepresentative(row: Data, at: At) {
  const { before, forms, otherRows } = at
  const data = forms.TQ_SUB_SCZT_GSBG_FDDBR?.data
  // Somebody with two positions has two rows, so the number alone doesn't tell which row was chosen.
  if (!before || !data || representative(data, at)?.SUB_TBL_PK !== before.SUB_TBL_PK) return
  const chosen = data.FaDingDaiBiaoRen
  if (!isSame(row.ZhengJianHaoMaXZZYRYZS, before.ZhengJianHaoMaXZZYRYZS) || !isCandidate(row, chosen)) return
  // If another row also has the chosen key, that row stays chosen. People can give two rows the same position by mistake.
  if (keyOf(row) !== chosen && otherRows.some((other) => keyOf(other) === chosen)) return
  data.FaDingDaiBiaoRen = keyOf(row)
  for (const code of telephoneCodes) if (isSame(data[code], before[telephones[code]])) data[code] = row[telephones[code]]
}

/** If the representative is no longer among the key persons, the choice is cleared and has to be made again. */
export function askForRepresentativeAgain(data: Data, at: At) {
  if (!data.FaDingDaiBiaoRen || representative(data, at)) return
  for (const code of ['FaDingDaiBiaoRen', 'FDDBR_YiDongDianHua', 'FDDBR_GuDingDianHua', ...ownCodes]) data[code] = ''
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
            const candidates = at.rows('XinZengZhuYaoRenYuan').filter((row) => isCandidate(row, value))
            const people = candidates.map((row) => ({ value: keyOf(row), text: describe(row) }))
            if (value && !representative(data, at)) people.unshift({ value, text })
            return people.length ? people : '请先在“变更主要人员”中添加监事以外的人员'
          },
          onChange(data, at, replaced) {
            const row = representative(data, at)
            const { before } = at
            for (const code of telephoneCodes) {
              // A number that was typed before anybody was chosen stays if the row has none. The number of somebody else doesn't.
              const isRegistered = before?.FDDBR_XingMing && !before.FaDingDaiBiaoRen && data[code] === before[code]
              const isOfSomebodyElse = replaced.FaDingDaiBiaoRen || isRegistered
              data[code] = row?.[telephones[code]] || (isOfSomebodyElse ? '' : data[code])
            }
            for (const code of ownCodes) data[code] = ''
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
