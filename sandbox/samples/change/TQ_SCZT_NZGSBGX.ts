/*
 * Holds a sample of a company's change form, with its own fields and the records of its parts
 * under `sonData`. Fields with `Y_` have the old value and those with `BG_` the new one, which is
 * mostly empty here because little changes. The fields are split into three groups, so that
 * `given` can be derived from two of them and does not have to repeat their names. The names of
 * the imports become the keys in `sonData` and must match the parts' codes.
 */
import { record as SUB_SCZT_NZDJ_JBRXX } from '../company/SUB_SCZT_NZDJ_JBRXX'
import { record as TQ_SUB_SCZT_BG_GDFZRR } from './TQ_SUB_SCZT_BG_GDFZRR'
import { record as TQ_SUB_SCZT_BG_GDFZRR_Y } from './TQ_SUB_SCZT_BG_GDFZRR_Y'
import { record as TQ_SUB_SCZT_BG_GDZRR } from './TQ_SUB_SCZT_BG_GDZRR'
import { record as TQ_SUB_SCZT_BG_GDZRR_Y } from './TQ_SUB_SCZT_BG_GDZRR_Y'
import { record as TQ_SUB_SCZT_BG_JYFW } from './TQ_SUB_SCZT_BG_JYFW'
import { record as TQ_SUB_SCZT_BG_JYFW_Y } from './TQ_SUB_SCZT_BG_JYFW_Y'
import { record as TQ_SUB_SCZT_BG_QZXK } from './TQ_SUB_SCZT_BG_QZXK'
import { record as TQ_SUB_SCZT_BG_ZCZB } from './TQ_SUB_SCZT_BG_ZCZB'
import { record as TQ_SUB_SCZT_BG_ZCZB_Y } from './TQ_SUB_SCZT_BG_ZCZB_Y'
import { record as TQ_SUB_SCZT_BG_ZYRYHFDDBR_Y } from './TQ_SUB_SCZT_BG_ZYRYHFDDBR_Y'
import { record as TQ_SUB_SCZT_GSBG_FDDBR } from './TQ_SUB_SCZT_GSBG_FDDBR'
import { record as TQ_SUB_SCZT_GSBG_FDDBR_Y } from './TQ_SUB_SCZT_GSBG_FDDBR_Y'
import { record as TQ_SUB_SCZT_WGQY_BG_LLY } from './TQ_SUB_SCZT_WGQY_BG_LLY'
import { record as TQ_SUB_SCZT_WGQY_BG_LLY_Y } from './TQ_SUB_SCZT_WGQY_BG_LLY_Y'
import { record as TQ_SUB_SCZT_WGQY_BG_ZS } from './TQ_SUB_SCZT_WGQY_BG_ZS'
import { record as TQ_SUB_SCZT_WGQY_BG_ZS_Y } from './TQ_SUB_SCZT_WGQY_BG_ZS_Y'
import { record as TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR } from './TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR'
import { record as TQ_SUB_SCZT_ZTTJ_CLLX } from './TQ_SUB_SCZT_ZTTJ_CLLX'

/**
 * The only change among the form's own fields is the type, from '1151' here to '1140' in `record`.
 * The old term in `carried` fits its 20 years: it starts on 2024-03-01 and ends on 2044-02-29, the
 * day before the twentieth anniversary.
 */
const before = { Y_MingChen: 'Kelvar晨光商贸有限公司', Y_QiYeLeiXing: '1151' }
export { before as first }
/** These values are saved, but no screen shows them. */
const carried = {
  cf_swithcheckboxH_QYXXBG01: '',
  BG_MingChen: '',
  cf_swithcheckboxH_QYXXBG05: '',
  Y_JingYingNianXian: '20',
  BG_JingYingNianXian: '',
  Y_JingYingQiXianZi: '2024-03-01',
  BG_JingYingQiXianZi: '',
  Y_JingYingQiXianZhi: '2044-02-29',
  BG_JingYingQiXianZhi: '',
  cf_swithcheckboxH_QYXXBG53: '',
  Y_QiYeDaLei: 'GS',
  BG_QiYeDaLei: 'GS',
  NaZiGongSi: '',
  HangYeMenLei: 'F',
  HangYeLeiXing: '5211',
  ChengLiRiQi: '2024-03-01',
  HeZhunRiQi: '2024-03-01',
  ZhuTiShenFenDaiMa: '91990101KELYAR0120',
  WangShangShenQingHao: '',
  YeWuLeiXing: '30',
  QiYeZhuJian: '91990101KELYAR0120',
  MingChengZhuJian: 'd2c1b0a9f8e74d6cb5a4f3e2d1c0b9a8',
  MingChenZiHao: '晨光',
  MingChenZiHaoPinYin: 'chenguang',
  MingChenHeZhunHao: '',
  SheDongShiHuiHidden: '0',
  SheJiShiHuiHidden: '0',
  DengJiJiGuan: '990101000',
  BianGengBianMaJi: '',
  TongYiSheHuiXinYongDaiMa: '91990101KELYAR0120',
  ZhuCeHao: '',
  BeTongYiSheHuiXinYonDaiMa: '',
  BeZhuCeHao: '',
}

/** The representative is chosen from the key persons, so the key persons are entered first. */
export const record = {
  ...before,
  cf_swithcheckboxH_QYXXBG04: '04',
  BG_QiYeLeiXing: '1140',
  QingXuanZeBeiAnFangShi: '02',
  ...carried,
  sonData: {
    TQ_SUB_SCZT_BG_JYFW_Y,
    TQ_SUB_SCZT_BG_JYFW,
    TQ_SUB_SCZT_BG_QZXK,
    TQ_SUB_SCZT_WGQY_BG_ZS_Y,
    TQ_SUB_SCZT_WGQY_BG_ZS,
    TQ_SUB_SCZT_BG_GDZRR_Y,
    TQ_SUB_SCZT_BG_GDFZRR_Y,
    TQ_SUB_SCZT_BG_ZCZB_Y,
    TQ_SUB_SCZT_BG_GDZRR,
    TQ_SUB_SCZT_BG_GDFZRR,
    TQ_SUB_SCZT_BG_ZCZB,
    TQ_SUB_SCZT_GSBG_FDDBR_Y,
    TQ_SUB_SCZT_BG_ZYRYHFDDBR_Y,
    TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR,
    TQ_SUB_SCZT_GSBG_FDDBR,
    TQ_SUB_SCZT_WGQY_BG_LLY_Y,
    TQ_SUB_SCZT_WGQY_BG_LLY,
    TQ_SUB_SCZT_ZTTJ_CLLX,
    SUB_SCZT_NZDJ_JBRXX,
  },
}

/**
 * Mixes two kinds of names: single fields, taken from the two objects, and three whole parts,
 * listed by hand. A field added to `before` or `carried` is included by itself, but a further part
 * has to be added here.
 */
export const given = [...Object.keys({ ...before, ...carried }), 'TQ_SUB_SCZT_BG_QZXK', 'TQ_SUB_SCZT_ZTTJ_CLLX', 'SUB_SCZT_NZDJ_JBRXX']
