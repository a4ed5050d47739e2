const zonePairs = [
  { zone: '990191', district: '990171' },
  { zone: '990291', district: '990271' },
  { zone: '990391', district: '990371' },
  { zone: '990791', district: '990771' },
]

/** Divisions that the app knows by their codes, here for the built-in region. A deployment elsewhere names its own. */
export const deploymentDivisions = {
  provinceCode: '990000',
  provinceName: 'Kelvar自治区',
  /** The region as enterprises may write it in their names. */
  provinceShortName: 'Kelvar',
  capitalName: '云屏',
  capitalFullName: '云屏市',
  /** Two cities directly under the region. Their districts have nine digits. The name service lists no districts of city A. */
  countyCityCodeA: '990481',
  countyCityCodeB: '992582',
  /** Development zones. `zone` is the code in the name service and among the organs, `district` the code as a division. */
  zonePairs,
  /** Districts whose organs stand under another code. */
  replacedDistricts: zonePairs.slice(0, 2).map(({ zone, district }) => ({ district, organs: zone })),
  /** In this district, only its own organ registers enterprises, not the offices below it. */
  districtWithoutLowerOrgans: '990102',
  /** A street of the city A with an organ rule of its own. */
  specialStreet: '990481002',
  /** Districts whose lower offices also register sole proprietorships. In the second one they register partnerships too. */
  specialPlaces: ['990201', '990301'],
}
