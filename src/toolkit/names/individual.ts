import type { OrganForm } from '@/app/operations/names'
import { login } from '@/app/session'
import { baseServiceConfig } from '@/app/settings'
import { pick } from '@/platform/ask'
import type { Data, Field } from '@/toolkit/definition'
import { textOf } from '@/toolkit/lists'
import { pickValues } from './composer'
import { forgetReading } from './fields'
import { shopWords } from './lists'
import { individualBusiness } from './record'
import { isCountyCity } from './regions'
import { withoutBlanks } from './words'

/**
 * The common parts of all pages for individual businesses' names. Some pages declare a name, others only check whether it is
 * possible.
 */

/** The ways to put the name together. They differ only in the parts between the region and the trade. */
export const compoundMode = {
  label: '名称组合方式',
  kind: 'radio',
  must: true,
  start: '1',
  list: [
    { value: '1', text: '行政区划+街道(乡镇)名+字号+行业特点+组织形式' },
    { value: '2', text: '行政区划+街道(乡镇)名+经营者姓名+行业特点+组织形式' },
    { value: '3', text: '行政区划+市场名+经营者姓名+行业特点+组织形式' },
  ],
  onChange(data) {
    for (const code of ['street', 'market', 'keyWord', 'operator']) data[code] = ''
    forgetReading(data)
  },
} satisfies Field

export const hasMode =
  (...modes: string[]) =>
  (data: Data) =>
    modes.includes(data.compoundMode)

/**
 * In the record, a street and a market share one field. A trade name and an operator's name share another field. The form has
 * four separate fields, so the values are moved there.
 */
export function separateParts(data: Data) {
  if (data.compoundMode === '1') return
  Object.assign(data, { operator: data.keyWord, keyWord: '' })
  if (data.compoundMode === '3') Object.assign(data, { market: data.street, street: '' })
}

export const article7 = '依据《个体工商户名称登记管理办法》第七条，冠市名的名称不能单独用作个体名称中的行政区划。请重新选择行政区划！'

/** Whether the name must also have a district. This is so for every city that has districts. */
export const needsDistrict = ({ city }: Data) => Boolean(city) && !isCountyCity(city)

/**
 * The word that the name ends with, chosen from those that fit. Some words are in the list twice, so the chosen word is
 * identified by its id.
 */
export const shopWord = (fits: (word: OrganForm, data: Data) => boolean) => ({
  organizationWord: {
    label: '组织形式',
    kind: 'tapped',
    placeholder: '请选择组织形式用语',
    must: '请选择组织形式',
    async tap(data) {
      const words = (await shopWords()).filter((word) => fits(word, data))
      const items = words.map(({ ID: value, ORGANIZATIONAL_NAME: text }) => ({ value, text }))
      const id = await pick<string>('list', { title: '请选择组织形式用语', items, value: data.organizationCode })
      if (id) Object.assign(data, { organizationCode: id, organizationWord: textOf(items, id) })
    },
  } satisfies Field,
  organizationCode: {},
})

const streetOrMarket = (data: Data) => withoutBlanks(data.street || data.market)
const keyWordOrOperator = (data: Data) => data.keyWord || withoutBlanks(data.operator)

/** The name contains the city only if the city has no districts. */
export const individualParts = (data: Data): [string, string?][] => [
  [(isCountyCity(data.city) ? data.cityName : '') + (data.district && data.districtName), '行政区划'],
  [streetOrMarket(data), { 2: '街道（乡镇）名', 3: '市场名' }[data.compoundMode]],
  [keyWordOrOperator(data), data.compoundMode === '1' ? '字号' : '经营者姓名'],
  [data.industryName, '行业特点'],
  [data.organizationWord, '组织形式'],
]

export const blankIndividual = {
  info: {
    id: '',
    acceptanceState: '6',
    approvalType: 'A',
    businessType: '0',
    noKeyWord: '0',
    isParent: '0',
    parentName: '',
    enterpriseCategory: '',
    enterpriseCategoryName: '',
    enterpriseType: '',
    enterpriseTypeName: '',
    enterpriseTypeCode: individualBusiness,
    enterpriseTypeDesc: '',
    entertypecode: individualBusiness,
    entertype: individualBusiness,
    enterprisetypedesc: '个体工商户',
    approvalState: '24',
    promiseMsg: '0',
    isTrack: '0',
    isIndexed: '0',
    isSync: '0',
    organ: '',
  },
  extendInfo: { extId: '', enterpriseInfoId: '', isStateAssets: '0', clearBrackets: '0', grpshform: '' },
  resultList: [],
  grantInfoList: [],
  state: 0,
}

export const writeIndividual = (data: Data, name: string) => ({
  info: {
    ...pickValues(data, 'keyWordPinyin industryCode industryName industryCategory organizationCode organizationWord compoundMode'),
    enterpriseName: name,
    keyWord: keyWordOrOperator(data),
    applier: login.value?.userId,
    applierNameIn: login.value?.userName,
    organCode: data.regorg,
  },
  extendInfo: {
    ...pickValues(data, 'city district addrCity addrDistrict regorg'),
    province: '',
    street: streetOrMarket(data),
    addrProvince: baseServiceConfig.provinceCode,
    approvalRegorg: data.regorg,
    organCode: data.regorg,
    organ: data.regorgName,
  },
})
