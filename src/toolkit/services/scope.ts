import { call } from '@/app/request'
import { baseServiceConfig, join, serverRoot, smartMode } from '@/app/settings'
import { NoReply } from '@/platform/http'

/** The business-scope service: a framed page in which people tick what an enterprise does. */

interface ScopeItem {
  scopeCode: string
  standardItem: string
}

/** The message that the service posts when the person has chosen. It can leave out a list in which nothing was chosen. */
interface BusinessScopeSelection {
  genSelectList?: ScopeItem[] | null
  /** Items that need a permit. */
  perSelectList?: (ScopeItem & { permitType: string })[] | null
  /** Business items that only a branch will do. */
  limitSelectList?: ScopeItem[] | null
  /** All chosen items; the first is the main one. */
  selectList: ScopeItem[]
  jyfwStr: string
  cNo: string
}

export type BusinessScopeResult = Record<
  'jyfwData' | 'busscopecode' | 'busscope1' | 'permitText' | 'permitCode' | 'firstcode' | 'firstName' | 'jyfwStr' | 'cNo' | 'permitType',
  string
>

/** The enterprise for which a scope is chosen. Any part can be missing or empty. */
export interface ScopeQuestion {
  /** The number of an earlier selection, which the service then shows. */
  cNo?: string
  /** The kind of enterprise, such as "GT" for an individual business or "GS" for a company. */
  qylx?: string
  /** The application's serial number. */
  openo?: string
}

// ---- The service's address

const page = (query: Record<string, string>) =>
  `${baseServiceConfig.scopeServiceUrl || join(serverRoot('', '', ''), 'jyfw/')}#/pages/search/search?${new URLSearchParams(query)}`

const access = () => ({ authCode: baseServiceConfig.scopeAuthCode, ac: baseServiceConfig.provinceCode })

const branches = ['FGS', 'GRDZFZ', 'WZFZ', 'WZHHFZ', 'HHFZ', 'HZSFZ']

function serviceKind(qylx: string) {
  if (qylx === 'GT') return '3'
  if (['HZS', 'HZSFZ'].includes(qylx)) return '4'
  return /^W[GZ]/.test(qylx) ? '1' : '2'
}

export const choosingAddress = ({ cNo = '', qylx = '', openo = '' }: ScopeQuestion) =>
  page({
    ...access(),
    plugin: 'true',
    back: 'false',
    xfz: branches.includes(qylx) ? 'open' : 'close',
    ...(openo && { s: openo }),
    ...(cNo && { cNo }),
    entType: serviceKind(qylx),
  })

export const readingAddress = () => page({ ...access(), closeButton: 'true', plugin: 'true' })

// ---- Messages from the service

/** Checks whether a message is a selection, because the service can post other messages too. */
export const isSelection = (posted: unknown): posted is BusinessScopeSelection =>
  Array.isArray((posted as BusinessScopeSelection | null)?.selectList)

const codes = (items: ScopeItem[]) => items.map((item) => item.scopeCode).join(';')

export function scopeResult(selection: BusinessScopeSelection): BusinessScopeResult {
  const { selectList, jyfwStr, cNo } = selection
  const general = selection.genSelectList ?? []
  const permitted = selection.perSelectList ?? []
  const byBranch = new Set(selection.limitSelectList?.map((item) => item.scopeCode))
  const wording = (item: ScopeItem) => item.standardItem + (byBranch.has(item.scopeCode) ? '【分支机构经营】' : '')
  const permitText = permitted.map((item) => item.standardItem).join('；')
  return {
    jyfwData: JSON.stringify(selection),
    busscopecode: `${codes(general)},${codes(permitted)}`,
    busscope1: `${general.map(wording).join('；')} ${permitText}`,
    permitText,
    permitCode: codes(permitted),
    firstcode: selectList[0]?.scopeCode ?? '',
    firstName: selectList[0]?.standardItem ?? '',
    jyfwStr,
    cNo,
    permitType: permitted.map((item) => `${item.permitType};`).join(''),
  }
}

/** Permit type 1 means that an item needs a permit before the licence. Type 6 means that it is on the negative list. */
export const needsPermitFirst = ({ permitType }: BusinessScopeResult) => permitType.includes('1')
export const onNegativeList = ({ permitType }: BusinessScopeResult) => permitType.includes('6')

// ---- Scopes that the smart-approval mode can't register

/** Scopes that need filings with other departments. */
const multiCertificate = `
  气象信息服务 货物和技术进出口 货物及技术进出口 货物进口 货物出口 进出口代理 国营贸易管理货物的进出口 农作物种子进出口
  食用菌菌种进出口 水产苗种进出口 林木种子进出口 草种进出口 出版物进口 艺术品进出口 药品进出口 有毒化学品进出口 新化学物质进口
  新型铁路机车车辆进口 黄金及其制品进出口 弩进口 可用作原料的固体废物进口 货物进出口 货物或技术进出口 报关业务 技术进出口 门卫
  巡逻 守护 押运 随身护卫 安全检查 安全技术防范 安全风险评估服务 废旧金属回收 粮油仓储 粮食仓储 食用油仓储 资产评估
  资产评估专业服务 劳务派遣 房地产中介服务 房地产经纪服务 房地产居间代理服务 工程造价专业咨询服务 物业服务 物业管理
  生产经营农作物种子 再生资源回收 再生资源加工 国际货物运输代理 二手车交易市场经营 二手车经营 二手车拍卖 二手车经纪 汽车生产
  汽车总经销 汽车进口 汽车销售 图书出租 报纸出租 期刊出租 电子出版物出租 出版物零售 出版物批发 国内旅游招徕 国内旅游咨询服务
  入境旅游招徕 入境旅游咨询服务 出境旅游招徕 出境旅游咨询服务 边境旅游招徕 边境旅游咨询服务`
  .trim()
  .split(/\s+/)

/** A scope without the exceptions that its brackets name, such as "（不含劳务派遣）". An inner pair of brackets goes first. */
function withoutExceptions(scope: string): string {
  const shorter = scope.replace(/[（(]([^（()）]*)[）)]/g, (_, note: string) => ` ${note.replace(/(不含|除).*/s, '')} `)
  return shorter === scope ? scope : withoutExceptions(shorter)
}

/** A message that says why a scope can't be accepted. `undefined` if the scope can be accepted. */
export async function scopeFault(scope: BusinessScopeResult): Promise<string | undefined> {
  const { jyfwStr } = scope
  if (!smartMode()) return
  if (needsPermitFirst(scope)) return '当前不支持前置许可填报，请前往网页版申报企业(个体)'
  if (onNegativeList(scope)) return '当前不支持负面清单填报，请前往网页版申报企业(个体)'
  const included = withoutExceptions(jyfwStr)
  if (multiCertificate.some((phrase) => included.includes(phrase)))
    return '经营范围涉及多证合一备案，当前不支持多证合一备案填报，请前往网页版申报企业(个体)'
  const separated = await call('radedeout.queryZzfl', { opscope: jyfwStr }).catch((error) => {
    if (error instanceof NoReply) return { done: false as const }
    throw error
  })
  if (!separated.done) return '信息校验失败'
  if (separated.value.length) return '经营范围涉及证照分离备案，当前不支持证照分离填报，请前往网页版申报企业(个体)'
}
