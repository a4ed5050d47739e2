/*
 * Checks the finished tree of divisions: where the built-in region and its county-level cities
 * stand, how deep the tree goes, and how the counties are grouped.
 */
import { expect, it } from 'vitest'
import { divisions, type AreaNode } from './divisions'
import { deploymentDivisions } from './deployment-divisions'

const { provinceCode, countyCityCodeA, countyCityCodeB } = deploymentDivisions
const below = (node: AreaNode): AreaNode[] => (node.children ?? []).flatMap((child) => [child, ...below(child)])

it('has the region in fifth place, and each county-level city right after its own prefecture', () => {
  expect(divisions.slice(0, 5).map(({ value }) => value)).toEqual(['110000', '120000', '130000', '140000', provinceCode])
  const cities = divisions[4].children!.map(({ value }) => value)
  expect(cities).toHaveLength(14)
  // For "990481" the entry before it must be "990400". A city that is missing or first in the list
  // has no entry before it, so it fails too.
  for (const city of [countyCityCodeA, countyCityCodeB]) expect(cities[cities.indexOf(city) - 1]).toBe(`${city.slice(0, 4)}00`)
})

it('has nothing below the counties, and nine-digit codes only under the two county-level cities', () => {
  for (const province of divisions)
    for (const city of province.children!) {
      expect(city.children?.length, city.text).toBeGreaterThan(0)
      const digits = [countyCityCodeA, countyCityCodeB].includes(city.value) ? 9 : 6
      // Collects the counties that break a rule, so that a failure shows them. The key `children`
      // must be absent, not just empty.
      expect(
        city.children!.filter((county) => 'children' in county || county.value.length !== digits || county.parentCode !== city.value),
      ).toEqual([])
    }
})

it('keeps all counties of a municipality together', () => {
  const chongqing = divisions.find(({ value }) => value === '500000')!
  expect(chongqing.children).toHaveLength(1)
  // This code begins with "5002". It is found only because a municipality's counties are gathered
  // by their first two digits, not by the four digits of a prefecture.
  expect(below(chongqing).map(({ value }) => value)).toContain('500229')
})
