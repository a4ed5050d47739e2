/*
 * Describes one finance officer, who is the same person as the liaison in TQ_SUB_SCZT_QYSL_LLY.
 * Only the landline differs, and the identity card has its dates here.
 */
import { table } from '../table.ts'

export const record = {
  CaiWuFuZeRen: table({
    XingMingCWFZR: '李思远',
    XingMingYingWenCWFZR: '',
    ZhengJianLeiXingCWFZR: '10',
    ZhengJianLeiXingCWFZRName: '中华人民共和国居民身份证',
    ZhengJianHaoMaCWFZR: '120101199506123113',
    YiDongDianHuaCWFZR: '13800000002',
    GuDingDianHuaCWFZR: '010-55550118',
    DianZiYouJianCWFZR: 'xinren@example.com',
    ZhengJianYouXiaoQiQiCWFZR: '2020-05-01',
    ZhengJianYouXiaoQiZhiCWFZR: '2040-05-01',
  }),
}
