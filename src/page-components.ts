import { defineAsyncComponent, type Component } from 'vue'
import { homePath } from './app/page-table'
import PageFailed from './components/PageFailed.vue'
import { withControls } from './controls'
import Home from './pages/index/index.vue'

/** Each page is a file at the page's own path. The home page is loaded with the app, any other page when it is opened. */
const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!./pages/index/index.vue'])

const known = new Map<string, Component>([[homePath, Home]])

export function pageComponent(path: string): Component {
  if (!known.has(path)) {
    const loader = withControls(files[`./${path}.vue`])
    known.set(
      path,
      defineAsyncComponent(() => loader().catch(() => PageFailed)),
    )
  }
  return known.get(path)!
}
