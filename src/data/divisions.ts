import { areaList } from '@vant/area-data'
import { region, type Place } from './region.ts'

/** One division: province, prefecture or county. */
export interface AreaNode {
  xh: string
  /** "-1" for a province. */
  parentCode: string
  dictCode: string
  text: string
  value: string
  /** Missing if the list has no divisions below this one. */
  children?: AreaNode[]
}

const level = (list: Record<string, string>): Place[] => Object.entries(list).map(([code, name]) => ({ code, name, places: [] }))
const cities = level(areaList.city_list)
const counties = level(areaList.county_list)

const placesWithPrefix = (places: Place[], prefix: string) => places.filter(({ code }) => code.startsWith(prefix))

function province(code: string, name: string): Place {
  const prefectures = placesWithPrefix(cities, code.slice(0, 2))
  const below = placesWithPrefix(counties, code.slice(0, 2))
  // In a municipality (直辖市), all counties belong to the first prefecture, even if their codes begin with other digits.
  const places = name.endsWith('市')
    ? [{ ...prefectures[0], places: below }]
    : prefectures.map((city) => ({ ...city, places: placesWithPrefix(below, city.code.slice(0, 4)) }))
  return { code, name, places }
}

let count = 0
const node = ({ code, name, places }: Place, parentCode: string, levels: number): AreaNode => ({
  xh: String(++count),
  parentCode,
  dictCode: 'RADEDE_SC_DISTRICT',
  text: name,
  value: code,
  ...(levels > 1 && places.length ? { children: places.map((place) => node(place, code, levels - 1)) } : {}),
})

const provinces = Object.entries(areaList.province_list).map(([code, name]) => province(code, name))

/** The country's divisions down to the counties. The built-in region is invented, so it is added here, in the fifth place. */
export const divisions = [...provinces.slice(0, 4), region, ...provinces.slice(4)].map((place) => node(place, '-1', 3))
