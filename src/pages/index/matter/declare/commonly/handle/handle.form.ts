import { idcardType, investmentList } from '@/data/lists'
import { ask } from '@/platform/ask'
import { defineForm, defineTable, type Item } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { investorAdvice, personAdvice, persons } from '@/toolkit/names/persons'
import type { NameRecord } from '@/toolkit/names/record'
import { scopeSections } from '@/toolkit/names/scope'
import { emptyTable, type FormRecord, type ZoneRow } from '@/toolkit/records'
import { certificateNumber, sameNumber } from '@/toolkit/rules'
import { paramquery } from '@/toolkit/services/restrictions'

/** The facts about the name that the form depends on. */
interface NameFacts {
  /** True for an individual business with its one operator, false for a company with its investors. */
  individual: boolean
  /** True for a company that one natural person owns alone. */
  ownedByPerson: boolean
  serialNo: string
  /** The operator's name, if the business is named after its operator. */
  operator?: string
}

/** The registry expects "20" for a natural person. In the general list, a natural person has "16". */
const investors: Item[] = [{ value: '20', text: '自然人股东' }, ...investmentList.filter(({ value }) => !['16', '20'].includes(value))]

/** The categories of natural persons. "16" isn't offered, but a stored investor can have it. */
const naturalPersons = ['16', '17', '18', '19', '20']

const people = ({ individual, ownedByPerson, serialNo, operator }: NameFacts) =>
  defineTable({
    title: individual ? '经营者信息' : '投资人信息',
    fields: {
      id: {},
      attributes: {
        label: individual ? undefined : '投资人类别',
        start: '20',
        must: '请选择投资类别',
        list: ownedByPerson ? investors.filter(({ value }) => naturalPersons.includes(value)) : investors,
        when: (_, at) => !individual && !at.smart,
      },
      names: {
        label: individual ? '经营者姓名' : '投资人姓名',
        start: operator,
        must: '请输入姓名',
        placeholder: individual ? '股东(经营者)名称/姓名' : '股东(投资者)名称/姓名',
      },
      numberType: {
        label: '证件类型',
        start: '10',
        // A stored operator can have another type. If somebody else is typed there, the type has to be corrected too.
        lock: (_, at) => at.smart && (!at.before || at.before.numberType === '10'),
        must: '请选择证件类型',
        list: idcardType,
      },
      numbers: {
        label: '证件号码',
        must: '请输入证件号码',
        placeholder: individual ? '经营者证件号码' : '投资者证件号码',
        checks: [[certificateNumber('numberType'), '身份证号码错误']],
      },
    },
    add(at) {
      if (!at.rows('shareHolderList').length) return true
      if (individual) return '个体户只能添加一位经营者信息！'
      return !ownedByPerson || '自然人独资只能添加一位投资人信息！'
    },
    remove: () => (individual ? '确认要删除该经营者信息吗？' : '确认要删除该投资人信息吗？'),
    // If the server could not run the check, the person is told, and the row is accepted.
    async verify({ numbers }, at) {
      if (at.otherRows.some((other) => sameNumber(other.numbers, numbers))) return ['numbers', '该人员已添加']
      const types = ownedByPerson ? ['313', '11'] : ['313']
      return (await paramquery(types, { number: numbers, serialNo })) === 'found'
    },
  })

function adviceFor({ individual, ownedByPerson }: NameFacts) {
  if (individual) return
  return ownedByPerson ? personAdvice : investorAdvice
}

/** Removes the blanks between Chinese characters. A copied name can have them, and an approved name can't be corrected. */
const withoutBlanks = (name: string) => name.replace(/(\p{Unified_Ideograph})\s+(?=\p{Unified_Ideograph})/gu, '$1')

/** Writes the dot between two parts of a person's name as the identity card does. Many keyboards have only another dot. */
const withCardDot = (name: string) => name.replace(/(\p{Unified_Ideograph})\s*[·•．・.]\s*(?=\p{Unified_Ideograph})/gu, '$1·')

/** The letters of a person's name, because a business name can lack the "·". */
const letters = (name: string) => name.replace(/\P{L}/gu, '')

/**
 * Asks a question if the operator's name differs from the one in the business name, where a long name is shortened. Gives true unless
 * people want to correct it.
 */
async function confirmOperator(name: string, inName: string) {
  if (letters(name).startsWith(letters(inName))) return true
  const words = `企业名称中的经营者是“${inName}”，此处填写的是“${name}”。名称核准后无法修改，如名称有误，请返回后点击“上一步”修改。是否继续？`
  return ask(words, { cancel: '返回修改' })
}

const otherInformation = (name: NameFacts) =>
  defineForm({
    sections: [
      ...scopeSections({ qylx: name.individual ? 'GT' : 'GS' }),
      {
        title: name.individual ? '经营者信息' : '投资人信息',
        open: true,
        note: adviceFor(name),
        fields: { shareHolderList: { table: people(name), must: name.individual ? '请填写经营者信息' : '请填写投资人信息' } },
      },
    ],
    verify(_, at) {
      // The names are cleaned here and not in the editor, so that older drafts are corrected too.
      for (const row of at.rows('shareHolderList')) {
        const names = withoutBlanks(row.names ?? '')
        // An investor can be an enterprise, whose name stays as it is.
        row.names = name.individual ? withCardDot(names) : names
      }
      // A stored investor can be an enterprise. In the smart mode, people can't see or change the category.
      const isEnterprise = ({ attributes }: ZoneRow) => !naturalPersons.includes(attributes)
      if (name.ownedByPerson && !at.smart && at.rows('shareHolderList').some(isEnterprise)) return ['shareHolderList', '请选择投资类别']
    },
    async lastly(_, at) {
      const [{ names }] = at.rows('shareHolderList')
      if (name.operator && !(await confirmOperator(names, name.operator))) return ['shareHolderList', '']
    },
  })

const texts = ['businessScope', 'jyfwCno', 'jyfwCode', 'jyfwMainCode', 'jyfwMainText', 'isPerApproveItem', 'isScopeBlackList'] as const

/**
 * The form for the details that a saved name still needs: the business scope, and the operator or investors. `typed` holds values
 * that were typed but not saved. If `typed` is given, the form shows these values, not the saved values.
 */
export async function openForm(
  { info, shareHolderList = [] }: NameRecord,
  { individual, serialNo, typed }: { individual: boolean; serialNo: string; typed?: FormRecord },
) {
  const operator = individual && ['2', '3'].includes(info.compoundMode ?? '') ? info.keyWord : undefined
  const def = otherInformation({ individual, serialNo, ownedByPerson: info.enterpriseTypeCode === '1151', operator })
  const model = typed ?? { ...info, shareHolderList: { ...emptyTable(), zoneData: shareHolderList } }
  const form = new Form(def, { model, operation: 2 })
  await form.load()
  return form
}

/** The record to save. It has the name's key and applicant, but not the name itself. An operator's category is always "20". */
export const nameInfo = (form: Form, { id = '', applier }: NameRecord['info'], individual: boolean) => ({
  info: { ...Object.fromEntries(texts.map((code) => [code, form.data[code]])), id, applier },
  shareHolderList: persons(
    id,
    form.rows('shareHolderList').map((row) => ({ ...row, attributes: individual ? '20' : row.attributes })),
  ),
})
