/**
 * Builds the registered record of one company, section by section, as the change form stores it.
 * Two persons go through four builders, which make table rows for old and new values of
 * shareholders and key persons, and `rows` wraps these as a table without paging. The record is
 * built once, when the module loads, and the register hands out this same object, so code that
 * receives it must copy it before editing. The shareholders' amounts, 300 and 200, add up to the
 * registered capital of 500.
 */
const rows = (...zoneData: Record<string, string>[]) => ({ zoneData, pageInfo: { isPaging: false } })

/**
 * `born` repeats the birth date inside the identity number: digits 7 to 14 are 19851015, which
 * gives 1985-10-15. Keep the two in step. The names and numbers of both persons are also written
 * out in pledges.ts, so a change here does not reach the pledges.
 */
const zhou = { name: '周文博', number: '110105198510150535', born: '1985-10-15', mobile: '13800000005', home: '长宁路16号' }
const sun = { name: '孙志强', number: '110105197904162315', born: '1979-04-16', mobile: '13800000015', home: '长宁路22号' }
/**
 * Taken from the first person, so another person passed to the builders needs the same five text
 * fields.
 */
type Person = typeof zhou

/**
 * A row of old values. Cells hold only texts, so the list of contributions is stored as JSON text
 * inside one cell. For the amount "300" it begins with [{"ChuZiE":"300","ShiJiaoE":"0".
 */
const shareholderBefore = ({ name, number }: Person, amount: string) => ({
  TouZiRenMingChenZZRZS_Y: name,
  ZhengJianLeiXingZZRZS_Y: '10',
  TouZiRenZhengJianHaoMaZZRZS_Y: number,
  GuoJiZZRZS_Y: '156',
  RenJiaoChuZiJinEZZRZS_Y: amount,
  ShiJiaoChuZiEZZRZS_Y: '0',
  ChuZiQingKuangZRRZS_Y: JSON.stringify([{ ChuZiE: amount, ShiJiaoE: '0', ChuZiFangShi: '1', ChuZiShiJian: '2029-03-01' }]),
  RenYuanBiaoShiZRRZS_Y: 'gdxx',
  BianGengLeiXingZZRZS_Y: '1',
})
/**
 * The same shareholder as a new value. This row can't be made from the old one by cutting off
 * "_Y": the keys inside the JSON text end in ZRRGD, BianGengLeiXing has another ending, and its
 * value is 2 instead of 1.
 */
const shareholder = ({ name, number }: Person, amount: string) => ({
  TouZiRenMingChenZZRZS: name,
  ZhengJianLeiXingZZRZS: '10',
  TouZiRenZhengJianHaoMaZZRZS: number,
  GuoJiZZRZS: '156',
  RenJiaoChuZiJinEZZRZS: amount,
  ShiJiaoChuZiEZZRZS: '0',
  ChuZiQingKuangZRRZS: JSON.stringify([
    { ChuZiEZRRGD: amount, ShiJiaoEZRRGD: '0', ChuZiFangShiZRRGD: '1', ChuZiShiJianZRRGD: '2029-03-01' },
  ]),
  RenYuanBiaoShiZRRZS: 'gdxx',
  BianGengLeiXingZRRZS: '2',
})

/**
 * Only the name, number, birth date, mobile number, home and position vary. The other values are
 * fixed for both persons, so somebody with a different XingBie or region would need more
 * parameters.
 */
const keyPersonBefore = ({ name, number, born, mobile, home }: Person, position: string) => ({
  XingMingXZZYRYZS_Y: name,
  BianGengLeiXingXZZYRYZS_Y: '1',
  XingBieXZZYRYZS_Y: '1',
  ZhengJianLeiXingXZZYRYZS_Y: '10',
  ZhengJianHaoMaXZZYRYZS_Y: number,
  MinZuXZZYRYZS_Y: '01',
  GuoBieHeDiQuXZZYRYZS_Y: '156',
  ZhuSuoShengXZZYRYZS_Y: '990000',
  ZhuSuoShiXZZYRYZS_Y: '990100',
  ZhuSuoQuXZZYRYZS_Y: '990101',
  ZhuSuoXiangXiXZZYRYZS_Y: home,
  ChuShengRiQiXZZYRYZS_Y: born,
  YiDongDianHuaXZZYRYZS_Y: mobile,
  RenZhiNianXianXZZYRYZS_Y: '3',
  ZhiWuXZZYRYZS_Y: position,
  ChanShengFangShiXZZYRYZS_Y: '01',
})
/**
 * The new values of a key person. Besides the missing "_Y", the field for `home` has a longer name
 * here, with DiZhi in it, and BianGengLeiXing is 2.
 */
