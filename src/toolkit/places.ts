import { onForget } from '@/app/session'
import { baseServiceConfig } from '@/app/settings'
import type { AreaNode } from '@/data/divisions'
import { loadCode } from '@/platform/code'
import { Refused } from '@/platform/http'
import { top } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { dictionary } from './dictionaries'
import { textOf } from './lists'

const key = 'areaDataListTree'
let tree: AreaNode[] | undefined
/** The page that asked for the districts of a city and was refused. The next page asks again. */
let refusedOn: string | undefined
storage.onChange(() => (tree = undefined))
// 清除缓存 removes the copy on the phone and ends the login. The next tree must then come from the app's own list.
onForget(() => (tree = undefined))

async function withDistricts(city: AreaNode): Promise<AreaNode> {
  const { dictCode, value: parentCode } = city
  const page = top()?.id
  const districts = await dictionary(dictCode, { parentCode }).catch((error) => {
    if (!(error instanceof Refused)) throw error
    refusedOn = page
    return []
  })
  const children = districts.map(({ value, text }, at) => ({ xh: String(at + 1), parentCode, dictCode, text, value }))
  return { ...city, ...(children.length && { children }) }
}

/**
 * Moves the two county-level cities to the level of the prefectures. Each city comes after the prefecture that contains it. For
 * most regions, the app's own list has such a city inside its prefecture, and has no districts for the city. The districts are
 * then loaded from the server.
 */
async function arrangeRegion(region: AreaNode): Promise<AreaNode> {
  const { countyCityCodeA, countyCityCodeB } = baseServiceConfig
  const beside = ({ value }: AreaNode) => value === countyCityCodeA || value === countyCityCodeB
  const places = (region.children ?? []).flatMap((place): AreaNode[] => {
    const inside = place.children?.filter(beside) ?? []
    if (!inside.length) return [place]
    const counties = place.children!.filter((county) => !inside.includes(county))
    return [{ ...place, children: counties }, ...inside.map((city) => ({ ...city, parentCode: region.value }))]
  })
  const children = places.map((place) => (beside(place) && !place.children ? withDistricts(place) : place))
  return { ...region, children: await Promise.all(children) }
}

/**
 * The division tree. It is large, so it is loaded only when something needs it, and a copy stays on the phone. If the file can't be
 * loaded, `loadCode` may ask the person to reopen the app. Work in the background passes another `load`, which doesn't ask.
 */
export async function areaTree(load = loadCode): Promise<AreaNode[]> {
  if (refusedOn && refusedOn !== top()?.id) tree = refusedOn = undefined
  if (tree) return tree
  const kept = storage.get<AreaNode[]>(key)
  const whole = kept?.length ? kept : (await load(() => import('@/data/divisions'))).divisions
  const isOwn = ({ value }: AreaNode) => value === baseServiceConfig.provinceCode
  tree = await Promise.all(whole.map((province) => (isOwn(province) ? arrangeRegion(province) : province)))
  storage.set(key, tree)
  return tree
}

/** The names of a province, a city and a district. If a code is not in the tree, its name and all names after it are empty. */
async function placeNames(codes: string[]): Promise<string[]> {
  let level: AreaNode[] | undefined = await areaTree()
  return codes.map((code) => {
    const node: AreaNode | undefined = code ? level?.find(({ value }) => value === String(code)) : undefined
    level = node?.children
    return node?.text ?? ''
  })
}

/** Whether the server has streets for a district. Some districts have none, so a street must not be required there. */
export const hasStreets = async (district: string) => (await dictionary('OLMU_TQVCODE', { parentCode: district })).length > 0

/** Adds the names to a region that has only codes. If the region's text is empty, it is made from these names. */
export async function nameRegion(data: Record<string, string>, text: string, parts: string[]) {
  const [province, provinceName, city, cityName, district, districtName] = parts
  const codes = [data[province], data[city], data[district]]
  const names = [provinceName, cityName, districtName]
  if (names.some((name, at) => codes[at] && !data[name])) {
    const found = await placeNames(codes)
    names.forEach((name, at) => (data[name] ||= found[at]))
  }
  const joined = names.map((name) => data[name]).join('')
  if (joined) data[text] ||= joined
}

/** Asks the server for the names of a place, from the province down to the street. If a code is missing, its name is empty. */
export async function getDataRt(codes: string[]) {
  const nameOf = async (code: string, level: number) => {
    const parentCode = codes[level - 1]
    return code && (parentCode || !level) ? textOf(await dictionary('OLMU_TQVCODE', { parentCode }), code) : ''
  }
  const names = await Promise.all(codes.map(nameOf))
  const [proname = '', cityname = '', couname = '', streename = ''] = names
  return { proname, cityname, couname, streename, showname: names.join('') }
}
