/**
 * Pairs a flat sample record with the list of its keys that come from the register. The credit
 * code stands under three keys and the registration number under two. `GQDJBH` matches the one in
 * `SUB_GQCZ_SL_JBXX`, so both samples describe the same pledge.
 */
export const record = {
  QGSZGSMC: 'Kelvar晨光商贸有限公司',
  GQSZGSTYSHXYDM: '91990101KELYAR0120',
  GQSZGSZCH: '990101000012345',
  ZQRXM: '孙志强',
  ZQRZJHM: '110105197904162315',
  BDBQE: '120.5',
  DJJG: '云岭区市场监督管理局',
  SLRQ: '2026-01-05',
  HeZhunRiQi: '2026-01-08',
  ZXYY: '主债权已清偿',
  ZXSM: '借款合同已履行完毕。',
  YinCangQuYu: '',
  ShenQingZhuTiID: '2f1e0d9c8b7a',
  ZhuangTai: '1',
  ZhuXiaoRiQi: '',
  GQDJBH: '990101202600017',
  OPENO: '7c6b5a4f3e2d',
  ZhuTiShenFenDaiMa: '91990101KELYAR0120',
  GqczNotice: '',
  QiYeZhuCeHao: '990101000012345',
  TongYiMa: '91990101KELYAR0120',
}

/** Nobody fills in these fields, because their values come from the register. */
export const given = ['ShenQingZhuTiID', 'ZhuangTai', 'GQDJBH', 'OPENO', 'ZhuTiShenFenDaiMa', 'QiYeZhuCeHao', 'TongYiMa']