const keyPerson = ({ name, number, born, mobile, home }: Person, position: string) => ({
  XingMingXZZYRYZS: name,
  BianGengLeiXingXZZYRYZS: '2',
  XingBieXZZYRYZS: '1',
  ZhengJianLeiXingXZZYRYZS: '10',
  ZhengJianHaoMaXZZYRYZS: number,
  MinZuXZZYRYZS: '01',
  GuoBieHeDiQuXZZYRYZS: '156',
  ZhuSuoShengXZZYRYZS: '990000',
  ZhuSuoShiXZZYRYZS: '990100',
  ZhuSuoQuXZZYRYZS: '990101',
  ZhuSuoXiangXiDiZhiXZZYRYZS: home,
  ChuShengRiQiXZZYRYZS: born,
  YiDongDianHuaXZZYRYZS: mobile,
  RenZhiNianXianXZZYRYZS: '3',
  ZhiWuXZZYRYZS: position,
  ChanShengFangShiXZZYRYZS: '01',
})

/**
 * The registered values of a company. They fill the fields for old values in the form for changing the company. Shareholders,
 * capital, key persons and the liaison also start with these values as their new values. So people edit only what changes.
 */
export const tradingCompany = {
  TQ_SCZT_NZGSBGX: {
    Y_MingChen: 'Kelvar晨光商贸有限公司',
    Y_QiYeLeiXing: '1130',
    Y_QiYeDaLei: 'GS',
    Y_JingYingNianXian: '20',
    Y_JingYingQiXianZi: '2024-03-01',
    Y_JingYingQiXianZhi: '2044-02-29',
    HangYeMenLei: 'F',
    HangYeLeiXing: '5211',
    ChengLiRiQi: '2024-03-01',
    HeZhunRiQi: '2024-03-01',
    ZhuTiShenFenDaiMa: '91990101KELYAR0120',
    QiYeZhuJian: '91990101KELYAR0120',
    MingChengZhuJian: 'd2c1b0a9f8e74d6cb5a4f3e2d1c0b9a8',
    MingChenZiHao: '晨光',
    DengJiJiGuan: '990101000',
    TongYiSheHuiXinYongDaiMa: '91990101KELYAR0120',
  },
  TQ_SUB_SCZT_BG_JYFW_Y: {
    JingYingFanWei_Y: '一般项目：日用百货销售；文具用品零售。（除依法须经批准的项目外，凭营业执照依法自主开展经营活动）',
    JingYingFanWeiDaiMa_Y: 'F1001;F1007',
    cNo_Y: '0107',
  },
  TQ_SUB_SCZT_WGQY_BG_ZS_Y: {
    ZhuSuo_Y: 'Kelvar自治区云屏市云岭区红旗街道长宁路66号',
    ZhuSuoBianGengQ_pro_hidden: '990000',
    ZhuSuoBianGengQ_city_hidden: '990100',
    ZhuSuoBianGengQ_cou_hidden: '990101',
    ZhuSuoBianGengQ_str_hidden: '990101001',
    ZhuSuoTiGongFangShi_Y: '2',
    YingYeMianJiPingFangMi_Y: '120',
    FangWuShiYongQiXianNian_Y: '5',
  },
  TQ_SUB_SCZT_BG_GDZRR_Y: { TQ_SUB_GDZRR_Y: rows(shareholderBefore(zhou, '300'), shareholderBefore(sun, '200')) },
  TQ_SUB_SCZT_BG_GDZRR: { TQ_SUB_GDZRR: rows(shareholder(zhou, '300'), shareholder(sun, '200')) },
  TQ_SUB_SCZT_BG_ZCZB_Y: { ZhuCeZiBenWanYuan_Y: '500' },
  TQ_SUB_SCZT_BG_ZCZB: { ZhuCeZiBenWanYuan: '500' },
  TQ_SUB_SCZT_GSBG_FDDBR_Y: {
    ShiFuSheLiDongShiHui_Y: '0',
    ShiFuSheLiJianShiHui_Y: '0',
    FDDBR_XingMing_Y: zhou.name,
    FDDBR_ZhengJianLeiXing_Y: '10',
    FDDBR_ZhengJianHaoMa_Y: zhou.number,
    FDDBR_YiDongDianHua_bef: zhou.mobile,
  },
  TQ_SUB_SCZT_BG_ZYRYHFDDBR_Y: { XinZengZhuYaoRenYuan_Y: rows(keyPersonBefore(zhou, '410D'), keyPersonBefore(sun, '408A')) },
  TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR: { XinZengZhuYaoRenYuan: rows(keyPerson(zhou, '410D'), keyPerson(sun, '408A')) },
  TQ_SUB_SCZT_WGQY_BG_LLY_Y: {
    XingMingLLY_Y: zhou.name,
    ZhengJianLeiXingLLY_Y: '10',
    ZhengJianHaoMaLLY_Y: zhou.number,
    YiDongDianHuaLLY_Y: zhou.mobile,
  },
  TQ_SUB_SCZT_WGQY_BG_LLY: {
    XingMingBGH: zhou.name,
    ZhengJianLeiXingLLYBG: '10',
    ZhengJianHaoMaLLYBG: zhou.number,
    YiDongDianHuaLLYBG: zhou.mobile,
  },
}
