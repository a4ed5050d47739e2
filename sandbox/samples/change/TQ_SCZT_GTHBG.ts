/*
 * Holds a sample of a change form: its own fields, the records of its parts under `sonData`, and
 * the names of the fields that come from the register. The imports are named after the parts
 * because the shorthand entries turn these names into keys, so renaming one changes the sample.
 */
import { record as SUB_SCZT_NZDJ_JBRXX } from '../company/SUB_SCZT_NZDJ_JBRXX'
import { record as TQ_SCZT_GTH_JYZXX_Y } from './TQ_SCZT_GTH_JYZXX_Y'
import { record as TQ_SCZT_GTH_JYZXXBG } from './TQ_SCZT_GTH_JYZXXBG'
import { record as TQ_SCZT_GTHJTCYBGBADJ } from './TQ_SCZT_GTHJTCYBGBADJ'
import { record as TQ_SUB_SCZT_BG_JYFW } from './TQ_SUB_SCZT_BG_JYFW'
import { record as TQ_SUB_SCZT_BG_JYFW_Y } from './TQ_SUB_SCZT_BG_JYFW_Y'
import { record as TQ_SUB_SCZT_ZTTJ_CLLX } from './TQ_SUB_SCZT_ZTTJ_CLLX'
import { record as TQ_SUB_SCZTBG_GTH_JYCS } from './TQ_SUB_SCZTBG_GTH_JYCS'
import { record as TQ_SUB_SCZTBG_GTH_JYCS_Y } from './TQ_SUB_SCZTBG_GTH_JYCS_Y'

const registry = {
  JingYingNianXian: '',
  GeTiHu: '',
  QiYeDaLei: 'GT',
  QiYeLeiXing: '9500',
  ChengLiRiQi: '2023-04-18',
  HeZhunRiQi: '2023-04-18',
  ZhuTiShenFenDaiMa: '92990101KELYAR030Q',
  WangShangShenQingHao: '',
  YeWuLeiXing: '30',
  QiYeZhuJian: '92990101KELYAR030Q',
  MingChenZhuJian: 'c1b0a9f8e7d64c5ba4f3e2d1c0b9a8f7',
  DengJiJiGuan: '990101000',
  BianGengBianMaJi: '',
  Y_FaDingDaiBiaoRen: '陈晓雨',
  Y_FDDBR_CERNO: '11010119900307168X',
  Y_ZuChengXiangShi: '',
  TongYiSheHuiXinYongDaiMa: '92990101KELYAR030Q',
  BeTongYiSheHuiXinYonDaiMa: '',
  BeZhuCeHao: '',
  JingYingQiXianZi: '',
  Y_FaDingDaiBiaoRenzhus: '',
  ZhiZhaoFuBenShuhuix: '',
  JingYingZheSuoZaiDi: '',
}
/**
 * The values before the change. They are exported as `first` and also go into `record` and
 * `given`.
 */
const before = { BianGengQianMingChen: '云岭区山岚茶庄（个体工商户）', BianGengQianZiJinShuE: '8', ZuChengXingShi_Y: '1' }
export { before as first }

/**
 * A switch at '1' goes with a new value and one at '0' with an empty one. So the name changes and
 * `ZuChengXingShi` goes from '1' to '2', while the funds stay at '8' and `BianGengHouZiJinShuE` is
 * empty.
 */
export const record = {
  cf_swithcheckboxH_QYXXBG1: '1',
  BianGengHouMingChen: '云岭区山岚茶社（个体工商户）',
  cf_swithcheckboxH_GTHBGHX3: '0',
  BianGengHouZiJinShuE: '',
  cf_swithcheckboxH_ZuChengX05: '1',
  ZuChengXingShi: '2',
  ...before,
  ...registry,
  sonData: {
    TQ_SUB_SCZT_BG_JYFW_Y,
    TQ_SUB_SCZT_BG_JYFW,
    TQ_SUB_SCZTBG_GTH_JYCS_Y,
    TQ_SUB_SCZTBG_GTH_JYCS,
    TQ_SUB_SCZT_ZTTJ_CLLX,
    SUB_SCZT_NZDJ_JBRXX,
    TQ_SCZT_GTH_JYZXX_Y,
    TQ_SCZT_GTH_JYZXXBG,
    TQ_SCZT_GTHJTCYBGBADJ,
  },
}

/** Nobody fills in these fields, because their values come from the register. */
export const given = Object.keys({ ...before, ...registry })
