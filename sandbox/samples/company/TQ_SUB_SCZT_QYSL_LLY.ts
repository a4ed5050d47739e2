/*
 * Describes one liaison. The containers for a new company and for an individual business both
 * include this record, so a change here affects both samples.
 */
import { table } from '../table.ts'

export const record = {
  LianLuoYuanXinXi: table({
    XingMingLLYZS: '李思远',
    XingMingYingWenLLYZS: '',
    ZhengJianLeiXingLLYZS: '10',
    ZhengJianLeiXingLLYZSName: '中华人民共和国居民身份证',
    ZhengJianHaoMaLLYZS: '120101199506123113',
    LianXiDianHuaLLYZS: '13800000002',
    GuDingDianHuaLLYZS: '0551-5550118',
    DianZiYouJianLLYZS: 'xinren@example.com',
    ZhengJianYouXiaoQiQiLLYZS: '',
    ZhengJianYouXiaoQiZhiLLYZS: '',
    RenYuanBiaoShiLLYZS: 'gslly',
  }),
}
