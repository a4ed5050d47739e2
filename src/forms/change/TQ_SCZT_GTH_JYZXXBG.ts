/*
 * Defines a form that consists of one required table of operators. The columns mix shared
 * definitions for people and addresses with ones written out here.
 */
import { addressDetail, region } from '@/forms/address'
import { person } from '@/forms/people'
import { defineForm, defineTable } from '@/toolkit/definition'
import { certificateNumber } from '@/toolkit/rules'

/**
 * The check on the number column refers to the certificate type column by its key, so a rename has
 * to reach both. In `MinZuLie` and `ZhengZhiMianMaoLie`, `must: false` has to stand after the
 * spread, because the later property wins. The same order lets `label` replace the one from
 * `addressDetail`.
 */
const operators = defineTable({
  title: '变更后经营者信息',
  fields: {
    JingYingZheXingMing_Lie: { label: '经营者姓名', must: true },
    JingYingZheShennZJianLei: { label: '经营者身份证件类型', must: true, list: 'RADEDE_SC_CERTYPE' },
    ShenFenengJiaaoMa_Lie: { label: '经营者身份证件号码', must: true, checks: [certificateNumber('JingYingZheShennZJianLei')] },
    XingBieLie: person.sex,
    MinZuLie: { ...person.nation, must: false },
    WenHuaChengDuLie: person.education,
    ZhengZhiMianMaoLie: { ...person.political, must: false },
    ZhiYeZhuangKuangXin_Lie: { label: '职业状况', must: true },
    JYZ_Sfzyxq_list: { label: '身份证有效期', kind: 'date' },
    JYZ_sf_list: { label: '身份', list: 'RADEDE_SC_GTSF' },
    JYZ_TAIWAN_LIST: { label: '台湾农民身份证明' },
    JYZ_TAIWANWS_LIST: { label: '文件编号' },
    JYZ_CSRQ_list: { label: '出生日期', kind: 'date' },
    GuDingDianHuaXin_Lie: { ...person.phoneWithAreaCode, must: true },
    YiDongDianHuaXin_Lie: person.mobile,
    ...region('住所', 'ZhuSuo', ['ZhuSuoSheng_Lie', 'ZhuSuoShi_Lie', 'ZhuSuoQu_Lie']),
    ZhuSuoXiangQingXin_Lie: { ...addressDetail, label: '住所详情' },
    JYZ_RYBS_N_list: { fixed: 'jyz' },
  },
})

/** The operator of an individual business after the change. */
export default defineForm({ sections: [{ fields: { BianGengHouJingYingZheXinXi: { must: true, table: operators } } }] })
