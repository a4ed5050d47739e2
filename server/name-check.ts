import { enterprises } from './accounts.ts'
import { isUsed } from './names.ts'
import type { World } from './world.ts'

/** The name service's objection to a name, or a hint about it. */
export interface NameHit {
  ruleLevel: '01' | '02' | '03'
  errorType: string
  ruleExplain: string
  notice: string
  toolTip: string
  /** JSON text of the names that the objection is about. */
  nameList: string
}

const hit = (
  ruleLevel: NameHit['ruleLevel'],
  errorType: string,
  ruleExplain: string,
  notice: string,
  toolTip: string,
  names: string[] = [],
): NameHit => ({
  ruleLevel,
  errorType,
  ruleExplain,
  notice,
  toolTip,
  nameList: JSON.stringify(names.map((ENTERPRISE_NAME) => ({ ENTERPRISE_NAME }))),
})

const comparison = '《企业名称相同相近比对规则》'
const prohibition = '《企业名称禁限用规则》'

/** Sample trade names and the service's answer to each. The other parts of a business name don't change this answer. */
export const tradeNames: { word: string; about: string; hit?: NameHit; readings?: string[] }[] = [
  { word: '晨曦', about: '可以使用' },
  {
    word: '启明',
    about: '已被登记',
    hit: hit('01', 'known', '该字号已由有一定影响的企业登记使用，', '请更换字号。', comparison, ['Kelvar启明商贸有限公司']),
  },
  { word: '国鼎', about: '禁用', hit: hit('01', 'word', '字号含有禁用字词“国鼎”，', '请更换字号。', prohibition) },
  { word: '九州', about: '限用', hit: hit('02', 'word', '字号“九州”限制使用，', '请更换字号。', prohibition) },
  { word: '宏达', about: '仅作提示', hit: hit('03', 'common', '“宏达”使用较多，', '可能与他人的名称混淆。', comparison) },
  { word: '乐行', about: '有两种读音', readings: ['lè xíng', 'yuè xíng'] },
]

/** If two names differ only in their last word, they count as the same. */
const withoutEnding = (name: string, ending: string) => name.slice(0, name.lastIndexOf(ending))

const registered = enterprises.map(({ name }) => ({ name, start: withoutEnding(name, '有限公司') }))

type NameInfo = Record<string, string>

/** The objections and hints for a name. If the person still has to choose a pronunciation, `readings` lists the choices. */
export function judge(world: World, { id, applier, enterpriseName, keyWord, keyWordPinyin, organizationWord }: NameInfo) {
  const start = withoutEnding(enterpriseName, organizationWord)
  // People can declare a name of their own again until an application with it is submitted. The map asks them to do so if
  // another office is responsible for their address. By then, the app has already saved a draft with the name.
  const approved = world.names
    .filter((name) => name.approved && name.id !== id && (name.owner !== applier || isUsed(world, name)))
    .map(({ info }) => ({ name: info.enterpriseName, start: withoutEnding(info.enterpriseName, info.organizationWord) }))
  const same = [...registered, ...approved]
    .filter((other) => other.name === enterpriseName || other.start === start)
    .map(({ name }) => name)
  const known = tradeNames.find(({ word }) => word === keyWord)
  const hits = same.length ? [hit('01', 'same', '与已登记或者已预核准的名称相同，', '请更换字号。', comparison, same)] : []
  if (known?.hit) hits.push(known.hit)
  return { hits, readings: known?.readings?.includes(keyWordPinyin) ? [] : (known?.readings ?? []) }
}

export const forbidsName = ({ ruleLevel }: NameHit) => ruleLevel !== '03'
