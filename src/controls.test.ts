/*
 * Compares the `van-` tags in the source text of the screens with the controls that the two lists
 * export, so that a control missing from its list fails here and not on a phone.
 */
import { expect, test } from 'vitest'
import * as first from './controls/first'
import * as others from './controls/others'

const screens = import.meta.glob<string>(['./**/*.vue', '../sandbox/**/*.vue'], { query: '?raw', import: 'default', eager: true })

/** Gives the names of controls that these screens use but that are missing in all lists. */
function missing(texts: string[], ...lists: Record<string, { name?: string }>[]) {
  const known = lists.flatMap((list) => Object.values(list).map(({ name }) => name))
  // Only opening tags match, because "<" must stand directly before the name. Class names and
  // closing tags are left out.
  const named = texts.flatMap((text) => text.match(/(?<=<)van-[a-z-]+/g) ?? [])
  return [...new Set(named)].filter((name) => !known.includes(name))
}

test('screens use only controls from the two lists', () => expect(missing(Object.values(screens), first, others)).toEqual([]))

test('the first screen uses only controls from the first list', () => {
  const seen = new Set<string>()
  function follow(path: string) {
    // Without this check, components that import each other would be followed forever.
    if (seen.has(path)) return
    seen.add(path)
    for (const [, from, name] of screens[path].matchAll(/^import \w+ from '(@|\.)(\/.+\.vue)'/gm)) {
      // "@/components/A.vue" becomes "./components/A.vue". From "./pages/index/index.vue",
      // "./B.vue" becomes "./pages/index/B.vue". These are the keys of `screens`.
      follow(from === '@' ? `.${name}` : path.replace(/\/[^/]+$/, name))
    }
  }
  for (const path of ['./App.vue', './pages/index/index.vue', './components/PageFailed.vue']) follow(path)
  // If the pattern stopped matching imports, only the three starting files would be seen, and the
  // check below would prove little.
  expect(seen.size).toBeGreaterThan(8)
  expect(
    missing(
      [...seen].map((path) => screens[path]),
      first,
    ),
  ).toEqual([])
})
