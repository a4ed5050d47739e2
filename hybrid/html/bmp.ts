/*
 * Loads the settings first, then draws the map and attaches its handlers, and looks up the capital
 * last, so taps and searches already work during that lookup. Taps and searches both draw through
 * mark, which replaces the earlier marks.
 */
import { featureGroup } from 'leaflet'
import { baseServiceConfig, loadSettings } from '@/app/settings'
import { drawMap, pinAt, zooms } from '@/components/region-map'
import { geocode, searchPlaces, type Point } from '@/toolkit/services/premises'

/** A map on a page of its own. A tap shows the coordinates of a point, and a search marks the places that it finds. */
const input = (id: string) => document.getElementById(id) as HTMLInputElement
const showText = (text: string) => (document.getElementById('told')!.textContent = text)

await loadSettings(import.meta.env.BASE_URL)
const map = drawMap(document.getElementById('allmap')!)
const marks = featureGroup().addTo(map)

function mark(points: Point[]) {
  marks.clearLayers()
  for (const point of points) pinAt(point).addTo(marks)
}

map.on('click', ({ latlng }) => {
  // Brings the longitude back into the usual range if the map was dragged around the world: 370
  // becomes 10.
  const point = latlng.wrap()
  input('lat').value = point.lat.toFixed(6)
  input('lng').value = point.lng.toFixed(6)
  mark([point])
})

async function theLocation() {
  const name = input('cityName').value.trim()
  if (!name) return
  const places = await searchPlaces(name)
  mark(places.map(({ location }) => location))
  // Without marks there are no valid bounds, and fitBounds would throw. The zoom limit matters if
  // there is only one place.
  if (places.length) map.fitBounds(marks.getBounds(), { maxZoom: zooms.city })
  showText(places.length ? `找到 ${places.length} 处` : '没有找到该地点，请换个说法')
}
document.querySelector('form')!.onsubmit = (event) => {
  event.preventDefault()
  theLocation().catch(() => showText('搜索失败，请稍后重试'))
}

/**
 * If the lookup fails, the map shows the whole country instead.
 */
const capital = await geocode(baseServiceConfig.capitalFullName).catch(() => undefined)
map.setView(capital ?? { lng: 104, lat: 36 }, capital ? zooms.city : zooms.country)
