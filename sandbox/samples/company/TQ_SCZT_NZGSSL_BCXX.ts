/**
 * The 9 local people and the 3 from elsewhere add up to the 12 employees.
 */
export const record = {
  LianXiDianHua: '',
  YouBian: '',
  CongYeRenYuan: '12',
  NvXingRenShu: '7',
  QiTaBenDiRenYuan: '9',
  QiTaWaiDiRenShu: '3',
  AnZhiXiaGangShiYeRenYuan: '0',
  HeSuanFangShi: '',
  NongMinChengYuanShu: '',
  QiYeChengYuanShu: '',
  NongMinChengYuanZhanBi: '',
}
