import { region } from '@/forms/address'
import { isAlreadyAdded, isSame, unlessRegistered } from '@/forms/changes'
import { contributionModes, paidIn, subscribed, sum } from '@/forms/contributions'
import { numberOf, person } from '@/forms/people'
import { defineForm, defineTable, yesNo, type At, type Data } from '@/toolkit/definition'
import { emptyTable, type ZoneRow } from '@/toolkit/records'
import { personName } from '@/toolkit/rules'

const contributions = defineTable({
  title: '出资情况',
  fields: {
    ChuZiEZRRGD: { label: '出资额（单位：万元）', kind: 'amount', must: true, checks: [subscribed] },
    ShiJiaoEZRRGD: { label: '实缴出资额（单位：万元）', kind: 'amount', checks: [paidIn] },
    ChuZiZheMeiYuanZRRGD: {},
    ChuZiFangShiZRRGD: { label: '出资方式', must: true, list: contributionModes('1', '2', '3', '4', '7', '6', '9') },
    ChuZiShiJianZRRGD: { label: '出资时间', kind: 'date', must: true },
    ShiFuShiJiaoZRRGD: { list: yesNo },
  },
})

const nothingSubscribed = '认缴出资总额必须大于0'
const subscribes = (row: Data<'RenJiaoChuZiJinEZZRZS'>) => Number(row.RenJiaoChuZiJinEZZRZS) > 0
const total = (at: At, field: string) => sum(at.rows('ChuZiQingKuangZRRZS').map((row) => row[field]))

/** The details of a person that are filed, but never shown. They must be replaced if somebody else is typed into the row. */
const hiddenDetails = {
  ZhongWaiBiaoShiZZRZS: { list: 'RADEDE_SC_ZWFBS' },
  XingBieZZRZS: { list: 'RADEDE_SC_SEX' },
  TouZiRenLeiXingZZRZS: { list: 'RADEDE_SC_TZRTYPE' },
  ZhengJianYouXiaoQiZiZZRZS: {},
  ZhengJianYouXiaoQiZhiZZRZS: {},
  MinZuZZRZS: { list: 'RADEDE_SC_NATION' },
  ...region('住所', 'ZhuSuoZRR', ['ZhuSuoShengZRRZS', 'ZhuSuoShiZRRZS', 'ZhuSuoQuZRRZS'], { when: () => false }),
  ZhuSuoXiangXiDiZhiZRRZS: {},
}
/** The same details in the table before the change. */
const registeredDetails: Record<keyof typeof hiddenDetails, string> = {
  ZhongWaiBiaoShiZZRZS: 'ZhongWaiBiaoShiZZRZS_Y',
  XingBieZZRZS: 'XingBieZZRZS_Y',
  TouZiRenLeiXingZZRZS: 'TouZiRenLeiXingZZRZS_Y',
  ZhengJianYouXiaoQiZiZZRZS: 'ZhengJianYouXiaoQiZiZZRZS_Y',
  ZhengJianYouXiaoQiZhiZZRZS: 'ZhengJianYouXiaoQiZhiZZRZS_Y',
  MinZuZZRZS: 'MinZuZZRZS_Y',
  ZhuSuoZRR: 'ZhuSuoZRRZS',
  ZhuSuoShengZRRZS: 'ZhuSuoShengZRRZS_Y',
  ZhuSuoShengZRRZSName: 'ZhuSuoShengZRRZS_YName',
  ZhuSuoShiZRRZS: 'ZhuSuoShiZRRZS_Y',
  ZhuSuoShiZRRZSName: 'ZhuSuoShiZRRZS_YName',
  ZhuSuoQuZRRZS: 'ZhuSuoQuZRRZS_Y',
  ZhuSuoQuZRRZSName: 'ZhuSuoQuZRRZS_YName',
  ZhuSuoXiangXiDiZhiZRRZS: 'ZhuSuoXiangXiDiZhiZRRZS_Y',
}

/**
 * Replaces the hidden details if somebody else was typed into the row. A corrected name or number doesn't count. The register
 * lacks shareholders who were added with this change. They count as the same person while they keep their name or their number.
 */
