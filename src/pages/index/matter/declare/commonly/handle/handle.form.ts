import { idcardType, investmentList } from '@/data/lists'
import { pick, say } from '@/platform/ask'
import { defineForm, defineTable, yesNo, type Item } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { persons } from '@/toolkit/names/persons'
import type { NameRecord } from '@/toolkit/names/record'
import { emptyTable } from '@/toolkit/records'
import { certificateNumber } from '@/toolkit/rules'
import { paramquery } from '@/toolkit/services/restrictions'
import { needsPermitFirst, onNegativeList, type BusinessScopeResult } from '@/toolkit/services/scope'

/** What the form must know of the name that it belongs to. */
interface NameFacts {
  /** An individual business with its one operator, or a company with its investors. */
  person: boolean
  enterpriseTypeCode: string
  serialNo: string
}

/** The registry takes "20" for a natural person; the general list has them under another code. */
const investors: Item[] = [{ value: '20', text: '自然人股东' }, ...investmentList.filter(({ value }) => !['16', '20'].includes(value))]

const onePerson = '1151'

const people = ({ person, enterpriseTypeCode, serialNo }: NameFacts) =>
  defineTable({
    title: person ? '经营者信息' : '投资人信息',
    fields: {
      id: {},
      attributes: {
        label: person ? undefined : '投资人类别',
        start: '20',
        must: '请选择投资类别',
        list: investors,
        when: (_, at) => !person && !at.smart,
      },
      names: {
        label: person ? '经营者姓名' : '投资人姓名',
        must: '请输入姓名',
        placeholder: person ? '股东(经营者)名称/姓名' : '股东(投资者)名称/姓名',
      },
      numberType: {
        label: '证件类型',
        start: '10',
        lock: (_, at) => at.smart,
        must: '请选择证件类型',
        list: idcardType,
      },
      numbers: {
        label: '证件号码',
        must: '请输入证件号码',
        placeholder: person ? '经营者证件号码' : '投资者证件号码',
        checks: [[certificateNumber('numberType'), '身份证号码错误']],
      },
    },
    add(at) {
      if (!at.rows('shareHolderList').length) return true
      if (person) return '个体户只能添加一位经营者信息！'
      return enterpriseTypeCode !== onePerson || '自然人独资只能添加一位投资人信息！'
    },
    remove: () => (person ? '确认要删除该经营者信息吗？' : '确认要删除该投资人信息吗？'),
    // A check that the server could not run is told and refuses nobody.
    async verify({ numbers }) {
      const types = enterpriseTypeCode === onePerson ? ['313', '11'] : ['313']
      return (await paramquery(types, { number: numbers, serialNo })) === 'found'
    },
  })

const unavailable = () => say('功能暂未开放')

const otherInformation = (name: NameFacts) =>
  defineForm({
    sections: [
      {
        when: (data) => data.isPerApproveItem === '1',
        note: '涉及前置审批事项和负面清单的，名称需提交至相应部门进行名称审核，审核通过后，携带相关审批材料到办事窗口进行办理。',
        fields: {
          isPerApproveItem: {
            label: '经营范围中是否包含前置审批事项',
            kind: 'locked',
            start: '0',
            must: true,
            list: yesNo,
            button: '查看前置审批事项',
            tap: unavailable,
          },
        },
      },
      {
        when: (data) => data.isScopeBlackList === '1',
        fields: {
          isScopeBlackList: {
            label: '经营范围是否属于负面清单',
            kind: 'locked',
            start: '0',
            must: true,
            list: yesNo,
            button: '查看负面清单事项',
            tap: unavailable,
          },
        },
      },
      {
        fields: {
          businessScope: {
            label: '经营范围',
            kind: 'tapped',
            must: '请填写经营范围',
            button: '选择',
            async tap(data) {
              const chosen = await pick<BusinessScopeResult>('scope', { cNo: data.jyfwCno, qylx: name.person ? 'GT' : 'GS' })
              if (!chosen) return
              data.businessScope = chosen.jyfwStr
              data.jyfwCno = chosen.cNo
              data.jyfwCode = chosen.busscopecode
              data.jyfwMainCode = chosen.firstcode
              data.jyfwMainText = chosen.firstName
              data.isPerApproveItem = needsPermitFirst(chosen) ? '1' : '0'
              data.isScopeBlackList = onNegativeList(chosen) ? '1' : '0'
            },
          },
          jyfwMainText: { label: '主营条目', kind: 'locked' },
          jyfwCno: {},
          jyfwCode: {},
          jyfwMainCode: {},
        },
      },
      {
        title: name.person ? '经营者信息' : '投资人信息',
        open: true,
        note: name.person
          ? undefined
          : '您打算开办的企业，如果股东是以人出资，该内容应该选择“自然人”或者“农民自然人”或者“非农民自然人”。如果股东是一个公司，则要选择“法人股东”或者“企业法人”等',
        fields: { shareHolderList: { table: people(name), must: name.person ? '请填写经营者信息' : '请填写投资人信息' } },
      },
    ],
  })

const texts = ['businessScope', 'jyfwCno', 'jyfwCode', 'jyfwMainCode', 'jyfwMainText', 'isPerApproveItem', 'isScopeBlackList'] as const

/** What a saved name still needs: the business scope, and who runs the business or invests in it. */
export async function openForm({ info, shareHolderList = [] }: NameRecord, { person, serialNo }: { person: boolean; serialNo: string }) {
  const def = otherInformation({ person, serialNo, enterpriseTypeCode: info.enterpriseTypeCode ?? '' })
  const form = new Form(def, { model: { ...info, shareHolderList: { ...emptyTable(), zoneData: shareHolderList } }, operation: 2 })
  await form.load()
  return form
}

/** The record as it is saved: of the name itself only whose it is. An operator's category is always "20". */
export const nameInfo = (form: Form, { id = '', applier }: NameRecord['info'], person: boolean) => ({
  info: { ...Object.fromEntries(texts.map((code) => [code, form.data[code]])), id, applier },
  shareHolderList: persons(
    id,
    form.rows('shareHolderList').map((row) => ({ ...row, attributes: person ? '20' : row.attributes })),
  ),
})
