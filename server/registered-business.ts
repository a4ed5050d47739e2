import { individualBusiness } from './values.ts'

/** The registered values of an individual business. The form for changing the business has these fields for the old values. */
export const teaHouse = {
  TQ_SCZT_GTHBG: {
    BianGengQianMingChen: '云岭区山岚茶庄（个体工商户）',
    BianGengQianZiJinShuE: '8',
    ZuChengXingShi_Y: '1',
    QiYeDaLei: 'GT',
    QiYeLeiXing: individualBusiness,
    ChengLiRiQi: '2023-04-18',
    HeZhunRiQi: '2023-04-18',
    ZhuTiShenFenDaiMa: '92990101KELYAR030Q',
    QiYeZhuJian: '92990101KELYAR030Q',
    MingChenZhuJian: 'c1b0a9f8e7d64c5ba4f3e2d1c0b9a8f7',
    DengJiJiGuan: '990101000',
    Y_FaDingDaiBiaoRen: '陈晓雨',
    Y_FDDBR_CERNO: '11010119900307168X',
    TongYiSheHuiXinYongDaiMa: '92990101KELYAR030Q',
  },
  TQ_SCZT_GTH_JYZXX_Y: {
    JingYingZheXinXi_Y: {
      zoneData: [
        {
          XingMing_YuanList: '陈晓雨',
          ShenFenZhengJianLeiXing_Lie: '10',
          ShenFenZhengJianHaoMa_Lie: '11010119900307168X',
          XingBie_Lie: '2',
          ZhengZhiMianMao_Lie: '13',
          MinZuLie_Yuan: '01',
          WenHuaChengDuLie_Yuan: '20',
          JYZ_YDDH_list: '13800000001',
          JYZ_JZD1_list: '990000',
          JYZ_JZD2_list: '990100',
          JYZ_JZD3_list: '990101',
          JYZ_JZD4_list: '长宁路18号',
        },
      ],
      pageInfo: { isPaging: false },
    },
  },
  TQ_SUB_SCZT_BG_JYFW_Y: {
    JingYingFanWei_Y: '一般项目：日用百货销售；新鲜水果零售。（除依法须经批准的项目外，凭营业执照依法自主开展经营活动）',
    JingYingFanWeiDaiMa_Y: 'F1001;F1003',
    cNo_Y: '0103',
  },
  TQ_SUB_SCZTBG_GTH_JYCS_Y: {
    JingYingChangSuo_Y: 'Kelvar自治区云屏市云岭区红旗街道长宁路18号',
    ShiFuChunWangDian_Y: '否',
    ZhuSuoBianGengQ_pro_hidden: 'Kelvar自治区',
    ZhuSuoBianGengQ_city_hidden: '云屏市',
    ZhuSuoBianGengQ_cou_hidden: '云岭区',
  },
}
