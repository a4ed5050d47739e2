/*
 * Lets a person try out the name of an individual business before declaring it. As in the
 * declaration, compoundMode decides whether a trade name, a street, a market or an operator is
 * asked for. The record is the one that writeIndividual makes, with two values replaced.
 */
import { baseServiceConfig } from '@/app/settings'
import { defineForm } from '@/toolkit/definition'
import type { NameDefinition } from '@/toolkit/names/composer'
import { domicile, forgetReading, industry, tradeName } from '@/toolkit/names/fields'
import {
  article7,
  blankIndividual,
  compoundMode,
  individualParts,
  hasMode,
  needsDistrict,
  shopWord,
  separateParts,
  writeIndividual,
} from '@/toolkit/names/individual'
import { organsToTry } from '@/toolkit/names/organs'
import { cities, districts, isCountyCity, noChoice, fillDomicile } from '@/toolkit/names/regions'
import { chinese, chineseName, chineseTyhz, judgeBadWord, unusualCharactersFault, twoToSix, withoutBlanks } from '@/toolkit/names/words'

const form = defineForm({
  sections: [
    { fields: { compoundMode } },
    {
      fields: {
        city: {
          label: '行政区划',
          placeholder: '请选择城市',
          must: ({ city, district }) => (Boolean(city) || !district) && '请选择行政区划！',
          list: () => [noChoice, ...cities()],
          onChange(data) {
            // A new city makes the old district wrong, so it goes before the domicile is filled.
            // If the city is emptied instead, the district stays, and the city is then no longer
            // required.
            if (data.city) data.district = ''
            fillDomicile(data)
          },
        },
        district: {
          label: '',
          placeholder: '请选择地区',
          must: (data) => needsDistrict(data) && article7,
          // Leaves out the districts whose parent is a county-level city.
          list: ({ city }) => [noChoice, ...districts(city, ({ PARENT_CODE }) => !isCountyCity(PARENT_CODE))],
          onChange: (data) => fillDomicile(data),
        },
        street: {
          label: '街道（乡镇）名',
          placeholder: '请填写街道(乡镇)名',
          when: hasMode('1', '2'),
          // In mode 1 the street is optional and may have other characters. In mode 2 it is
          // required and must be Chinese, apart from blanks.
          must: (data) => hasMode('2')(data) && '请填写街道',
          checks: [[(street, data) => hasMode('1')(data) || chinese(withoutBlanks(street)), '街道必须为汉字']],
        },
        market: { label: '市场名', when: hasMode('3'), must: '请填写市场名' },
        keyWord: {
          label: '字号',
          hint: tradeName,
          when: hasMode('1'),
          must: '请填写字号',
          checks: [
            [chineseTyhz, unusualCharactersFault],
            [twoToSix, '字号长度为2-6个汉字'],
          ],
          onChange: forgetReading,
        },
        operator: { label: '经营者姓名', when: hasMode('2', '3'), must: '请填写经营者姓名', onChange: forgetReading },
        ...industry('A'),
        ...shopWord(() => true),
      },
    },
    { fields: domicile({ ask: ['请选择城市', '请选择区域'], organs: organsToTry }) },
  ],
  loaded: separateParts,
})

/** The name of an individual business, tried out before it is declared. */
export const individualQuery: NameDefinition = {
  form,
  parts: individualParts,
  first: (name) => !chineseName(name) && '企业全名必须为汉字！',
  last: (name) => !judgeBadWord(name) && '当前企业全名包含禁用字符，请修改后再操作',
  // A finding of level '01' or '02' blocks the name, but not if its errorType is 'noUser'. Level
  // '01' with 'noUser' therefore gives false, and so does level '03'.
  blocks: ({ ruleLevel, errorType }) => ['01', '02'].includes(ruleLevel) && errorType !== 'noUser',
  blank: blankIndividual,
  write(data, name) {
    const { info, extendInfo } = writeIndividual(data, name)
    // The province is sent only together with both a city and a district. With a city alone it is
    // an empty text.
    const province = data.city && data.district ? baseServiceConfig.provinceCode : ''
    // The new values must come after the spread ones, or those from writeIndividual would win.
    return { info: { ...info, industryCategory: '' }, extendInfo: { ...extendInfo, province } }
  },
}
