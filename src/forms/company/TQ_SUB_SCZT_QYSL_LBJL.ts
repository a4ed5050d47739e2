/*
 * Shows one question about cold storage and two tables, one with the state of each linked matter
 * and one with the collected forms. It is purely declarative: no field is required, and no value
 * is checked or worked out here.
 */
import { defineForm, defineTable } from '@/toolkit/definition'

/**
 * The state is stored as '0' or '1', and the list turns it into words. `LianJieDiZhi` has no
 * label.
 */
const matters = defineTable({
  title: '联办记录',
  fields: {
    LianBanShiXiang: { label: '联办事项' },
    TianXieZhuangTai: {
      label: '填写状态',
      list: [
        { value: '0', text: '未填写' },
        { value: '1', text: '已填写' },
      ],
    },
    LianJieDiZhi: {},
  },
})

const collected = defineTable({
  title: '联办事项集',
  fields: {
    LianBanShiXiangJi: {},
    LianBanCaiJiBiaoDan: { label: '联办采集表单', kind: 'lines' },
  },
})

/** Data for other departments, which is submitted together with this application. */
export default defineForm({
  sections: [
    {
      title: '联办记录（根据您填写的经营范围表述，涉及到以下备案项需要填写，填写完成后，您在工商设立登记的同时即可提交相关部门进行备案。）',
      open: true,
      fields: {
        CangChuYongTu: {
          label: '您选择的经营范围低温仓储是自用还是出租？',
          kind: 'radio',
          list: [
            { value: '0', text: '自用' },
            { value: '1', text: '出租' },
          ],
        },
      },
    },
    { title: '联办记录', fields: { TQ_SUB_LBJL: { table: matters } } },
    { title: '联办事项集', fields: { LianBanShiXiangJi_container: { table: collected } } },
  ],
})
