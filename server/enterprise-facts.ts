/*
 * Turns the saved values of an application's form into labelled facts about its enterprise, such
 * as its name, type, address and capital. `enterpriseFacts` picks a reader by the form's id and
 * gives it a lookup into the saved forms. The reader then maps that form's own field names to the
 * labels. A form id without a reader gives an empty list.
 */
import type { Application } from './applications.ts'
import { wholeDictionary } from './dictionaries.ts'

type Texts = Record<string, string>
type Tables = Record<string, { zoneData?: Texts[] } | undefined>

/**
 * A code that the dictionary doesn't list gives undefined, so the type is then left out of the
 * facts.
 */
const typeName = (code: string) => wholeDictionary('RADEDE_SC_ENTTYPE')!.find(({ value }) => value === code)?.text
/** The region of an address and its detail. A form saves them apart. */
const joined = (region = '', detail = '') => region + detail
/**
 * Rows with the record state '2' are skipped, and the other names are joined, as in 甲、乙. A missing
 * table or one without rows gives '', which lets a caller fall back with `||`.
 */
const namesIn = (form: object, table: string, name: string) =>
  ((form as Tables)[table]?.zoneData ?? [])
    .filter(({ cf_recordState }) => cf_recordState !== '2')
    .map((row) => row[name])
    .join('、')

/**
 * What each form says about its enterprise. `at` gives the saved values of a form inside it, or of the form itself. If a change
 * leaves a value as it was, the registered value is used.
 */
const readers: Record<string, (at: (form: string) => Texts) => Record<string, string | undefined>> = {
  // The value '1' marks an online registration, whose address comes from a single field instead of
  // a region and a detail.
  TQ_SCZT_GTHSL_WW(at) {
    const basics = at('TQ_SCZT_GTH_JBXX')
    const isOnline = basics.ShiFuShenQingWangDianDengJi === '1'
    return {
      名称: basics.GeTiMingChen,
      类型: typeName(basics.GeTiLeiXing),
      统一社会信用代码: basics.TongYiSheHuiXinYongDaiMa,
      经营者: namesIn(at('TQ_SCZT_GTH_RYXX'), 'GeTiHuJingYingZhe', 'JYZ_XingMing_list'),
      经营场所: isOnline ? basics.ZhuSuoJingYCDzsw_show : joined(basics.JingYingChangSuo_show, basics.JingYingChangSuo),
      经营范围: at('TQ_SCZT_NZGSSL_JYFW').JingYingFanWei,
      '资金数额（万元）': basics.ZiJinShuE,
    }
  },
  TQ_SCZT_NZGSSL_WW(at) {
    const basics = at('TQ_SUB_SCZT_NZGSSL_JBXX')
    return {
      名称: basics.QiYeMingChen,
      类型: typeName(basics.QiYeLeiXing),
      统一社会信用代码: basics.TongYiSheHuiXinYongDaiMa,
      法定代表人: at('TQV_SCZT_NZGSSL_RYXX').FDDBR_XingMing,
      住所: joined(basics.ZhuSuoJingYingChan_show, basics.ZhuSuoJingYingChan),
      经营范围: at('TQ_SCZT_NZGSSL_JYFW').JingYingFanWei,
      '注册资本（万元）': at('TQ_SUB_SCZT_QYSL_WZCZ').TouZiZongEWanYuan,
    }
  },
  // The fallbacks need `||`, not `??`: `joined` and `namesIn` return '' when nothing was changed,
  // and `??` would keep that.
  TQ_SCZT_GTHBG(at) {
    const own = at('TQ_SCZT_GTHBG')
    const premises = at('TQ_SUB_SCZTBG_GTH_JYCS')
    return {
      名称: own.BianGengHouMingChen || own.BianGengQianMingChen,
      类型: typeName(own.QiYeLeiXing),
      统一社会信用代码: own.TongYiSheHuiXinYongDaiMa,
      经营者:
        namesIn(at('TQ_SCZT_GTH_JYZXXBG'), 'BianGengHouJingYingZheXinXi', 'JingYingZheXingMing_Lie') ||
        namesIn(at('TQ_SCZT_GTH_JYZXX_Y'), 'JingYingZheXinXi_Y', 'XingMing_YuanList'),
      经营场所: joined(premises.JingYingChangSuoNO_show, premises.JingYingChangSuoNO) || at('TQ_SUB_SCZTBG_GTH_JYCS_Y').JingYingChangSuo_Y,
      经营范围: at('TQ_SUB_SCZT_BG_JYFW').JingYingFanWeiBGH || at('TQ_SUB_SCZT_BG_JYFW_Y').JingYingFanWei_Y,
      '资金数额（万元）': own.BianGengHouZiJinShuE || own.BianGengQianZiJinShuE,
    }
  },
  // The fallback for the type is between the codes, before the lookup, so an empty new code leads
  // to the registered type.
  TQ_SCZT_NZGSBGX(at) {
    const own = at('TQ_SCZT_NZGSBGX')
    const domicile = at('TQ_SUB_SCZT_WGQY_BG_ZS')
    return {
      名称: own.BG_MingChen || own.Y_MingChen,
      类型: typeName(own.BG_QiYeLeiXing || own.Y_QiYeLeiXing),
      统一社会信用代码: own.TongYiSheHuiXinYongDaiMa,
      法定代表人: at('TQ_SUB_SCZT_GSBG_FDDBR').FDDBR_XingMing || at('TQ_SUB_SCZT_GSBG_FDDBR_Y').FDDBR_XingMing_Y,
      住所: joined(domicile.ZhuSuoBianGengHHH_show, domicile.ZhuSuoBianGengHou) || at('TQ_SUB_SCZT_WGQY_BG_ZS_Y').ZhuSuo_Y,
      经营范围: at('TQ_SUB_SCZT_BG_JYFW').JingYingFanWeiBGH || at('TQ_SUB_SCZT_BG_JYFW_Y').JingYingFanWei_Y,
      '注册资本（万元）': at('TQ_SUB_SCZT_BG_ZCZB').ZhuCeZiBenWanYuan || at('TQ_SUB_SCZT_BG_ZCZB_Y').ZhuCeZiBenWanYuan_Y,
    }
  },
}

/** What an application's form says about its enterprise, as labels with texts. Facts without a text are left out. */
export function enterpriseFacts({ formId, formData }: Application) {
  // If `M` and `S` both have a form of the same name, the one in `S` wins. A form that wasn't
  // saved reads as {}, so readers needn't check for it.
  const forms = { ...formData?.M, ...formData?.S } as Record<string, Texts>
  const facts = readers[formId]?.((form) => forms[form] ?? {}) ?? {}
  return Object.entries(facts).filter(([, text]) => text)
}
