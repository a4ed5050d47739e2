/*
 * Describes the people of an individual business: the operator in one table and a family member in
 * another. The operator's name is also stored outside the tables, so both places must change
 * together.
 */
import { table } from '../table'

/**
 * The sex codes fit the identity numbers, in which an even 17th digit means a woman and an odd one
 * a man. The operator has an 8 there and the code 2, and the family member has a 1 and the code 1.
 */
export const record = {
  GeTiHuJingYingZhe: table({
    JYZ_XingMing_list: '陈晓雨',
    JYZ_XingBie_list: '2',
    JYZ_XingBie_listName: '女',
    JYZ_ZJLX_list_list: '10',
    JYZ_ZJLX_list_listName: '中华人民共和国居民身份证',
    JYZ_ZJHM_list: '11010119900307168X',
    JYZ_YDDH_list: '13800000001',
    JYZ_JZD1_list: '990000',
    JYZ_JZD1_listName: 'Kelvar自治区',
    JYZ_JZD2_list: '990100',
    JYZ_JZD2_listName: '云屏市',
    JYZ_JZD3_list: '990101',
    JYZ_JZD3_listName: '云岭区',
    JYZ_JZD: 'Kelvar自治区云屏市云岭区',
    JYZ_JZD4_list: '长宁路18号',
    JYZ_WHCD_list: '20',
    JYZ_WHCD_listName: '大学本科',
    JYZ_MinZu_list: '01',
    JYZ_MinZu_listName: '汉族',
    JYZ_ZZMM_list: '13',
    JYZ_ZZMM_listName: '群众',
    JYZ_ZYZK_list: '个体经营',
    JYZ_RYBS_list: 'jyz',
  }),
  JiaTingChengYuan: table({
    XingMing_familmember: '李思远',
    ZhengJianLeiXing_familylist: '10',
    ZhengJianLeiXing_familylistName: '中华人民共和国居民身份证',
    ZhengJianHaoMa_familymember: '120101199506123113',
    XingBie_list: '1',
    XingBie_listName: '男',
    RenYuanBiaoShi_Jia: 'JTCY',
    ZhengZhiMianMao_Lie_Jia: '13',
    ZhengZhiMianMao_Lie_JiaName: '群众',
  }),
  JingYingZheXingMing: '陈晓雨',
}

/** Nobody fills in this field, because its value comes from elsewhere. */
export const given = ['cf_recordState']
