/*
 * Defines a form with two separate tables, one for the units that hold shares and one for
 * contributions. Rules for a single unit sit in the first table: its name and number share a
 * change handler, and `accept` turns down a unit that is already there. The rule that spans both
 * tables runs in `lastly`, which looks only at whether they have rows. Several rules also refer to
 * the old values by the table and field keys of the form for the time before the change, so those
 * keys must stay the same in both files.
 */
import { addressDetail, region } from '@/forms/address'
import { registeredForms } from '@/forms/change-groups'
import { forgetPerson, isAlreadyAdded, unlessRegistered } from '@/forms/changes'
import { contributionModes } from '@/forms/contributions'
import { person } from '@/forms/people'
import { defineForm, defineTable, yesNo, type At } from '@/toolkit/definition'
import { certificateNumber, charactersSpecialCheck, decimal, enterpriseName, notBefore } from '@/toolkit/rules'

/**
 * This is a constant because it's needed twice: its fields are spread into the table, and its keys
 * tell `forgetOldEnterprise` which address fields belong to the old enterprise.
 */
const place = region('地址', 'DiZhiFZRR', ['DiZhiShengFZRRZS', 'DiZhiShiFZRRZS', 'DiZhiQuFZRRZS'])
/**
 * The first two arguments are the name and the number, which identify the enterprise, and the
 * lists name the details that depend on it. A new detail of this sort has to be added here too.
 * `Object.keys` returns plain strings, hence the cast.
 */
const forgetOldEnterprise = forgetPerson('TouZiRenMingChenFZRRZS', 'TouZiRenZhengZhaoHaoMaFZRRZS', [
  ['ZhengZhaoYouXiaoQiZiFZRR'],
  ['ZhengZhaoYouXiaoQiZhiFZRR'],
  ['YiDongDianHuaFZRRZS'],
  Object.keys(place) as (keyof typeof place)[],
  ['DiZhiXiangXiDiZhiFZRRZS'],
])

/**
 * `unlessRegistered` wraps a check together with the table and field that hold the old value.
 * `BianGengLeiXingFZRRZS` starts with '2' here and its counterpart with '1' in the table of old
 * values, as in the two tables for people.
 */
const shareholders = defineTable({
  title: '非自然人股东信息',
  fields: {
    ZhongWaiBiaoShiFZRRZS: { label: '中外方标识', list: 'RADEDE_SC_ZWFBS' },
    TouZiRenMingChenFZRRZS: {
      label: '单位名称',
      must: true,
      onChange: forgetOldEnterprise,
      checks: [unlessRegistered(enterpriseName, 'TQ_SUB_GDFZRR_Y', 'TouZiRenMingChenFZRRZS_Y')],
    },
    DanWeiLeiXingFZRRZS: { label: '单位类型', must: true, list: 'RADEDE_SC_DWLX' },
    ZhengZhaoLeiXingFZRRZS: { label: '证照类型', must: true, list: 'RADEDE_SC_LICENSETYPE' },
    TouZiRenZhengZhaoHaoMaFZRRZS: {
      label: '证照号码',
      must: true,
      onChange: forgetOldEnterprise,
      checks: [certificateNumber('ZhengZhaoLeiXingFZRRZS')],
    },
    ZhengZhaoYouXiaoQiZiFZRR: { label: '证照有效期自', kind: 'date' },
    ZhengZhaoYouXiaoQiZhiFZRR: {
      label: '证照有效期至',
      kind: 'date',
      checks: [notBefore('ZhengZhaoYouXiaoQiZiFZRR', '证照有效期自不能大于证照有效期至')],
    },
    GuoJiaHeDiQuFZRRZS: { label: '国家和地区', must: true, list: 'RADEDE_SC_COUNTRY' },
    YiDongDianHuaFZRRZS: { ...person.mobile, must: false },
    ...place,
    DiZhiXiangXiDiZhiFZRRZS: {
      ...addressDetail,
      label: '详细地址',
      checks: [unlessRegistered(charactersSpecialCheck, 'TQ_SUB_GDFZRR_Y', 'DiZhiXiangXiDiFZRRZS_Y')],
    },
    RenJiaoChuZiJinEFZRRZS: { label: '认缴出资额（万元）', kind: 'amount', must: true },
    ShiJiaoChuZiEFZZRZS: { label: '实缴出资额（万元）', kind: 'amount' },
    RenJiaoZheMeiYuanFZRRZS: { label: '认缴出资额折万美元（万美元）', kind: 'number' },
    ShiJiaoZheMeiYuanFZRRZS: { label: '实缴出资额折万美元（万美元）', kind: 'number' },
    RenJiaoBiLiFZZR: { label: '认缴出资比例（%）', kind: 'number' },
    ChuZiQingKuangFZRRZS: {},
    BianGengLeiXingFZRRZS: { start: '2' },
    GuDongShuXingFZRRZS: { start: '1' },
    RenYuanBiaoShiFZRRZS: { start: 'gdxx' },
    ChuZiBiLiFZRRZS: { label: '出资比例', kind: 'number', checks: [decimal] },
  },
  columns: ['TouZiRenMingChenFZRRZS', 'TouZiRenZhengZhaoHaoMaFZRRZS', 'RenJiaoChuZiJinEFZRRZS'],
  // Only the number is passed for the comparison, not the name. A refusal is a pair of field key
  // and message; without a return value, the row is accepted.
  accept(row, at) {
    if (isAlreadyAdded('TouZiRenZhengZhaoHaoMaFZRRZS', row, at)) return ['TouZiRenZhengZhaoHaoMaFZRRZS', '该单位已添加']
  },
})

