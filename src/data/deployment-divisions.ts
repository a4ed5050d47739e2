const zonePairs = [
  { zone: '990191', district: '990171' },
  { zone: '990291', district: '990271' },
  { zone: '990391', district: '990371' },
  { zone: '990791', district: '990771' },
]

/**
 * Codes and names of the divisions that the app must know. These are the values of the built-in region. A deployment in another
 * region sets other values.
 */
export const deploymentDivisions = {
  provinceCode: '990000',
  provinceName: 'Kelvar自治区',
  /** The region's short name, which enterprises are allowed to use in their own names. */
  provinceShortName: 'Kelvar',
  capitalName: '云屏',
  capitalFullName: '云屏市',
  /** Two cities directly under the region. Their districts have nine-digit codes. The name service has no districts of city A. */
  countyCityCodeA: '990481',
  countyCityCodeB: '992582',
  /** Each development zone has two codes. The name service and the organs use `zone`. The list of divisions uses `district`. */
  zonePairs,
  /** The codes of these districts' organs begin with `organs`, not with the district's own code. */
  replacedDistricts: zonePairs.slice(0, 2).map(({ zone, district }) => ({ district, organs: zone })),
  /** In this district, only the district's own organ registers enterprises. The offices below this organ don't. */
  districtWithoutLowerOrgans: '990102',
  /** A street in city A that has its own rule for which organs register companies. */
  specialStreet: '990481002',
  /**
   * In these districts, the lower offices also register sole proprietorships. In the second district, they also register
   * partnerships.
   */
  specialPlaces: ['990201', '990301'],
}
