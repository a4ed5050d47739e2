import { defineForm, type At } from '@/toolkit/definition'
import { paidInTotal, subscribedTotal } from './TQ_SUB_SCZT_NZGSSL_GDXX'

/**
 * Whether the application also contains the form of the founders. If it does, the capital is the sum of the founders'
 * contributions.
 */
const besideFounders = (_: unknown, at: At) => at.otherInfo.formId === 'TQ_SCZT_NZGSSL_WW'

/** Works out the sum of the founders' contributions. It is empty if they contribute nothing. */
const sumOf = (total: (at: At) => string) => (data: unknown, at: At) =>
  besideFounders(data, at) ? total(at).replace(/^0$/, '') : undefined

/** The contributions of all founders of a company together, in units of 10,000 yuan. */
export default defineForm({
  sections: [
    {
      title: '出资信息',
      open: true,
      note: '由各位股东的出资额自动合计，单位为万元。',
      fields: {
        TouZiZongEWanYuan: {
          label: '认缴出资额（所有股东累计认缴出资总和）',
          must: true,
          when: besideFounders,
          fixed: sumOf(subscribedTotal),
        },
        ENT_ShiJiaoChuZiE: { fixed: sumOf(paidInTotal) },
        BiZhong: {},
        TouZiZongEZheWanMeiYuanWanMei: {},
      },
    },
  ],
})
