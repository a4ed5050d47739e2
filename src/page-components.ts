import { defineAsyncComponent, type Component } from 'vue'
import BeingBuilt from './components/BeingBuilt.vue'
import PageFailed from './components/PageFailed.vue'

/** Each page is a file at the page's own path. */
const files = import.meta.glob<{ default: Component }>('./pages/**/*.vue')

const known = new Map<string, Component>()

export function pageComponent(path: string): Component {
  const loader = files[`./${path}.vue`]
  if (!loader) return BeingBuilt
  if (!known.has(path)) known.set(path, defineAsyncComponent({ loader, errorComponent: PageFailed }))
  return known.get(path)!
}
