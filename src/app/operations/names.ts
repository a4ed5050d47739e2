import { checked, code0, listOrEmpty, message, moment, read, readWhole, reference, statusTrue, value, type Reply } from './row'

/** A region, city or district in a name. If its code ends with "_1" or "_2", it is another way to write the same place. */
export interface NameRegionItem {
  ITEM_CODE: string
  ITEM_VALUE: string
  PARENT_CODE: string
  /** "1" region, "2" city, "3" district. */
  CANT_LEVEL: string
  /** "0": a company's name can contain this district without the city. */
  SXQ: string
}

/** A word at the end of an enterprise's name, for enterprises of one type. */
export interface OrganForm {
  ID: string
  ENTERPRISE_CODE: string
  /** The kinds of approval for which the word can be chosen. An individual business can choose only words with a "1" here. */
  ORGANIZATIONAL_CODE: string
  ORGANIZATIONAL_INDEX: string
  ORGANIZATIONAL_NAME: string
}

export interface EntTypeNode {
  typeCode: string
  typeName: string
  /** "1" for a type at the top level. */
  parentTypeId: string
  /** Empty for a type that can no longer be chosen. */
  typeIndex?: string | number
}

/** A word for the enterprise's trade, as part of a name. */
export interface IndustryTerm {
  mainTypeCode: string
  indName: string
  industryCategory: string
  /** The term as lists show it. */
  value: string
}

/** A naming rule that the checked name has triggered. */
export interface NameHit {
  /** "01" forbidden, "02" restricted, "03" a hint. */
  ruleLevel: string
  ruleExplain?: string
  notice?: string
  toolTip: string
  /** "noUser": the hit doesn't block the name of an individual business. */
  errorType?: string
  /** Existing names that the rule refers to. */
  names: string[]
}

interface NameVerdict {
  hits: NameHit[]
  /** If this list isn't empty, the person must first choose how the trade name is pronounced. */
  readings: string[]
  /** True only if the service says explicitly that the name can be used. */
  passed: boolean
}

/**
 * The record of a name that the person has put together. `info` is the name itself. `extendInfo` has its places and its
 * registration organ.
 */
export interface ComposedName {
  info: Record<string, unknown>
  extendInfo: Record<string, unknown>
  state: string | number
  resultList?: object[]
  grantInfoList?: object[]
}

/** The business scope and the persons of a name. */
export interface OtherInformation {
  info: {
    id: string
    applier?: string
    businessScope?: string
    jyfwCno?: string
    jyfwCode?: string
    jyfwMainCode?: string
    jyfwMainText?: string
    isPerApproveItem?: string
    isScopeBlackList?: string
  }
  shareHolderList: object[]
}

interface RegorgQuery {
  district: string
  enterpriseType?: string
  enterpriseTypeCode?: string
  enterpriseCategory?: string
}

/** For some kinds of hits, the list of names can't be parsed. Such a hit still counts, but without names. */
function existing(nameList?: string): string[] {
  try {
    return listOrEmpty(nameList && read(nameList)).map((name) => name.ENTERPRISE_NAME)
  } catch {
    return []
  }
}

function verdict({ Data }: Reply): NameVerdict {
  const found = listOrEmpty(Data?.resultList)
  return {
    hits: Data?.pinyin ? [] : found.map(({ nameList, ...hit }) => ({ ...hit, names: existing(nameList) })),
    readings: Data?.pinyin ? found : [],
    passed: Boolean(Data?.result),
  }
}

const list = <T>() => value<T[]>({ send: 'cmdParams', parse: reference, value: (reply) => reply })
const record = { send: 'nameInfo', done: checked, why: message } as const

/** Names: their parts, their check and their approval. These operations don't send the login cookie. */
export const names = {
  'napout.queryAllArea': list<NameRegionItem>(),
  'napout.queryAllOrganInfo': list<OrganForm>(),
  'napout.queryAllEntType': list<EntTypeNode>(),
  // Like the two operations above, but for groups of enterprises.
  'napout.queryAllOrganInfoByJt': list<OrganForm>(),
  'napout.queryAllEntTypeByJt': list<EntTypeNode>(),
  /** The server decodes `industryName` twice, so it must be encoded with `urlsencode` before the request encodes it again. */
  'napout.industryname': value<IndustryTerm[], { industryName: string; approvalType?: string }>({ send: 'fields', value: listOrEmpty }),
  /** If only certain organs register this kind of enterprise in the district, these are listed. Otherwise the list is empty. */
  'napout.queryRegorgLimitSetting': value<{ value: string; text: string }[], RegorgQuery>({
    send: 'fields',
    done: checked,
    value: ({ Data }) =>
      listOrEmpty(Data?.regorgLimitSetting && read(Data.regorgLimitSetting)).map((organ) => ({ value: organ.code, text: organ.value })),
    why: message,
  }),
  'napout.checkRegisterName': value<NameVerdict, ComposedName>({ ...record, value: verdict }),
  'napout.save': value<{ id: string; resultMsg: string }, ComposedName>({
    ...record,
    value: ({ Data }) => ({ id: Data?.id ?? '', resultMsg: Data?.resultMsg ?? '' }),
  }),
  /** The saved record, with the values that the server added. */
  'napout.getEnterpriseAllInfoById': value<Reply, { id: string }>({
    send: 'fields',
    done: (reply, envelope) => statusTrue(reply, envelope) && Boolean(reply?.Data?.entAllInfo),
    value(reply) {
      const name = readWhole(reply.Data.entAllInfo)
      // This time is only shown and never sent back, so it can be turned into a text.
      return name && { ...name, effectDateTime: moment(name.effectDateTime) }
    },
    why: message,
  }),
  'napout.saveOtherInfo': value<void, OtherInformation>(record),
  /** The day from which the name is reserved. */
  'napout.submit': value<string, OtherInformation>({ ...record, value: ({ Data }) => Data?.effectiveDate ?? '' }),
  /** The server's words for the person. They come after a deletion and also after a refusal. */
  'napout.deleteDraft': value<string, { id: string; userId: string }>({
    send: 'fields',
    done: (reply, envelope) => code0(reply, envelope) && reply?.Status === '01',
    value: ({ Data }) => Data?.resultMsg ?? '',
    why: (reply, envelope) => reply?.Data?.resultMsg || message(reply, envelope),
  }),
}
