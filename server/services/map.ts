import { region, type Place } from '../../src/data/region.ts'
import { organInCharge } from '../organs.ts'
import { json, type Address } from './address.ts'

/**
 * The sample region as a map. Every division is a rectangle inside the rectangle of the division above. Map tiles, the search
 * for places and the search for the registration organ at a point all use these rectangles.
 */
interface Box {
  west: number
  south: number
  width: number
  height: number
}
interface Area extends Box {
  /** The names of the divisions above, then the area's own name. */
  names: string[]
  code: string
  below: Area[]
}

/** How many cities, counties and streets lie side by side in one row of the map. */
const columns = [4, 3, 2]
const divide = (places: Place[], names: string[], { west, south, width, height }: Box, depth = 0): Area[] =>
  places.map((place, at) => {
    const [column, row, next] = [at % columns[depth], Math.floor(at / columns[depth]), columns[depth + 1]]
    const box = { west: west + column * width, south: south + row * height, width, height }
    const area = { ...box, names: [...names, place.name], code: place.code }
    return { ...area, below: divide(place.places, area.names, { ...box, width: width / next, height: height / next }, depth + 1) }
  })

const cities = divide(region.places, [], { west: 100, south: 40, width: 0.4, height: 0.36 })
const all = (areas: Area[]): Area[] => areas.flatMap((area) => [area, ...all(area.below)])
const areas = all(cities)

/** The cities directly under the region have no counties, so they count as counties themselves. */
const counties = cities.flatMap((city) => (city.code.endsWith('00') ? city.below : [city]))

const isInside = ({ west, south, width, height }: Box, lng: number, lat: number) =>
  lng >= west && lng < west + width && lat >= south && lat < south + height

/** The organ that registers individual businesses at a point. */
function organAt(lng: number, lat: number) {
  const county = counties.find((one) => isInside(one, lng, lat))
  if (!county) return
  const street = county.below.findIndex((one) => isInside(one, lng, lat))
  return organInCharge(county.code, street)
}

// ---- Places by their names

const centreOf = ({ west, south, width, height }: Box) => ({ lng: west + width / 2, lat: south + height / 2 })

/** A point for an address, in the division that fits the address best. The same address always gives the same point. */
function locate(address: string) {
  const named = ({ names }: Area) => names.filter((name) => address.includes(name)).length
  const found = areas
    .filter(({ names }) => address.includes(names.at(-1)!))
    .sort((a, b) => named(b) - named(a) || a.names.length - b.names.length)[0]
  if (!found) return address.includes(region.name) ? centreOf(cities[0].below[0]) : undefined
  const { lng, lat } = centreOf(found)
  const house =
    [...address.slice(address.indexOf(found.names.at(-1)!))].reduce((sum, char) => (sum * 31 + char.charCodeAt(0)) % 997, 0) / 997 - 0.5
  return { lng: lng + found.width * house * 0.2, lat: lat + found.height * house * 0.1 }
}

const landmarks = ['政务服务中心', '客运站', '商贸城']
const sights = counties.flatMap((county) =>
  landmarks.map((name, at) => {
    const { lng, lat } = centreOf(county)
    const location = { lng: lng + county.width * 0.1 * (at - 1), lat: lat + county.height * 0.05 }
    return { name: county.names.at(-1) + name, address: county.names.join(''), location }
  }),
)
const places = [...areas.map((area) => ({ name: area.names.at(-1)!, address: area.names.join(''), location: centreOf(area) })), ...sights]

// ---- Tiles

const colours = ['#eef3e6', '#f5efe3', '#e9f0f5', '#f3ebf1', '#ecf1ec', '#f4f0e8', '#e8eef2']

