/*
 * Defines the main form of an individual business: its name and industry, its premises, its
 * capital and contact details. Two parallel sets of address fields exist, one for physical
 * premises and one for online shops, and the answer about online trading decides which is shown
 * and copies the shared parts across. `prefill` takes values from the approved name, `loaded`
 * brings stored data in line with the answers, and `lastly` runs the checks that have to wait for
 * a result. The smart-approval mode fixes or hides several answers, so many conditions read
 * `at.smart` as well as the data.
 */
import { address, addressDetail } from '@/forms/address'
import { confirmAmount } from '@/forms/contributions'
import { lacksStreet, premisesFields, registryFields, fillFromName } from '@/forms/establishment'
import { levels } from '@/toolkit/address'
import { defineForm, defineTable, yesNo, type At } from '@/toolkit/definition'
import { individualBusiness } from '@/toolkit/names/record'
import { column } from '@/toolkit/records'
import { amount, mobile, postcode, twoToFiveChinese, upTo99, wholeNumber } from '@/toolkit/rules'
import { choosePoint } from '@/toolkit/services/premises'

/**
 * Only the string '1' counts as online. An empty or different answer makes `offline` true, so
 * exactly one of the two address variants applies at a time.
 */
const online = (data: { ShiFuShenQingWangDianDengJi: string }) => data.ShiFuShenQingWangDianDengJi === '1'
const offline = (data: { ShiFuShenQingWangDianDengJi: string }) => !online(data)
/**
 * Decides whether the number of copies is required, and outside the smart-approval mode also
 * whether it is shown.
 */
const onPaper = (data: { ShenLingZhiZhao: string }) => data.ShenLingZhiZhao === '1'
/** An online shop's address has only these parts, because it ends with the district. */
const toCounty = ['pro', 'pro_hidden', 'city', 'city_hidden', 'cou', 'cou_hidden'] as const
/**
 * Joins the three names without separators, so 'A省', 'B市' and 'C区' give 'A省B市C区'. The `_hidden`
 * parts are left out of the text.
 */
const shopPlace = (data: Record<`ZhuSuoJingYCDzsw_${'pro' | 'city' | 'cou'}`, string>) =>
  data.ZhuSuoJingYCDzsw_pro + data.ZhuSuoJingYCDzsw_city + data.ZhuSuoJingYCDzsw_cou
/** In the smart-approval mode one mainland resident runs the business alone, so these answers are fixed. */
const alone = (value: string) => (_: unknown, at: At) => (at.smart ? value : undefined)

/** The certificates of people from outside the mainland, by the operator's category. All others are those of a mainland resident. */
const certificatesOf = {
  B: ['51', '52', '53', '54', '55', '63', 'D1', 'E1'],
  C: ['57', '58', '64', 'A1'],
}
/**
 * Takes one operator as JSON text. The default covers an empty list of operators, where the first
 * entry is undefined and `JSON.parse` would otherwise throw.
 */
function categoryOf(operator = '{}') {
  const certificate = column(JSON.parse(operator), 'RA_MER_PERSONS.CERTYPE')
  // Finds the category whose list holds the code and returns its key: '57' is missing from B but
  // found in C, which gives 'C', and '10' is in neither, which gives 'A'. No code is in both
  // lists, so their order doesn't matter.
  return Object.entries(certificatesOf).find(([, certificates]) => certificates.includes(certificate))?.[0] ?? 'A'
}

const furtherPlaces = defineTable({ title: '一照多址', fields: address('ShengChanJYD', '生产经营地', '生产经营地详细地址') })

