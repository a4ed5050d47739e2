/*
 * Checks which materials take files, depending on their kind, the application's state and the
 * server's request for a supplement.
 */
import { expect, test } from 'vitest'
import type { InfoflowResource } from '@/app/operations/items'
import { arrangeMaterials } from './item-materials'

const file = { name: '合同', mime_type: 'pdf', url: 'a.pdf', delete_url: 'a' }

// A missing kind counts as electronic. A paper material shows 0 files, although its row holds one.
test.each([
  ['Electronic', true, 1],
  [undefined, true, 1],
  ['Paper', false, 0],
])('a material of the kind %s takes files: %s', (attachType, open, files) => {
  const resource = { resourceId: 'a', resourceName: '合同', attachType, templateInfo: 'null', cfileInfo: JSON.stringify([file]) }
  const [material] = arrangeMaterials([resource as InfoflowResource], 'DRAFTOUT')
  expect([material.open, material.files.length, material.paper]).toEqual([open, files, !open])
})

test('while a supplement is due, files can be added only to the requested materials', () => {
  const resources = ['1', '0'].map((isSupply) => ({ resourceId: isSupply, resourceName: '合同', isSupply }))
  const materials = arrangeMaterials(resources as InfoflowResource[], 'SUPPLY')
  // In the state SUPPLY, `isSupply` decides: '1' opens the material, '0' keeps it closed.
  expect(materials.map(({ open }) => open)).toEqual([true, false])
})
