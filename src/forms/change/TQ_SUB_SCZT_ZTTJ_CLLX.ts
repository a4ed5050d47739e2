/*
 * Collects the documents in one table, where each row needs a name, a choice between original and
 * copy, and a number of copies.
 */
import { defineForm, defineTable } from '@/toolkit/definition'
import { charactersSpecialCheck, digits } from '@/toolkit/rules'

/**
 * A name must meet both its maximum length and `charactersSpecialCheck`.
 */
const materials = defineTable({
  title: '材料类型',
  fields: {
    CaiLMChen: { label: '材料名称', must: true, max: 300, checks: [charactersSpecialCheck] },
    YJianFYJian: { label: '原件/复印件', must: true, list: 'RADEDE_SC_MATERIAIS' },
    FSw: { label: '份数', kind: 'digits', must: true, checks: [digits] },
  },
})

/** The documents that the applicant hands in with a change. */
export default defineForm({ sections: [{ fields: { CaiLiaoLeiXing: { table: materials } } }] })
