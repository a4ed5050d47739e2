import { expect, test } from 'vitest'
import { controls } from './controls'

const screens = import.meta.glob<string>(['./**/*.vue', '../sandbox/**/*.vue'], { query: '?raw', import: 'default', eager: true })

test('every control that a screen names is there', () => {
  const known = new Set(controls.map(({ name }) => name))
  const named = Object.values(screens).flatMap((text) => text.match(/(?<=<)van-[a-z-]+/g) ?? [])
  expect([...new Set(named)].filter((name) => !known.has(name))).toEqual([])
})
