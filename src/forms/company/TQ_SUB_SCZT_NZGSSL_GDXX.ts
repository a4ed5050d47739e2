/*
 * Collects who founds the company and what each founder contributes, in one table for people and
 * one for enterprises, with a nested table of contributions in each row. The company's type
 * decides which table is shown, which rows can be added or removed and how many founders are
 * accepted. Amounts flow upwards: contributions are summed into their founder's row, and the
 * exported totals add up those rows from both tables. `prefill` brings only names and
 * certificates, so an empty sum marks a founder who still has to be completed.
 */
import { todayInChina } from '@/app/text'
import { addressDetail, region } from '@/forms/address'
import { confirmAmount, contributionModes, paidIn, percent, subscribed, sum } from '@/forms/contributions'
import { birthDateOf, numberOf, person, checkRestrictions, tooYoung } from '@/forms/people'
import { defineForm, defineTable, type At } from '@/toolkit/definition'
import { column } from '@/toolkit/records'
import { enterpriseName, sameNumber } from '@/toolkit/rules'

/**
 * Without a type the result is empty text. Then `byEnterprise` and `byPerson` are both false, and
 * `refuseNumber` sets no limits.
 */
const typeOf = ({ basic: { QiYeLeiXing = '' } }: At) => QiYeLeiXing
/** Companies that one enterprise founds alone, and companies that one person founds alone. */
const byEnterprise = (at: At) => ['1123', '1152', '1153'].includes(typeOf(at))
const byPerson = (at: At) => typeOf(at) === '1151'
/**
 * Types with exactly one founder. The list includes the types of `byEnterprise` and `byPerson`, so
 * a type added there belongs here too.
 */
const byOne = ['1123', '1151', '1152', '1153', '5140', '5150', '5160', '6140', '6150', '6160']
const onlyOne = '自然人独资或法人独资类型只能增加一条投资人信息'

// ---- Contributions: amounts in units of 10,000 yuan

const nothingSubscribed = '认缴出资总额必须大于0'
const tooMuch = '实缴出资额不能大于认缴出资额'
/** Whether more is paid in than subscribed. This is false if one of the amounts isn't a number, because that has a fault of its own. */
const exceeds = (paid: string, subscribed: string) => Number(paid) > Number(subscribed || paid)
/**
 * The date constructor carries days that don't exist into the next month: from 29 February 2028,
 * the last day is 1 March 2033.
 */
const inFiveYears = (): [Date, Date] => {
  const today = todayInChina()
  return [today, new Date(today.getFullYear() + 5, today.getMonth(), today.getDate())]
}
/**
 * Makes a `fixed` function that adds up one column of a nested table. The sum becomes a field of
 * the founder's row, where `accept` and the totals below read it.
 */
const total = (table: string, field: string) => (_: unknown, at: At) => sum(at.rows(table).map((row) => row[field]))

const contributions = defineTable({
  title: '出资情况',
  fields: {
    ChuZiEZRRGD: { label: '认缴出资额（万元）', kind: 'amount', must: true, checks: [subscribed] },
    ShiJiaoEZRRGD: {
      label: '实缴出资额（万元）',
      kind: 'amount',
      checks: [paidIn, [(paid, row) => !exceeds(paid, row.ChuZiEZRRGD), tooMuch]],
    },
    ChuZiFangShiZRRGD: { label: '出资方式', must: true, list: contributionModes('1', '2', '3', '4', '6', '7', '9') },
    ChuZiShiJianZRRGD: { label: '出资时间', kind: 'date', must: true, between: inFiveYears },
  },
  asText: { ChuZiE: 'ChuZiEZRRGD', ShiJiaoE: 'ShiJiaoEZRRGD', ChuZiFangShi: 'ChuZiFangShiZRRGD', ChuZiShiJian: 'ChuZiShiJianZRRGD' },
  // The last contribution can't be removed, so a founder who has one keeps at least one.
  remove: (at) => at.rows('ChuZiQingKuang_list').length > 1,
})

