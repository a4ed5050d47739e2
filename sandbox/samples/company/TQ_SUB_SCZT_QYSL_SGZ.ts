import { table } from '../table.ts'

export const record = {
  ShiFuGongShiGaoZhi: '1',
  ShuangGaoZhiXinXi: table({
    ShiFouQianZhi: '餐饮服务',
    ShenPiXiangMuMingChen: '食品经营许可',
    ShenPiBuMenMingChen: '云岭区市场监督管理局',
    ShuangGaoZhiID: 'K0118',
  }),
}

/** Nobody fills in this field, because its value comes from elsewhere. */
export const given = ['ShuangGaoZhiID']
