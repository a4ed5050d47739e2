import { defineForm } from '@/toolkit/definition'

/** The registered pledge that ends, and the reason. */
export default defineForm({
  sections: [
    {
      title: '股权质押登记信息',
      open: true,
      fields: {
        QGSZGSMC: { label: '股权所在公司名称', must: true },
        GQSZGSTYSHXYDM: { label: '股权所在公司统一社会信用代码', must: true },
        GQSZGSZCH: { label: '股权所在公司注册号', must: true },
        ZQRXM: { label: '质权人姓名', must: true, max: 1000 },
        ZQRZJHM: { label: '质权人证件号码', max: 1000 },
        BDBQE: { label: '被担保债权数额（万元）' },
        DJJG: { label: '登记机关' },
        SLRQ: { label: '设立日期', kind: 'date', must: true },
        HeZhunRiQi: { label: '核准日期', kind: 'date' },
      },
    },
    {
      title: '股权质押注销信息',
      fields: {
        ZXYY: { label: '注销原因', must: true, max: 1000 },
        ZXSM: { label: '注销说明', kind: 'lines', max: 2000 },
      },
    },
    {
      // The registry's data of the pledge is saved unchanged.
      fields: {
        YinCangQuYu: {},
        ShenQingZhuTiID: {},
        ZhuangTai: {},
        ZhuXiaoRiQi: {},
        GQDJBH: {},
        OPENO: {},
        ZhuTiShenFenDaiMa: {},
        GqczNotice: {},
        QiYeZhuCeHao: {},
        TongYiMa: {},
      },
    },
  ],
})