const contributionsOfEnterprise = defineTable({
  title: '出资情况',
  fields: {
    ChuZiEFZRR: {
      label: '认缴出资额（万）（币种：人民币）',
      kind: 'amount',
      must: '出资额（万）（币种：人民币）不能为空',
      checks: [subscribed],
    },
    ShiJiaoEFZRR: {
      label: '实缴出资额（万）（币种：人民币）',
      kind: 'amount',
      checks: [paidIn, [(paid, row) => !exceeds(paid, row.ChuZiEFZRR), tooMuch]],
    },
    ChuZiFangShiFZRR: { label: '出资方式', must: true, list: contributionModes('1', '2', '3', '7', '6', '9') },
    ChuZiShiJianFZRR: { label: '出资时间', kind: 'date', must: true },
  },
  asText: { ChuZiE: 'ChuZiEFZRR', ChuZiFangShi: 'ChuZiFangShiFZRR', ChuZiShiJian: 'ChuZiShiJianFZRR', ShiJiaoE: 'ShiJiaoEFZRR' },
  remove: (at) => at.rows('ChuZiQingKuangFZZR_list').length > 1,
})

// ---- Founders

const people = defineTable({
  title: '自然人股东信息',
  fields: {
    TouZiRenLeiXingZRRGDZS: {
      label: '投资人类型',
      must: true,
      list: 'RADEDE_SC_PERINVTYPE',
      // In the smart-approval mode the field is hidden and its value is set by `fixed`. Otherwise
      // `fixed` gives `undefined`, and people choose for themselves.
      when: (_, at) => !at.smart,
      fixed: (_, at) => (at.smart ? '22' : undefined),
    },
    XingMingZRRGDZS: person.name,
    // In the smart-approval mode, people can't change the type of certificate. New rows start with an identity card. Founders who
    // were entered together with the business name keep the type from there.
    ZhengJianLeiXingZRRGDZS: { ...person.certificate, start: (at) => (at.smart ? '10' : ''), lock: (_, at) => at.smart },
    ShenFenZhengHaoMaZRRGDZS: numberOf('ZhengJianLeiXingZRRGDZS'),
    MinZuZRRGDZS: person.nation,
    GuoJiZRRGDZS: person.country,
    ChuShengRiQi_Lie_gd: birthDateOf('ZhengJianLeiXingZRRGDZS', 'ShenFenZhengHaoMaZRRGDZS'),
    WenHuaChengDu_Lie_gd: person.education,
    ZhengZhiMianMao_Lie_gd: person.political,
    YouZhengBianMa_Lie_gd: person.postcode,
    YiDongDianHua_Lie_gd: person.mobile,
    GuDingDianHua_Lie_gd: person.phone,
    ZhiYeZhuangKuang_Lie_gd: person.occupation,
    ...region('户籍登记区域地址', 'HuJiDengJiDiZhi', ['HuJiDengJiDiZhi01ZRRGDZS', 'HuJiDengJiDiZhi02ZRRGDZS', 'HuJiDengJiDiZhi03ZRRGDZS']),
    HuJiDengJiDiZhi04ZRRGDZS: { label: '户籍登记详细地址', must: true },
    ChuZiEWanYuanZRRGDZS: { label: '认缴出资总额', fixed: total('ChuZiQingKuang_list', 'ChuZiEZRRGD') },
    ShiJiaoChuZiE_Lie: { label: '实缴出资总额', fixed: total('ChuZiQingKuang_list', 'ShiJiaoEZRRGD') },
    ChuZiQingKuang_list: { label: '出资情况', must: nothingSubscribed, table: contributions },
    GuDongShuXing_list: { fixed: '0' },
    RenYuanBiaoShiZRRGDZS: { fixed: 'gdxx' },
    ZRR_CZBL_list: { fixed: (row, at) => percent(row.ChuZiEWanYuanZRRGDZS, subscribedTotal(at)) },
  },
  columns: ['XingMingZRRGDZS', 'ChuZiEWanYuanZRRGDZS', 'ShenFenZhengHaoMaZRRGDZS'],
  // Nobody can be added if an enterprise must be the founder. For type 1151, a person can be added
  // only while the table is empty.
  add: (at) => !byEnterprise(at) && !(byPerson(at) && at.rows('ZiRanRenGuDongXinXi').length),
  // For type 1151 the last person stays, but surplus rows can go, for example two people who were
  // entered before. For the types of `byEnterprise` every row can be removed, as the section's
  // note asks.
  remove: (at) => !byPerson(at) || at.rows('ZiRanRenGuDongXinXi').length > 1,
  async accept(row, at) {
    const number = row.ShenFenZhengHaoMaZRRGDZS
    // A restriction that is found ends the checks with `true`, before the row's own faults are
    // looked for.
    if ((await checkRestrictions(['11', '313'], number, at)) === 'found') return true
    if (at.otherRows.some((other) => sameNumber(other.ShenFenZhengHaoMaZRRGDZS, number)))
      return ['ShenFenZhengHaoMaZRRGDZS', '该人员已添加']
    // The age is checked only for identity cards, type '10'. Other certificates pass without this
    // check.
    if (row.ZhengJianLeiXingZRRGDZS === '10' && tooYoung(number, 16)) return ['ShenFenZhengHaoMaZRRGDZS', '须年满16周岁']
    // The negated comparison also refuses a sum that isn't a number. `<= 0` would let it through,
    // because every comparison with NaN is false.
    if (!(Number(row.ChuZiEWanYuanZRRGDZS) > 0)) return ['ChuZiQingKuang_list', nothingSubscribed]
  },
  // If the amount isn't confirmed, the result points to the table of contributions. If it is, the
  // result is `false`.
  verify: async (row) => !(await confirmAmount(row.ChuZiEWanYuanZRRGDZS, 100)) && ['ChuZiQingKuang_list', ''],
})

