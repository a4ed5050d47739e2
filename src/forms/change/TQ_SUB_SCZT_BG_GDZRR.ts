import { region } from '@/forms/address'
import { unlessRegistered } from '@/forms/changes'
import { contributionModes, paidIn, subscribed, sum } from '@/forms/contributions'
import { numberOf, person } from '@/forms/people'
import { defineForm, defineTable, yesNo, type At, type Data } from '@/toolkit/definition'
import { emptyTable } from '@/toolkit/records'
import { charactersSpecialCheck } from '@/toolkit/rules'

const contributions = defineTable({
  title: '出资情况',
  fields: {
    ChuZiEZRRGD: { label: '出资额（单位：万元）', kind: 'number', must: true, checks: [subscribed] },
    ShiJiaoEZRRGD: { label: '实缴出资额', kind: 'number', checks: [paidIn] },
    ChuZiZheMeiYuanZRRGD: {},
    ChuZiFangShiZRRGD: { label: '出资方式', must: true, list: contributionModes('1', '2', '3', '4', '7', '6', '9') },
    ChuZiShiJianZRRGD: { label: '出资时间', kind: 'date', must: true },
    ShiFuShiJiaoZRRGD: { list: yesNo },
  },
})

const nothingSubscribed = '认缴出资总额必须大于0'
const subscribes = (row: Data<'RenJiaoChuZiJinEZZRZS'>) => Number(row.RenJiaoChuZiJinEZZRZS) > 0
const total = (at: At, field: string) => sum(at.rows('ChuZiQingKuangZRRZS').map((row) => row[field]))

const shareholders = defineTable({
  title: '自然人股东信息',
  fields: {
    ZhongWaiBiaoShiZZRZS: { list: 'RADEDE_SC_ZWFBS' },
    TouZiRenMingChenZZRZS: {
      ...person.name,
      checks: [unlessRegistered(charactersSpecialCheck, 'TQ_SUB_GDZRR_Y', 'TouZiRenMingChenZZRZS_Y')],
    },
    XingBieZZRZS: { list: 'RADEDE_SC_SEX' },
    TouZiRenLeiXingZZRZS: { list: 'RADEDE_SC_TZRTYPE' },
    ZhengJianLeiXingZZRZS: person.certificate,
    TouZiRenZhengJianHaoMaZZRZS: numberOf('ZhengJianLeiXingZZRZS'),
    ZhengJianYouXiaoQiZiZZRZS: {},
    ZhengJianYouXiaoQiZhiZZRZS: {},
    MinZuZZRZS: { list: 'RADEDE_SC_NATION' },
    GuoJiZZRZS: person.country,
    ...region('住所', 'ZhuSuoZRR', ['ZhuSuoShengZRRZS', 'ZhuSuoShiZRRZS', 'ZhuSuoQuZRRZS'], { when: () => false }),
    ZhuSuoXiangXiDiZhiZRRZS: {},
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
    // If the register gives contributions without their total, the total is calculated here.
    if (!subscribes(row)) row.RenJiaoChuZiJinEZZRZS = total(at, 'ChuZiEZRRGD')
    if (!subscribes(row)) return ['ChuZiQingKuangZRRZS', nothingSubscribed]
  },
})

/** The people who own a company after the change, and what each of them contributes. */
export default defineForm({
  sections: [{ fields: { TQ_SUB_GDZRR: { table: shareholders } } }],
  // This table stays empty, because the contributions are saved in the rows of the shareholders.
  saved: { ZiRanRenGuDongChuZiQingKuang: emptyTable },
})
