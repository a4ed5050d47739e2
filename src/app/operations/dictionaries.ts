import { listOrEmpty, twice, value } from './row'

export interface DictItem {
  value: string
  text: string
  parentCode?: string
  /** A second line that pickers show below the text. */
  note?: string
}

interface DictQuery {
  dictCode: string
  parentCode?: string
  note?: string
}

/** Dictionaries: one level, or every level as one list. */
export const dictionaries = {
  'sc.getDictItemByDictCode': value<DictItem[], DictQuery>({ send: 'paramJson', parse: twice, value: listOrEmpty }),
  'sc.getAllDictItemByDictCode': value<DictItem[], DictQuery>({ send: 'paramJson', parse: twice, value: listOrEmpty }),
}