/** The details of an individual business, its premises and their owner. */
export default defineForm({
  sections: [
    {
      fields: {
        GeTiMingChen: { label: '个体名称', kind: 'locked', must: true },
        GeTiLeiXingWenZi: { label: '个体类型', kind: 'locked', start: '个体工商户' },
        GeTiLeiXing: { start: individualBusiness },
        XingYeMenLei: { label: '行业门类', kind: 'locked', must: true, list: 'RADEDE_SC_INDUSTRYPHY' },
        XingYeDaiMa: { label: '行业代码', kind: 'locked', must: true, list: { code: 'RADEDE_SC_INDUSTRYCO', all: true } },
      },
    },
    {
      fields: {
        ShiFuShenQingWangDianDengJi: {
          label: '电子商务经营者',
          kind: 'radio',
          must: true,
          start: '0',
          list: [...yesNo].reverse(),
          hint: '没有实体店的纯网店才选“是”',
          // Both directions copy the six parts down to the district, so people keep what they
          // chose when they switch. The set that is left behind isn't emptied.
          onChange(data) {
            if (online(data)) {
              // The text is built anew instead of copied, because the text of the physical
              // premises can include a street, which an online shop's address lacks.
              for (const part of toCounty) data[`ZhuSuoJingYCDzsw_${part}`] = data[`ZhuSuoJingYingChan_${part}`]
              data.ZhuSuoJingYCDzsw_show = shopPlace(data)
              return
            }
            // The address of an online shop has no street, so people have to choose street, detail and map point again.
            for (const part of toCounty) data[`ZhuSuoJingYingChan_${part}`] = data[`ZhuSuoJingYCDzsw_${part}`]
            data.ZhuSuoJingYingChan_show = data.ZhuSuoJingYCDzsw_show
            // Both street fields have to be emptied together. Otherwise the old street would
            // remain beside a district that may have changed in the meantime.
            data.ZhuSuoJingYingChan_str = data.ZhuSuoJingYingChan_str_hidden = ''
            data.JingYingChangSuo = data.GeTiJingDu = data.GeTiWeiDu = ''
          },
        },
        ZuChengXingShi: { label: '组成形式', must: true, start: '1', fixed: alone('1'), list: 'RADEDE_SC_COMFORM' },
        WangLuoJingYingChangSuoWangZhi: { label: '网络经营场所（网址）', when: online },
        ZhuSuoJingYingChan_show: {
          label: '经营场所区域',
          kind: 'domicile',
          must: true,
          when: offline,
          savedAs: 'JingYingChangSuo_show',
          // The map point belongs to the old street. It stays if there was no street yet.
          onChange(data, _, replaced) {
            const places = levels.map((level) => `ZhuSuoJingYingChan_${level}` as const)
            // One changed level is enough. A street that goes from 'X' to 'Y' clears the point,
            // but one that goes from empty to 'Y' keeps it, because the replaced value is falsy.
            if (places.some((place) => replaced[place] && replaced[place] !== data[place])) data.GeTiJingDu = data.GeTiWeiDu = ''
          },
        },
        ZhuSuoJingYingChan_pro: {},
        ZhuSuoJingYingChan_pro_hidden: {},
        ZhuSuoJingYingChan_city: {},
        ZhuSuoJingYingChan_city_hidden: {},
        ZhuSuoJingYingChan_cou: {},
        ZhuSuoJingYingChan_cou_hidden: {},
        ZhuSuoJingYingChan_str: { savedAs: 'JingYingChangSuo_str' },
        ZhuSuoJingYingChan_str_hidden: { savedAs: 'JingYingChangSuo_str_hidden' },
        ZhuSuoJingYCDzsw_show: { label: '经营场所', kind: 'locked', when: online },
        ZhuSuoJingYCDzsw_pro: {},
        ZhuSuoJingYCDzsw_pro_hidden: {},
        ZhuSuoJingYCDzsw_city: {},
        ZhuSuoJingYCDzsw_city_hidden: {},
        ZhuSuoJingYCDzsw_cou: {},
        ZhuSuoJingYCDzsw_cou_hidden: {},
        JingYingChangSuo: {
          ...addressDetail,
          label: '经营场所详细地址',
          when: offline,
          hint: `请填写企业所在详细地址，例如：XX区XX商业街XX号。${addressDetail.hint}。`,
        },
        GeTiJingDu: {
          label: '地图选点',
          kind: 'tapped',
          must: '请打开地图进行选点',
          when: offline,
          // The only item takes the current value as its own, so the field reads 已选点 instead of
          // the raw coordinate.
          list: ({ GeTiJingDu }) => [{ value: GeTiJingDu, text: '已选点' }],
          button: '打开地图',
          tap: (data, _, tell) => choosePoint(data, tell),
        },
        // If the map point is missing, only the field above shows the fault.
        GeTiWeiDu: { must: (data) => data.GeTiJingDu && '请打开地图进行选点', when: offline },
        ShenLingZhiZhao: {
          label: '是否申领纸质执照',
          kind: 'radio',
          must: true,
          start: '1',
          list: yesNo,
          when: (_, at) => !at.smart,
          // Runs on a change in either direction, so people who go back to a paper licence have to
          // enter the number of copies again.
          onChange: (data) => (data.ZhiZhaoFuBenShuFen = ''),
        },
        ZhiZhaoFuBenShuFen: {
          label: '执照副本数（份）',
          // The smart-approval mode offers the five choices of `list`. Otherwise people type
          // digits, and `upTo99` checks them.
          kind: (at) => (at.smart ? 'select' : 'digits'),
          must: onPaper,
          start: '1',
          list: ['1', '2', '3', '4', '5'].map((value) => ({ value, text: value })),
          when: (data, at) => at.smart || onPaper(data),
          checks: [[upTo99, '执照副本数不正确']],
        },
        ShiFuYiZhaoDuoZhi: { start: '0' },
      },
    },
    { title: '一照多址', when: (data) => data.ShiFuYiZhaoDuoZhi === '1', fields: { YiZhaoDuoZhiGT: { table: furtherPlaces } } },
    {
      fields: {
        ZhuSuoChanQuanLeiXing: {},
        ...premisesFields(),
        JingYingZheSuoZaiDi: {
          label: '经营者类别',
          must: true,
          start: 'A',
          fixed: alone('A'),
          list: [
            { value: 'A', text: '大陆居民' },
            { value: 'B', text: '港澳居民' },
            { value: 'C', text: '台湾居民、农民' },
          ],
        },
        ZiJinShuE: {
          label: '出资额（万元）',
          kind: 'amount',
          must: true,
          placeholder: '请填写资金数额（万元）',
          checks: [[amount(6), '资金数额不正确']],
        },
        CongYeRenYuanRen: { label: '从业人员（人）', kind: 'digits', must: true, max: 6, checks: [[wholeNumber, '从业人员不正确']] },
        LianXiDianHua: { label: '联系电话', kind: 'digits', must: true, checks: [mobile] },
        YouZhengBianMa: { label: '邮政编码', kind: 'digits', must: true, max: 6, checks: [postcode] },
        JingYingDiSuoChuDiYu: { label: '经营地所处地域', must: true, list: 'RADEDE_SC_GTHJYDSCDY' },
        FangWuYongTu: { label: '房屋用途', must: true, list: 'RADEDE_SC_USEHOUSE' },
        FangWuYongTul: {
          label: '房屋其他用途',
          must: '房屋用途其他不能为空',
          // The comparison is with the text 其他 itself, so this field depends on the list of
          // `FangWuYongTu` using that text as its value.
          when: (data) => data.FangWuYongTu === '其他',
          checks: [[twoToFiveChinese, '房屋用途其他格式错误']],
          hint: '2至5个汉字',
        },
        DengJiJiGuanWenZi: { label: '登记机关', kind: 'locked', must: true },
        GuanXiaJiGuanWenZi: {},
        GuanXiaJiGuan: { list: { code: 'RADEDE_SC_LOCALADM', all: true } },
        WeiTuoDaiLiRenZhuSuo: {},
        ...registryFields('GT', '5'),
      },
    },
  ],

  // Without a result from `fillFromName`, nothing below runs and the existing values stay. The two
  // office names are looked up from codes that must already be in `data` at that point.
  prefill(data, at) {
    const from = fillFromName(data, at)
    if (!from) return
    data.GeTiMingChen = from('RA_MER_BASE.ENTNAME')
    data.XingYeMenLei = at.codeInList('XingYeMenLei', from('RA_MER_BASE.INDUSTRYPHY'))
    data.XingYeDaiMa = at.codeInList('XingYeDaiMa', from('RA_MER_BASE.INDUSTRYCO'))
    data.DengJiJiGuanWenZi = at.label('DengJiJiGuan', data.DengJiJiGuan)
    data.GuanXiaJiGuanWenZi = at.label('GuanXiaJiGuan', data.GuanXiaJiGuan)
    // Only the first operator decides the category. The form for persons reads this answer to
    // choose which fields and identities apply.
    data.JingYingZheSuoZaiDi = categoryOf(at.otherInfo.zzrinfo[0])
  },

  loaded(data) {
    // The number of copies starts as '1', so it is emptied here if the answer is not a paper
    // licence.
    if (!onPaper(data)) data.ZhiZhaoFuBenShuFen = ''
    // Fills in the text only if it is empty, so a stored text is never overwritten.
    data.ZhuSuoJingYCDzsw_show ||= shopPlace(data)
  },

  // A returned pair names the field at fault and the words for it, and false means that nothing is
  // wrong. The street comes first, so nobody is asked to confirm the amount while the address is
  // incomplete. If the amount isn't confirmed, the result points to `ZiJinShuE`.
  async lastly(data) {
    if (offline(data) && (await lacksStreet(data))) return ['ZhuSuoJingYingChan_show', '经营场所区域地址请选择到街道一级']
    return !(await confirmAmount(data.ZiJinShuE, 10)) && ['ZiJinShuE', '']
  },

  saved: { JingYingChangSuo_hidden: (data) => data.ZhuSuoJingYingChan_show + data.JingYingChangSuo },
})
