import { defineForm, defineTable } from '@/toolkit/definition'

const permits = defineTable({
  title: '前置许可项目',
  fields: {
    XuKeJiGuanJYFWH: { label: '许可机关', must: true },
    XuKeBianGengLeiXing: {},
    XuKeWenJianMingChenJYFWH: { label: '许可文件名称', must: true },
    XuKeWenJianHaoJYFWH: { label: '许可文件号', must: true },
    XuKeWenJianZhuangTaiJYFWH: { label: '许可文件状态', must: true, list: { code: '' } },
    YouXiaoQiZiJYFWH: { label: '有效期自', kind: 'date', must: true },
    YouXiaoQiZhiJYFWH: { label: '有效期至', kind: 'date', must: true },
  },
})

/** The permits that an enterprise needs for its scope before the change can be registered. */
export default defineForm({ sections: [{ title: '前置许可项目', open: true, fields: { TQ_SUB_QZKX: { table: permits } } }] })
