/*
 * Checks the name service's lists against the data they must agree with: regions against the app's
 * divisions and the organ dictionary, endings against the enterprise types. The first two tests
 * collect the entries without a match and expect none, so a failure prints them.
 */
import { describe, expect, it } from 'vitest'
import { divisions } from '../src/data/divisions.ts'
import { deploymentDivisions } from '../src/data/deployment-divisions.ts'
import { dictionary } from './dictionaries.ts'
import { enterpriseTypes, industryTerms, nameRegions, organForms } from './name-lists.ts'

const plain = (code: string) => code.split('_')[0]

it('has a division and a registration organ for every county that a name can hold', () => {
  const { provinceCode, zonePairs, countyCityCodeB } = deploymentDivisions
  const cities = divisions.find(({ value }) => value === provinceCode)!.children!
  const rows = nameRegions().filter(({ CANT_LEVEL }) => CANT_LEVEL === '3')
  // Without this minimum, an empty list would pass the check below.
  expect(rows.length).toBeGreaterThan(70)

  const lost = rows.filter(({ ITEM_CODE, PARENT_CODE }) => {
    const [code, city] = [ITEM_CODE, PARENT_CODE].map(plain)
    // Rows can carry a zone code, which the division tree lacks, so it is turned back into the
    // district.
    const division = zonePairs.find(({ zone }) => zone === code)?.district ?? code
    // Organ codes have nine digits: city 990100 gives 990100000, county 990101 gives 990101000.
    const prefectureOrgan = `${city.slice(0, 4)}00000`
    const organ = city === countyCityCodeB ? `${city}000` : `${code}000`
    return (
      !cities.find(({ value }) => value === city)?.children?.some(({ value }) => value === division) ||
      !dictionary('RADEDE_SC_REGORG', prefectureOrgan)!.some(({ value }) => value === organ)
    )
  })
  expect(lost).toEqual([])
})

it('offers endings for every enterprise type that can be chosen', () => {
  for (const group of [false, true]) {
    const types = enterpriseTypes(group)
    const categories = types.filter(({ parentTypeId }) => parentTypeId === '1').map(({ typeCode }) => typeCode)
    // Subtypes such as 1151 drop out because their parent, 1100, is no category. The withdrawn
    // 1300 has no endings.
    const chosen = types.filter(({ parentTypeId, typeIndex }) => categories.includes(parentTypeId) && typeIndex !== '')
    const endings = new Set(organForms(group).map(({ ENTERPRISE_CODE }) => ENTERPRISE_CODE))
    expect(chosen.filter(({ typeCode }) => !endings.has(typeCode))).toEqual([])
  }
})

describe('industry terms', () => {
  // "装饰工程" lacks the text "装修", so only its industry's name can match.
  it.each([
    ['超市', 'A', ['超']],
    ['超市', '', []],
    ['装修', 'A', ['装饰工程', '装修']],
  ])('found for the text %s and the approval type "%s"', (text, approvalType, terms) => {
    expect(industryTerms(text, approvalType).map(({ indName }) => indName)).toEqual(terms)
  })
})