const enterprises = defineTable({
  title: '非自然人股东',
  fields: {
    DanWeiMingChenFZRRGDZS: { label: '单位名称', must: true, checks: [enterpriseName] },
    DanWeiLeiXingFZRRGDZS: { label: '单位类型', must: true, list: 'RADEDE_SC_UNITTYPE' },
    GuoJiaHeDiQuFZRRGDZS: { label: '国家和地区', must: true, list: 'RADEDE_SC_COUNTRY' },
    ZhengZhaoLeiXing_list: {
      label: '证照类型',
      must: true,
      list: 'RADEDE_SC_LICENSETYPE',
      // The record of an approved name can have a code that isn't in the list.
      checks: [[(code, _, at) => Boolean(at.codeInList('ZhengZhaoLeiXing_list', code)), '请选择证照类型']],
    },
    ZhengZhaoHaoMaFZRRGDZS: { label: '证照号码', must: true },
    ...region('住所区域地址', 'ZhuSuoFZRRGDZS', ['ZhuSuo01FZRRGDZS', 'ZhuSuo02FZRRGDZS', 'ZhuSuo03FZRRGDZS']),
    ZhuSuo04FZRRGDZS: { ...addressDetail, label: '住所详细地址' },
    ChuZiEWanYuanFZRRGDZS: { label: '认缴出资总额', fixed: total('ChuZiQingKuangFZZR_list', 'ChuZiEFZRR') },
    ShiJiaoChuZiE_Lie_Fei: { label: '实缴出资总额', fixed: total('ChuZiQingKuangFZZR_list', 'ShiJiaoEFZRR') },
    ChuZiQingKuangFZZR_list: { label: '出资情况', must: nothingSubscribed, table: contributionsOfEnterprise },
    GuDongShuXingFZZR_list: { fixed: '1' },
    RenYuanBiaoZhiFZRR_list: { fixed: 'gdxx' },
  },
  columns: ['DanWeiMingChenFZRRGDZS', 'ZhengZhaoHaoMaFZRRGDZS', 'ChuZiEWanYuanFZRRGDZS'],
  // There are three outcomes: `false` for type 1151, `true` if a row may be added, and otherwise
  // words that give the reason. Type 1152 with one enterprise already in the table gets the words.
  add(at) {
    if (byPerson(at)) return false
    return !byEnterprise(at) || !at.rows('FeiZiRanRenGuDongXinXi').length || onlyOne
  },
  remove: (at) => !byEnterprise(at) || at.rows('FeiZiRanRenGuDongXinXi').length > 1,
  // Duplicates are looked for by certificate number and only within this table. Unlike for people,
  // there is no check of restrictions, so nothing is awaited.
  accept(row, at) {
    if (at.otherRows.some((other) => sameNumber(other.ZhengZhaoHaoMaFZRRGDZS, row.ZhengZhaoHaoMaFZRRGDZS)))
      return ['ZhengZhaoHaoMaFZRRGDZS', '该单位已添加']
    if (!(Number(row.ChuZiEWanYuanFZRRGDZS) > 0)) return ['ChuZiQingKuangFZZR_list', nothingSubscribed]
  },
})

