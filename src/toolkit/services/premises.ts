import { myRequest } from '@/app/request'
import { baseServiceConfig, baseServiceUrl } from '@/app/settings'
import { pick, say, type Tell } from '@/platform/ask'
import { NoReply } from '@/platform/http'
import type { Data } from '@/toolkit/definition'

/** A point in degrees. All map services use the same coordinates. */
export interface Point {
  lng: number
  lat: number
}

/** The point that the person chose on the map, as texts. */
export interface PickedLocation {
  location: { lng: string; lat: string }
}

export interface FoundPlace {
  name: string
  address: string
  location: Point
}

/** The point in a reply; `undefined` if its coordinates are not numbers. */
function point(location: unknown): Point | undefined {
  const { lng, lat } = Object(location) as Record<string, unknown>
  const [x, y] = [lng, lat].map((degrees) => (degrees === '' || degrees === null ? NaN : Number(degrees)))
  return Number.isFinite(x) && Number.isFinite(y) ? { lng: x, lat: y } : undefined
}

const withMapKey = (form: Record<string, string>) => ({ ...form, output: 'json', ak: baseServiceConfig.mapKey })

/** The point at which an address lies; `undefined` if the map service doesn't know the address. */
export async function geocode(address: string): Promise<Point | undefined> {
  const reply = await myRequest({ url: baseServiceUrl.map('geocoding/v3/'), method: 'GET', form: withMapKey({ address }) })
  return String(reply.status) === '0' ? point(reply.result?.location) : undefined
}

/** The places of the region that match the query. */
export async function searchPlaces(query: string): Promise<FoundPlace[]> {
  const form = withMapKey({ query, region: baseServiceConfig.provinceName })
  const reply = await myRequest({ url: baseServiceUrl.map('place/v3/suggestion'), method: 'GET', form })
  const found = String(reply.status) === '0' && Array.isArray(reply.result) ? (reply.result as FoundPlace[]) : []
  return found.flatMap(({ name, address, location }) => {
    const where = point(location)
    return where ? [{ name: String(name ?? ''), address: String(address ?? ''), location: where }] : []
  })
}

type Premises = Data<'GeTiJingDu' | 'GeTiWeiDu' | 'DengJiJiGuan' | 'DengJiJiGuanWenZi'>

/**
 * Asks the fence service which organ is in charge at a point. The point is kept only if the application belongs to this organ.
 */
export async function gisqueryarea(data: Premises, lng: string, lat: string) {
  const consequence = data.GeTiJingDu ? '，仍为原来的选点' : ''
  let reply
  try {
    const form = { longitude: lng, latitude: lat }
    reply = await myRequest({ url: baseServiceUrl.gis('gis/system/gis/queryarea'), method: 'GET', form })
  } catch (error) {
    if (error instanceof NoReply) return say(`地址围栏请求失败${consequence}`)
    throw error
  }
  const [organ] = String(reply.code) === '0' && Array.isArray(reply.data) ? reply.data : []
  if (!organ) return say(`地图选点错误${consequence}`)
  const inCharge = String(organ.deptCode) === data.DengJiJiGuan
  data.GeTiJingDu = inCharge ? lng : ''
  data.GeTiWeiDu = inCharge ? lat : ''
  if (inCharge) return
  await say(
    `您所定位的经营场所不在【${data.DengJiJiGuanWenZi}】管辖范围内，如果要更换登记机关，请重新申请名称,申请名称时请选择【${organ.deptName}】为登记机关`,
  )
}

/** Lets the person choose the premises on the map. */
export async function choosePoint(data: Premises & Data<'ZhuSuoJingYingChan_show' | 'JingYingChangSuo'>, tell: Tell) {
  const { provinceName } = baseServiceConfig
  const places = data.ZhuSuoJingYingChan_show
  const picked = await pick<PickedLocation>('map', {
    address: places + data.JingYingChangSuo || provinceName,
    // If the address isn't found, the capital helps more than the middle of the region. So a region without a city is left out.
    area: places === provinceName ? '' : places,
    isArea: !data.JingYingChangSuo,
  })
  if (!picked) return
  tell('验证中')
  await gisqueryarea(data, picked.location.lng, picked.location.lat)
}
