import { emptyTable } from '@/toolkit/records'
import { table } from '../table'

export const record = {
  TQ_SUB_GDZRR_Y: table({
    ZhongWaiBiaoShiZZRZS_Y: '',
    ZhongWaiBiaoShiZZRZS_YName: '',
    TouZiRenMingChenZZRZS_Y: '周文博',
    XingBieZZRZS_Y: '',
    XingBieZZRZS_YName: '',
    TouZiRenLeiXingZZRZS_Y: '',
    TouZiRenLeiXingZZRZS_YName: '',
    ZhengJianLeiXingZZRZS_Y: '10',
    ZhengJianLeiXingZZRZS_YName: '中华人民共和国居民身份证',
    TouZiRenZhengJianHaoMaZZRZS_Y: '110105198510150535',
    RenJiaoChuZiJinEZZRZS_Y: '500',
    ShiJiaoChuZiEZZRZS_Y: '200',
    ChuZiQingKuangZRRZS_Y: JSON.stringify([{ ChuZiE: '500', ShiJiaoE: '200', ChuZiFangShi: '1', ChuZiShiJian: '2024-03-01' }]),
    RenYuanBiaoShiZRRZS_Y: 'gdxx',
    BianGengLeiXingZZRZS_Y: '1',
  }),
  ZiRanRenGuDongChuZiQing_Y: emptyTable(),
}

/** When a form saves this text, the rows in it get new keys. So tests can't compare the text. */
export const given = ['ChuZiQingKuangZRRZS_Y']
