import { defineAsyncComponent, type Component } from 'vue'
import BeingBuilt from './components/BeingBuilt.vue'

/** Each page is a file at the page's own path. */
const files = import.meta.glob<{ default: Component }>('./pages/**/*.vue')

const known = new Map<string, Component>()

export function pageComponent(path: string): Component {
  const load = files[`./${path}.vue`]
  if (!load) return BeingBuilt
  if (!known.has(path)) known.set(path, defineAsyncComponent(load))
  return known.get(path)!
}
