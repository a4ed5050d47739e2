import { defineForm } from '@/toolkit/definition'

/** The company whose equity is pledged, and who takes the pledge. */
export default defineForm({
  sections: [
    {
      fields: {
        GQDJBH: { label: '股权登记编号' },
        GQSZGSMC: { label: '股权所在公司名称', must: true },
        TongYiSheHuiXinYongDaiMa: { label: '统一社会信用代码' },
        ZhuCeHao: { label: '注册号' },
        ZQRXM: { label: '质权人姓名（名称）', must: true, max: 1000 },
        ZQRZJHM: { label: '证件（照）号码', must: true, max: 1000 },
        // The registry's data of the company and the pledge is saved unchanged.
        SuoShuQuYu: {},
        DengJiJiGuan: {},
        QiYeLeiXingDaLei: {},
        QiYeLeiBie: {},
        QYZJBH: {},
        QYDL: {},
        ZhuTiShenFenDaiMa: {},
        ShenQingZhuTiID: {},
        HeZhunRiQi: {},
        SheLiRiQi: {},
        ZhuangTai: {},
        GqczNotice: {},
      },
    },
  ],
})
