/*
 * Defines a form with a single table of family members, whose number column is built from the key
 * of the certificate type column, so the two must be renamed together.
 */
import { numberOf, person } from '@/forms/people'
import { defineForm, defineTable } from '@/toolkit/definition'

const family = defineTable({
  title: '备案后家庭成员信息',
  fields: {
    JiaTingXingMing_Lie: { label: '姓名', must: true },
    JiaTingngYuanXie_Lie: person.sex,
    JiaTgZhgJianLeiXing_Lie: person.certificate,
    JiaTingZheianoMa_Lie: numberOf('JiaTgZhgJianLeiXing_Lie'),
    JiaTiZgZhiMMao_Lie: person.political,
  },
})

/** The family members of an individual business after the change. */
export default defineForm({ sections: [{ fields: { JiaTiCheYuanXinXi: { table: family } } }] })
