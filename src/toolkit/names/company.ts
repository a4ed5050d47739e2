/*
 * Supplies the form field for the word that ends a company's name, and the list of parts that make
 * up the whole name. Tapping the field opens a dialog, and its result is written straight into the
 * form's data, from which the parts are then read.
 */
import type { OrganForm } from '@/app/operations/names'
import { pick } from '@/platform/ask'
import type { At, Data, Field } from '@/toolkit/definition'
import { enterpriseKinds, limitedWords, type EnterpriseKind } from './lists'

/** The common parts of all pages for companies' names. Some pages declare a name, others only check whether it is possible. */

async function chooseWord(data: Data, kindIsFixed: boolean) {
  const kinds = kindIsFixed ? undefined : await enterpriseKinds()
  const known = kinds?.find(({ value }) => value === data.enterpriseCategory)
  // If the stored category or type isn't found, the dialog starts with no words.
  const words = known?.children.find(({ value }) => value === data.enterpriseType)?.words ?? []
  const chosen = await pick<{ word: OrganForm; kind?: EnterpriseKind[] }>('formword', {
    names: [data.enterpriseCategoryName, data.enterpriseTypeName, data.enterpriseTypeDesc],
    words: kindIsFixed ? limitedWords : words,
    kinds,
    value: data.organizationCode,
  })
  // Without a choice, the data stays as it was.
  if (!chosen) return
  const { word, kind } = chosen
  data.organizationWord = word.ORGANIZATIONAL_NAME
  data.organizationCode = word.ID
  // The organ is cleared even if the same word is chosen again.
  data.regorg = ''
  if (!kind) return
  const [category, type, description] = kind
  // Missing levels are overwritten with empty texts, so that no codes of the previous kind remain.
  Object.assign(data, {
    enterpriseCategory: category.value,
    enterpriseCategoryName: category.text,
    enterpriseType: type?.value ?? '',
    enterpriseTypeName: type?.text ?? '',
    enterpriseTypeCode: description?.value ?? '',
    enterpriseTypeDesc: description?.text ?? '',
  })
}

/** The word that the name ends with, and the kind of enterprise that allows it. */
export const formWord = (must: string, settled: (at: At) => boolean) => ({
  organizationWord: {
    label: '组织形式',
    kind: 'tapped',
    placeholder: '请填写组织形式用语',
    must,
    button: '查询',
    // `settled` is evaluated at each tap, so the answer can change with the form.
    tap: (data, at) => chooseWord(data, settled(at)),
  } satisfies Field,
  organizationCode: {},
})

/**
 * A place's name counts only while its code is set; `join` turns missing values into empty text.
 */
export const regionText = (data: Data) => ['province', 'city', 'district'].map((code) => data[code] && data[`${code}Name`]).join('')

export const companyParts = (data: Data): [string, string?][] => [
  [regionText(data), '行政区划'],
  [data.keyWord, '字号'],
  [data.industryName, '行业特点'],
  [data.organizationWord, '组织形式'],
]
