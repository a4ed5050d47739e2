/**
 * Describes an order for seals. Two kinds are chosen in one text, "1,3", and the maker's name is
 * the same in the field for the choice and the field for the name.
 */
export const record = {
  ShiFuShenQingKeZhang: '1',
  XuanZeYinZhangZhongLei: '1,3',
  XuanZeKeZhangDanWei: 'Kelvar金石印章有限公司',
  KeZhangQiYeMingChen: 'Kelvar金石印章有限公司',
  KeZhangQiYeSuoZaiDiZhi: 'Kelvar自治区云屏市云岭区长宁路26号',
  KeZhangQiYeLianXiRen: '钱立新',
  KeZhangQiYeYiDongDianHua: '13800000021',
  KeZhangQiYeLianXiDianHua: '0990-2300021',
}
