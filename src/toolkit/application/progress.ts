import type { ProgressRow } from '@/app/operations/login'
import { call, valueOrThrow } from '@/app/request'
import { smartMode } from '@/app/settings'
import { push, replace, type Query } from '@/platform/pages'
import { openOrSay, formPage, type PageWithQuery } from './form-page'
import { getlicence } from './licence'

/** What decides where an action of a row leads. */
interface Asked {
  row: ProgressRow
  /** The server's page behind the action. */
  address: string
  /** What that address says: the name record's `id`, the information flow. */
  params: Query
  /** The information flow under which the row's matter was looked up. */
  flow: string
  /** The page that the matter has for its industry. */
  industry?: string
}
/** Words refuse. Nothing: the row can't be opened in this app. */
type Answer = PageWithQuery | string | undefined

const resultPage = 'pages/mine/jindu/jdResult'
const signPage = 'pages/mine/jindu/stepsign'
const companies = '内资公司设立登记'

/**
 * Which page goes on with a row: the first line whose test holds. A new kind of row is a new line, above the more
 * general ones; what it must ask the server first stands in a function below.
 */
const pageTests: [when: (asked: Asked) => boolean, way: (asked: Asked) => Answer | Promise<Answer>][] = [
  [({ industry }) => Boolean(industry), ({ row, flow, industry }) => formPage({ infoflowId: flow, serialNo: row.SERIAL_NO }, industry)],
  [({ row }) => row.APPLY_SUBJECT_NAME === companies && smartMode(), () => '当前智能登记业务只支持个体工商户办理，企业请前往网页版申报！'],
  [({ address }) => /napout.*base_name_info\.jsp/.test(address), (asked) => applicationPage(asked, resultPage)],
  [({ address }) => address.includes('napout'), namePage],
  [({ address }) => address.includes('radedeout'), (asked) => applicationPage(asked)],
]

/** Where a name is composed, by the matter that it is declared for. */
const namePages: Record<string, string> = {
  个体户设立登记: 'pages/index/matter/declare/personal/permanage/permanage',
  [companies]: 'pages/index/matter/declare/commonly/manage/manage',
}

/** A name still under declaration: its persons are confirming themselves, or it is being composed. */
async function namePage({ row, params }: Asked): Promise<Answer> {
  const query = { serialNo: row.SERIAL_NO, id: params.id }
  const signers = await call('radede.getNapRealNameList', { nameId: params.id })
  if (!signers.done) return signers.words
  if (signers.value.length) return ['pages/index/matter/declare/commonly/namefollow/namefollow', query]
  const page = namePages[row.APPLY_SUBJECT_NAME]
  return page ? [page, query] : undefined
}

/** An application with a form: on the page of its approved name, or in the form itself. */
async function applicationPage({ row, params }: Asked, page?: string): Promise<Answer> {
  const found = await call('radedeout.getInfoflowIdBySerialNo', { serialNo: row.SERIAL_NO })
  if (!found.done) return found.words
  const { id = '' } = params
  const serialNo = row.SERIAL_NO
  const infoflowId = (params.infoflowId !== 'undefined' && params.infoflowId) || found.value.infoflowId
  if (!infoflowId) return [resultPage, { id, serialNo }]
  const type = found.value.businessType
  const ywlx: Query = type && type !== '20' ? { ywlx: type } : {}
  if (page) return [page, { id, serialNo, infoflowId, ...ywlx }]
  return formPage({ serialNo, infoflowId, ...ywlx })
}

/** The server writes an address with escapes of two digits, and of "u" and four. */
const readable = (text: string) =>
  text.replace(/%u([\da-f]{4})|%([\da-f]{2})/gi, (_, long, short) => String.fromCharCode(parseInt(long ?? short, 16)))

