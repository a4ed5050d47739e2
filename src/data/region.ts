import { deploymentDivisions } from './deployment-divisions.ts'

/**
 * One invented region. The division tree, the deployment's division settings and every list of the stand-in server
 * come from this file, so they agree with each other.
 */
export interface Place {
  code: string
  name: string
  places: Place[]
}
interface Organ {
  code: string
  name: string
  parent: string
}

const { provinceCode, provinceName, zonePairs } = deploymentDivisions

/**
 * Each line has a prefecture with its counties, or a city directly under the region with its streets. Such a city comes after the
 * prefecture that surrounds it.
 */
const table = `
990100 云屏市 云岭区 锦溪区 南屏区 望湖区 青禾县 柳泉县 云屏经济技术开发区
990200 松陵市 松泉区 北岭区 石桥区 梨川县 枫林县 松陵高新技术产业开发区
990300 青塬市 望湖区 青岚区 白石县 长川县 绿洲县 青塬经济开发区
990400 金泊市 沙川区 红杉区 月牙县 远川县 宁溪县 金泊物流园区
990481 澜石市 中心街道 口岸街道 东山街道 南河街道 新开街道 北湖街道 兴安镇
990500 鹭川市 云杉区 晴川区 星湖县 柏川县 苇塘县
990600 朔野市 雪岭区 草海区 鹤川县 杏林县 野川市
990700 银滩市 风陵区 沙枣区 驼山县 鹿鸣县 砚溪市 银滩生态旅游开发区
990800 白榆市 桐川区 槐溪区 棠川县 荷溪县 茶岭县
990900 望川市 梅岭区 菊川区 芦川县 麦川县 谷川县 禾川县
992200 栖云地区 雁岭市 鹊山县 凤川县 鹰岭县 岩溪县
992500 沃川地区 霞川市 霜川县 露溪县 虹川县 沃川农场管理区
992582 丹岭市 边城街道 杏花街道 驿亭镇
992900 雁滩地区 墨川市 碧溪县 翠岭县 涵川县 汀溪县`

/** The last two digits of a county's code depend on the kind of county. This gives the first number for each kind. */
function firstNumber(name: string) {
  if (/(开发|园|管理)区$/.test(name)) return 71
  if (name.endsWith('市')) return 81
  return name.endsWith('县') ? 21 : 1
}

const streetNames = '人民 建设 和平 团结 胜利 光明 东风 新华 幸福 红旗 友谊 向阳 振兴 文化 长青 前进'.split(' ')

/** State farms have no streets. */
function streets(county: string, name: string): Place[] {
  if (name.endsWith('管理区')) return []
  const kind = name.endsWith('县') ? '镇' : '街道'
  return [1, 2, 3, 4].map((at) => ({
    code: `${county}00${at}`,
    name: streetNames[((Number(county) % 97) + at * 3) % streetNames.length] + kind,
    places: [],
  }))
}

function counties(prefecture: string, names: string[]): Place[] {
  return names.map((name, at) => {
    const first = firstNumber(name)
    const number = first + names.slice(0, at).filter((other) => firstNumber(other) === first).length
    const code = prefecture.slice(0, 4) + String(number).padStart(2, '0')
    return { code, name, places: streets(code, name) }
  })
}

const isPrefecture = (code: string) => code.endsWith('00')

export const region: Place = {
  code: provinceCode,
  name: provinceName,
  places: table
    .trim()
    .split('\n')
    .map((line) => {
      const [code, name, ...names] = line.split(' ')
      const places = isPrefecture(code)
        ? counties(code, names)
        : names.map((street, at) => ({ code: `${code}00${at + 1}`, name: street, places: [] }))
      return { code, name, places }
    }),
}

const bureau = (name: string) => `${name}市场监督管理局`

/** A county's organ and the offices below it, which serve its first two streets. */
function countyOrgans(code: string, { name, places }: Place): Organ[] {
  const offices = places.slice(0, 2).map((street, at) => ({
    code: `${code}00${at + 1}`,
    name: `${bureau(name)}${street.name.replace(/(街道|镇)$/, '')}市场监督管理所`,
    parent: `${code}000`,
  }))
  return [{ code: `${code}000`, name: bureau(name), parent: `${code.slice(0, 4)}00000` }, ...offices]
}

/** All registration organs. Each organ comes after the organ above it. A zone has two codes, so its organs are listed twice. */
export const organs: Organ[] = [
  { code: `${provinceCode}000`, name: bureau(provinceName), parent: '-1' },
  ...region.places.flatMap((unit) => {
    if (!isPrefecture(unit.code)) return countyOrgans(unit.code, unit)
    const zone = (county: Place) => zonePairs.filter(({ district }) => district === county.code).map((pair) => pair.zone)
    return [
      { code: `${unit.code}000`, name: bureau(unit.name), parent: `${provinceCode}000` },
      ...unit.places.flatMap((county) => [county.code, ...zone(county)].flatMap((code) => countyOrgans(code, county))),
    ]
  }),
]
