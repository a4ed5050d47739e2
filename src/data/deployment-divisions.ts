const zonePairs = [
  { zone: '990191', district: '990171' },
  { zone: '990291', district: '990271' },
  { zone: '990391', district: '990371' },
  { zone: '990791', district: '990771' },
]

/** Divisions that the app must know, with the values of the built-in region. A deployment in another region sets its own. */
export const deploymentDivisions = {
  provinceCode: '990000',
  provinceName: 'Kelvar自治区',
  /** The region's short name, which enterprises may use in their own names. */
  provinceShortName: 'Kelvar',
  capitalName: '云屏',
  capitalFullName: '云屏市',
  /** Two cities directly under the region. Their districts have nine-digit codes. The name service has no districts of city A. */
  countyCityCodeA: '990481',
  countyCityCodeB: '992582',
  /** Development zones. `zone` is the code that the name service and the organs use. `district` is the code as a division. */
  zonePairs,
  /** Districts whose organs have another code than the district itself. */
  replacedDistricts: zonePairs.slice(0, 2).map(({ zone, district }) => ({ district, organs: zone })),
  /** In this district, only its own organ registers enterprises, not the offices below it. */
  districtWithoutLowerOrgans: '990102',
  /** A street in city A that has its own rule for which organs register companies. */
  specialStreet: '990481002',
  /** Districts whose lower offices also register sole proprietorships. In the second one they register partnerships too. */
  specialPlaces: ['990201', '990301'],
}
