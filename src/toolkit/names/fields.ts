import type { IndustryTerm } from '@/app/operations/names'
import { baseServiceConfig } from '@/app/settings'
import { pick } from '@/platform/ask'
import type { Data, Field, Item } from '@/toolkit/definition'
import { findIndustries } from './lists'
import { organsOfPlace } from './organs'
import { domicileCities, domicileDistricts } from './regions'

/** Fields that every form of a business name has. */

/** The hint that explains "字号" (trade name), because few people know the word. */
export const tradeName = '您自己起的名字，2至6个汉字，如“晨曦”'

/** The chosen pinyin belongs to one trade name, so it is cleared if the trade name changes. */
export const forgetReading = (data: Data) => void (data.keyWordPinyin = '')

/** The word that names the trade. `approvalType` "A" offers the words for individual businesses. */
export const industry = (approvalType: string, must = '请选择行业特点') => ({
  industryName: {
    label: '行业特点',
    kind: 'tapped',
    placeholder: '请填写行业用语',
    must,
    async tap(data) {
      const term = await pick<IndustryTerm>('industry', {
        find: findIndustries(approvalType),
        chosen: { mainTypeCode: data.industryCode, indName: data.industryName },
      })
      if (!term) return
      data.industryName = term.indName
      data.industryCode = term.mainTypeCode
      data.industryCategory = term.industryCategory
    },
  } satisfies Field,
  industryCode: {},
  industryCategory: {},
  keyWordPinyin: {},
})

interface DomicileOptions {
  /** The placeholders of the two fields. */
  ask: [city: string, district: string]
  /** The messages that are shown if the place or the organ is missing. */
  must?: [place: string, organ: string]
  /** Whether the city and the district are locked. By default, they are locked if the name decides them. */
  lock?: [city: (data: Data) => boolean, district: (data: Data) => boolean]
  organs: (data: Data) => Promise<readonly Item[]>
  /** Gives the message that says what must be chosen before the organs can be listed. */
  first?: (data: Data) => string | false
}

const byName: DomicileOptions['lock'] = [({ city, district }) => Boolean(city || district), ({ district }) => Boolean(district)]

/** The domicile of the business and the organ that registers it. */
export const domicile = ({ ask, must = ['请选择住所', '请选择登记机关'], lock = byName, organs, first }: DomicileOptions) => ({
  addrProvince: { label: '住所', kind: 'locked', must: true, fixed: () => baseServiceConfig.provinceName } satisfies Field,
  addrCity: {
    label: '',
    placeholder: ask[0],
    must: must[0],
    lock: lock[0],
    list: domicileCities,
    onChange: (data) => void Object.assign(data, { addrDistrict: '', addrDistrictName: '', regorg: '' }),
  } satisfies Field,
  addrDistrict: {
    label: '',
    placeholder: ask[1],
    must: must[0],
    lock: lock[1],
    list: ({ addrCity }) => (addrCity ? domicileDistricts(addrCity) : '请先选择城市'),
    onChange: (data) => void (data.regorg = ''),
  } satisfies Field,
  regorg: {
    label: '登记机关',
    placeholder: '请选择登记机关',
    must: must[1],
    list: (data) => first?.(data) || (data.addrCity && data.addrDistrict ? organs(data) : '请选择住所内容！'),
  } satisfies Field,
})

const homeParts = ['homeProvince', 'homeProvinceName', 'homeCity', 'homeCityName', 'homeDistrict', 'homeDistrictName'] as const

/**
 * The domicile of a branch, or of a business that adjusts its approved name. The organ of the district or the organ of the city
 * registers the business.
 */
export const residence = {
  home: {
    label: '住所',
    kind: 'region',
    placeholder: '请选择住址',
    must: '请选择住所',
    parts: [...homeParts],
    onChange(data) {
      data.home = [data.homeProvinceName, data.homeCityName, data.homeDistrictName].filter(Boolean).join('-')
      data.organ = ''
    },
  } satisfies Field,
  organ: {
    label: '登记机关',
    must: '请选择登记机关',
    list: (data) => (data.home ? organsOfPlace(data.homeCity, data.homeDistrict) : '请选择住所'),
  } satisfies Field,
  homeProvince: {},
  homeProvinceName: {},
  homeCity: {},
  homeCityName: {},
  homeDistrict: {},
  homeDistrictName: {},
}