/** The query of a row's address, a server page ending in ".jsp". */
function addressParams(address: string): Query {
  const at = address.indexOf('p?')
  if (at < 0) return {}
  const pairs = address
    .slice(at + 2)
    .split('&')
    .map((pair) => pair.split('='))
  return Object.fromEntries(pairs.map(([key, value = '']) => [key, readable(value)]))
}

const splitList = (text?: string) => (text ?? '').split(';').filter(Boolean)

/** The address behind an action: a row has one for all of them, or one for each. */
function addressOf({ HANDLE_NAME, HANDLE_URL }: ProgressRow, label: string) {
  const [labels, addresses] = [splitList(HANDLE_NAME), splitList(HANDLE_URL)]
  return addresses.length === labels.length ? (addresses[labels.indexOf(label)] ?? addresses[0]) : HANDLE_URL
}

/** The name record that a row is about. */
export const nameOfRow = ({ HANDLE_URL }: ProgressRow) => (HANDLE_URL?.includes('napout') ? addressParams(splitList(HANDLE_URL)[0]).id : '')

export const noFilters = { applyNo: '', applyTime_start: '', applyTime_end: '', applySubjectName: '' }

/** The person's applications, newest first; in the smart mode those alone that it knows. */
export const readProgress = (filters = noFilters, bizState = '', start = 0, limit = 10) =>
  valueOrThrow(
    call('psout.queryYwList', {
      needTotal: true,
      isDelete: '1',
      ...filters,
      start,
      limit,
      ...(smartMode() && { applyType: 'ZNDJ' }),
      bizState,
    }),
  )

/** What a row is about: its business, or the matter where none is named yet. The server writes a missing name as "null". */
export const headline = ({ ENT_NAME, APPLY_SUBJECT_NAME }: ProgressRow) => (ENT_NAME !== 'null' && ENT_NAME) || APPLY_SUBJECT_NAME

/** What an application is about, where it stands among the newest. */
export async function nameInProgress(serialNo: string) {
  const row = (await readProgress(noFilters, '', 0, 50)).find(({ SERIAL_NO }) => SERIAL_NO === serialNo)
  return row && headline(row)
}

/** The action without which the office can't go on with a row. */
export const pendingAction = ({ HANDLE_NAME }: ProgressRow) => splitList(HANDLE_NAME).find((action) => /签名|补正|修改/.test(action))

/** Where an action of a row leads. */
export async function pageForAction(row: ProgressRow, label: string): Promise<Answer> {
  if (label === '签名' && row.NEW_STATE === 'WaitPreAudit') return [signPage, { serialNo: row.SERIAL_NO }]
  const address = addressOf(row, label)
  const flow = /=([^&=]*)/.exec(address ?? '')?.[1]
  if (!flow) return
  const matter = await call('olmu.out.getInfoFlowAndParam', { infoflowId: flow })
  if (!matter.done) return matter.words
  if (!matter.value) return
  const asked = { row, address, flow, params: addressParams(address), industry: matter.value.belongIndustry }
  return pageTests.find(([when]) => when(asked))?.[1](asked)
}

interface Action {
  text: string
  when?: (row: ProgressRow) => boolean
  tap: (row: ProgressRow) => unknown
}

/** What every row offers beside the actions that the server names for it. */
const usualActions: Action[] = [
  {
    text: '进度查询',
    // What the row says of its application goes along in memory: an address could say anything.
    tap: (row) => push('pages/mine/jindu/jindudetail', { serial_no: row.SERIAL_NO }, row),
  },
  { text: '证照出示', when: ({ NEW_STATE }) => NEW_STATE === 'Permit', tap: ({ SERIAL_NO }) => getlicence(SERIAL_NO) },
]

/** A row's buttons, the server's own first. */
export const rowActions = (row: ProgressRow): Action[] => [
  ...splitList(row.HANDLE_NAME).map((text) => ({ text, tap: async () => openOrSay(await pageForAction(row, text), replace) })),
  ...usualActions.filter(({ when }) => when?.(row) ?? true),
]
