import { deploymentDivisions } from '../src/data/deployment-divisions.ts'
import { organs } from '../src/data/region.ts'
import { individualBusiness } from './values.ts'

const { districtWithoutLowerOrgans, zonePairs } = deploymentDivisions

/** In this district, only the district's own organ registers individual businesses. Its local offices don't. */
const districtOfOwnOrgan = '990101'
/** In this district, only the local offices register individual businesses. The district's own organ doesn't. */
const districtOfOffices = '990103'

const ownOrgan = (code: string) => organs.filter((organ) => organ.code === `${code}000`)
const offices = (code: string) => organs.filter((organ) => organ.parent === `${code}000`)

/**
 * The answer of `napout.queryRegorgLimitSetting`, which lists the only registration organs for this enterprise type in the
 * district. `undefined` means that there is no such limit.
 */
export function organLimits(district: string, enterpriseTypeCode: string): { code: string; value: string }[] | undefined {
  if (enterpriseTypeCode !== individualBusiness) return
  const only = { [districtOfOwnOrgan]: ownOrgan, [districtOfOffices]: offices }[district]
  return only?.(district).map(({ code, name }) => ({ code, value: name }))
}

/** The organ that registers the individual businesses of a street, which is the district's first (0), second (1) or a later one. */
export function organInCharge(district: string, street: number) {
  const code = zonePairs.find((pair) => pair.district === district)?.zone ?? district
  if (district === districtOfOffices) return offices(code)[street % 2]
  const hasOffices = district !== districtOfOwnOrgan && district !== districtWithoutLowerOrgans
  return (hasOffices && offices(code)[street]) || ownOrgan(code)[0]
}
