import type { EntTypeNode, OrganForm } from '@/app/operations/names'
import { call, valueOrThrow } from '@/app/request'
import { urlsencode } from '@/app/text'
import type { Item } from '@/toolkit/definition'

/** Fetches a reference list of the name service only once while the app is open. After a failure, the next call tries again. */
function once<T>(fetch: () => Promise<T>) {
  let asked: Promise<T> | undefined
  return () => {
    asked ??= fetch()
    asked.catch(() => (asked = undefined))
    return asked
  }
}

const organForms = once(() => valueOrThrow(call('napout.queryAllOrganInfo', {})))

/** The words that an individual business's name can end with. */
export const shopWords = async () => (await organForms()).filter(({ ENTERPRISE_CODE }) => ENTERPRISE_CODE === '4540')

/** The words for a limited company, under the server's own keys. */
export const limitedWords: OrganForm[] = [
  ['有限公司', 'C4785AB130AE65D6E055000000000001'],
  ['有限责任公司', 'C4785AB130AF65D6E055000000000001'],
].map(([ORGANIZATIONAL_NAME, ID], at) => ({
  ORGANIZATIONAL_NAME,
  ID,
  ENTERPRISE_CODE: '1100',
  ORGANIZATIONAL_CODE: '1',
  ORGANIZATIONAL_INDEX: String(at + 1),
}))

/** A kind of enterprise with the kinds below it and the words that its names can end with. */
export interface EnterpriseKind extends Item {
  children: EnterpriseKind[]
  words: OrganForm[]
}

/** If a type has no `typeIndex`, it is no longer used. So this type and all types below it are left out. */
const below = (types: EntTypeNode[], forms: OrganForm[], parent: string): EnterpriseKind[] =>
  types
    .filter(({ parentTypeId, typeIndex }) => String(parentTypeId) === parent && `${typeIndex ?? ''}` !== '')
    .map(({ typeCode, typeName }) => ({
      value: typeCode,
      text: typeName,
      words: forms.filter(({ ENTERPRISE_CODE }) => ENTERPRISE_CODE === typeCode),
      children: below(types, forms, typeCode),
    }))

export const enterpriseKinds = once(async () => {
  const [types, forms] = await Promise.all([valueOrThrow(call('napout.queryAllEntType', {})), organForms()])
  return below(types, forms, '1')
})

/**
 * Finds words for a trade. If `approvalType` is "A", they are for individual businesses. The text is encoded here and again in
 * the request, because the server decodes it twice.
 */
export const findIndustries = (approvalType: string) => (text: string) =>
  valueOrThrow(call('napout.industryname', { industryName: urlsencode(text), approvalType }))
