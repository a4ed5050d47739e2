/*
 * Describes the founders of a new company, in one table for people and one for enterprises. Each
 * founder's contributions are stored as JSON text inside the row, and byField() in index.ts can
 * turn such text back into rows. The amounts depend on each other: 30.1 and 0.2 make the person's
 * 30.3, and with the enterprise's 60.6 they make the 90.9 in TQ_SUB_SCZT_QYSL_WZCZ. The person's
 * share of 33 is 30.3 out of 90.9 as a whole percentage. The date is read once, when the module
 * loads, so a process that runs past midnight keeps the earlier day.
 */
import { clock } from '../../../server/values.ts'
import { table } from '../table.ts'

/** Contributions must be due within five years from today, so the sample uses today's date. */
const today = clock().slice(0, 10)

/** A person with two contributions and an enterprise with one. */
export const record = {
  ZiRanRenGuDongXinXi: table({
    TouZiRenLeiXingZRRGDZS: '22',
    TouZiRenLeiXingZRRGDZSName: '非农民自然人',
    XingMingZRRGDZS: '陈晓雨',
    ZhengJianLeiXingZRRGDZS: '10',
    ZhengJianLeiXingZRRGDZSName: '中华人民共和国居民身份证',
    ShenFenZhengHaoMaZRRGDZS: '11010119900307168X',
    MinZuZRRGDZS: '01',
    MinZuZRRGDZSName: '汉族',
    GuoJiZRRGDZS: '156',
    GuoJiZRRGDZSName: '中国',
    ChuShengRiQi_Lie_gd: '1990-03-07',
    WenHuaChengDu_Lie_gd: '20',
    WenHuaChengDu_Lie_gdName: '大学本科',
    ZhengZhiMianMao_Lie_gd: '13',
    ZhengZhiMianMao_Lie_gdName: '群众',
    YouZhengBianMa_Lie_gd: '100000',
    YiDongDianHua_Lie_gd: '13800000001',
    GuDingDianHua_Lie_gd: '0551-5550101',
    ZhiYeZhuangKuang_Lie_gd: '企业职员',
    HuJiDengJiDiZhi: 'Kelvar自治区云屏市云岭区',
    HuJiDengJiDiZhi01ZRRGDZS: '990000',
    HuJiDengJiDiZhi01ZRRGDZSName: 'Kelvar自治区',
    HuJiDengJiDiZhi02ZRRGDZS: '990100',
    HuJiDengJiDiZhi02ZRRGDZSName: '云屏市',
    HuJiDengJiDiZhi03ZRRGDZS: '990101',
    HuJiDengJiDiZhi03ZRRGDZSName: '云岭区',
    HuJiDengJiDiZhi04ZRRGDZS: '长宁路18号',
    ChuZiEWanYuanZRRGDZS: '30.3',
    ShiJiaoChuZiE_Lie: '10',
    ChuZiQingKuang_list: JSON.stringify([
      { ChuZiE: '30.1', ShiJiaoE: '10', ChuZiFangShi: '1', ChuZiShiJian: today },
      { ChuZiE: '0.2', ShiJiaoE: '', ChuZiFangShi: '4', ChuZiShiJian: today },
    ]),
    GuDongShuXing_list: '0',
    RenYuanBiaoShiZRRGDZS: 'gdxx',
    ZRR_CZBL_list: '33',
  }),
  FeiZiRanRenGuDongXinXi: table({
    DanWeiMingChenFZRRGDZS: 'Kelvar晨光商贸有限公司',
    DanWeiLeiXingFZRRGDZS: '01',
    DanWeiLeiXingFZRRGDZSName: '企业法人',
    GuoJiaHeDiQuFZRRGDZS: '156',
    GuoJiaHeDiQuFZRRGDZSName: '中国',
    ZhengZhaoLeiXing_list: '01',
    ZhengZhaoLeiXing_listName: '营业执照',
    ZhengZhaoHaoMaFZRRGDZS: '91990101KELYAR0120',
    ZhuSuoFZRRGDZS: 'Kelvar自治区云屏市云岭区',
    ZhuSuo01FZRRGDZS: '990000',
    ZhuSuo01FZRRGDZSName: 'Kelvar自治区',
    ZhuSuo02FZRRGDZS: '990100',
    ZhuSuo02FZRRGDZSName: '云屏市',
    ZhuSuo03FZRRGDZS: '990101',
    ZhuSuo03FZRRGDZSName: '云岭区',
    ZhuSuo04FZRRGDZS: '长宁路66号',
    ChuZiEWanYuanFZRRGDZS: '60.6',
    ShiJiaoChuZiE_Lie_Fei: '0',
    ChuZiQingKuangFZZR_list: JSON.stringify([{ ChuZiE: '60.6', ChuZiFangShi: '1', ChuZiShiJian: today, ShiJiaoE: '' }]),
    GuDongShuXingFZZR_list: '1',
    RenYuanBiaoZhiFZRR_list: 'gdxx',
  }),
}

/**
 * The forms page gets this through queryOf(), which returns an empty text for samples that have no
 * query.
 */
export const query = 'kind=GS'
