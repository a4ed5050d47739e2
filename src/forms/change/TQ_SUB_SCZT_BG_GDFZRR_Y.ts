/*
 * Defines the form for the units and contributions before the change, as two tables without a link
 * between their rows. The form for the time after the change reads both: if the old contributions
 * already stood without a unit, it accepts the same state among the new ones. It also hands the
 * keys of the old name and the old detailed address to its checks, so a rename here has to be
 * repeated there.
 */
import { region } from '@/forms/address'
import { contributionModes } from '@/forms/contributions'
import { defineForm, defineTable, yesNo } from '@/toolkit/definition'

/**
 * Nothing in this table is required, and the region says so explicitly with `must: false`. The
 * amounts have no `kind` and are limited only in length, while the table for the new values uses
 * 'amount' and 'number' for them.
 */
const shareholders = defineTable({
  title: '非自然人股东信息',
  fields: {
    ZhongWaiBiaoShiFZRRZS_Y: { label: '中外方标识', list: 'RADEDE_SC_ZWFBS' },
    TouZiRenMingChenFZRRZS_Y: { label: '单位名称', max: 255 },
    DanWeiLeiXingFZRRZS_Y: { label: '单位类型', list: 'RADEDE_SC_DWLX' },
    ZhengZhaoLeiXingFZRRZS_Y: { label: '证照类型', list: 'RADEDE_SC_LICENSETYPE' },
    ZhengZhaoHaoMaFZRRZS_Y: { label: '证照号码', max: 255 },
    ZhengZhaoYouXiaoQiZiFZRR_Y: { label: '证照有效期自', kind: 'date' },
    ZhengZhaoYouXiaoQiZhiFZRR_Y: { label: '证照有效期至', kind: 'date' },
    GuoJiaHeDiQuFZRRZS_Y: { label: '国家和地区', list: 'RADEDE_SC_COUNTRY' },
    YiDongDianHuaFZRRZS_Y: { label: '移动电话', max: 255 },
    ...region('地址', 'DiZhiFZRRZS_Y', ['DiZhiShengFZRRZS_Y', 'DiZhiShiFZRRZS_Y', 'DiZhiQuFZRRZS_Y'], { must: false }),
    DiZhiXiangXiDiFZRRZS_Y: { label: '详细地址', max: 255 },
    RenJiaoChuZiJinEFZRRZS_Y: { label: '认缴出资额', max: 255 },
    ShiJiaoChuZiEFZZRSZ_Y: { label: '实缴出资额', max: 255 },
    RenJiaoZheMeiYuanFZRRZS_Y: { label: '认缴出资额折万美元', max: 255 },
    ShiJiaoZheMeiYuanFZRRZS_Y: { label: '实缴出资额折万美元', max: 255 },
    RenJiaoBiLiFZRR_Y: { label: '认缴出资比例', max: 255 },
    ChuZiQingKuangFZRRZS_Y: {},
    ChuZiBiLiFZRRZS_Y: { label: '出资比例', max: 255 },
    RenYuanBiaoShiFZRRZS_Y: { start: 'gdxx' },
    GuDongShuXingFZRRZS_Y: { start: '1' },
    BianGengLeiXingFZRRZS_Y: { start: '1' },
  },
  columns: ['TouZiRenMingChenFZRRZS_Y', 'ZhengZhaoHaoMaFZRRZS_Y', 'RenJiaoChuZiJinEFZRRZS_Y'],
})

/**
 * 'A' is among the modes here but not in the table for new contributions, so the two lists can't
 * simply be shared.
 */
const contributions = defineTable({
  title: '出资情况',
  fields: {
    ChuZiEFZRR_Y: { label: '出资额', max: 255 },
    ChuZiZheMeiYuanFZRR_Y: { label: '出资额折万美元', max: 255 },
    ChuZiFangShiFZRR_Y: { label: '出资方式', list: contributionModes('1', '2', '3', '4', 'A', '7', '6', '9') },
    ChuZiShiJianFZRR_Y: { label: '出资时间', kind: 'date' },
    ShiFuShiJiaoFZRR_Y: { label: '是否实缴', list: yesNo },
  },
})

/**
 * The enterprises and other units that owned a company before the change, and their contributions. The form doesn't say who made
 * which contribution.
 */
export default defineForm({
  sections: [
    {
      fields: {
        TQ_SUB_GDFZRR_Y: { table: shareholders },
        FeiZiRanRenGuDongChuZiQing_Y: { label: '出资情况', table: contributions },
      },
    },
  ],
})
