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
  /** Only where there are any. */
  children?: AreaNode[]
}

/** Divisions of one level of the public list that lie in another one. */
const within = (list: Record<string, string>, prefix: string): Place[] =>
  Object.entries(list)
    .filter(([code]) => code.startsWith(prefix))
    .map(([code, name]) => ({ code, name, places: [] }))

function province(code: string, name: string): Place {
  const prefectures = within(areaList.city_list, code.slice(0, 2))
  // A municipality is one prefecture, whatever numbers its counties carry.
  const places = name.endsWith('市')
    ? [{ ...prefectures[0], places: within(areaList.county_list, code.slice(0, 2)) }]
    : prefectures.map((city) => ({ ...city, places: within(areaList.county_list, city.code.slice(0, 4)) }))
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

/** The country's divisions down to the county, the deployment's own region in fifth place. */
export const divisions = [...provinces.slice(0, 4), region, ...provinces.slice(4)].map((place) => node(place, '-1', 3))
