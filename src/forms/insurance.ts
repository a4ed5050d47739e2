import type { Field, Item } from '@/toolkit/definition'

/** The ranges for an employer's number of staff. */
export const staffSizes: readonly Item[] = [
  { value: '3000', text: '3000人以上' },
  { value: '1000', text: '1000-2999人' },
  { value: '500', text: '500-999人' },
  { value: '100', text: '100-499人' },
  { value: '10', text: '10-99人' },
  { value: '1', text: '10人以下' },
]

/** The social insurances that an employer takes part in. */
export const insurances = {
  label: '参加险种',
  kind: 'checks',
  must: true,
  list: [
    { value: '1', text: '企业养老保险' },
    { value: '2', text: '工伤保险' },
    { value: '3', text: '失业保险' },
    { value: '4', text: '生育保险' },
    { value: '5', text: '基本医疗保险' },
    { value: '6', text: '大额医疗保险' },
    { value: '7', text: '公务员医疗补助' },
  ],
} satisfies Field
