/*
 * Collects the name and domicile of an individual business for its declaration. The value of
 * compoundMode decides which questions appear: mode 1 asks for a trade name and optionally a
 * street, mode 2 for a street and the operator, and mode 3 for a market and the operator. The
 * chosen region also fills the domicile, and after loading, the domicile can in turn supply a
 * missing district.
 */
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
import { organsOfIndividuals } from '@/toolkit/names/organs'
import {
  anyRegionIn,
  cities,
  districts,
  divisionOf,
  noChoice,
  regionName,
  fillDomicile,
  fillMissingDomicile,
} from '@/toolkit/names/regions'
import { chinese, chineseTyhz, judgeBadWord, unusualCharactersFault, twoToSix, withoutBlanks } from '@/toolkit/names/words'

/** Some words for a trade are complete only with the right ending, such as "超" with "市". */
const endings: Record<string, string[]> = {
  超: ['市'],
  鞋: ['店'],
  宾: ['馆'],
  旅: ['馆', '店'],
  商: ['店'],
  花: ['店'],
  养老: ['院'],
  电影: ['院'],
  工作: ['室'],
  民: ['宿'],
  书: ['店'],
  面: ['馆'],
}

/**
 * A pair of test and message, shared by the street and the market. Blanks are taken out first, so
 * a region typed with spaces between its characters is found as well.
 */
const noRegion: [test: (place: string) => boolean, message: string] = [
  (place) => !anyRegionIn(withoutBlanks(place)),
  '请填写正确的街道或市场名，如：人民路。请勿将省市区行政区划填写入街道中！',
]

/**
 * The words offered for the shop must have a '1' in their code and must suit the industry in the
 * table of endings. For the industry "超" only "市" is left, while an industry that isn't in the
 * table puts no further limit on the words.
 */
const form = defineForm({
  sections: [
    { fields: { compoundMode } },
    {
      fields: {
        city: {
          label: '行政区划',
          placeholder: '请选择城市',
          // A district without a city is accepted: both sides of the "or" are then false, and the
          // city isn't required.
          must: ({ city, district }) => (Boolean(city) || !district) && '请选择行政区划',
          list: () => [noChoice, ...cities()],
          onChange(data) {
            // Emptied before the domicile is filled, so that a district of the previous city isn't
            // carried over.
            data.district = ''
            fillDomicile(data, divisionOf)
          },
        },
        district: {
          label: '',
          placeholder: '请选择地区',
          must: (data) => needsDistrict(data) && article7,
          list: ({ city }) => [noChoice, ...districts(city, () => true)],
          onChange: (data) => fillDomicile(data, divisionOf),
        },
        street: {
          label: '街道（乡镇）名',
          placeholder: '请填写街道(乡镇)名',
          when: hasMode('1', '2'),
          // The street is required in mode 2 only. In mode 1 it may contain characters that aren't
          // Chinese, but the test for region names still applies to it.
          must: (data) => hasMode('2')(data) && '请填写街道（乡镇）名',
          checks: [[(street, data) => hasMode('1')(data) || chinese(withoutBlanks(street)), '街道（乡镇）名必须为汉字'], noRegion],
        },
        market: { label: '市场名', when: hasMode('3'), must: '请填写市场名', checks: [noRegion] },
        keyWord: {
          label: '字号',
          hint: tradeName,
          when: hasMode('1'),
          must: '请填写字号',
          checks: [
            [twoToSix, '字号长度为2-6个汉字'],
            [chineseTyhz, unusualCharactersFault],
          ],
          onChange: forgetReading,
        },
        operator: {
          label: '经营者姓名',
          when: hasMode('2', '3'),
          must: '请填写经营者姓名',
          checks: [[(name) => twoToSix(withoutBlanks(name)), '经营者姓名长度为2-6个汉字']],
          onChange: forgetReading,
        },
        ...industry('A'),
        ...shopWord(
          ({ ORGANIZATIONAL_CODE, ORGANIZATIONAL_NAME: word }, { industryName }) =>
            ORGANIZATIONAL_CODE.includes('1') && (endings[industryName]?.includes(word) ?? true),
        ),
      },
    },
    { fields: domicile({ ask: ['请选择住址', '请选择住址'], organs: organsOfIndividuals }) },
  ],
  loaded(data) {
    separateParts(data)
    // If a stored name needs a district but has none, it gets the district of the domicile.
    if (needsDistrict(data) && !data.district && regionName(data.addrDistrict)) data.district = data.addrDistrict
    // This comes after the step above, which reads the stored district of the domicile and may
    // change the district of the name.
    fillMissingDomicile(data)
  },
})

/** The name of an individual business, as it is declared. */
export const individualName: NameDefinition = {
  form,
  // The addition is a part with a text and no hint. It stands last, so the composed name ends with
  // it.
  parts: (data) => [...individualParts(data), ['（个体工商户）']],
  last: (name) => !judgeBadWord(name) && '当前企业全名包含禁用字符，请修改后再操作',
  blank: blankIndividual,
  write: writeIndividual,
  declared: {
    commitment:
      '本企业全体投资人承诺，本企业在字号查询阶段已仔细查看同字号的企业的情况，并承诺不侵犯他人企业名称权、商标权或其他知识产权，不损害他人的合法权益，当出现名称近似或名称侵犯他人合法权益的纠纷时，愿意通过民事诉讼、仲裁或争议调解等方式解决，并愿意按照诉讼判决、仲裁裁决或名称争议处理决定的要求无条件配合商事登记机关办理名称变更承担相应的法律责任。',
    saved: '名称保存成功！',
    query: { isPerson: '"true"' },
    deletion: '温馨提示',
  },
}
