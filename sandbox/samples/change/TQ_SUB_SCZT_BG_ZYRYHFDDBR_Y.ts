/*
 * Holds one key person, who is the same person as the representative in TQ_SUB_SCZT_GSBG_FDDBR_Y.
 * The name, identity number, mobile number and address have to agree in both samples.
 */
import { table } from '../table'

/**
 * The birth date and sex must fit the identity number. Its digits 7 to 14 are 19851015, which
 * gives 1985-10-15, and its 17th digit is 3, which is odd and so means a man.
 */
export const record = {
  XinZengZhuYaoRenYuan_Y: table({
    XingMingXZZYRYZS_Y: '周文博',
    BianGengLeiXingXZZYRYZS_Y: '1',
    XingBieXZZYRYZS_Y: '1',
    XingBieXZZYRYZS_YName: '男',
    ZhengJianLeiXingXZZYRYZS_Y: '10',
    ZhengJianLeiXingXZZYRYZS_YName: '中华人民共和国居民身份证',
    ZhengJianHaoMaXZZYRYZS_Y: '110105198510150535',
    ZhuSuoShengXZZYRYZS_Y: '990000',
    ZhuSuoShengXZZYRYZS_YName: 'Kelvar自治区',
    ZhuSuoShiXZZYRYZS_Y: '990100',
    ZhuSuoShiXZZYRYZS_YName: '云屏市',
    ZhuSuoQuXZZYRYZS_Y: '990101',
    ZhuSuoQuXZZYRYZS_YName: '云岭区',
    ZhuZhiXZZYRY_Y: 'Kelvar自治区云屏市云岭区',
    ZhuSuoXiangXiXZZYRYZS_Y: '长宁路16号',
    ChuShengRiQiXZZYRYZS_Y: '1985-10-15',
    YiDongDianHuaXZZYRYZS_Y: '13800000005',
    ZhiWuXZZYRYZS_Y: '410D',
    ZhiWuXZZYRYZS_YName: '执行董事兼经理',
  }),
}
