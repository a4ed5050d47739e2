import { checked, code0, listOrEmpty, message, moment, read, readWhole, reference, statusTrue, value, type Reply } from './row'

/** A division as it may stand in a name; "_1" or "_2" behind its code marks another way to write the same division. */
export interface NameRegionItem {
  ITEM_CODE: string
  ITEM_VALUE: string
  PARENT_CODE: string
  /** "1" region, "2" city, "3" district. */
  CANT_LEVEL: string
  /** "0": a company's name may hold this district without its city. */
  SXQ: string
}

/** A word that the name of an enterprise type may end with. */
export interface OrganForm {
  ID: string
  ENTERPRISE_CODE: string
  /** The kinds of approval that it is open to; "1" is an individual business. */
  ORGANIZATIONAL_CODE: string
  ORGANIZATIONAL_INDEX: string
  ORGANIZATIONAL_NAME: string
}

export interface EntTypeNode {
  typeCode: string
  typeName: string
  /** "1" at the top. */
  parentTypeId: string
  /** Empty for a type that is no longer given. */
  typeIndex?: string | number
}

/** A word of a name that tells the trade. */
export interface IndustryTerm {
  mainTypeCode: string
  indName: string
  industryCategory: string
  /** The term as lists show it. */
  value: string
}

/** A rule that a name meets. */
export interface NameHit {
  /** "01" forbidden, "02" restricted, "03" a hint. */
  ruleLevel: string
  ruleExplain?: string
  notice?: string
  toolTip: string
  /** "noUser": nobody is affected. */
  errorType?: string
  /** The names that it speaks of. */
  names: string[]
}

interface NameVerdict {
  hits: NameHit[]
  /** How the trade name may be read, when one of these has to be chosen first. */
  readings: string[]
  /** The service says in so many words that the name can be used. */
  passed: boolean
}

/** The record of a composed name. `info` is the name itself; `extendInfo` holds its places and its registration organ. */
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

/** Not every kind of hit has a list that can be read; the hit counts all the same. */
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

/** Names: what they are composed of, whether they can be used, their way to approval. None of these sends the login. */
export const names = {
  'napout.queryAllArea': list<NameRegionItem>(),
  'napout.queryAllOrganInfo': list<OrganForm>(),
  'napout.queryAllEntType': list<EntTypeNode>(),
  // The same for groups of enterprises.
  'napout.queryAllOrganInfoByJt': list<OrganForm>(),
  'napout.queryAllEntTypeByJt': list<EntTypeNode>(),
  /** Its text is sent through `urlsencode`, and then encoded once more with the form. */
  'napout.industryname': value<IndustryTerm[], { industryName: string; approvalType?: string }>({ send: 'fields', value: listOrEmpty }),
  /** The only organs that register such a business there; empty when there is no such limit. */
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
  /** The record as it was saved, with what the server added. */
  'napout.getEnterpriseAllInfoById': value<Reply, { id: string }>({
    send: 'fields',
    done: (reply, envelope) => statusTrue(reply, envelope) && Boolean(reply?.Data?.entAllInfo),
    value(reply) {
      const name = readWhole(reply.Data.entAllInfo)
      // Only shown.
      return name && { ...name, effectDateTime: moment(name.effectDateTime) }
    },
    why: message,
  }),
  'napout.saveOtherInfo': value<void, OtherInformation>(record),
  /** The day from which the name is reserved. */
  'napout.submit': value<string, OtherInformation>({ ...record, value: ({ Data }) => Data?.effectiveDate ?? '' }),
  /** The words to show, when it was deleted and when it was not. */
  'napout.deleteDraft': value<string, { id: string; userId: string }>({
    send: 'fields',
    done: (reply, envelope) => code0(reply, envelope) && reply?.Status === '01',
    value: ({ Data }) => Data?.resultMsg ?? '',
    why: (reply, envelope) => reply?.Data?.resultMsg || message(reply, envelope),
  }),
}
