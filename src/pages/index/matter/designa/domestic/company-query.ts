/*
 * Lets a person try out a company name before declaring it, with a choice of where the region
 * stands in the name. The same form serves two situations, told apart by at.smart: the smart one
 * fixes the type of enterprise, and the other one offers the layouts, the brackets and a question
 * about state assets. The function layout puts the parts in order both for the name itself and for
 * the texts of the list of layouts, so the two agree.
 */
import { login } from '@/app/session'
import { baseServiceConfig } from '@/app/settings'
import { defineForm, type At, type Data } from '@/toolkit/definition'
import { companyParts, formWord, regionText } from '@/toolkit/names/company'
import { pickValues, type NameDefinition } from '@/toolkit/names/composer'
import type { Part } from '@/toolkit/names/composition'
import { domicile, forgetReading, industry, tradeName } from '@/toolkit/names/fields'
import { organsToTryCompany } from '@/toolkit/names/organs'
import { cities, districts, noChoice, fillDomicile, isUnique } from '@/toolkit/names/regions'
import { chinese, chineseName, chineseTyhz, judgeBadWord, unusualCharactersFault } from '@/toolkit/names/words'

/**
 * Gives a function for a field's fixed value. Outside the smart situation it returns undefined, so
 * these fields get no value from here.
 */
const smart = (value: string) => (_: unknown, at: At) => (at.smart ? value : undefined)

/** The region with its full name and with its short name. */
const provinces = () => {
  const { provinceCode, provinceName, provinceShortName } = baseServiceConfig
  // Both entries stand for the same province, so the second value gets the ending "_1" to keep
  // them apart in the list. The chosen value is also what write picks as province, while
  // addrProvince is the code without the ending.
  return [
    { value: provinceCode, text: provinceName },
    { value: `${provinceCode}_1`, text: provinceShortName },
  ]
}

/** Puts the parts of a name in order. A region after the trade name is in brackets. The person can remove the brackets. */
function layout(data: Data, order = data.layout): Part[] {
  // This relies on companyParts giving the region as its first part. The other parts keep their
  // order in all layouts.
  const [region, ...others] = companyParts(data)
  const group: Part = [data.parentName]
  if (order !== '1' && order !== '2') return [group, region, ...others]
  const text = regionText(data)
  // An empty region gets no brackets, so the name never shows an empty pair. The hint of the
  // region is kept for the list of layouts.
  const inside: Part = [text && data.clearBrackets !== '1' ? `（${text}）` : text, region[1]]
  const place = Number(order)
  // With the other parts A, B and C and the region R, order '1' gives A（R）BC and order '2' gives
  // AB（R）C. Order '3' and a missing order have already returned above with RABC. The parent name
  // comes first in all of them.
  return [group, ...others.slice(0, place), inside, ...others.slice(place)]
}

/**
 * The order is passed explicitly, so each text shows its own layout and not the one chosen now. A
 * part that is still empty appears as its hint in 〔〕, and an empty part without a hint is left
 * out.
 */
const layouts = (data: Data) =>
  ['1', '2', '3'].map((order) => ({
    value: order,
    text: layout(data, order)
      .map(([text, hint]) => text || (hint ? `〔${hint}〕` : ''))
      .join(''),
  }))

/** One part of the region is enough. After the person has chosen one part, the other parts are no longer required. */
const orAnother = (code: string, words: string) => (data: Data) => (Boolean(data[code]) || !data.divided) && words
/**
 * Before the first choice, divided is empty and all three parts of the region are required. After
 * a city is chosen, only the city still is. The void keeps the assigned '1' from becoming the
 * handler's result.
 */
const divided = (data: Data) => void (data.divided = '1')

