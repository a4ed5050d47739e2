import { addressDetail, region } from '@/forms/address'
import { numberOf, person, refuseResident } from '@/forms/people'
import { defineForm, defineTable, type At } from '@/toolkit/definition'
import { column, type ZoneRow } from '@/toolkit/records'
import { agesChange, sameNumber } from '@/toolkit/rules'

const identities = [
  { value: 'B1', text: '香港居民' },
  { value: 'B2', text: '澳门居民' },
  { value: 'C1', text: '台湾居民' },
  { value: 'C2', text: '台湾农民' },
]

/**
 * Operators from outside the mainland also give their birth date, the last day of their card, and their identity, such as 香港居民.
 */
const isFromOutside = (_: unknown, at: At) => ['B', 'C'].includes(at.basic.JingYingZheSuoZaiDi)
/**
 * Whether the identity, such as 香港居民, fits the operator's category, such as 港澳居民. If people change the category, they have to
 * choose the identity again.
 */
const ofCategory = (identity: string, _: unknown, at: At) => identity.startsWith(at.basic.JingYingZheSuoZaiDi)
const isFarmer = (row: Record<string, string>, at: At) => at.basic.JingYingZheSuoZaiDi === 'C' && row.JYZ_sf_list === 'C2'

/**
 * Whether people have been able to choose the operator's category. The app saves a new application before they can do so. This
 * first save must keep the operator's birth date, although its field is still hidden.
 */
const categoryKnown = (_: unknown, at: At) => at.smart || Object.keys(at.otherInfo.jbxi).length > 0

const operators = defineTable({
  title: '经营者',
  fields: {
    JYZ_XingMing_list: { ...person.name, kind: 'locked' },
    JYZ_XingBie_list: person.sex,
    JYZ_ZJLX_list_list: { ...person.certificate, kind: 'locked' },
    JYZ_ZJHM_list: { ...numberOf('JYZ_ZJLX_list_list'), kind: 'locked' },
    JYZ_YDDH_list: person.mobile,
    JYZ_GDDH_list: person.phone,
    ...region('现居住地区域', 'JYZ_JZD', ['JYZ_JZD1_list', 'JYZ_JZD2_list', 'JYZ_JZD3_list']),
    JYZ_JZD4_list: { ...addressDetail, label: '现居住地' },
    JYZ_CSRQ_list: { ...person.birth, when: isFromOutside, dropHidden: categoryKnown },
    JYZ_WHCD_list: person.education,
    // The record of an approved name can have a code that is in no list.
    JYZ_MinZu_list: { ...person.nation, checks: [[(code, _, at) => Boolean(at.codeInList('JYZ_MinZu_list', code)), '请选择民族']] },
    JYZ_ZZMM_list: person.political,
    JYZ_DZYX_list: person.email,
    JYZ_ZYZK_list: { label: '职业状况', must: true },
    JYZ_Sfzyxq_list: { label: '身份证有效期', kind: 'date', must: true, when: isFromOutside, dropHidden: true },
    JYZ_sf_list: {
      label: '身份',
      must: true,
      when: isFromOutside,
      dropHidden: true,
      list: (row, at) => identities.filter(({ value }) => ofCategory(value, row, at)),
      checks: [[ofCategory, '请重新选择身份']],
    },
    JYZ_TAIWAN_LIST: { label: '台湾农民身份证明', must: true, when: isFarmer, dropHidden: true },
    JYZ_TAIWANWS_LIST: { label: '文件编号', must: true, when: isFarmer, dropHidden: true },
    JYZ_RYBS_list: { fixed: 'jyz' },
    JYZ_SFZCJY_list: { list: [{ value: '1', text: '是' }] },
    JYZ_JGDZ_list: {},
    JYZ_YZBM_list: {},
  },
  columns: ['JYZ_XingMing_list', 'JYZ_ZJLX_list_list', 'JYZ_ZJHM_list'],
  // The operators were entered together with the business name, so people can't add or delete any here.
  add: () => false,
  remove: () => false,
  accept(row, at) {
    if (!isFromOutside(row, at)) return
    if (!row.JYZ_CSRQ_list) return '无出生日期'
    if (Number(agesChange(row.JYZ_CSRQ_list)) < 18) return '年龄不能在18周岁以下！'
  },
})

