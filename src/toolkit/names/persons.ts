import type { ShareHolder } from './record'

/** The investors or the operator, as they are saved and submitted with a name. A new person has no id yet. */
export const persons = (nameId: string, list: readonly Partial<ShareHolder>[]): ShareHolder[] =>
  list.map(({ id = '', attributes = '', names = '', numberType = '', numbers = '' }) => ({
    id,
    enterpriseInfoId: nameId,
    attributes,
    names,
    nation: '156',
    numberType,
    numbers,
  }))

export const personAdvice = '您打算开办的企业，如果股东是个人，该内容应该选择“自然人”或者“农民自然人”或者“非农民自然人”。'
export const investorAdvice = `${personAdvice}如果股东是一个公司，则要选择“法人股东”或者“企业法人”等`
