import { dictionary, wholeDictionary } from '../dictionaries.ts'
import { refuse, type ServerOperation } from '../operation.ts'

/** A dictionary's list is sent as JSON text inside the JSON text of the reply. */
const list = (items: unknown[] | undefined, code: string) => (items ? JSON.stringify(items) : refuse(`字典${code}不存在`))

export const dictionaries: Record<string, ServerOperation> = {
  'sc.getDictItemByDictCode': {
    send: 'paramJson',
    args: ['dictCode', 'parentCode?', 'note?'],
    run: ({ dictCode, parentCode }) => list(dictionary(dictCode, parentCode), dictCode),
  },
  'sc.getAllDictItemByDictCode': {
    send: 'paramJson',
    args: ['dictCode', 'parentCode?', 'note?'],
    run: ({ dictCode }) => list(wholeDictionary(dictCode), dictCode),
  },
}
