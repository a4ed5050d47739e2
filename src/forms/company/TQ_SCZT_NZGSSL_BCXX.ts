import { defineForm, type Field } from '@/toolkit/definition'
import { digits } from '@/toolkit/rules'

const count = { kind: 'digits', must: true, max: 5, checks: [digits] } satisfies Field
const counted = (text: string) => parseInt(text, 10)

/** Of the staff, whoever is not local comes from elsewhere: each of the two numbers follows the other. */
const splits = (one: 'QiTaBenDiRenYuan' | 'QiTaWaiDiRenShu', other: typeof one) => ({
  ...count,
  chosen(data: Record<'CongYeRenYuan' | typeof one, string>) {
    const left = counted(data.CongYeRenYuan) - counted(data[one])
    if (left < 0) data[one] = ''
    else if (left >= 0) data[other] = String(left)
  },
})

/** Whom a new company employs. */
export default defineForm({
  sections: [
    {
      fields: {
        CongYeRenYuan: { ...count, label: '从业人员' },
        NvXingRenShu: { ...count, label: '女性人数' },
        QiTaBenDiRenYuan: {
          ...splits('QiTaBenDiRenYuan', 'QiTaWaiDiRenShu'),
          label: '其中本地人员',
          must: '其中本地人员数不能为空！',
        },
        QiTaWaiDiRenShu: { ...splits('QiTaWaiDiRenShu', 'QiTaBenDiRenYuan'), label: '其中外地人数', must: '其中外地人数不能为空！' },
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

  verify(data) {
    const staff = counted(data.CongYeRenYuan)
    const [local, others] = [counted(data.QiTaBenDiRenYuan), counted(data.QiTaWaiDiRenShu)]
    if (staff < local + others) return ['QiTaBenDiRenYuan', '从业人数应为本地人数和外地人数总和！']
    if (staff < counted(data.AnZhiXiaGangShiYeRenYuan)) return ['AnZhiXiaGangShiYeRenYuan', '安置下岗失业人员不得超过从业人员！']
    if (staff < local) return ['QiTaBenDiRenYuan', '其中本地人员数不得超过从业人员！']
    if (staff < counted(data.NvXingRenShu)) return ['NvXingRenShu', '女性人数不能大于从业人员数！']
    if (staff < others) return ['QiTaWaiDiRenShu', '其中外地人数不得超过从业人员！']
  },
})
