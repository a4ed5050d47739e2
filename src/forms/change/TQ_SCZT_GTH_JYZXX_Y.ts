/*
 * Defines a form with one table for the operator's old data and sets a mark in its rows after
 * loading. The mark appears twice, as a `fixed` value in the table and as a literal in `loaded`,
 * and both have to stay the same.
 */
import { addressDetail, region } from '@/forms/address'
import { person } from '@/forms/people'
import { defineForm, defineTable } from '@/toolkit/definition'

/**
 * None of the fields written out here is marked as required, unlike several of their counterparts
 * in the table for the new operator.
 */
const operators = defineTable({
  title: '原经营者信息',
  fields: {
    XingMing_YuanList: { label: '经营者姓名' },
    ShenFenZhengJianLeiXing_Lie: { label: '经营者身份证件类型', list: 'RADEDE_SC_CERTYPE' },
    ShenFenZhengJianHaoMa_Lie: { label: '经营者身份证件号码' },
    XingBie_Lie: { label: '性别', list: 'RADEDE_SC_SEX' },
    JYZ_Sfzyxq_list_Y: { label: '身份证有效期', kind: 'date' },
    JYZ_sf_list_Y: { label: '身份', list: 'RADEDE_SC_GTSF' },
    JYZ_TAIWAN_LIST_Y: { label: '台湾农民身份证明' },
    JYZ_TAIWANWS_LIST_Y: { label: '文件编号' },
    ZhengZhiMianMao_Lie: { label: '政治面貌', list: 'RADEDE_SC_POLITICAL' },
    JYZ_CSRQ_list_Y: { label: '出生日期', kind: 'date' },
    MinZuLie_Yuan: { label: '民族', list: 'RADEDE_SC_NATION' },
    WenHuaChengDuLie_Yuan: { label: '文化程度', list: 'RADEDE_SC_LITEDEG' },
    JYZ_YDDH_list: person.mobile,
    JYZ_GDDH_list: person.phoneWithAreaCode,
    ...region('现居住地', 'JYZ_JZD', ['JYZ_JZD1_list', 'JYZ_JZD2_list', 'JYZ_JZD3_list']),
    JYZ_JZD4_list: { ...addressDetail, label: '现居住地详情' },
    JYZ_ZYZK_list: { label: '职业状况' },
    JYZ_RYBS_list_Y: { fixed: 'jyz' },
  },
})

/** The operator of an individual business before the change. */
export default defineForm({
  sections: [{ fields: { JingYingZheXinXi_Y: { table: operators } } }],
  // The register can leave out this mark, and a read-only form doesn't write `fixed` values into its rows.
  loaded(_, at) {
    // This overwrites the mark whether or not the row already has one, and does nothing if the
    // table is empty.
    for (const row of at.rows('JingYingZheXinXi_Y')) row.JYZ_RYBS_list_Y = 'jyz'
  },
})
