import { deploymentDivisions } from '../src/data/deployment-divisions.ts'
import { individualBusiness, newId } from './values.ts'
import type { World } from './world.ts'

type Texts = Record<string, string>

/** Somebody who has to confirm their identity before a name is submitted. */
interface NamePerson {
  name: string
  cerNo: string
  /** Whether the outside identity service has verified face and signature. If the app sends the persons again, this is reset. */
  verified?: boolean
}

/** A business name from its draft to its approval, as the name service keeps it. */
export interface NameRecord {
  id: string
  /** The account that declared the name. */
  owner: string
  /** The application that the name belongs to. */
  serialNo: string
  /** The name as the app last saved it. `extendInfo` holds its domicile and registration organ. */
  info: Texts
  extendInfo: Texts
  /** The operator or the investors. */
  shareHolderList: Texts[]
  /** The persons that the app has sent to the identity service. Empty before that. */
  persons: NamePerson[]
  /** When the name was first saved. */
  created: string
  /** When the name was last saved. */
  saved: string
  /** When the name was submitted and reserved. From then on it can't be changed. */
  approved?: string
}

/** The registry's codes for the state of a name. */
export const draftState = '24'
export const approvedState = '20'

export const kindOf = ({ info }: Pick<NameRecord, 'info'>) => (info.enterpriseTypeCode === individualBusiness ? 'GT' : 'GS')

/** A name stays reserved for two months. */
export function reservedUntil({ approved = '' }: NameRecord) {
  const day = new Date(approved)
  day.setUTCMonth(day.getUTCMonth() + 2)
  return day.toISOString()
}

/** The applications with this name. Rejected ones are left out, because their names are free again. */
function applicationsWith({ names, applications }: Pick<World, 'names' | 'applications'>, { info }: NameRecord) {
  // People can declare the same name again, so there can be several records of it.
  const ids = names.filter((one) => one.info.enterpriseName === info.enterpriseName).map(({ id }) => id)
  return applications.filter(({ nameId, state }) => ids.includes(nameId) && state !== 'RADEDE_RejectTermination')
}

/** Whether an application was submitted with this name. */
export const isUsed = (world: Pick<World, 'names' | 'applications'>, name: NameRecord) =>
  applicationsWith(world, name).some(({ state, returned }) => state !== 'DraftOut' || returned)

export const findName = (world: World, id: string) => world.names.find((name) => name.id === id)

/** Returns the name if it can still be changed. Otherwise returns a message that says why not. */
export function openName(world: World, id: string, owner?: string): NameRecord | string {
  const name = findName(world, id)
  if (!name || (owner !== undefined && name.owner !== owner)) return '名称不存在或者已被删除'
  return name.approved ? '名称已预核准，保留期内禁止修改、删除、撤销、延续' : name
}

/**
 * The page for an individual business's name doesn't say which application a new name belongs to. So the name goes to an
 * application without a name. If there are several such applications, the one that the applicant used last gets the name.
 */
export function applicationWithoutName(world: World, owner: string) {
  const withName = new Set([...world.names, ...world.applications].map(({ serialNo }) => serialNo))
  const begun = [...world.handleBusiness].filter(([serialNo, flags]) => flags.owner === owner && !withName.has(serialNo))
  return begun.at(-1)?.[0] ?? newId()
}

// ---- Names that exist from the start, so that people and tests can begin with an approved name

const { provinceCode, provinceName, provinceShortName } = deploymentDivisions
const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString()

const domicile = {
  province: '',
  city: '990100',
  district: '990101',
  street: '',
  addrProvince: provinceCode,
  addrProvinceName: provinceName,
  addrCity: '990100',
  addrDistrict: '990101',
  regorg: '990101000',
  approvalRegorg: '990101000',
}

const person = (names: string, numbers: string): Texts => ({ attributes: '20', names, nation: '156', numberType: '10', numbers })
const enterprise = (names: string, numbers: string): Texts => ({ attributes: '02', names, nation: '156', numberType: '01', numbers })
const applicant = person('陈晓雨', '11010119900307168X')

