import type { Account } from './accounts.ts'
import { itemFlows } from './item-flows.ts'

// The catalogue of matters has industries, types under them, and the matters of each type.

const pairs = (list: string) => list.split(',').map((entry) => entry.trim().split(' '))

export const industries = pairs('radede 登记注册,ad 广告,fooddrug 食品药品,se 特种设备,meter 计量,ip 知识产权,rj 认证检验,yz 药械').map(
  ([value, text]) => ({ value, text }),
)

interface ItemType {
  itemCode: string
  parentCode: string
  itemValue: string
  /** The industry that the type belongs to. */
  note: string
}
const types = (note: string, list: string): ItemType[] =>
  pairs(list).map(([itemCode, itemValue, parentCode = '-1']) => ({ itemCode, parentCode, itemValue, note }))

export const itemTypes = [
  ...types(
    'radede',
    `R1 市场主体登记,R11 设立登记 R1,R12 变更登记 R1,R121 企业变更 R12,R122 个体工商户变更 R12,
    R2 股权出质,R21 出质登记 R2,R3 企业开办`,
  ),
  ...types('fooddrug', 'F1 食品经营,F2 食品生产'),
  ...types('se', 'S1 特种设备使用登记'),
]

export interface Matter {
  type: string
  ITEM_NAME: string
  ITEM_CODE: string
  /** Names the page that handles the matter. */
  FIELD: string
  MOBILE_ITEM_URL: string
  ITEM_URL: string
  DN_TASKCODE: string
}

const typeOf: Record<string, string> = { stock: 'R21', subother: 'R3' }

/** Some matters have their flow's id in `MOBILE_ITEM_URL`. The others have it only in `ITEM_URL`. */
const ofItemFlows = itemFlows.map(({ infoflowId, formId, title, industry }, at): Matter => ({
  type: typeOf[industry] ?? (formId === 'TQ_SCZT_GTHBG' ? 'R122' : 'R121'),
  ITEM_NAME: title,
  ITEM_CODE: formId,
  FIELD: industry,
  MOBILE_ITEM_URL: at % 2 ? '' : infoflowId,
  ITEM_URL: `/olmuout/jsp/vordex/olmuout/apply.jsp?a=1&infoflowId=${infoflowId}`,
  DN_TASKCODE: '990100',
}))
const onOwnPage = (type: string, ITEM_NAME: string, FIELD: string, MOBILE_ITEM_URL: string): Matter => ({
  type,
  ITEM_NAME,
  ITEM_CODE: '',
  FIELD,
  MOBILE_ITEM_URL,
  ITEM_URL: '',
  DN_TASKCODE: '990100',
})

/** Matters that this app has no page for. */
const others =
  '道路运输经营备案,餐具消毒服务备案,二手车交易备案,拍卖活动备案,广告发布备案,合同格式条款备案,电子商务经营备案,商标使用备案,计量器具使用备案,会计代理备案,自动售货设备备案,临时摊点备案,展销会备案'

export const matters: Matter[] = [
  onOwnPage('R11', '市场主体设立登记', 'radede', '/pages/index/matter/business/business?ywlx=20'),
  ...ofItemFlows,
  onOwnPage('R121', '商事主体变更登记', 'radede', '/pages/index/shixiang/enchange?ywlx=30'),
  onOwnPage('R3', '登记机关位置', 'mapweb', ''),
  onOwnPage('R3', '', 'radede', ''),
  ...others.split(',').map((name) => onOwnPage('R3', name, 'yz', '')),
].map((matter, at) => ({ ...matter, ITEM_CODE: matter.ITEM_CODE || `M${at}` }))

interface ListQuery {
  ITEM_TYPE?: string
  FIELD: string
  ITEM_NAME: string
}

/** In the query, `FIELD` is the industry of a matter's type. In a matter, `FIELD` names the page that handles it. */
export function findMatters({ ITEM_TYPE, FIELD, ITEM_NAME }: ListQuery) {
  const wanted = itemTypes.filter(({ itemCode, note }) => (!ITEM_TYPE || itemCode === ITEM_TYPE) && (!FIELD || note === FIELD))
  return matters.filter(({ type, ITEM_NAME: name }) => wanted.some(({ itemCode }) => itemCode === type) && name.includes(ITEM_NAME))
}

/** The guide to a matter. It has styles, event handlers and links, because a real guide can also contain them. */
export const guideOf = ({ ITEM_NAME }: Matter, { record }: Pick<Account, 'record'>) =>
  `<h3 style="color:red">${ITEM_NAME}</h3><p>申请人：${record.ORGAN_NAME ?? record.CONTACTOR}</p>
<table border="1"><tr><th>材料</th><th>份数</th></tr><tr><td>申请书</td><td>1</td></tr></table>
<p>办理时限：5个工作日。<a href="https://example.com/guide" onclick="alert(1)">示例说明</a></p><img src="/none.png" onerror="document.title='guide'">`