// ---- The founders together

const founders = (at: At) => ({ people: at.rows('ZiRanRenGuDongXinXi'), enterprises: at.rows('FeiZiRanRenGuDongXinXi') })

/** The amount that all founders together have subscribed. */
export const subscribedTotal = (at: At) => {
  const { people, enterprises } = founders(at)
  // With a person's 60 and an enterprise's 40 the total is 100, and the person's ZRR_CZBL_list is
  // worked out from 60 and 100. A change in either table therefore affects the share of every
  // person.
  return sum([...people.map((row) => row.ChuZiEWanYuanZRRGDZS), ...enterprises.map((row) => row.ChuZiEWanYuanFZRRGDZS)])
}
/** The amount that all founders together have paid in. */
export const paidInTotal = (at: At) => {
  const { people, enterprises } = founders(at)
  return sum([...people.map((row) => row.ShiJiaoChuZiE_Lie), ...enterprises.map((row) => row.ShiJiaoChuZiE_Lie_Fei)])
}

type Refused = [table: 'ZiRanRenGuDongXinXi' | 'FeiZiRanRenGuDongXinXi', words: string] | undefined

/** Founders who were entered together with the business name have no contributions yet, so their rows are incomplete. */
const hasIncompletePeople = (at: At) => founders(at).people.some((row) => !row.ChuZiEWanYuanZRRGDZS)
/**
 * Only a missing or empty sum counts as incomplete. The text '0' would pass here, but `accept`
 * refuses it.
 */
const hasIncompleteEnterprises = (at: At) => founders(at).enterprises.some((row) => !row.ChuZiEWanYuanFZRRGDZS)

/** Refuses the founders if their number or kind doesn't fit the company's type. */
function refuseNumber(_: unknown, at: At): Refused {
  const type = typeOf(at)
  const people = founders(at).people.length
  const enterprises = founders(at).enterprises.length
  const all = people + enterprises
  // Chooses the table that the message belongs to. For type 1152 with one person and one
  // enterprise, it is the table of people, because the person has to go. With two enterprises and
  // no people, it is the table of enterprises.
  const tableWithTooMany = (byEnterprise(at) ? !people : enterprises) ? 'FeiZiRanRenGuDongXinXi' : 'ZiRanRenGuDongXinXi'
  // This has to come before the general rule for single founders, which would accept one
  // enterprise for these types.
  if (['1151', '5140'].includes(type) && (people !== 1 || enterprises)) return [tableWithTooMany, '自然人独资只能增加一条自然人投资人信息']
  // Returns in both cases. Otherwise types such as 1151 and 1152 would go on to the rules for '11'
  // and be refused for having only one founder. One person alone passes here even for type 1152;
  // the `must` of the enterprises' table covers that case.
  if (byOne.includes(type)) return all === 1 ? undefined : [tableWithTooMany, onlyOne]
  if (type.startsWith('11')) {
    if (type === '1130' && enterprises)
      return ['FeiZiRanRenGuDongXinXi', '您选择的企业类型为有限责任公司(自然人投资或控股)，股东（发起人）只能为自然人']
    // Type 1110 is exempt from the minimum of two, but not from the maximum of 50.
    if (all <= 1 && type !== '1110') return ['ZiRanRenGuDongXinXi', '您选择的企业类型为有限责任公司，股东（发起人）个数应大于1个！']
    if (all > 50) return ['ZiRanRenGuDongXinXi', '您选择的企业类型为有限责任公司，股东（发起人）个数不能超过50个！']
  }
  // From 2 to 200 founders are accepted, both limits included. Types that start with neither '11'
  // nor '12' and aren't in `byOne` have no limit.
  if (type.startsWith('12')) {
    if (all < 2) return ['ZiRanRenGuDongXinXi', '您选择的企业类型为股份有限公司，股东（发起人）个数应不少于2个！']
    if (all > 200) return ['ZiRanRenGuDongXinXi', '您选择的企业类型为股份有限公司，股东（发起人）个数不能超过200个！']
  }
}

