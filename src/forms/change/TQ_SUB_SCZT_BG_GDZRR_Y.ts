/*
 * Defines the form for the people who owned the company before the change, with a table of
 * contributions inside each shareholder's row. The form for the time after the change searches
 * these rows by number and name when somebody else is typed into a row, and copies details from
 * the one it finds. Its map `registeredDetails` lists the keys used here, including those of the
 * region, so both have to change together.
 */
import { region } from '@/forms/address'
import { contributionModes } from '@/forms/contributions'
import { defineForm, defineTable, yesNo } from '@/toolkit/definition'
import { emptyTable } from '@/toolkit/records'

/**
 * `columns` picks four of the six fields, without `ShiFuShiJiao` and the unlabelled
 * `ChuZiEZheMeiYuanZRRGD_Y`.
 */
const contributions = defineTable({
  title: '出资情况',
  fields: {
    ChuZiE: { label: '出资额' },
    ChuZiEZheMeiYuanZRRGD_Y: {},
    ShiJiaoE: { label: '实缴出资额' },
    ChuZiFangShi: { label: '出资方式', list: contributionModes('1', '2', '3', '4', '7', '6', '9') },
    ChuZiShiJian: { label: '出资时间', kind: 'date' },
    ShiFuShiJiao: { label: '是否实缴', list: yesNo },
  },
  columns: ['ChuZiE', 'ShiJiaoE', 'ChuZiFangShi', 'ChuZiShiJian'],
})

/**
 * Fields with this condition stay in the definition although it is never met.
 */
const never = () => false

/**
 * Fields without a label aren't superfluous: sex, nation and the certificate's period are among
 * the details that are copied into the new table.
 */
const shareholders = defineTable({
  title: '原自然人股东信息',
  fields: {
    ZhongWaiBiaoShiZZRZS_Y: { list: 'RADEDE_SC_ZWFBS' },
    TouZiRenMingChenZZRZS_Y: { label: '姓名' },
    XingBieZZRZS_Y: { list: 'RADEDE_SC_SEX' },
    TouZiRenLeiXingZZRZS_Y: { list: 'RADEDE_SC_TZRTYPE' },
    ZhengJianLeiXingZZRZS_Y: { label: '证件类型', list: 'RADEDE_SC_CERTYPE' },
    TouZiRenZhengJianHaoMaZZRZS_Y: { label: '证件号码' },
    ZhengJianYouXiaoQiZiZZRZS_Y: {},
    ZhengJianYouXiaoQiZhiZZRZS_Y: {},
    MinZuZZRZS_Y: { list: 'RADEDE_SC_NATION' },
    GuoJiZZRZS_Y: { label: '国籍', when: never, list: 'RADEDE_SC_COUNTRY' },
    ...region('住所', 'ZhuSuoZRRZS', ['ZhuSuoShengZRRZS_Y', 'ZhuSuoShiZRRZS_Y', 'ZhuSuoQuZRRZS_Y'], { when: never, must: false }),
    ZhuSuoXiangXiDiZhiZRRZS_Y: {},
    RenJiaoChuZiJinEZZRZS_Y: { label: '认缴出资额' },
    ShiJiaoChuZiEZZRZS_Y: { label: '实缴出资额' },
    RenJiaoZheMeiYuanZRR_Y: {},
    ShiJiaoZheMeiYuanZZRZS_Y: {},
    RenJiaoZheMeiYuanZZRZS_Y: {},
    ChuZiQingKuangZRRZS_Y: { label: '出资情况', table: contributions },
    ChuZiBiLiZZRZS_Y: {},
    RenYuanBiaoShiZRRZS_Y: { start: 'gdxx' },
    GuDongShuXingZRRZS_Y: {},
    BianGengLeiXingZZRZS_Y: { start: '1' },
  },
  columns: ['TouZiRenMingChenZZRZS_Y', 'TouZiRenZhengJianHaoMaZZRZS_Y', 'RenJiaoChuZiJinEZZRZS_Y'],
})

/** The people who owned a company before the change, and what each of them had contributed. */
export default defineForm({
  sections: [{ fields: { TQ_SUB_GDZRR_Y: { table: shareholders } } }],
  saved: { ZiRanRenGuDongChuZiQing_Y: emptyTable },
})
