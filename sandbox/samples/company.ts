/*
 * Collects sample records for eight company forms in one map, keyed by form code. Each entry has
 * the same values as the file with that name in the company folder, but without the lists of given
 * fields. The loader in index.ts only matches files one folder down, so it reads those files and
 * not this map. A change made here therefore doesn't reach the drafts or anything else that calls
 * sample(), and the two copies agree only if both are changed.
 */
import type { FormRecord } from '@/toolkit/records'
import { table } from './table'

/**
 * The finance officer and the liaison share this label. It must fit the code 10, which is stored
 * in the field before it.
 */
const idCard = '中华人民共和国居民身份证'

/**
 * The type accepts any string as a key, so a lookup with a code that isn't listed compiles but
 * gives undefined. The tables are built once, when the module loads, and everyone who imports the
 * map shares the same objects. Code that wants to change a record should copy it first, as
 * sample() does.
 */
export const records: Record<string, FormRecord> = {
  TQ_SCZT_NZGSSL_JYFW: {
    JingYingFanWei:
      '一般项目：日用百货销售；文具用品零售；新鲜水果零售。（除依法须经批准的项目外，凭营业执照依法自主开展经营活动）许可项目：烟草制品零售。（依法须经批准的项目，经相关部门批准后方可开展经营活动）',
    JingYingFanWeiDaiMa: 'F1001;F1007;F1003,F6002',
    ZhuYingTiaoMu: '日用百货销售',
    cNo: '01070316',
    YinCangQuYujjfw: '',
    ZhuYingTiaoMuDaiMa: 'F1001',
    ShiFouFuMianQingDan: '0',
    isPerApproveItem: '0',
    QianZhiXuKeXinXiX: table({
      XuKeJiGuan_list: '07',
      XuKeJiGuan_listName: '烟草专卖部门',
      XuKeXiangMu_list: '烟草制品零售',
      XuKeWenJianWenHao_list: 'K烟准字2026第18号',
      XuKeWenJianZhuangTai_list: '有效',
      YouXiaoQiZi_list: '2026-01-01',
      YouXiaoQiZhi_list: '2030-12-31',
      JingYingFanWeiBiaoShu_list: '烟草制品零售',
      XuKeShiXiang_list: '',
      XuKeBianMa_list: '',
    }),
  },

  SUB_SCZT_NZDJ_JBRXX: {
    JBR_NAME: '陈晓雨',
    JBR_LXDH: '13800000001',
    JBR_ZJLX: '10',
    JBR_ZJHM: '11010119900307168X',
    WeiTuoDaiLiRenZhuSuo: '云屏市云岭区长宁路18号',
  },

  TQ_SUB_SCZT_QYSL_SGZ: {
    ShiFuGongShiGaoZhi: '1',
    ShuangGaoZhiXinXi: table({
      ShiFouQianZhi: '餐饮服务',
      ShenPiXiangMuMingChen: '食品经营许可',
      ShenPiBuMenMingChen: '云岭区市场监督管理局',
      ShuangGaoZhiID: 'K0118',
    }),
  },

  TQ_SUB_SCZT_QYSL_DZHY: {
    ShiFuDuoZhengHeYi: '1',
    DuoZhengHeYiShiXiang: table(
      { JingYingFanWeiGuanJianZi: '货物进出口', ShiXiangMingChen: '对外贸易经营者备案', SuoShuBuMen: '商务部门' },
      { JingYingFanWeiGuanJianZi: '物业管理', ShiXiangMingChen: '物业服务企业备案', SuoShuBuMen: '住房和城乡建设部门' },
    ),
    DZHY_Check: '1',
    DZHY_CaiJiXuHao: '1,2',
    DZHY_CaiJiBiaoDan: '',
  },

  TQ_SUB_SCZT_QYSL_ZZFL: {
    ShiFuZhengZhaoFenli: '1',
    ZhengZhaoFenLiXinXi: table({ ZZFL_Keyword: '住宿服务', ZZFL_ShiXiangMingChen: '公共场所卫生许可', ZZFL_BanLiBuMen: '卫生健康部门' }),
  },

  TQ_SUB_SCZT_QYSL_LBJL: {
    CangChuYongTu: '0',
    TQ_SUB_LBJL: table(
      { LianBanShiXiang: '低温仓储备案', TianXieZhuangTai: '1', TianXieZhuangTaiName: '已填写', LianJieDiZhi: '' },
      { LianBanShiXiang: '仅销售预包装食品备案', TianXieZhuangTai: '0', TianXieZhuangTaiName: '未填写', LianJieDiZhi: '' },
    ),
    LianBanShiXiangJi_container: table({ LianBanShiXiangJi: 'dwcc', LianBanCaiJiBiaoDan: '低温仓储企业备案信息采集表' }),
  },

  TQ_SUB_SCZT_QYSL_CWFZR: {
    CaiWuFuZeRen: table({
      XingMingCWFZR: '李思远',
      XingMingYingWenCWFZR: '',
      ZhengJianLeiXingCWFZR: '10',
      ZhengJianLeiXingCWFZRName: idCard,
      ZhengJianHaoMaCWFZR: '120101199506123113',
      YiDongDianHuaCWFZR: '13800000002',
      GuDingDianHuaCWFZR: '010-55550118',
      DianZiYouJianCWFZR: 'xinren@example.com',
      ZhengJianYouXiaoQiQiCWFZR: '2020-05-01',
      ZhengJianYouXiaoQiZhiCWFZR: '2040-05-01',
    }),
  },

  TQ_SUB_SCZT_QYSL_LLY: {
    LianLuoYuanXinXi: table({
      XingMingLLYZS: '李思远',
      XingMingYingWenLLYZS: '',
      ZhengJianLeiXingLLYZS: '10',
      ZhengJianLeiXingLLYZSName: idCard,
      ZhengJianHaoMaLLYZS: '120101199506123113',
      LianXiDianHuaLLYZS: '13800000002',
      GuDingDianHuaLLYZS: '0551-5550118',
      DianZiYouJianLLYZS: 'xinren@example.com',
      ZhengJianYouXiaoQiQiLLYZS: '',
      ZhengJianYouXiaoQiZhiLLYZS: '',
      RenYuanBiaoShiLLYZS: 'gslly',
    }),
  },
}
