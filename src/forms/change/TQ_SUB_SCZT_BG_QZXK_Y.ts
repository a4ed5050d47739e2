/*
 * Holds the registered permits as one table in an open section. Its codes are those of the table
 * after the change plus `_Y`, but the type of change has no counterpart here.
 */
import { defineForm, defineTable } from '@/toolkit/definition'

/**
 * Every field is required, the status and both dates included.
 */
const permits = defineTable({
  title: '原前置许可项目',
  fields: {
    XuKeJiGuanJYFWH_Y: { label: '许可机关', must: true },
    XuKeWenJianMingChenJYFWH_Y: { label: '许可文件名称', must: true },
    XuKeWenJianHaoJYFWH_Y: { label: '许可文件号', must: true },
    XuKeWenJianZhuangTaiJYFWH_Y: { label: '许可文件状态', must: true, list: { code: '' } },
    YouXiaoQiZiJYFWH_Y: { label: '有效期自', kind: 'date', must: true },
    YouXiaoQiZhiJYFWH_Y: { label: '有效期至', kind: 'date', must: true },
  },
})

/** The permits that an enterprise needed for its scope before the change. */
export default defineForm({ sections: [{ title: '原前置许可项目', open: true, fields: { TQ_SUB_QZKX_Y: { table: permits } } }] })
