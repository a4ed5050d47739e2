/*
 * Composes the name of a branch from its parts and lets people correct the result by hand. The
 * parent enterprise is entered in a dialog with its own form. When a part changes, `compose`
 * writes the joined text to `fullName`, and the exported `parts` later compares the two to find
 * out whether people have corrected the name.
 */
import { fzorganization, subEnttypeList } from '@/data/lists'
import { pick } from '@/platform/ask'
import { defineForm, yesNo, type Data } from '@/toolkit/definition'
import { Form } from '@/toolkit/form'
import { textOfParts, type NameForm, type Part } from '@/toolkit/names/composition'
import { residence } from '@/toolkit/names/fields'

/** The enterprise that a branch belongs to. */
const parentForm = defineForm({
  sections: [
    {
      fields: {
        subEntname: { label: '隶属企业名称', must: '请填写隶属企业名称' },
        subEnttype: { label: '隶属企业类型', placeholder: '请选择', must: '请选择隶属企业类型', list: subEnttypeList },
        subUnscid: { label: '隶属企业统一社会代码', must: '请填写隶属企业统一社会信用代码' },
      },
    },
  ],
})

async function chooseParent(data: Data) {
  // The dialog's form gets a copy of the data, so cancelling leaves the branch's own fields as
  // they were.
  const form = new Form(parentForm, { model: { ...data } })
  await form.load()
  if (!(await pick<boolean>('form', { title: '隶属企业', form, submit: '确定' }))) return
  const { subEntname, subEnttype, subUnscid } = form.data
  // `qyName` is the field on the screen and the first part of the name, so it has to follow
  // `subEntname`.
  Object.assign(data, { subEntname, subEnttype, subUnscid, qyName: subEntname })
  compose(data)
}

const parts = (data: Data): Part[] => [
  [data.qyName, '隶属企业'],
  [data.region, '行政区划'],
  [data.zihao || data.road, data.noWord === '1' ? '路名、序号' : '字号'],
  [data.industry, '行业特点'],
  [data.formalityName, '组织形式'],
]

/** Puts the full name together again after one of its parts has changed. This replaces any corrections made by hand. */
const compose = (data: Data) => void (data.fullName = textOfParts(parts(data)))

const form = defineForm({
  sections: [
    {
      note: '在这里可以拟定分支机构的名称，正式申报请前往电脑端办理',
      fields: {
        qyName: {
          label: '隶属企业名称',
          kind: 'tapped',
          placeholder: '隶属企业名称',
          must: '请选择企业名称',
          button: '选择',
          tap: chooseParent,
        },
        noWord: {
          label: '无字号（分公司没有字号勾选这里）',
          kind: 'switch',
          start: '0',
          list: [...yesNo].reverse(),
          onChange(data) {
            // Both are emptied because `parts` prefers `zihao` to `road`. A `zihao` left from
            // before the switch would keep a newly typed `road` out of the name.
            data.zihao = data.road = ''
            compose(data)
          },
        },
        region: { label: '行政区划', kind: 'region', must: '请选择地区', onChange: compose },
        zihao: { label: '字号', when: ({ noWord }) => noWord !== '1', must: '请填写字号', onChange: compose },
        road: { label: '路名、序号', when: ({ noWord }) => noWord === '1', onChange: compose },
        industry: { label: '行业特点', placeholder: '请填写行业用语', must: '请填写行业特点', onChange: compose },
        mainHy: { label: '企业类型', list: fzorganization },
        formality: { label: '组织形式用语', must: '请选择组织形式', list: fzorganization, onChange: compose },
        subEntname: {},
        subEnttype: {},
        subUnscid: {},
      },
    },
    { fields: residence },
    {
      note: '根据您输入的信息，请选择您的名称',
      fields: { fullName: { label: '企业全名', kind: 'lines', placeholder: '请输入企业全名' } },
    },
  ],
})

/** The name of a branch. */
export const branchName: NameForm = {
  form,
  // A corrected name no longer matches its parts, so it is given as one part without a label. An
  // empty or uncorrected `fullName` gives the labelled parts.
  parts: (data) => (data.fullName && data.fullName !== textOfParts(parts(data)) ? [[data.fullName]] : parts(data)),
}