/** Draws one tile. Shapes that cross its edge are drawn in both tiles. */
function tile(zoom: number, column: number, row: number) {
  const size = 256 * 2 ** zoom
  const x = (lng: number) => ((lng + 180) / 360) * size - column * 256
  const y = (lat: number) => ((1 - Math.asinh(Math.tan((lat * Math.PI) / 180)) / Math.PI) / 2) * size - row * 256
  const lngOf = (at: number) => ((column * 256 + at) / size) * 360 - 180
  const latOf = (at: number) => (Math.atan(Math.sinh(Math.PI * (1 - (2 * (row * 256 + at)) / size))) * 180) / Math.PI
  const box = ({ west, south, width, height }: Box, style: string) => {
    const [left, top] = [x(west), y(south + height)]
    if (left > 256 || top > 256 || x(west + width) < 0 || y(south) < 0) return ''
    return `<rect x="${left}" y="${top}" width="${x(west + width) - left}" height="${y(south) - top}" ${style}/>`
  }
  const label = (text: string, { lng, lat }: { lng: number; lat: number }, style: string) =>
    `<text x="${x(lng)}" y="${y(lat)}" text-anchor="middle" ${style}>${text}</text>`

  // The coordinates of streets are multiples of `step`. So zooming in keeps the streets and adds new ones between them.
  const step = 128 / 2 ** zoom
  const lines = (from: number, to: number) =>
    Array.from({ length: Math.ceil(to / step) - Math.ceil(from / step) }, (_, at) => (Math.ceil(from / step) + at) * step)
  const road = 'stroke="#fff" stroke-width="7"'
  const roads = [
    ...lines(lngOf(0), lngOf(256)).map((lng) => `<path d="M${x(lng)} 0V256" ${road}/>`),
    ...lines(latOf(256), latOf(0)).map((lat) => `<path d="M0 ${y(lat)}H256" ${road}/>`),
  ]
  const near = counties.filter((county) => box(county, ''))
  const streets = zoom < 11 ? [] : near.flatMap(({ below }) => below)
  const here = streets.find((street) => isInside(street, lngOf(128), latOf(128)))
  return `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" font-family="sans-serif" font-size="15">
<rect width="256" height="256" fill="#dfe9f0"/>
${near.map((county) => box(county, `fill="${colours[Number(county.code) % colours.length]}" stroke="#a9b4c2" stroke-width="2"`)).join('')}
${zoom >= 13 && near.length ? roads.join('') : ''}
${streets.map((street) => box(street, 'fill="none" stroke="#c3ccd8" stroke-dasharray="6 5"')).join('')}
${(zoom < 10 ? [{ ...cities[0], names: [region.name] }] : near).map((area) => label(area.names.at(-1)!, centreOf(area), 'fill="#56657a" font-size="18"')).join('')}
${zoom >= 13 && here && (column + row) % 2 ? `<text x="128" y="120" text-anchor="middle" fill="#8a97a8">${here.names.at(-1)}</text>` : ''}</svg>`
}

/** The map service, and the regulator's fence, which finds the registration organ at a point. Both use the same coordinates. */
export const maps: Record<string, Address> = {
  '/mapurl/geocoding/v3': ({ url }) => {
    const location = locate(url.searchParams.get('address') ?? '')
    return json(location ? { status: 0, result: { location } } : { status: 1, msg: 'Internal Service Error:无相关结果' })
  },
  '/mapurl/place/v3/suggestion': ({ url }) => {
    const text = url.searchParams.get('query') ?? ''
    const found = places.filter(({ name, address }) => name.includes(text) || address.includes(text) || text.includes(address))
    if (found.length) return json({ status: 0, result: found.slice(0, 8) })
    const exact = text && locate(text)
    return json({ status: 0, result: exact ? [{ name: text, address: '', location: exact }] : [] })
  },
  '/mapurl/tile/': ({ url }) => {
    const [zoom, column, row] = url.pathname.split('/').slice(3).map(Number)
    return { type: 'image/svg+xml', body: tile(zoom, column, row) }
  },
  '/gis/system/gis/queryarea': ({ url }) => {
    const [lng, lat] = ['longitude', 'latitude'].map((name) => url.searchParams.get(name))
    const organ = lng && lat && organAt(Number(lng), Number(lat))
    return json({ code: 0, data: organ ? [{ deptCode: organ.code, deptName: organ.name }] : [] })
  },
}
