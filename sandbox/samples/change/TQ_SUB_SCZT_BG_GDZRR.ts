import { emptyTable } from '@/toolkit/records'
import { table } from '../table'

const contribution = { ChuZiFangShiZRRGD: '1', ChuZiFangShiZRRGDName: '货币', ChuZiShiJianZRRGD: '2026-03-01' }

/** A person with two contributions. */
export const record = {
  TQ_SUB_GDZRR: table({
    TouZiRenMingChenZZRZS: '陈晓雨',
    ZhengJianLeiXingZZRZS: '10',
    ZhengJianLeiXingZZRZSName: '中华人民共和国居民身份证',
    TouZiRenZhengJianHaoMaZZRZS: '11010119900307168X',
    GuoJiZZRZS: '156',
    GuoJiZZRZSName: '中国',
    RenJiaoChuZiJinEZZRZS: '30.3',
    ShiJiaoChuZiEZZRZS: '10',
    ChuZiQingKuangZRRZS: JSON.stringify([
      { ...contribution, ChuZiEZRRGD: '30.1', ShiJiaoEZRRGD: '10' },
      { ...contribution, ChuZiEZRRGD: '0.2', ShiJiaoEZRRGD: '' },
    ]),
    BianGengLeiXingZRRZS: '2',
    RenYuanBiaoShiZRRZS: 'gdxx',
  }),
  ZiRanRenGuDongChuZiQingKuang: emptyTable(),
}

/** When a form saves this text, the rows in it get new keys. So tests can't compare the text. */
export const given = ['ChuZiQingKuangZRRZS']
