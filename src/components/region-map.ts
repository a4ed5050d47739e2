import { control, divIcon, map as createMap, marker, tileLayer } from 'leaflet'
import 'leaflet/dist/leaflet.css'
import { baseServiceUrl } from '@/app/settings'
import { holdBack } from '@/platform/taps'
import type { Point } from '@/toolkit/services/premises'
import './region-map.css'

/** The map's zoom levels, named after the area that fills the screen. */
export const zooms = { country: 4, city: 13, street: 18, house: 19 }

/** Draws the deployment's map. The caller sets the place that it shows. */
export function drawMap(ground: HTMLElement) {
  // If the first tap of a double click hit something above the map, the map must not zoom in. This listener can't be on the whole
  // document, because an iPhone would then join quick taps on two neighbouring buttons into a double click on the first one.
  ground.addEventListener('dblclick', holdBack, { capture: true })
  const map = createMap(ground, { attributionControl: false, zoomControl: false })
  control.zoom({ position: 'bottomright', zoomInTitle: '放大', zoomOutTitle: '缩小' }).addTo(map)
  tileLayer(baseServiceUrl.map('tile/{z}/{x}/{y}'), { maxZoom: zooms.house }).addTo(map)
  return map
}

const icon = divIcon({ className: 'pin', iconSize: [30, 40], iconAnchor: [15, 40] })
export const pinAt = (point: Point) => marker(point, { icon, interactive: false, keyboard: false })
