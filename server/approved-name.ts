/*
 * Turns an approved name record into the values that prefill a registration form. `approvedName`
 * puts the name's details under the columns of two tables, looks up the texts of city and district
 * in the region's tree, and splits the shareholders into people and other investors. Each
 * shareholder becomes a JSON string, so `zzrinfo` and `fzrrinfo` are lists of strings, not of
 * objects.
 */
import { organs, region, type Place } from '../src/data/region.ts'
import { kindOf, type NameRecord } from './names.ts'

type Texts = Record<string, string>

/**
 * Compares the direct children first and then searches below each of them. The starting place
 * itself isn't compared, so the region's own code gives `undefined`.
 */
const find = (code: string, { places }: Place = region): Place | undefined =>
  places.find((place) => place.code === code) ?? places.map((place) => find(code, place)).find(Boolean)

/** The address of every operator is the same sample district. Sex and date of birth are read from the identity number. */
function operator({ names, numberType, numbers }: Texts): Texts {
  // Only an identity card number with 18 characters has the positions read below. For other
  // certificates, sex, nation and date of birth stay empty.
  const known = numberType === '10' && numbers.length === 18
  // Characters 7 to 14 are the date: `19751120` becomes `1975-11-20`. The empty array keeps the
  // destructuring from throwing if a number is too short.
  const [, year, month, day] = /^.{6}(....)(..)(..)/.exec(numbers) ?? []
  // The 17th digit is odd for "1" and even for "2".
  const sex = Number(numbers[16]) % 2 ? '1' : '2'
  const columns = {
    PERSNAME: names,
    CERTYPE: numberType,
    CERNO: numbers,
    SEX: known ? sex : '',
    NATION: known ? '01' : '',
    NATDATE: known ? [year, month, day].join('-') : '',
    DOMPROCODE: region.code,
    DOMCITYCODE: '990100',
    DOMDISTCODE: '990101',
  }
  return Object.fromEntries(Object.entries(columns).map(([name, value]) => [`RA_MER_PERSONS.${name}`, value]))
}

const investor = ({ names, numberType, numbers }: Texts): Texts => ({
  'RA_MER_INVEST.INV': names,
  'RA_MER_INVEST.CERTYPE': numberType,
  'RA_MER_INVEST.CERNO': numbers,
})

/** The codes of the investor categories that stand for people. */
const people = ['16', '17', '18', '19', '20']

/** The approved name and its persons, with the registry's column names. The app fills a new form with these values. */
export function approvedName(name: NameRecord) {
  const { id, info, extendInfo, shareHolderList } = name
  const individual = kindOf(name) === 'GT'
  const base = {
    ENTNAME: info.enterpriseName,
    OPETYPE: kindOf(name),
    ENTCAT: individual ? '5' : '1',
    ENTTYPE: info.enterpriseTypeCode || info.enterpriseType,
    INDUSTRYPHY: info.industryCategory,
    INDUSTRYCO: info.industryCode,
    REGORG: organs.find(({ code }) => code === extendInfo.regorg)?.code,
    OPSCOPE: info.businessScope,
  }
  const more = {
    NAMEID: id,
    ENTTRA: info.keyWord,
    TRADPINY: info.keyWordPinyin,
    APPRNO: info.registrationNoPrint,
    COMPOUND_MODE: info.compoundMode,
    BUSIADDR_CITY: extendInfo.addrCity,
    BUSIADDR_DIST: extendInfo.addrDistrict,
    BUSSCOPECODE: info.jyfwCode,
    BUSSCOPECNO: info.jyfwCno,
    MAINSCOPE: info.jyfwMainCode,
    MAINSCOPECN: info.jyfwMainText,
    IS_PERAPPROVEITEM: info.isPerApproveItem,
    IS_SCOPEBLACKLIST: info.isScopeBlackList,
  }
  // The double quotes are part of the key, as in `"RA_MER_BASE.ENTNAME"`, whereas the keys of
  // persons have none. Only null and undefined become an empty text.
  const columns = (table: string, values: object) => Object.entries(values).map(([column, value]) => [`"${table}.${column}"`, value ?? ''])
  const natural = shareHolderList.filter(({ attributes }) => people.includes(attributes))
  // A category that isn't in `people` lands here, so no shareholder is lost.
  const others = shareHolderList.filter(({ attributes }) => !people.includes(attributes))
  return {
    dinfo: {
      ...Object.fromEntries([...columns('RA_MER_BASE', base), ...columns('RA_MER_BASE_EXT', more)]),
      cityText: find(extendInfo.addrCity)?.name ?? '',
      distText: find(extendInfo.addrDistrict)?.name ?? '',
      ParentName: extendInfo.parentName ?? '',
    } as Texts,
    zzrinfo: natural.map((person) => JSON.stringify(individual ? operator(person) : investor(person))),
    fzrrinfo: others.map((unit) => JSON.stringify(investor(unit))),
  }
}
