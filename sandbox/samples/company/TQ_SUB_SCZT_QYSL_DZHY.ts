import { table } from '../table.ts'

export const record = {
  ShiFuDuoZhengHeYi: '1',
  DuoZhengHeYiShiXiang: table(
    { JingYingFanWeiGuanJianZi: '货物进出口', ShiXiangMingChen: '对外贸易经营者备案', SuoShuBuMen: '商务部门' },
    { JingYingFanWeiGuanJianZi: '物业管理', ShiXiangMingChen: '物业服务企业备案', SuoShuBuMen: '住房和城乡建设部门' },
  ),
  DZHY_Check: '1',
  DZHY_CaiJiXuHao: '1,2',
  DZHY_CaiJiBiaoDan: '',
}

/** Nobody fills in these fields, because their values come from elsewhere. */
export const given = ['DZHY_Check', 'DZHY_CaiJiXuHao']