const atLeastOne = '股东信息至少一条数据'
const complete = '请点击“修改”，补充每位股东的信息和出资情况。'

/** Reads a founder who was entered together with the business name. */
const investor = (names: Record<string, string>) => (text: string) => {
  // Each founder arrives as JSON text of its own. Text that can't be parsed throws and ends the
  // prefill.
  const record = JSON.parse(text)
  return Object.fromEntries(Object.entries(names).map(([code, name]) => [code, column(record, `RA_MER_INVEST.${name}`)]))
}

/** The founders of a company, and the contributions of each. */
export default defineForm({
  sections: [
    {
      title: '自然人股东信息',
      open: true,
      // Founders who were entered together with the business name are always shown, so that people can delete them.
      when: (_, at) => !byEnterprise(at) || founders(at).people.length > 0,
      note(_, at) {
        // This comes first because completing people makes no sense if they have to be deleted.
        // For these types the section is shown only if there are such rows.
        if (byEnterprise(at)) return '这类企业由一家企业独资设立，请删除自然人股东。'
        return hasIncompletePeople(at) ? complete : ''
      },
      fields: {
        ZiRanRenGuDongXinXi: {
          table: people,
          // If the type is known, a person is required unless an enterprise founds the company
          // alone. If it isn't known yet, one enterprise is enough to make this table optional.
          must: (_, at) => (typeOf(at) ? !byEnterprise(at) : !founders(at).enterprises.length) && atLeastOne,
        },
      },
    },
    {
      title: '非自然人股东',
      // Enterprises that don't fit type 1151 stay visible, so that they can be removed.
      // `refuseNumber` refuses them until then.
      when: (_, at) => !byPerson(at) || founders(at).enterprises.length > 0,
      note: (_, at) => (hasIncompleteEnterprises(at) ? complete : ''),
      fields: { FeiZiRanRenGuDongXinXi: { table: enterprises, must: (_, at) => byEnterprise(at) && atLeastOne } },
    },
  ],

  prefill(_, at) {
    const { zzrinfo, fzrrinfo } = at.otherInfo
    // Maps field codes to columns of the record: XingMingZRRGDZS is read from RA_MER_INVEST.INV. A
    // further field to be filled needs only an entry here.
    const names = { XingMingZRRGDZS: 'INV', ZhengJianLeiXingZRRGDZS: 'CERTYPE', ShenFenZhengHaoMaZRRGDZS: 'CERNO' }
    const namesOfEnterprises = { DanWeiMingChenFZRRGDZS: 'INV', ZhengZhaoLeiXing_list: 'CERTYPE', ZhengZhaoHaoMaFZRRGDZS: 'CERNO' }
    at.fill('ZiRanRenGuDongXinXi', zzrinfo.map(investor(names)))
    at.fill('FeiZiRanRenGuDongXinXi', fzrrinfo.map(investor(namesOfEnterprises)))
  },

  verify: [
    (_, at) => hasIncompletePeople(at) && ['ZiRanRenGuDongXinXi', '请完善自然人股东信息'],
    (_, at) => hasIncompleteEnterprises(at) && ['FeiZiRanRenGuDongXinXi', '请完善非自然人股东信息'],
    refuseNumber,
  ],
})
