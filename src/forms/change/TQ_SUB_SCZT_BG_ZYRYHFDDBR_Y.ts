/*
 * Describes the registered key persons as a table that the new side looks things up in. Rules
 * built there with `unlessRegistered` search the rows of `XinZengZhuYaoRenYuan_Y` for a name, a
 * detailed address or a landline number, and accept a value that equals a registered one. No field
 * is required here.
 */
import { region } from '@/forms/address'
import { defineForm, defineTable } from '@/toolkit/definition'

/**
 * Some codes aren't simply the new code plus `_Y`: `YouXiaoQiZhiXZZYRYZS_Y` lacks the prefix
 * `ZhengJian`, and `ZhuSuoXiangXiXZZYRYZS_Y` lacks `DiZhi`. Rules name these fields as plain
 * strings, so after a renaming the lookup would match nothing and give no type error.
 */
const persons = defineTable({
  title: '原主要人员',
  fields: {
    XingMingXZZYRYZS_Y: { label: '姓名', max: 255 },
    RenYuanBiaoShiXZZYRYZS_Y: {},
    BianGengLeiXingXZZYRYZS_Y: { start: '1' },
    XingBieXZZYRYZS_Y: { label: '性别', list: 'RADEDE_SC_SEX' },
    ZhengJianLeiXingXZZYRYZS_Y: { label: '证件类型', list: 'RADEDE_SC_CERTYPE' },
    ZhengJianHaoMaXZZYRYZS_Y: { label: '证件号码', max: 255 },
    ZhengJianYouXiaoQiZiXZZYRYZS_Y: { label: '证件有效期自', kind: 'date' },
    YouXiaoQiZhiXZZYRYZS_Y: { label: '证件有效期至', kind: 'date' },
    MinZuXZZYRYZS_Y: { label: '民族', list: 'RADEDE_SC_NATION' },
    GuoBieHeDiQuXZZYRYZS_Y: { label: '国别和地区', list: 'RADEDE_SC_COUNTRY' },
    ...region('住址', 'ZhuZhiXZZYRY_Y', ['ZhuSuoShengXZZYRYZS_Y', 'ZhuSuoShiXZZYRYZS_Y', 'ZhuSuoQuXZZYRYZS_Y'], { must: false }),
    ZhuSuoXiangXiXZZYRYZS_Y: { label: '住址详细地址', max: 255 },
    ChuShengRiQiXZZYRYZS_Y: { label: '出生日期', kind: 'date' },
    WenHuaChengDuXZZYRYZS_Y: { label: '文化程度', list: 'RADEDE_SC_LITEDEG' },
    YiDongDianHuaXZZYRYZS_Y: { label: '移动电话', max: 255 },
    RenZhiNianXianXZZYRYZS_Y: { label: '任职年限', max: 255 },
    GuDingDianHuaXZZYRYZS_Y: { label: '固定电话', max: 255 },
    ZhiWuXZZYRYZS_Y: { label: '职务', list: 'RADEDE_SC_POSITION' },
    ChanShengFangShiXZZYRYZS_Y: { label: '产生方式', list: 'RADEDE_SC_POSTMODE' },
    RenZhiQiXianZiXZZYRYZS_Y: { label: '任职期限自', kind: 'date' },
    RenZhiQiXianZhiXZZYRYZS_Y: { label: '任职期限至', kind: 'date' },
    DianZiYouXiangXZZYRYZS_Y: { label: '电子邮箱', max: 255 },
    WeiPaiFangXZZYRYZS_Y: { label: '委派方', max: 255 },
  },
  columns: ['XingMingXZZYRYZS_Y', 'ZhengJianHaoMaXZZYRYZS_Y', 'ZhiWuXZZYRYZS_Y'],
})

/** The people who directed, managed and supervised a company before the change. */
export default defineForm({ sections: [{ fields: { XinZengZhuYaoRenYuan_Y: { table: persons } } }] })
