/**
 * Pairs a flat sample record with `given`, which lists some of its keys by their exact names. Some
 * values occur twice and have to change together to stay equal: `ZhuTiShenFenDaiMa` repeats
 * `TongYiSheHuiXinYongDaiMa`, and `ShenQingZhuTiID` repeats `QYZJBH`.
 */
export const record = {
  GQDJBH: '990101202600017',
  GQSZGSMC: 'Kelvar晨光商贸有限公司',
  TongYiSheHuiXinYongDaiMa: '91990101KELYAR0120',
  ZhuCeHao: '990101000012345',
  ZQRXM: '孙志强',
  ZQRZJHM: '110105197904162315',
  SuoShuQuYu: '990101',
  DengJiJiGuan: '990101',
  QiYeLeiXingDaLei: '1100',
  QiYeLeiBie: '1130',
  QYZJBH: '2f1e0d9c8b7a',
  QYDL: 'GS',
  ZhuTiShenFenDaiMa: '91990101KELYAR0120',
  ShenQingZhuTiID: '2f1e0d9c8b7a',
  HeZhunRiQi: '2024-05-20',
  SheLiRiQi: '2024-05-20',
  ZhuangTai: '1',
  GqczNotice: '',
}

/** Nobody fills in these fields, because their values come from the register. */
export const given = [
  ...['SuoShuQuYu', 'DengJiJiGuan', 'QiYeLeiXingDaLei', 'QiYeLeiBie', 'QYZJBH', 'QYDL'],
  ...['ZhuTiShenFenDaiMa', 'ShenQingZhuTiID', 'HeZhunRiQi', 'SheLiRiQi', 'ZhuangTai'],
]
