/*
 * Holds one licence that ran out on 2026-01-04, the day before the licence in the sample without
 * _Y begins. The number is the same in both, and so is the status, which is a bank outlet here
 * too.
 */
import { table } from '../table'

export const record = {
  TQ_SUB_QZKX_Y: table({
    XuKeJiGuanJYFWH_Y: '云岭区市场监督管理局',
    XuKeWenJianMingChenJYFWH_Y: '食品经营许可证',
    XuKeWenJianHaoJYFWH_Y: 'JY19901010000001',
    XuKeWenJianZhuangTaiJYFWH_Y: '9901001',
    XuKeWenJianZhuangTaiJYFWH_YName: '中国银行云屏市营业部',
    YouXiaoQiZiJYFWH_Y: '2021-01-05',
    YouXiaoQiZhiJYFWH_Y: '2026-01-04',
  }),
}
