/**
 * Holds a sample recipient as flat strings, with the same name, mobile and identity number as the
 * `geren` account.
 */
export const record = {
  ShiFouYouJi: '1',
  ShouJianRenXingMing: '陈晓雨',
  ShouJianRenShouJiHao: '13800000001',
  ShouJianRenZhengJianHaoMa: '11010119900307168X',
  ShouJianRenDiZhi: 'Kelvar自治区云屏市云岭区长宁路18号',
}