const family = defineTable({
  title: '家庭成员',
  fields: {
    XingMing_familmember: { label: '姓名', must: true },
    ZhengJianLeiXing_familylist: person.certificate,
    ZhengJianHaoMa_familymember: numberOf('ZhengJianLeiXing_familylist'),
    XingBie_list: person.sex,
    RenYuanBiaoShi_Jia: { fixed: 'JTCY' },
    ZhengZhiMianMao_Lie_Jia: person.political,
  },
  accept(row, at) {
    if (at.otherRows.some((other) => sameNumber(other.ZhengJianHaoMa_familymember, row.ZhengJianHaoMa_familymember))) return '该人员已添加'
    return refuseResident(row, {
      name: 'XingMing_familmember',
      certificate: 'ZhengJianLeiXing_familylist',
      number: 'ZhengJianHaoMa_familymember',
    })
  },
})

/** The fields that every operator needs before a submit, in addition to those that were filled in from the approved name. */
const needed = ['JYZ_XingBie_list', 'JYZ_YDDH_list', 'JYZ_JZD4_list', 'JYZ_ZYZK_list', 'JYZ_WHCD_list', 'JYZ_ZZMM_list']
const ofOutsiders = ['JYZ_CSRQ_list', 'JYZ_Sfzyxq_list', 'JYZ_sf_list']
const ofFarmers = ['JYZ_TAIWAN_LIST', 'JYZ_TAIWANWS_LIST']

const isComplete = (row: ZoneRow, at: At) =>
  [...needed, ...(isFromOutside(row, at) ? ofOutsiders : []), ...(isFarmer(row, at) ? ofFarmers : [])].every((code) => row[code]) &&
  (!isFromOutside(row, at) || ofCategory(row.JYZ_sf_list, row, at))

const byFamily = (_: unknown, at: At) => at.basic.ZuChengXingShi !== '1'

/** The persons of an individual business: who runs it and, for a family business, the family. */
export default defineForm({
  sections: [
    { title: '经营者', open: true, fields: { GeTiHuJingYingZhe: { table: operators } } },
    {
      title: '家庭成员',
      when: byFamily,
      fields: { JiaTingChengYuan: { table: family, must: '至少有一条家庭成员信息', dropHidden: true } },
    },
    { fields: { JingYingZheXingMing: {} } },
  ],

  prefill(data, at) {
    const rows = at.otherInfo.zzrinfo.map((text) => {
      const operator = JSON.parse(text)
      const from = (name: string) => column(operator, `RA_MER_PERSONS.${name}`)
      return {
        JYZ_RYBS_list: 'jyz',
        JYZ_XingMing_list: from('PERSNAME'),
        JYZ_ZJLX_list_list: at.codeInList('JYZ_ZJLX_list_list', from('CERTYPE')),
        JYZ_ZJHM_list: from('CERNO'),
        JYZ_JZD1_list: from('DOMPROCODE'),
        JYZ_JZD2_list: from('DOMCITYCODE'),
        JYZ_JZD3_list: from('DOMDISTCODE'),
        JYZ_MinZu_list: from('NATION'),
        JYZ_CSRQ_list: from('NATDATE'),
        JYZ_XingBie_list: from('SEX'),
      }
    })
    at.fill('GeTiHuJingYingZhe', rows)
    data.JingYingZheXingMing = rows[0]?.JYZ_XingMing_list ?? ''
  },

  verify(_, at) {
    const people = at.rows('GeTiHuJingYingZhe')
    if (!people.every((row) => isComplete(row, at))) return ['GeTiHuJingYingZhe', '请完善经营者信息']
    if (people.length > 1) return ['GeTiHuJingYingZhe', '个体户设立只能增加一条经营者信息']
  },
})
