/*
 * Describes an enterprise that invests in a company, with one row for the investor and one row in
 * a second table for its contribution. The amount is 100 in both rows, so a change to one needs
 * the same change in the other.
 */
import { table } from '../table'

/**
 * The region text joins the three region names, and the street stays apart in its own field.
 */
export const record = {
  TQ_SUB_GDFZRR_Y: table({
    TouZiRenMingChenFZRRZS_Y: 'Kelvar远山商贸有限公司',
    DanWeiLeiXingFZRRZS_Y: '01',
    DanWeiLeiXingFZRRZS_YName: '企业法人',
    ZhengZhaoLeiXingFZRRZS_Y: '01',
    ZhengZhaoLeiXingFZRRZS_YName: '营业执照',
    ZhengZhaoHaoMaFZRRZS_Y: '91990101KELYAR020T',
    DiZhiFZRRZS_Y: 'Kelvar自治区云屏市云岭区',
    DiZhiShengFZRRZS_Y: '990000',
    DiZhiShengFZRRZS_YName: 'Kelvar自治区',
    DiZhiShiFZRRZS_Y: '990100',
    DiZhiShiFZRRZS_YName: '云屏市',
    DiZhiQuFZRRZS_Y: '990101',
    DiZhiQuFZRRZS_YName: '云岭区',
    DiZhiXiangXiDiFZRRZS_Y: '长宁路60号',
    RenJiaoChuZiJinEFZRRZS_Y: '100',
    RenYuanBiaoShiFZRRZS_Y: 'gdxx',
    GuDongShuXingFZRRZS_Y: '1',
    BianGengLeiXingFZRRZS_Y: '1',
  }),
  FeiZiRanRenGuDongChuZiQing_Y: table({
    ChuZiEFZRR_Y: '100',
    ChuZiFangShiFZRR_Y: 'A',
    ChuZiFangShiFZRR_YName: '劳务',
    ChuZiShiJianFZRR_Y: '2024-03-01',
    ShiFuShiJiaoFZRR_Y: '1',
    ShiFuShiJiaoFZRR_YName: '是',
  }),
}
