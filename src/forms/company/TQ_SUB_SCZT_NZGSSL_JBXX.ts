/*
 * Describes the page where an applicant enters a company's premises, licence copies, business
 * period and owner of the premises. A new application takes its data from the approved name in
 * `prefill`, a reopened draft goes through `loaded`, and both store the district codes in
 * `districtOfName`. That screen-only text then decides which address picker appears and which
 * districts are refused, first on change and again in `verify`. `lastly` adds the check for a
 * missing street, which has to be awaited.
 */
import { addressParts } from '@/forms/address'
import { lacksStreet, premisesFields, registryFields, fillFromName } from '@/forms/establishment'
import { Refused } from '@/platform/http'
import { defineForm, defineTable, yesNo, type At } from '@/toolkit/definition'
import { amount, mobile, postcode, twoToFiveChinese, upTo99, wholeNumber } from '@/toolkit/rules'

const onPaper = (data: { ShenLingZhiZhao: string }) => data.ShenLingZhiZhao === '1'
const atSeveralSites = (data: { ShiFuYiZhaoDuoZhi: string }) => data.ShiFuYiZhaoDuoZhi === '1'
/** For questions that the smart-approval mode doesn't ask. Their fields keep the usual answers. */
const outsideSmartMode = (_: unknown, at: At) => !at.smart
const hint = '请填写企业所在详细地址，例如：XX区XX商业街XX号。'

/**
 * The order is province, city, district. `isOutsideDistrict` compares by position with the text
 * that `prefill` and `loaded` join from this list, so a changed order would have to suit both
 * sides.
 */
const district = (data: Record<`ZhuSuoJingYingChan_${'pro' | 'city' | 'cou'}_hidden`, string>) => [
  data.ZhuSuoJingYingChan_pro_hidden,
  data.ZhuSuoJingYingChan_city_hidden,
  data.ZhuSuoJingYingChan_cou_hidden,
]
/**
 * A company must have its domicile in the district for which its name was approved. If the name gives only a city, any district
 * of this city is accepted.
 */
const isOutsideDistrict = (data: Parameters<typeof district>[0] & { districtOfName: string }) =>
  data.districtOfName.split(',').some((code, at) => code && code !== district(data)[at])
/**
 * An empty code between or after the commas means that a level is still open: "P,C,D" gives true,
 * but "P,C," and an empty text give false.
 */
const hasAllLevels = (name: string) => name.split(',').every(Boolean)
const outsideDistrict = '住所区域地址省市区应与之前保持一致'

/**
 * Accepts 1 to 99, also with one leading zero, as in "07". "0", "00", "100" and an empty text
 * fail.
 */
const years = (text: string) => /^(0?[1-9]|[1-9]\d)$/.test(text)

const sites = defineTable({
  title: '一照多址',
  fields: {
    ShengChanJYD_show: { label: '生产区域经营地', kind: 'address', must: true },
    ...addressParts('ShengChanJYD'),
    ShengChanJYD: { label: '生产经营地', must: true },
  },
})

