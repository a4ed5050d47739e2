/*
 * Describes a business scope with three general items and one item that needs a licence, which has
 * its own row in the licence table.
 */
import { table } from '../table.ts'

/**
 * The codes follow the order of the items in the text. Semicolons separate the general items, and
 * a comma comes before the licensed one, so F6002 belongs to tobacco. The main item is the first
 * one, so its code is F1001.
 */
export const record = {
  JingYingFanWei:
    '一般项目：日用百货销售；文具用品零售；新鲜水果零售。（除依法须经批准的项目外，凭营业执照依法自主开展经营活动）许可项目：烟草制品零售。（依法须经批准的项目，经相关部门批准后方可开展经营活动）',
  JingYingFanWeiDaiMa: 'F1001;F1007;F1003,F6002',
  ZhuYingTiaoMu: '日用百货销售',
  cNo: '01070316',
  YinCangQuYujjfw: '',
  ZhuYingTiaoMuDaiMa: 'F1001',
  ShiFouFuMianQingDan: '0',
  isPerApproveItem: '0',
  QianZhiXuKeXinXiX: table({
    XuKeJiGuan_list: '07',
    XuKeJiGuan_listName: '烟草专卖部门',
    XuKeXiangMu_list: '烟草制品零售',
    XuKeWenJianWenHao_list: 'K烟准字2026第18号',
    XuKeWenJianZhuangTai_list: '有效',
    YouXiaoQiZi_list: '2026-01-01',
    YouXiaoQiZhi_list: '2030-12-31',
    JingYingFanWeiBiaoShu_list: '烟草制品零售',
    XuKeShiXiang_list: '',
    XuKeBianMa_list: '',
  }),
}

/** Nobody fills in this field, because its value comes from elsewhere. */
export const given = ['QianZhiXuKeXinXiX']
