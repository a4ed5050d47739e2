import { expect, test } from 'vitest'
import { pageTable } from './page-table'

const files = import.meta.glob<string>('../**/*.{ts,vue}', { query: '?raw', import: 'default', eager: true })
const known = new Set(pageTable.map(({ path }) => path))

test('every page that the code leads to, and every page file, stands in the table', () => {
  const named = Object.values(files).flatMap((text) => text.match(/(?<=')pages\/[\w/]+\w(?=')/g) ?? [])
  const pages = Object.keys(files).flatMap((file) => /^\.\.\/(pages\/.+)\.vue$/.exec(file)?.[1] ?? [])
  expect([...new Set([...named, ...pages])].filter((path) => !known.has(path))).toEqual([])
})

test('every page is opened by the app, or from the control page', () => {
  const screens = import.meta.glob<string>(['../**/*.{ts,vue}', '!../**/*.test.ts', '../../sandbox/*.vue'], {
    query: '?raw',
    import: 'default',
    eager: true,
  })
  const text = Object.values(screens)
    .join()
    .replace(/\{ path: 'pages.*/g, '')
  expect(pageTable.filter(({ path, tab }) => !tab && !text.includes(path))).toEqual([])
})