/** The details of a company, its premises and their owner. */
export default defineForm({
  sections: [
    {
      fields: {
        QiYeMingChen: { label: '企业名称', kind: 'locked', must: true },
        QiYeLeiXing: { label: '企业类型', kind: 'locked', must: true, list: { code: 'RADEDE_SC_ENTTYPE', all: true } },
        ...addressParts('ZhuSuoJingYingChan'),
        ZhuSuoJingYingChan_show: {
          label: '住所区域地址（经营场所）',
          // If the approved name gives no district, people can choose a district and change it again. After the draft is opened
          // again, the district is fixed.
          kind: ({ form }) => (hasAllLevels(form.districtOfName) ? 'domicile' : 'address'),
          must: true,
          // If the right district has no streets, the picker also offers the other districts of the city. They are refused at
          // once, because the picker doesn't let people change the district later.
          onChange(data) {
            // With "P,C,D" as the district of the name, a choice of P, C, E differs at the third
            // position and is refused. With "P,C," the empty third code is skipped, so both D and
            // E pass.
            if (isOutsideDistrict(data)) throw new Refused(outsideDistrict)
          },
        },
        ZhuSuoJingYingChan: { label: '住所（经营场所）', must: true, hint },
        districtOfName: { screenOnly: true },
        ...addressParts('ShengChanJingYingD'),
        ShengChanJingYingD_show: { label: '生产区域经营地', kind: 'address', must: true },
        ShengChanJingYingD: { label: '生产经营地', must: true, hint },
        ShenLingZhiZhao: {
          label: '是否申领纸质执照',
          kind: 'radio',
          must: true,
          start: '1',
          list: yesNo,
          when: outsideSmartMode,
          // The number of copies follows the answer: yes puts back the starting value 1, and no
          // empties the field, so that no old number stays behind a hidden question. `loaded` does
          // the same for a draft.
          onChange: (data) => (data.ZhiZhaoFuBenShu = onPaper(data) ? '1' : ''),
        },
        ZhiZhaoFuBenShu: {
          label: '执照副本数（本）',
          // Smart mode offers the list of 1 to 5 copies. Otherwise people type the number, and the
          // rule below allows up to 99.
          kind: (at) => (at.smart ? 'select' : 'digits'),
          must: onPaper,
          start: '1',
          list: ['1', '2', '3', '4', '5'].map((value) => ({ value, text: value })),
          // Smart mode doesn't ask whether a paper licence is wanted, so the number of copies is
          // shown there whatever that answer holds.
          when: (data, at) => at.smart || onPaper(data),
          checks: [[upTo99, '请输入执照副本数1到99的整数']],
        },
        ShiFuYiZhaoDuoZhi: { label: '是否一照多址', kind: 'radio', must: true, start: '0', list: yesNo, when: outsideSmartMode },
        SheLiFangShiJBXX: {
          label: '设立方式',
          must: true,
          list: 'RADEDE_SC_SHELIFANGSHI',
          when: ({ QiYeLeiXing }) => QiYeLeiXing === '1200',
        },
      },
    },
    { title: '一照多址', when: atSeveralSites, fields: { YiZhaoDuoZhi_list: { table: sites, dropHidden: true } } },
    {
      fields: {
        ...premisesFields(255),
        ZhuSuoChanQuanLeiXingJBXX: { label: '住所产权类型', must: true, list: 'RADEDE_SC_DOMRIGHTS' },
        YingYeQiXianNian: {
          label: '营业期限/经营期限（年）',
          kind: 'radio',
          must: true,
          start: '1',
          list: [
            { value: '1', text: '长期' },
            { value: '0', text: '年' },
          ],
        },
        YingYeQiXian: {
          label: '营业期限（年）',
          kind: 'digits',
          must: true,
          // The period starts as '1', long-term, so the number of years is hidden until people
          // choose '0'.
          when: (data) => data.YingYeQiXianNian !== '1',
          checks: [[wholeNumber, '请输入大于0的整数']],
        },
        FangWuYongTu: {
          label: '房屋用途',
          must: true,
          list: 'RADEDE_SC_USEHOUSE',
          // Clears the description of another use whenever the use changes. Otherwise a text typed
          // for 其他 would remain in the data after people choose a listed use.
          onChange: (data) => (data.FangWuYongTul = ''),
        },
        FangWuYongTul: {
          label: '房屋用途其他',
          must: true,
          // The comparison is with the text 其他 itself, so this depends on the list using that text
          // as the item's value.
          when: (data) => data.FangWuYongTu === '其他',
          checks: [[twoToFiveChinese, '房屋其他用途只能输入两个以上五个以下的汉字']],
          hint: '2至5个汉字',
        },
        ZhuSuoShiYongQiXian: {
          label: '住所使用期限（年）',
          kind: 'digits',
          must: true,
          checks: [[years, '请输入住所使用期限1-99之间的整数']],
        },
        YingYeMianJi: { label: '营业面积（平方米）', kind: 'number', must: true, checks: [[amount(2), '请输入正确的营业面积']] },
        LianXiDianHua: { label: '联系电话', kind: 'digits', must: true, checks: [mobile] },
        YouBian: { label: '邮政编码', kind: 'digits', must: true, max: 6, checks: [postcode] },
        GuanXiaJiGuan: { list: { code: 'RADEDE_SC_REGORG', all: true } },
        GuanXiaJiGuanWenZi: { fixed: (data, at) => at.label('GuanXiaJiGuan', data.GuanXiaJiGuan) || undefined },
        HangYeMenLei: {},
        HangYeLeiXing: {},
        JiTuanMingCheng: {},
        JiTuanJianCheng: {},
        ...registryFields('GS', '1'),
      },
    },
  ],

  // `fillFromName` must run first, because it writes the province, city and district codes that
  // `districtOfName` is joined from. Without an approved name the rest is skipped. If the codes
  // are then empty, the result is ",,", which refuses no district.
  prefill(data, at) {
    const from = fillFromName(data, at)
    data.districtOfName = district(data).join()
    if (!from) return
    data.QiYeMingChen = from('RA_MER_BASE.ENTNAME')
    data.QiYeLeiXing = from('RA_MER_BASE.ENTTYPE')
    data.HangYeMenLei = from('RA_MER_BASE.INDUSTRYPHY')
    data.HangYeLeiXing = from('RA_MER_BASE.INDUSTRYCO')
    data.JiTuanMingCheng = from('ParentName')
  },

  // The district is taken from the saved address here, not from the name. A draft with all three
  // codes therefore gets the fixed picker, even if its name gave only a city.
  loaded(data) {
    if (!onPaper(data)) data.ZhiZhaoFuBenShu = ''
    data.districtOfName = district(data).join()
  },

  verify: (data) => isOutsideDistrict(data) && ['ZhuSuoJingYingChan_show', outsideDistrict],

  // Gives a field and its message if a street is missing, and nothing otherwise. `lacksStreet`
  // looks up the district's streets only if no street is chosen and the city isn't one of the two
  // county-level cities.
  async lastly(data) {
    if (await lacksStreet(data)) return ['ZhuSuoJingYingChan_show', '住所区域地址请选择到街道一级']
  },
})
