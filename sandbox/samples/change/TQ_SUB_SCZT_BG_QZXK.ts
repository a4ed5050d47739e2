import { table } from '../table'

/**
 * The field for the status has an empty dictionary code. For an empty code, the stand-in server returns bank outlets. So the
 * status in this sample is a bank outlet.
 */
export const record = {
  TQ_SUB_QZKX: table({
    XuKeJiGuanJYFWH: '云岭区市场监督管理局',
    XuKeBianGengLeiXing: '',
    XuKeWenJianMingChenJYFWH: '食品经营许可证',
    XuKeWenJianHaoJYFWH: 'JY19901010000001',
    XuKeWenJianZhuangTaiJYFWH: '9901001',
    XuKeWenJianZhuangTaiJYFWHName: '中国银行云屏市营业部',
    YouXiaoQiZiJYFWH: '2026-01-05',
    YouXiaoQiZhiJYFWH: '2031-01-04',
  }),
}