/**
 * The modes leave out 'A', which the table of old contributions still has.
 */
const contributions = defineTable({
  title: '出资情况',
  fields: {
    ChuZiEFZRRGD: { label: '出资额（单位：万元）', kind: 'amount', must: true },
    ShiJiaoEFZRR: { label: '实缴出资额（单位：万元）', kind: 'amount' },
    ChuZiZheMeiYuanFZRRGD: { label: '出资额折万美元', kind: 'number' },
    ChuZiFangShiFZRRGD: { label: '出资方式', must: true, list: contributionModes('1', '2', '3', '4', '7', '6', '9') },
    ChuZiShiJianFZRRGD: { label: '出资时间', kind: 'date', must: true },
    ShiFuShiJiaoFZRRGD: { label: '是否实缴', must: true, list: yesNo },
  },
})

/** Whether contributions are left without any enterprise. */
const areLeft = (contributions: object[] = [], enterprises: object[] = []) => contributions.length > 0 && !enterprises.length

/**
 * Refuses contributions that are left after their enterprise was deleted. The register itself can have contributions without an
 * enterprise, among the old values or among the new ones. Then they are accepted.
 */
async function refuseLeftContributions(_: unknown, at: At): Promise<['FeiZiRanRenGuDongChuZiQingKuan', string] | undefined> {
  // With two contributions and no enterprise, `areLeft` is true and the checks go on. With two
  // contributions and one enterprise, or with both tables empty, it is false and the form is
  // accepted here.
  if (!areLeft(at.rows('FeiZiRanRenGuDongChuZiQingKuan'), at.rows('TQ_SUB_GDFZRR'))) return
  if (areLeft(at.rows('FeiZiRanRenGuDongChuZiQing_Y'), at.rows('TQ_SUB_GDFZRR_Y'))) return
  // This request comes last because the rows at hand often settle the matter without it. The
  // default `{}` lets the next line read from a form that isn't in the answer. If the request
  // fails, the error passes on to the caller, since nothing catches it here.
  const { TQ_SUB_SCZT_BG_GDFZRR: registered = {} } = await registeredForms(at)
  // If a table is absent, `?.` gives undefined and `areLeft` takes it as an empty list. So without
  // registered contributions the result is false, and the refusal follows.
  if (areLeft(registered.FeiZiRanRenGuDongChuZiQingKuan?.zoneData, registered.TQ_SUB_GDFZRR?.zoneData)) return
  return ['FeiZiRanRenGuDongChuZiQingKuan', '没有非自然人股东，请删除出资情况']
}

/**
 * The enterprises and other units that own a company after the change, and their contributions. The form doesn't say who made
 * which contribution.
 */
export default defineForm({
  sections: [
    {
      fields: {
        TQ_SUB_GDFZRR: { table: shareholders },
        FeiZiRanRenGuDongChuZiQingKuan: { label: '出资情况', table: contributions },
      },
    },
  ],
  lastly: refuseLeftContributions,
})
