const zonePairs = [
  { zone: '990191', district: '990171' },
  { zone: '990291', district: '990271' },
  { zone: '990391', district: '990371' },
  { zone: '990791', district: '990771' },
]

/** The divisions that the app tests by their codes, for the built-in region. A deployment elsewhere names its own. */
export const deploymentDivisions = {
  provinceCode: '990000',
  provinceName: 'Kelvar自治区',
  /** As a business may put it into its name. */
  provinceShortName: 'Kelvar',
  capitalName: '云屏',
  capitalFullName: '云屏市',
  /** The two cities that stand directly under the region, with districts of nine digits. The name service lists none of A's. */
  countyCityCodeA: '990481',
  countyCityCodeB: '992582',
  /** A development zone: its code in the name service and among the organs, and its code as a division. */
  zonePairs,
  /** Districts whose organs stand under another code. */
  replacedDistricts: zonePairs.slice(0, 2).map(({ zone, district }) => ({ district, organs: zone })),
  /** Here only the district's own organ registers businesses, not the offices below it. */
  districtWithoutLowerOrgans: '990102',
  /** A street of the city A with an organ rule of its own. */
  specialStreet: '990481002',
  /** Districts that register sole proprietorships themselves; the second one partnerships too. */
  specialPlaces: ['990201', '990301'],
}
