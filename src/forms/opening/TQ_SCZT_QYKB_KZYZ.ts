import { call, granted } from '@/app/request'
import { defineForm, yesNo } from '@/toolkit/definition'

const engravingUnits = async () => (await granted(call('radedeout.queryNameList'))).map((name) => ({ value: name, text: name }))

/** Seals that are engraved as part of the registration: which ones, and who makes them. */
export default defineForm({
  sections: [
    {
      fields: {
        ShiFuShenQingKeZhang: { label: '是否申请刻章', kind: 'radio', must: true, list: yesNo },
      },
    },
    {
      when: (data) => data.ShiFuShenQingKeZhang === '1',
      fields: {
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
          async chosen(data) {
            const entname = data.XuanZeKeZhangDanWei
            data.KeZhangQiYeMingChen = data.KeZhangQiYeSuoZaiDiZhi = data.KeZhangQiYeLianXiRen = ''
            data.KeZhangQiYeYiDongDianHua = data.KeZhangQiYeLianXiDianHua = ''
            const unit = await call('radedeout.queryByName', { entname }).catch(() => undefined)
            // The unit stays chosen without its particulars; a late answer about another one is dropped.
            if (!unit?.done || data.XuanZeKeZhangDanWei !== entname) return
            data.KeZhangQiYeMingChen = unit.value.entname
            data.KeZhangQiYeSuoZaiDiZhi = unit.value.dom
            data.KeZhangQiYeLianXiRen = unit.value.linkman
            data.KeZhangQiYeYiDongDianHua = unit.value.mobile
            data.KeZhangQiYeLianXiDianHua = unit.value.tel
          },
        },
        KeZhangQiYeMingChen: { label: '刻章企业名称', kind: 'locked' },
        KeZhangQiYeSuoZaiDiZhi: { label: '刻章企业所在地址', kind: 'locked' },
        KeZhangQiYeLianXiRen: { label: '刻章企业联系人', kind: 'locked' },
        KeZhangQiYeYiDongDianHua: { label: '刻章企业移动电话', kind: 'locked' },
        KeZhangQiYeLianXiDianHua: { label: '刻章企业联系电话', kind: 'locked' },
      },
    },
  ],
})
