import { call, valueOrThrow } from '@/app/request'

/** The name and the kind of business. The business scope is missing until it is saved on a later page. */
interface NameInfo {
  /** Given by the server at the first save. */
  id: string
  enterpriseName: string
  /** "A" for an individual business, "1" for a company. */
  approvalType: string
  /** "24" until the name is submitted. After that, the server changes it. */
  approvalState: string
  /** `individualBusiness`, or "1151" for a company of one natural person. */
  enterpriseTypeCode: string
  enterpriseTypeDesc: string
  enterpriseType: string
  enterpriseCategory: string
  /** The trade name, and its pinyin if the person had to choose between several. */
  keyWord: string
  keyWordPinyin: string
  industryCode: string
  industryName: string
  industryCategory: string
  /** The word that the name ends with. */
  organizationCode: string
  organizationWord: string
  compoundMode: string
  /** The applicant's user id and user name. */
  applier: string
  applierNameIn: string
  /** The application that the name belongs to. */
  serialNo: string
  /** The approval's number as it is printed. */
  registrationNoPrint: string
  businessScope: string
  jyfwCno: string
  jyfwCode: string
  jyfwMainCode: string
  jyfwMainText: string
  isPerApproveItem: string
  isScopeBlackList: string
}

/** The region in the name, the domicile of the business and the organ that registers it. */
export interface NameExtendInfo {
  enterpriseInfoId: string
  /** Codes from the list of regions for names. Some of these codes end in "_1" or "_2". */
  province: string
  city: string
  district: string
  /** The street or the market in the name. */
  street: string
  /** The domicile, as codes of administrative divisions. */
  addrProvince: string
  addrCity: string
  addrDistrict: string
  /** The name of the registration organ: `regorgName` for companies, `organ` for individual businesses. */
  regorgName: string
  organ: string
  regorg: string
  approvalRegorg: string
  isStateAssets: string
  clearBrackets: string
  parentName: string
}

/** An investor, or the operator of an individual business. */
export interface ShareHolder {
  id: string
  enterpriseInfoId: string
  /** The investor's category; "20" for an operator. */
  attributes: string
  names: string
  nation: string
  numberType: string
  numbers: string
}

/** A business name, from its first draft to its approval. The server stores the record, and pages pass on only its id. */
export interface NameRecord {
  info: Partial<NameInfo> & Pick<NameInfo, 'id'>
  extendInfo: Partial<NameExtendInfo>
  shareHolderList?: ShareHolder[]
  effectDateTime?: string
}

/** The type of an individual business. */
export const individualBusiness = '9500'
export const isIndividual = ({ info }: NameRecord) => info.enterpriseTypeCode === individualBusiness

/** The whole stored record, including fields that this app doesn't know. */
export async function readName(id: string): Promise<NameRecord> {
  const name = await valueOrThrow(call('napout.getEnterpriseAllInfoById', { id }))
  return { ...name, shareHolderList: name.shareHolderList || [] }
}