function replaceHiddenDetails(row: Data, before: Data, registered: ZoneRow[]) {
  const { TouZiRenMingChenZZRZS: name, TouZiRenZhengJianHaoMaZZRZS: number } = row
  const { TouZiRenMingChenZZRZS: nameBefore, TouZiRenZhengJianHaoMaZZRZS: numberBefore } = before
  if (name === nameBefore && number === numberBefore) return
  const holderOf = (wanted: string) => registered.find((one) => wanted && isSame(one.TouZiRenZhengJianHaoMaZZRZS_Y, wanted))
  const holder = holderOf(number)
  const holderBefore = holderOf(numberBefore)
  // Two shareholders can have the same name. The one who stood in the row comes first.
  const candidates = holderBefore ? [holderBefore, ...registered] : registered
  const namesakeOf = (wanted: string) => candidates.find((one) => wanted && isSame(one.TouZiRenMingChenZZRZS_Y, wanted))
  const person = holder ?? namesakeOf(name)
  const keepsName = isSame(name, nameBefore)
  const isUnregistered = !person && !holderBefore && !namesakeOf(nameBefore)
  const isCorrected = holder ? holder === holderBefore : person && keepsName
  if (isCorrected || (isUnregistered && (keepsName || isSame(number, numberBefore)))) return
  for (const [code, codeBefore] of Object.entries(registeredDetails)) row[code] = person?.[codeBefore] ?? ''
}

const shareholders = defineTable({
  title: '自然人股东信息',
  fields: {
    ...hiddenDetails,
    TouZiRenMingChenZZRZS: {
      ...person.name,
      checks: [unlessRegistered(personName, 'TQ_SUB_GDZRR_Y', 'TouZiRenMingChenZZRZS_Y')],
    },
    ZhengJianLeiXingZZRZS: person.certificate,
    TouZiRenZhengJianHaoMaZZRZS: numberOf('ZhengJianLeiXingZZRZS'),
    GuoJiZZRZS: person.country,
    // These totals stay as the register gives them until people change a contribution.
    RenJiaoChuZiJinEZZRZS: { label: '认缴出资额', kind: 'locked', start: '0' },
    ShiJiaoChuZiEZZRZS: { label: '实缴出资额', kind: 'locked', start: '0' },
    RenJiaoZheMeiYuanZZRZS: { start: '0' },
    ShiJiaoZheMeiYuanZZRZS: { start: '0' },
    RenJiaoBiLiZRR: { start: '0' },
    ChuZiQingKuangZRRZS: {
      label: '出资情况',
      table: contributions,
      onChange(row, at) {
        row.RenJiaoChuZiJinEZZRZS = total(at, 'ChuZiEZRRGD')
        row.ShiJiaoChuZiEZZRZS = total(at, 'ShiJiaoEZRRGD')
      },
    },
    BianGengLeiXingZRRZS: { start: '2' },
    GuDongShuXingZRRZS: {},
    RenYuanBiaoShiZRRZS: { start: 'gdxx' },
    ChuZiBiLiZZRZS: {},
  },
  columns: ['TouZiRenMingChenZZRZS', 'TouZiRenZhengJianHaoMaZZRZS', 'RenJiaoChuZiJinEZZRZS'],
  accept(row, at) {
    if (isAlreadyAdded('TouZiRenZhengJianHaoMaZZRZS', row, at)) return ['TouZiRenZhengJianHaoMaZZRZS', '该人员已添加']
    // If the register gives contributions without their total, the total is calculated here.
    if (!subscribes(row)) row.RenJiaoChuZiJinEZZRZS = total(at, 'ChuZiEZRRGD')
    if (!subscribes(row)) return ['ChuZiQingKuangZRRZS', nothingSubscribed]
  },
  // The details are replaced here and not in `accept`, because people can still type the old person back into a refused row.
  verify(row: Data, at) {
    if (at.before) replaceHiddenDetails(row, at.before, at.rows('TQ_SUB_GDZRR_Y'))
  },
})

/** The people who own a company after the change, and what each of them contributes. */
export default defineForm({
  sections: [{ fields: { TQ_SUB_GDZRR: { table: shareholders } } }],
  // This table stays empty, because the contributions are saved in the rows of the shareholders.
  saved: { ZiRanRenGuDongChuZiQingKuang: emptyTable },
})
