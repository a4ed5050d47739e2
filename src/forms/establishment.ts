import { baseServiceConfig } from '@/app/settings'
import type { At, Data, Field } from '@/toolkit/definition'
import { hasStreets } from '@/toolkit/places'
import { column } from '@/toolkit/records'
import { mobile } from '@/toolkit/rules'

/** Fields and functions that the forms for a new company and for a new individual business share. */

/** How the premises are provided, who owns them, and the proof of ownership. */
export const premisesFields = (max?: number) =>
  ({
    ZhuSuoTiGongFangShiJBXX: { label: '住所提供方式', must: true, list: 'RADEDE_SC_DOMPROMODE' },
    ZhuSuoChanQuanRen: { label: '住所(产权人)', must: true, max },
    ChanQuanRenZhengJianHaoMa: { label: '产权人证件号码', must: true, max },
    ChanQuanRenLianXiFangShi: { label: '产权人联系方式', must: true, max, checks: [mobile], placeholder: '请填写手机号码' },
    ChanQuanZhengJianMingChen: { label: '产权证件名称', must: true, max },
    ChanQuanZhengJianHaoMa: { label: '产权证件号码', must: true, max },
  }) satisfies Record<string, Field>

/** The registry's data of an enterprise. People don't see this data here. The approved name can replace `category` and `kind`. */
export const registryFields = (category: 'GS' | 'GT', kind: string) =>
  ({
    YinCangQuYu: {},
    WangShangShenQingHao: {},
    QiYeDaLei: { start: category },
    QiYeLeiBie: { start: kind },
    YeWuLeiXing: { start: '20' },
    QiYeZhuJian: {},
    MingChengZhuJian: {},
    TongYiSheHuiXinYongDaiMa: {},
    ZhuCeHao: {},
    ZhuTiShenFenDaiMa: {},
    MingChenZiHao: {},
    MingChenZiHaoPinYin: {},
    MingChenHeZhunHao: {},
    DengJiJiGuan: { list: { code: 'RADEDE_SC_REGORG', all: true } },
    ChengLiRiQi: {},
    HeZhunRiQi: {},
    YingYeQiXianZi: {},
    YingYeQiXianZhi: {},
    QiYeZhuangTai: { start: '1' },
    MingChengZuChengXingShi: {},
    ShenBaoLaiYuan: { start: '1', fixed: (_: unknown, at: At) => (at.smart ? 'ZNDJ' : undefined) },
  }) satisfies Record<string, Field>

const fromName = {
  ZhuSuoJingYingChan_city: 'cityText',
  ZhuSuoJingYingChan_city_hidden: 'RA_MER_BASE_EXT.BUSIADDR_CITY',
  ZhuSuoJingYingChan_cou: 'distText',
  ZhuSuoJingYingChan_cou_hidden: 'RA_MER_BASE_EXT.BUSIADDR_DIST',
  DengJiJiGuan: 'RA_MER_BASE.REGORG',
  GuanXiaJiGuan: 'RA_MER_BASE.REGORG',
  QiYeDaLei: 'RA_MER_BASE.OPETYPE',
  QiYeLeiBie: 'RA_MER_BASE.ENTCAT',
  MingChengZhuJian: 'RA_MER_BASE_EXT.NAMEID',
  MingChenZiHao: 'RA_MER_BASE_EXT.ENTTRA',
  MingChenZiHaoPinYin: 'RA_MER_BASE_EXT.TRADPINY',
  MingChenHeZhunHao: 'RA_MER_BASE_EXT.APPRNO',
  MingChengZuChengXingShi: 'RA_MER_BASE_EXT.COMPOUND_MODE',
}
type Named = keyof typeof fromName | 'QiYeZhuJian' | 'ZhuSuoJingYingChan_pro' | 'ZhuSuoJingYingChan_pro_hidden'

/**
 * Fills a new application with the data of its approved name. Gives a function that reads more of this data, or `undefined` if
 * there is no approved name.
 */
export function fillFromName(data: Data<Named>, { otherInfo }: At) {
  const { dinfo, zhujianid } = otherInfo
  if (zhujianid) data.QiYeZhuJian = zhujianid
  if (!Object.keys(dinfo).length) return
  const from = (name: string) => column(dinfo, name)
  data.ZhuSuoJingYingChan_pro = baseServiceConfig.provinceName
  data.ZhuSuoJingYingChan_pro_hidden = baseServiceConfig.provinceCode
  for (const [code, name] of Object.entries(fromName)) data[code as Named] = from(name) || data[code as Named]
  return from
}

/**
 * Whether people still have to choose a street for the premises. The two county-level cities and some districts have no streets.
 */
export async function lacksStreet(data: Record<`ZhuSuoJingYingChan_${'str' | 'city_hidden' | 'cou_hidden'}`, string>) {
  const { countyCityCodeA, countyCityCodeB } = baseServiceConfig
  const whole = [countyCityCodeA, countyCityCodeB].some((code) => code && data.ZhuSuoJingYingChan_city_hidden.includes(code))
  return !data.ZhuSuoJingYingChan_str && !whole && (await hasStreets(data.ZhuSuoJingYingChan_cou_hidden))
}
