/*
 * Takes one required amount in units of 10,000 yuan.
 */
import { defineForm } from '@/toolkit/definition'

/**
 * Shown for an empty amount and a malformed one: 500.000000 passes, 0.1234567 fails.
 */
const wrong = '注册资本（万元）不正确'

/** A company's registered capital after the change. */
export default defineForm({
  sections: [
    {
      fields: {
        ZhuCeZiBenWanYuan: {
          label: '注册资本（万元）',
          kind: 'amount',
          must: wrong,
          checks: [[(amount) => /^\d{1,12}(\.\d{1,6})?$/.test(amount), wrong]],
        },
      },
    },
  ],
})