function approved(id: string, serialNo: string, number: string, info: Texts, extendInfo: Texts = {}, holders = [applicant]): NameRecord {
  const common = {
    id,
    serialNo,
    compoundMode: '1',
    keyWordPinyin: '',
    applier: 'geren',
    applierNameIn: '陈晓雨',
    approvalState: approvedState,
    isPerApproveItem: '0',
    isScopeBlackList: '0',
  }
  return {
    id,
    owner: 'geren',
    serialNo,
    info: { ...common, registrationNoPrint: number, ...info },
    extendInfo: { ...domicile, enterpriseInfoId: id, ...extendInfo },
    shareHolderList: holders.map((holder, at) => ({ id: `${id.slice(0, 31)}${at}`, enterpriseInfoId: id, ...holder })),
    persons: holders.map(({ names, numbers }) => ({ name: names, cerNo: numbers, verified: true })),
    created: daysAgo(3),
    saved: daysAgo(3),
    approved: daysAgo(3),
  }
}

const scope = (items: string) => `一般项目：${items}。（除依法须经批准的项目外，凭营业执照依法自主开展经营活动）`

const limited = {
  approvalType: '1',
  enterpriseCategory: '1000',
  enterpriseCategoryName: '内资企业',
  enterpriseType: '1100',
  enterpriseTypeName: '有限责任公司',
  organizationWord: '有限公司',
  organizationCode: 'C4785AB130AE65D6E055000000000001',
}
const inProvince = { province: `${provinceCode}_1`, parentName: '' }

export const firstNames = (): NameRecord[] => [
  approved('c0f1a2b3d4e54f6a8b7c9d0e1f2a3b41', 'e1d2c3b4a5964788a9b0c1d2e3f40501', 'K2026000101', {
    enterpriseName: '云岭区百合水果店（个体工商户）',
    approvalType: 'A',
    enterpriseTypeCode: individualBusiness,
    enterpriseTypeDesc: '',
    keyWord: '百合',
    industryCode: '5223',
    industryName: '水果',
    industryCategory: 'F',
    organizationWord: '店',
    businessScope: scope('新鲜水果零售；新鲜蔬菜零售'),
    jyfwCno: '0304',
    jyfwCode: 'F1003;F1004,',
    jyfwMainCode: 'F1003',
    jyfwMainText: '新鲜水果零售',
  }),
  approved(
    'c0f1a2b3d4e54f6a8b7c9d0e1f2a3b42',
    'e1d2c3b4a5964788a9b0c1d2e3f40502',
    'K2026000102',
    {
      enterpriseName: `${provinceShortName}云屏市云岭区星河软件有限公司`,
      ...limited,
      enterpriseTypeCode: '1151',
      enterpriseTypeDesc: '自然人独资',
      keyWord: '星河',
      industryCode: '6513',
      industryName: '软件',
      industryCategory: 'I',
      businessScope: scope('软件开发；广告制作'),
      jyfwCno: '0911',
      jyfwCode: 'I2001;L3002,',
      jyfwMainCode: 'I2001',
      jyfwMainText: '软件开发',
    },
    inProvince,
  ),
  approved(
    'c0f1a2b3d4e54f6a8b7c9d0e1f2a3b43',
    'e1d2c3b4a5964788a9b0c1d2e3f40503',
    'K2026000103',
    {
      enterpriseName: `${provinceShortName}云屏市云岭区青穗果蔬有限公司`,
      ...limited,
      enterpriseTypeCode: '1190',
      enterpriseTypeDesc: '其他',
      keyWord: '青穗',
      industryCode: '5223',
      industryName: '果蔬',
      industryCategory: 'F',
      businessScope: scope('新鲜水果零售；新鲜蔬菜零售'),
      jyfwCno: '0304',
      jyfwCode: 'F1003;F1004,',
      jyfwMainCode: 'F1003',
      jyfwMainText: '新鲜水果零售',
    },
    inProvince,
    [applicant, person('赵敏', '140105197511202027'), enterprise('Kelvar晨光商贸有限公司', '91990101KELYAR0120')],
  ),
  // The company that waits for signatures uses this name.
  approved(
    'c0f1a2b3d4e54f6a8b7c9d0e1f2a3b44',
    '5d0c7be2f4a94e0c8a61b3d79f20e4c8',
    'K2026000104',
    {
      enterpriseName: `${provinceShortName}星河文具有限公司`,
      ...limited,
      enterpriseTypeCode: '1190',
      enterpriseTypeDesc: '其他',
      keyWord: '星河',
      industryCode: '5241',
      industryName: '文具',
      industryCategory: 'F',
      businessScope: scope('文具用品零售；日用百货销售'),
      jyfwCno: '0701',
      jyfwCode: 'F1007;F1001,',
      jyfwMainCode: 'F1007',
      jyfwMainText: '文具用品零售',
    },
    inProvince,
    [person('赵敏', '140105197511202027'), enterprise('Kelvar晨光商贸有限公司', '91990101KELYAR0120')],
  ),
]
