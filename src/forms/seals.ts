import { call, valueOrThrow } from '@/app/request'
import type { Field } from '@/toolkit/definition'

const engravingUnits = async () => (await valueOrThrow(call('radedeout.queryNameList'))).map((name) => ({ value: name, text: name }))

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
      data.KeZhangQiYeMingChen = data.KeZhangQiYeSuoZaiDiZhi = data.KeZhangQiYeLianXiRen = ''
      data.KeZhangQiYeYiDongDianHua = data.KeZhangQiYeLianXiDianHua = ''
      const unit = await call('radedeout.queryByName', { entname }).catch(() => undefined)
      // If the company's data can't be loaded, the company stays chosen. If people have chosen a different company in the
      // meantime, this answer is ignored.
      if (!unit?.done || data.XuanZeKeZhangDanWei !== entname) return
      data.KeZhangQiYeMingChen = unit.value.entname ?? ''
      data.KeZhangQiYeSuoZaiDiZhi = unit.value.dom ?? ''
      data.KeZhangQiYeLianXiRen = unit.value.linkman ?? ''
      data.KeZhangQiYeYiDongDianHua = unit.value.mobile ?? ''
      data.KeZhangQiYeLianXiDianHua = unit.value.tel ?? ''
    },
  },
} satisfies Record<string, Field>
