import type { ShareHolder } from './record'

/** The persons of a name as they are saved and submitted; a new one has no id yet. */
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
