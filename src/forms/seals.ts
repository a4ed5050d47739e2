import { call, valueOrThrow } from '@/app/request'
import type { Field } from '@/toolkit/definition'

const engravingUnits = async () => (await valueOrThrow(call('radedeout.queryNameList'))).map((name) => ({ value: name, text: name }))

/** The company's data in the form, and the same data in the server's record. */
const details = {
  KeZhangQiYeMingChen: 'entname',
  KeZhangQiYeSuoZaiDiZhi: 'dom',
  KeZhangQiYeLianXiRen: 'linkman',
  KeZhangQiYeYiDongDianHua: 'mobile',
  KeZhangQiYeLianXiDianHua: 'tel',
} as const

/** The seals to be engraved, and the company that makes them. When people choose a company, its data is filled in too. */
export const seals = {
  XuanZeYinZhangZhongLei: {
    label: '选择印章种类',
    kind: 'checks',
    must: true,
    list: [
      { value: '1', text: '公章' },
      { value: '2', text: '法人章' },
      { value: '3', text: '财务专用章' },
      { value: '4', text: '合同专用章' },
      { value: '5', text: '发票专用章' },
    ],
  },
  XuanZeKeZhangDanWei: {
    label: '选择刻章单位',
    must: true,
    list: engravingUnits,
    async onChange(data) {
      const entname = data.XuanZeKeZhangDanWei
      const codes = Object.keys(details) as (keyof typeof details)[]
      const earlier = Object.fromEntries(codes.map((code) => [code, data[code]]))
      for (const code of codes) data[code] = ''
      // If people have chosen a different company in the meantime, this answer is ignored.
      const isChosen = () => data.XuanZeKeZhangDanWei === entname
      try {
        const unit = await call('radedeout.queryByName', { entname })
        // If the server has no data of the company, the company stays chosen.
        if (unit.done && isChosen()) for (const code of codes) data[code] = unit.value[details[code]] ?? ''
      } catch (error) {
        if (isChosen()) Object.assign(data, earlier)
        throw error
      }
    },
  },
} satisfies Record<string, Field>
