import { call, valueOrThrow } from '@/app/request'
import { baseServiceConfig } from '@/app/settings'
import type { Data, Item } from '@/toolkit/definition'
import { dictionary } from '@/toolkit/dictionaries'
import { individualBusiness } from './record'
import { isCountyCity, withoutVariant } from './regions'

/** The organs that can register a business with a given domicile. Their codes have nine digits. */

const organsUnder = (parentCode: string) => dictionary('RADEDE_SC_REGORG', { parentCode })

/** The organ of a city. For a county-level city, this is the organ of the prefecture in which the city lies. */
const cityOrgan = (city: string) => (isCountyCity(city) ? `${city.slice(0, 4)}00000` : `${withoutVariant(city)}000`)

/**
 * The organ of a district. A street in a county-level city has the organ of that city. If `elsewhere` lists the district, its
 * organ has the `code` from this list.
 */
function districtOrgan(district: string, elsewhere: { district: string; code: string }[]) {
  const own = isCountyCity(district.slice(0, 6)) ? district.slice(0, 6) : withoutVariant(district)
  return `${elsewhere.find((pair) => pair.district === own)?.code ?? own}000`
}
const inZones = () => baseServiceConfig.zonePairs.map(({ zone, district }) => ({ district, code: zone }))
const replaced = () => baseServiceConfig.replacedDistricts.map(({ organs, district }) => ({ district, code: organs }))

type Kind = Partial<Record<'enterpriseType' | 'enterpriseTypeCode' | 'enterpriseCategory', string>>

/** The only organs that are allowed to register this kind of business in the district. Empty if the server sets no such limit. */
const limitedOrgans = (district: string, kind: Kind) => valueOrThrow(call('napout.queryRegorgLimitSetting', { district, ...kind }))

const hasCode = (code: string) => (organ: Item) => organ.value === code

const offices = async (code: string) => (await organsUnder(code)).filter(({ value }) => value.startsWith(code.slice(0, 6)))

/** The district's own organ, then the offices below it. */
async function ownAndLower(data: Data, code: string) {
  const [own, lower] = await Promise.all([organsUnder(cityOrgan(data.addrCity)), offices(code)])
  const alone = data.addrDistrict === baseServiceConfig.districtWithoutLowerOrgans
  return [...own.filter(hasCode(code)), ...(alone ? [] : lower)]
}

export const organsToTry = (data: Data) => ownAndLower(data, districtOrgan(data.addrDistrict, replaced()))

export async function organsOfIndividuals(data: Data): Promise<Item[]> {
  const [only, usual] = await Promise.all([
    limitedOrgans(data.addrDistrict, { enterpriseType: individualBusiness, enterpriseTypeCode: individualBusiness }),
    ownAndLower(data, districtOrgan(data.addrDistrict, inZones())),
  ])
  return only.length ? only : usual
}

/** The organ of a district, and the organ of its city. */
export async function organsOfPlace(city: string, district: string): Promise<Item[]> {
  const above = cityOrgan(city)
  const [districts, cities] = await Promise.all([organsUnder(above), organsUnder(`${baseServiceConfig.provinceCode}000`)])
  return [...districts.filter(hasCode(districtOrgan(district, inZones()))), ...cities.filter(hasCode(above))]
}

// ---- Companies

/**
 * In two districts, the lower offices also register sole proprietorships. In the second district, these offices also register
 * partnerships.
 */
function specialPlace({ enterpriseType, addrDistrict }: Data) {
  const [first, second] = baseServiceConfig.specialPlaces
  return (enterpriseType === '4540' && [first, second].includes(addrDistrict)) || (enterpriseType === '4530' && addrDistrict === second)
}

/** The organs that register a kind of company if the server sets no limit. */
export function usualOrgans(data: Data, code: string, own: Item[], lower: Item[]): Item[] {
  const { approvalType, enterpriseCategory: category, enterpriseType: type, addrDistrict } = data
  const { districtWithoutLowerOrgans, specialStreet } = baseServiceConfig
  const special = specialPlace(data)
  const offered = new Set<Item>()
  const add = (organs: Item[]) => organs.forEach((organ) => offered.add(organ))

  if (approvalType === 'B' || (category === '1000' && type !== '1200' && !special)) add(own)
  if (approvalType === 'A' || type === '9100' || special) {
    add(own)
    if (addrDistrict !== districtWithoutLowerOrgans) add(lower)
  }
  if (approvalType === '1' && isCountyCity(data.addrCity)) {
    if (category === '1000' ? type.startsWith('12') : category !== '9000') return own
    if (addrDistrict === specialStreet) add(lower.filter(hasCode(code)))
  }
  return [...offered]
}

export async function organsOfCompanies(data: Data): Promise<Item[]> {
  const { provinceCode } = baseServiceConfig
  if (data.isStateAssets === '1') return (await organsUnder(`${provinceCode}000`)).filter(hasCode(`${data.addrCity}000`))
  const kind = Object.fromEntries(
    ['enterpriseType', 'enterpriseTypeCode', 'enterpriseCategory']
      .map((code) => [code, data[code]])
      .filter(([, value]) => value && value !== '0'),
  )
  if (!kind.enterpriseType && !kind.enterpriseTypeCode) return []
  const code = districtOrgan(data.addrDistrict, inZones())
  const [only, own, lower] = await Promise.all([
    limitedOrgans(data.addrDistrict, kind),
    organsUnder(cityOrgan(data.addrCity)),
    offices(code),
  ])
  return only.length ? only : usualOrgans(data, code, own.filter(hasCode(code)), lower)
}

/**
 * The organs for a company whose name is only checked, not declared. They depend on the kind of company. But until the person has
 * chosen the last word of the name, only the district's organ is offered.
 */
export async function organsToTryCompany(data: Data): Promise<Item[]> {
  if (data.comTypeCode === '1') return organsUnder('-1')
  const code = districtOrgan(data.addrDistrict, replaced())
  const [cities, districts] = await Promise.all([
    organsUnder(`${baseServiceConfig.provinceCode}000`),
    organsUnder(cityOrgan(data.addrCity)),
  ])
  const own = districts.filter(hasCode(code))
  const above = cities.filter(({ value }) => value === own[0]?.parentCode)
  if (!data.organizationCode) return own
  switch (data.enterpriseCategoryName) {
    case '外资企业':
      return above
    case '内资企业':
      return data.enterpriseTypeName === '股份有限公司' ? above : [...above, ...own]
    case '农民专业合作社':
      return own
    default:
      return cities
  }
}
