/*
 * Checks where `areaTree` puts the two county-level cities, once without a kept copy and once with
 * an old one. `opened` loads the modules afresh, applies the settings, stores the copy if there is
 * one, and only then asks for the tree. It also checks that the arranged tree is the one that was
 * stored.
 */
import { expect, test, vi } from 'vitest'
import { useStandIn } from '../../sandbox/standin'
import { baseServiceConfig } from '@/app/settings'
import { divisions, type AreaNode } from '@/data/divisions'

useStandIn()

/** Loads the division tree with these settings and returns the deployment's region. `copy` is the tree kept on the phone. */
async function opened(settings: object, copy?: AreaNode[]) {
  // `places` keeps its tree in a module variable. Without a reset, a later test would get the tree
  // of an earlier one.
  vi.resetModules()
  const app = await import('@/app/settings')
  // The fresh modules read this new settings object, not the one imported at the top, so the
  // region must be set here.
  Object.assign(app.baseServiceConfig, baseServiceConfig, settings)
  const { storage } = await import('@/platform/storage')
  if (copy) storage.set('areaDataListTree', copy)
  const { areaTree } = await import('./places')
  const tree = await areaTree()
  expect(storage.get('areaDataListTree')).toEqual(tree)
  return tree.find(({ value }) => value === app.baseServiceConfig.provinceCode)!
}
const codes = (nodes: AreaNode[] = []) => nodes.map(({ value }) => value)

test('the county-level cities stand beside the prefectures in every region', async () => {
  const region = { provinceCode: '150000', countyCityCodeA: '150781', countyCityCodeB: '152501' }
  const { children: cities = [] } = await opened(region)
  for (const city of ['150781', '152501']) {
    const at = codes(cities).indexOf(city)
    // For 150781, the place before it must be 150700, and its parent must be the region 150000
    // instead of the prefecture.
    expect([cities[at - 1].value, cities[at].parentCode]).toEqual([`${city.slice(0, 4)}00`, region.provinceCode])
    expect(codes(cities[at - 1].children)).not.toContain(city)
  }
})

test('in an old copy, the county-level cities move out of their prefectures and get their districts from the server', async () => {
  const { provinceCode, countyCityCodeA, countyCityCodeB } = baseServiceConfig
  const region = divisions.find(({ value }) => value === provinceCode)!
  // The clone leaves `divisions` intact, because the expected values below come from it.
  const old = structuredClone(region)
  for (const code of [countyCityCodeA, countyCityCodeB]) {
    const at = codes(old.children).indexOf(code)
    const [city] = old.children!.splice(at, 1)
    // `arrangeRegion` asks for districts only if a city has no `children` at all.
    delete city.children
    // The city is already cut out, so `at - 1` is the place before it, its prefecture.
    old.children![at - 1].children!.push(city)
  }
  const { children: cities = [] } = await opened({}, [old])
  expect(codes(cities)).toEqual(codes(region.children))
  expect(cities.map(({ children }) => codes(children))).toEqual(region.children!.map(({ children }) => codes(children)))
})
