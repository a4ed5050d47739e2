import { defineForm } from '@/toolkit/definition'
import { entryEnd, nameOnCard } from '@/toolkit/identity/entry'
import { certificateNumber } from '@/toolkit/rules'

const cards = [{ value: '10', text: '中华人民共和国居民身份证' }]

/** A person who confirms their identity, or keeps photos of their card. */
export default defineForm({
  sections: [
    {
      fields: {
        name: nameOnCard,
        zjType: { label: '证件类型:', must: '请选择证件类型', placeholder: '证件类型', list: cards, start: '10' },
        zjNum: { label: '证件号码:', kind: 'idcard', must: '请输入证件号码', checks: [[certificateNumber('zjType'), '证件号码格式错误']] },
        ...entryEnd,
      },
    },
  ],
})
