/*
 * Checks which registration organs `usualOrgans` offers for a kind of business and a place. Each
 * case overrides some fields of one base company, and the organ lists are passed in directly, so
 * no request is needed.
 */
import { expect, it } from 'vitest'
import { deploymentDivisions } from '@/data/deployment-divisions'
import { usualOrgans } from './organs'

const own = { value: '990102000', text: 'own' }
const lower = [
  { value: '990102001', text: 'first office' },
  { value: '990102002', text: 'second office' },
]
const company = { approvalType: '1', enterpriseCategory: '1000', enterpriseType: '1100', addrCity: '990100', addrDistrict: '990101' }
/**
 * `usualOrgans` reads these places from `baseServiceConfig`, so the cases hold only while both
 * have the same values.
 */
const [first, second] = deploymentDivisions.specialPlaces
const { countyCityCodeA: city, districtWithoutLowerOrgans } = deploymentDivisions

it.each([
  ['a limited company', {}, 'own'],
  ['a company with shares', { enterpriseType: '1200' }, ''],
  ['a cooperative', { enterpriseCategory: '9000', enterpriseType: '9100' }, 'own first second'],
  ['an individual business', { approvalType: 'A' }, 'own first second'],
  ['an individual business in a district without lower organs', { approvalType: 'A', addrDistrict: districtWithoutLowerOrgans }, 'own'],
  ['a sole proprietorship in a district whose offices register it', { enterpriseType: '4540', addrDistrict: first }, 'own first second'],
  ['a partnership in a district whose offices do not register it', { enterpriseType: '4530', addrDistrict: first }, 'own'],
  ['a partnership in a district whose offices register it', { enterpriseType: '4530', addrDistrict: second }, 'own first second'],
  ['a company with shares in a county-level city', { enterpriseType: '1200', addrCity: city }, 'own'],
  ['a foreign company in a county-level city', { enterpriseCategory: '5000', enterpriseType: '5100', addrCity: city }, 'own'],
  ['a foreign company elsewhere', { enterpriseCategory: '5000', enterpriseType: '5100' }, ''],
])('names the organs that register %s', (_, more, organs) => {
  // An individual business keeps category 1000 and type 1100 here, so `own` is added by two rules
  // but must be offered once.
  const offered = usualOrgans({ ...company, ...more }, own.value, [own], lower)
  // The first words are joined in order: "own first second" also fixes the sequence, and an empty
  // string means that no organ is offered.
  expect(offered.map(({ text }) => text.split(' ')[0]).join(' ')).toBe(organs)
})
