import type { NameRegionItem } from '@/app/operations/names'
import { call, valueOrThrow } from '@/app/request'
import { baseServiceConfig } from '@/app/settings'
import type { AreaNode } from '@/data/divisions'
import type { Data, Item } from '@/toolkit/definition'
import { cached } from '@/toolkit/dictionaries'
import { textOf } from '@/toolkit/lists'
import { areaTree } from '@/toolkit/places'

let regions: NameRegionItem[] = []
let divisions: AreaNode[] = []

/** Loads the lists that the functions below use. Every page on which a name is put together first waits for these lists. */
export async function loadRegions() {
  const [rows, tree] = await Promise.all([
    cached('queryAllArea_data_list', () => valueOrThrow(call('napout.queryAllArea', {}))),
    areaTree(),
  ])
  regions = rows
  divisions = tree.find(({ value }) => value === baseServiceConfig.provinceCode)?.children ?? []
}

export const withoutVariant = (code: string) => code.split('_')[0]

/** Two cities directly under the region. They have streets instead of districts, so names with these cities need no district. */
export const isCountyCity = (code: string) =>
  [baseServiceConfig.countyCityCodeA, baseServiceConfig.countyCityCodeB].includes(withoutVariant(code))

const item = ({ ITEM_CODE, ITEM_VALUE }: NameRegionItem): Item => ({ value: ITEM_CODE, text: ITEM_VALUE })
const node = ({ value, text }: AreaNode): Item => ({ value, text })
const find = (code: string) => regions.find(({ ITEM_CODE }) => ITEM_CODE === code)

export const regionName = (code: string) => find(code)?.ITEM_VALUE ?? ''
export const anyRegionIn = (text: string) => regions.some(({ ITEM_VALUE: name }) => name && text.includes(name))

/** The server also has places without a text. In a list, they would be blank rows. */
const placesWithText = () => regions.filter(({ ITEM_VALUE }) => ITEM_VALUE)

const level = (number: string) => () =>
  placesWithText()
    .filter(({ CANT_LEVEL }) => CANT_LEVEL === number)
    .map(item)
export const provinces = level('1')
export const cities = level('2')

/**
 * Lists the districts of a city. If no city is chosen, it lists the districts that a name can contain without a city (`alone`).
 * If the city's code has an ending such as "_1", the districts under the code without this ending are listed too. If several
 * districts have the same name, each also shows its city.
 */
export function districts(city: string, alone: (district: NameRegionItem) => boolean): Item[] {
  const rows = placesWithText()
    .filter((row) => row.CANT_LEVEL === '3' && withoutVariant(row.PARENT_CODE) !== baseServiceConfig.countyCityCodeA)
    .filter((row) => (city ? [city, withoutVariant(city)].includes(row.PARENT_CODE) : alone(row)))
  const names = rows.map(({ ITEM_VALUE }) => ITEM_VALUE)
  const isShared = (name: string) => names.indexOf(name) !== names.lastIndexOf(name)
  return rows.map((row) => ({ ...item(row), note: isShared(row.ITEM_VALUE) ? regionName(row.PARENT_CODE) : undefined }))
}

/**
 * Whether a name can contain this district without its city, because the region has no other district with the same name. Streets
 * always need their city.
 */
export const isUnique = ({ SXQ, PARENT_CODE }: NameRegionItem) => SXQ === '0' && !isCountyCity(PARENT_CODE)

/** The first entry of a list. If people choose it, the field is empty again. */
export const noChoice: Item = { value: '', text: '请选择' }

// ---- The domicile

export const domicileCities = () => divisions.map(node)
export const domicileDistricts = (city: string) => (divisions.find(({ value }) => value === withoutVariant(city))?.children ?? []).map(node)

/** A development zone has one code in names and another code as an administrative division. */
export const divisionOf = (code: string) => baseServiceConfig.zonePairs.find(({ zone }) => zone === code)?.district ?? code

/**
 * Fills in the domicile from the places in the name. If a place is missing in the name, people choose it themselves. The organ is
 * cleared, because a new domicile has different organs.
 */
export function fillDomicile(data: Data, asDivision = (code: string) => code) {
  const city = withoutVariant(data.city || (find(data.district)?.PARENT_CODE ?? ''))
  const district = asDivision(withoutVariant(data.district))
  Object.assign(data, {
    addrCity: city,
    addrCityName: textOf(domicileCities(), city) || regionName(city),
    addrDistrict: district,
    addrDistrictName: textOf(domicileDistricts(city), district) || regionName(district),
    regorg: '',
  })
}

/** If a stored domicile has no city or no district, takes it from the region in the business name. The organ doesn't change. */
export function fillMissingDomicile(data: Data) {
  const fromName = { ...data }
  fillDomicile(fromName, divisionOf)
  for (const code of ['addrCity', 'addrDistrict'])
    if (!data[code]) Object.assign(data, { [code]: fromName[code], [`${code}Name`]: fromName[`${code}Name`] })
}
