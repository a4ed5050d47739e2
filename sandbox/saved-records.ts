/** The exact keys of each form's saved record, in order: what the server's stored applications hold. */
export const savedRecords: Record<string, string> = {
  'company/TQ_SCZT_NZGSSL_JYFW':
    'JingYingFanWei JingYingFanWeiDaiMa ZhuYingTiaoMu cNo YinCangQuYujjfw ZhuYingTiaoMuDaiMa ShiFouFuMianQingDan isPerApproveItem QianZhiXuKeXinXiX',
  'company/SUB_SCZT_NZDJ_JBRXX': 'JBR_NAME JBR_LXDH JBR_ZJLX JBR_ZJHM WeiTuoDaiLiRenZhuSuo',
  'company/TQ_SUB_SCZT_QYSL_SGZ': 'ShiFuGongShiGaoZhi ShuangGaoZhiXinXi',
  'company/TQ_SUB_SCZT_QYSL_DZHY': 'ShiFuDuoZhengHeYi DuoZhengHeYiShiXiang DZHY_Check DZHY_CaiJiXuHao DZHY_CaiJiBiaoDan',
  'company/TQ_SUB_SCZT_QYSL_ZZFL': 'ShiFuZhengZhaoFenli ZhengZhaoFenLiXinXi',
  'company/TQ_SUB_SCZT_QYSL_LBJL': 'CangChuYongTu TQ_SUB_LBJL LianBanShiXiangJi_container',
  'company/TQ_SUB_SCZT_QYSL_CWFZR': 'CaiWuFuZeRen',
  'company/TQ_SUB_SCZT_QYSL_LLY': 'LianLuoYuanXinXi',
  'individual/TQ_SCZT_GTHSL_WW':
    'YinCang sonData TQ_SCZT_GTH_JBXX SUB_SCZT_NZDJ_JBRXX TQ_SCZT_GTH_RYXX TQ_SUB_SCZT_QYSL_LLY TQ_SCZT_NZGSSL_JYFW TQ_SUB_SCZT_QYSL_DZHY TQ_SUB_SCZT_QYSL_LBJL TQ_SCZT_QYKB_KZYZ TQ_SCZT_QYKB_SWDJ TQ_SCZT_QYKB_SBDJ TQ_SCZT_QYKB_GJJDJ TQ_SCZT_QYKB_YhYYKH TQ_SUB_SCZT_QYSL_SGZ',
  'individual/TQ_SCZT_GTH_JBXX':
    'GeTiMingChen GeTiLeiXingWenZi GeTiLeiXing XingYeMenLei XingYeDaiMa ShiFuShenQingWangDianDengJi ZuChengXingShi WangLuoJingYingChangSuoWangZhi JingYingChangSuo_show JingYingChangSuo_str ZhuSuoJingYingChan_pro JingYingChangSuo_hidden ZhuSuoJingYingChan_cou ZhuSuoJingYingChan_cou_hidden ZhuSuoJingYingChan_city ZhuSuoJingYingChan_pro_hidden JingYingChangSuo_str_hidden ZhuSuoJingYingChan_city_hidden JingYingChangSuo ZhuSuoJingYCDzsw_show ZhuSuoJingYCDzsw_pro ZhuSuoJingYCDzsw_pro_hidden ZhuSuoJingYCDzsw_city ZhuSuoJingYCDzsw_city_hidden ZhuSuoJingYCDzsw_cou ZhuSuoJingYCDzsw_cou_hidden GeTiJingDu GeTiWeiDu ShenLingZhiZhao ZhiZhaoFuBenShuFen ShiFuYiZhaoDuoZhi YiZhaoDuoZhiGT ZhuSuoChanQuanLeiXing ZhuSuoChanQuanRen ChanQuanRenZhengJianHaoMa ChanQuanRenLianXiFangShi ChanQuanZhengJianMingChen ChanQuanZhengJianHaoMa ZhuSuoTiGongFangShiJBXX JingYingZheSuoZaiDi ZiJinShuE CongYeRenYuanRen LianXiDianHua YouZhengBianMa JingYingDiSuoChuDiYu FangWuYongTu FangWuYongTul DengJiJiGuanWenZi DengJiJiGuan GuanXiaJiGuanWenZi GuanXiaJiGuan WeiTuoDaiLiRenZhuSuo YinCangQuYu WangShangShenQingHao QiYeDaLei QiYeLeiBie YeWuLeiXing QiYeZhuJian MingChengZhuJian TongYiSheHuiXinYongDaiMa ZhuCeHao ZhuTiShenFenDaiMa MingChenZiHao MingChenZiHaoPinYin MingChenHeZhunHao ChengLiRiQi HeZhunRiQi YingYeQiXianZi YingYeQiXianZhi QiYeZhuangTai MingChengZuChengXingShi ShenBaoLaiYuan',
  'individual/TQ_SCZT_GTH_RYXX': 'GeTiHuJingYingZhe JiaTingChengYuan JingYingZheXingMing',
  'opening/TQ_SCZT_QYKB_KZYZ':
    'ShiFuShenQingKeZhang XuanZeYinZhangZhongLei XuanZeKeZhangDanWei KeZhangQiYeMingChen KeZhangQiYeSuoZaiDiZhi KeZhangQiYeLianXiRen KeZhangQiYeYiDongDianHua KeZhangQiYeLianXiDianHua',
  'opening/TQ_SCZT_QYKB_SWDJ':
    'ShiFuShenLingFaPiao BSR_XingMing BSR_GuDingDianHua BSR_ShenFenZhengJianHao BSR_DianZiYouXiang BSR_YiDongDianHua SWDLR_XingMing SWDLR_GuDingDianHua SWDLR_ShenFenZhengJian SWDLR_DianZiYouXiang SWDLR_YiDongDianHua KeZhengZhuTiDengJiLeiXing ShiYongHuiJiZhiDu DaiShouDaiJiaoShuiZhong DaiShouDaiJiaoShuiKuanYeWuNaRo LiShuGuanXi FuYingXingYe WaiJiCongYeRenYuanRenShu WangZhanWangZhi',
  'opening/TQ_SCZT_QYKB_SBDJ':
    'DanWeiLeiXingSheBao LiShuGuanXi ShiFuCunZaiYouXiaoYongGong RenYuanGuiMo CanBaoDiSheng CanBaoDiShiHidden CanBaoDiQuHidden CanBaoDiShengName CanBaoDiShi CanBaoDiQu CanBaodi CanJiaXianZhong YuanGongCanBao',
  'opening/TQ_SCZT_QYKB_GJJDJ':
    'XingMingGJJing LianXiDianHua_H ZhengJianLeiXing_X ZhengJianHaoMa_M DanWeiLiShuGuanXi DanWeiJingJiLeiXing DanWeiFaXinRi JiaoJiaoRi DanWeiKaiHuYinXingMingChen DanWeiKaiHuYinXingZhangHao DanWeiKaiHuMingChen DanWeiXingZhi DanWeiJiaoCunBiLi GeRenJiaoCunBiLi QiYeYuanGongCanBaoRenYuan ZhongXinDaiMaShi ZhongXinDaiMaQu',
  'opening/TQ_SCZT_QYKB_YhYYKH':
    'QXZYYKHYX KaihuBank KaihuBank_shi KaihuBank_qu KaihuBankName KHDiShiHidden KHDiQuHidden KaihuBank_all QingXuanZeBanLiWangDian QingXZeBLWDHidden netlink netaddress ShenQingRenXingMing ShenQingRenLianXiFangShi',
}
