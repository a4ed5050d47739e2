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

/** The items of a dictionary, either of one level or of all levels in one list. */
export const dictionaries = {
  'sc.getDictItemByDictCode': value<DictItem[], DictQuery>({ send: 'paramJson', parse: twice, value: listOrEmpty }),
  'sc.getAllDictItemByDictCode': value<DictItem[], DictQuery>({ send: 'paramJson', parse: twice, value: listOrEmpty }),
}