const form = defineForm({
  sections: [
    {
      fields: {
        province: {
          label: '行政区划',
          placeholder: '请选择省份',
          must: orAnother('province', '请选择省份'),
          list: () => [noChoice, ...provinces()],
          onChange: divided,
        },
        city: {
          label: '',
          placeholder: '请选择城市',
          must: orAnother('city', '请选择市'),
          list: () => [noChoice, ...cities()],
          onChange(data) {
            // The district is dropped only for a newly chosen city. If the city is emptied, the
            // district stays, because a district alone is enough for the name.
            if (data.city) data.district = ''
            fillDomicile(data)
            divided(data)
          },
        },
        district: {
          label: '',
          placeholder: '请选择地区',
          must: orAnother('district', '请选择区域'),
          list: ({ city }) => [noChoice, ...districts(city, isUnique)],
          onChange(data) {
            fillDomicile(data)
            divided(data)
          },
        },
        keyWord: {
          label: '字号',
          placeholder: '请填写字号',
          hint: tradeName,
          must: '请选择字号',
          checks: [
            [chinese, '字号必须为汉字'],
            [chineseTyhz, unusualCharactersFault],
          ],
          onChange: forgetReading,
        },
        ...industry('', '请选择行业用语'),
        ...formWord('请选择组织形式', (at) => at.smart),
        comTypeCode: {
          label: '企业是否涉及自治区人民政府国有资产监督管理机构履行出资人职责以及其投资50%以上股份',
          kind: 'radio',
          start: '0',
          // The question depends on the province of the name, not on that of the domicile, and
          // doesn't appear in the smart situation.
          when: ({ province }, at) => !at.smart && Boolean(province),
          list: [
            { value: '1', text: '是' },
            { value: '0', text: '否' },
          ],
          // Another answer discards the registration organ, so it has to be chosen again.
          onChange: (data) => void (data.regorg = ''),
        },
      },
    },
    { fields: domicile({ ask: ['请选择城市', '请选择区域'], organs: organsToTryCompany }) },
    {
      when: (_, at) => !at.smart,
      fields: {
        layout: { label: '企业全名', placeholder: '请输入企业全名', start: '3', list: layouts },
        clearBrackets: {
          label: '去行政区划符号',
          kind: 'switch',
          list: [
            { value: '0', text: '否' },
            { value: '1', text: '是' },
          ],
        },
      },
    },
    {
      fields: {
        divided: {},
        parentName: {},
        isParent: { start: '0' },
        enterpriseCategory: { fixed: smart('1000') },
        enterpriseCategoryName: { fixed: smart('内资企业') },
        enterpriseType: { fixed: smart('1100') },
        enterpriseTypeName: { fixed: smart('有限责任公司') },
        enterpriseTypeCode: { fixed: smart('1151') },
        enterpriseTypeDesc: { fixed: smart('自然人独资') },
      },
    },
  ],
})

/** The name of a company, tried out before it is declared. */
export const companyQuery: NameDefinition = {
  form,
  // Passes on the data alone, so that the order comes from data.layout and not from a further
  // argument of the caller.
  parts: (data) => layout(data),
  // An empty name gets its own message and isn't searched for banned words. False means that there
  // is no objection.
  first: (name) => (name ? !judgeBadWord(name) && '当前企业全名包含禁用字符，请修改后再操作' : '企业全名不能为空，\n 请完善信息后再操作'),
  last: (name) => !chineseName(name) && '企业全名必须为汉字',
  blank: { info: {}, extendInfo: {}, grantInfoList: [], state: '0' },
  // The switch holds a text, but the record gets another type: '1' becomes true, '0' becomes
  // false, and a switch without a value becomes 0. The applicant is the person who is logged in,
  // and both values are undefined if nobody is.
  write: (data, name) => ({
    info: {
      ...pickValues(data, 'keyWord keyWordPinyin industryCode industryName organizationCode organizationWord isParent parentName'),
      ...pickValues(data, 'enterpriseCategory enterpriseTypeCode enterpriseTypeDesc enterpriseType'),
      id: '',
      acceptanceState: '6',
      approvalType: '1',
      businessType: '0',
      enterpriseName: name,
      noKeyWord: '0',
      compoundMode: '1',
      applier: login.value?.userId,
      applierNameIn: login.value?.userName,
      approvalState: '24',
    },
    extendInfo: {
      ...pickValues(data, 'province city district addrCity addrDistrict regorg'),
      extId: '',
      enterpriseInfoId: '',
      street: '',
      addrProvince: baseServiceConfig.provinceCode,
      isStateAssets: '0',
      clearBrackets: data.clearBrackets ? data.clearBrackets === '1' : 0,
    },
  }),
}
