import { table } from '../table.ts'

export const record = {
  CangChuYongTu: '0',
  TQ_SUB_LBJL: table(
    { LianBanShiXiang: '低温仓储备案', TianXieZhuangTai: '1', TianXieZhuangTaiName: '已填写', LianJieDiZhi: '' },
    { LianBanShiXiang: '仅销售预包装食品备案', TianXieZhuangTai: '0', TianXieZhuangTaiName: '未填写', LianJieDiZhi: '' },
  ),
  LianBanShiXiangJi_container: table({ LianBanShiXiangJi: 'dwcc', LianBanCaiJiBiaoDan: '低温仓储企业备案信息采集表' }),
}

/** Nobody fills in this field, because its value comes from elsewhere. */
export const given = ['LianBanShiXiangJi']
