/*
 * Checks the page table against the app's source, which is loaded as raw text, so no page is
 * mounted. One test compares paths in both directions, and the other searches the text for
 * whatever opens a page.
 */
import { expect, test } from 'vitest'
import { pageTable } from './page-table'

const files = import.meta.glob<string>('../**/*.{ts,vue}', { query: '?raw', import: 'default', eager: true })
const known = new Set(pageTable.map(({ path }) => path))

test('the table holds exactly the page files, and the code names no other page', () => {
  const named = Object.values(files).flatMap((text) => text.match(/(?<=')pages\/[\w/]+\w(?=')/g) ?? [])
  // `../pages/a/b.vue` gives `pages/a/b`. Other files give an empty list, which `flatMap` drops.
  const pages = Object.keys(files).flatMap((file) => /^\.\.\/(pages\/.+)\.vue$/.exec(file)?.[1] ?? [])
  expect(pages.sort()).toEqual([...known].sort())
  expect(named.filter((path) => !known.has(path))).toEqual([])
})

test('every page is opened by the app, by a matter of the catalogue, or from the control page', () => {
  const screens = import.meta.glob<string>(
    ['../**/*.{ts,vue}', '!../**/*.test.ts', '../../sandbox/*.vue', '../../server/{matters,item-flows}.ts'],
    { query: '?raw', import: 'default', eager: true },
  )
  // Without the table's own rows, because there each path would find itself and count as opened.
  const text = Object.values(screens)
    .join()
    .replace(/\{ path: 'pages.*/g, '')
  // Another page's path can begin with this path. A matter names only the end of its page's path.
  const opened = (path: string) =>
    new RegExp(`${path}(?![\\w/])`).test(text) || text.includes(`'${path.replace('pages/index/shixiang/', '')}'`)
  expect(pageTable.filter(({ path, tab }) => !tab && !opened(path))).toEqual([])
})
