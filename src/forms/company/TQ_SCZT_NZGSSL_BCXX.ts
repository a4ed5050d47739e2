import { toast } from '@/platform/ask'
import { defineForm, type Field } from '@/toolkit/definition'
import { digits } from '@/toolkit/rules'

const count = { kind: 'digits', must: true, max: 5, checks: [digits] } satisfies Field
const countIn = (text: string) => (digits(text) ? Number(text) : NaN)

/** The words for a number that is larger than the whole staff. */
const tooManyWords = { QiTaBenDiRenYuan: '其中本地人员数不得超过从业人员！', QiTaWaiDiRenShu: '其中外地人数不得超过从业人员！' }

/**
 * Staff are either local or from elsewhere. So if people fill in one of the two numbers, the other number is calculated. A number that
 * is too large stays, because people go on typing. If it were removed, the next digits would become a number of their own. The
 * other number is emptied, so that people have to fill it in, even if they find out that the staff was wrong.
 */
const partOfStaff = (one: keyof typeof tooManyWords, other: typeof one) => ({
  ...count,
  onChange(data: Record<'CongYeRenYuan' | typeof one, string>) {
    const rest = countIn(data.CongYeRenYuan) - countIn(data[one])
    if (rest < 0) toast(tooManyWords[one])
    if (!Number.isNaN(rest)) data[other] = rest < 0 ? '' : String(rest)
  },
})

const among =
  <C extends string>(code: C, words: string) =>
  (data: Record<'CongYeRenYuan' | C, string>): [C, string] | false =>
    countIn(data.CongYeRenYuan) < countIn(data[code]) && [code, words]

/** The staff of a new company. */
export default defineForm({
  sections: [
    {
      note: '本地人员与外地人数相加等于从业人员：填写其中一项，另一项自动算出。',
      fields: {
        CongYeRenYuan: { ...count, label: '从业人员' },
        NvXingRenShu: { ...count, label: '女性人数' },
        QiTaBenDiRenYuan: {
          ...partOfStaff('QiTaBenDiRenYuan', 'QiTaWaiDiRenShu'),
          label: '其中本地人员',
          must: '其中本地人员数不能为空！',
        },
        QiTaWaiDiRenShu: { ...partOfStaff('QiTaWaiDiRenShu', 'QiTaBenDiRenYuan'), label: '其中外地人数', must: '其中外地人数不能为空！' },
        AnZhiXiaGangShiYeRenYuan: { ...count, label: '安置下岗失业人员' },
        LianXiDianHua: {},
        YouBian: {},
        HeSuanFangShi: {},
        NongMinChengYuanShu: {},
        QiYeChengYuanShu: {},
        NongMinChengYuanZhanBi: {},
      },
    },
  ],

  verify: [
    (data) => {
      const [staff, local, others] = [data.CongYeRenYuan, data.QiTaBenDiRenYuan, data.QiTaWaiDiRenShu].map(countIn)
      if (staff < local + others) return ['QiTaBenDiRenYuan', '从业人数应为本地人数和外地人数总和！']
      if (staff < local) return ['QiTaBenDiRenYuan', tooManyWords.QiTaBenDiRenYuan]
    },
    among('AnZhiXiaGangShiYeRenYuan', '安置下岗失业人员不得超过从业人员！'),
    among('NvXingRenShu', '女性人数不能大于从业人员数！'),
    among('QiTaWaiDiRenShu', tooManyWords.QiTaWaiDiRenShu),
  ],
})
