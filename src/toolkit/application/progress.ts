import type { ProgressRow } from '@/app/operations/login'
import { call, valueOrThrow } from '@/app/request'
import { smartMode } from '@/app/settings'
import { push, replace, type Query } from '@/platform/pages'
import { openOrSay, formPage, type PageWithQuery } from './form-page'
import { getlicence } from './licence'

/** The facts that decide which page an action in the progress list opens. */
interface Asked {
  row: ProgressRow
  /** The address of the server's page that belongs to the action. */
  address: string
  /** The query of `address`, such as the name record's `id` or the information flow. */
  params: Query
  /** The information flow that was used to look up the row's matter. */
  flow: string
  /** The industry of the row's matter. If the matter has an industry, it decides the page. */
  industry?: string
}
/** A page, a message that is shown instead, or `undefined` if this app can't open the row. */
type Answer = PageWithQuery | string | undefined

const resultPage = 'pages/mine/jindu/jdResult'
const signPage = 'pages/mine/jindu/stepsign'
const companies = '内资公司设立登记'

/**
 * The first true test decides which page opens for a row. For a new kind of row, add a line above the more general tests. If the
 * server must be asked first, write a function for it below.
 */
const pageTests: [when: (asked: Asked) => boolean, way: (asked: Asked) => Answer | Promise<Answer>][] = [
  [({ industry }) => Boolean(industry), ({ row, flow, industry }) => formPage({ infoflowId: flow, serialNo: row.SERIAL_NO }, industry)],
  [({ row }) => row.APPLY_SUBJECT_NAME === companies && smartMode(), () => '当前智能登记业务只支持个体工商户办理，企业请前往网页版申报！'],
  [({ address }) => /napout.*base_name_info\.jsp/.test(address), (asked) => applicationPage(asked, resultPage)],
  [({ address }) => address.includes('napout'), namePage],
  [({ address }) => address.includes('radedeout'), (asked) => applicationPage(asked)],
]

/** The pages on which people put a name together, by the matter that needs the name. */
const namePages: Record<string, string> = {
  个体户设立登记: 'pages/index/matter/declare/personal/permanage/permanage',
  [companies]: 'pages/index/matter/declare/commonly/manage/manage',
}

/**
 * The page for a name that is still being declared. If people must confirm their identity for the name, it is the page for this
 * confirmation. Otherwise, it is the page where the name is put together.
 */
async function namePage({ row, params }: Asked): Promise<Answer> {
  const query = { serialNo: row.SERIAL_NO, id: params.id }
  const signers = await call('radede.getNapRealNameList', { nameId: params.id })
  if (!signers.done) return signers.words
  if (signers.value.length) return ['pages/index/matter/declare/commonly/namefollow/namefollow', query]
  const page = namePages[row.APPLY_SUBJECT_NAME]
  return page ? [page, query] : undefined
}

/**
 * The page to open for an application. This is `page`, or the application's form if `page` is missing. If no form was saved yet,
 * it is always the page of the approved name.
 */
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

/** The server escapes the characters of an address as "%" with two digits, or as "%u" with four. */
const readable = (text: string) =>
  text.replace(/%u([\da-f]{4})|%([\da-f]{2})/gi, (_, long, short) => String.fromCharCode(parseInt(long ?? short, 16)))

/** The query of a row's address. The address is a server page ending in ".jsp", so the query begins after "p?". */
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

/** The address that belongs to an action. A row has one address for all its actions, or one address for each action. */
function addressOf({ HANDLE_NAME, HANDLE_URL }: ProgressRow, label: string) {
  const [labels, addresses] = [splitList(HANDLE_NAME), splitList(HANDLE_URL)]
  return addresses.length === labels.length ? (addresses[labels.indexOf(label)] ?? addresses[0]) : HANDLE_URL
}

/** The id of the name record that a row is about. */
export const nameOfRow = ({ HANDLE_URL }: ProgressRow) => (HANDLE_URL?.includes('napout') ? addressParams(splitList(HANDLE_URL)[0]).id : '')

export const noFilters = { applyNo: '', applyTime_start: '', applyTime_end: '', applySubjectName: '' }

/** The person's applications, newest first. In the smart mode, only applications of that mode are listed. */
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

/** The name of a row's enterprise, or the matter if there is no name yet. The server writes a missing name as "null". */
export const headline = ({ ENT_NAME, APPLY_SUBJECT_NAME }: ProgressRow) => (ENT_NAME !== 'null' && ENT_NAME) || APPLY_SUBJECT_NAME

/** The action that the person must take before the office can go on. */
export const pendingAction = ({ HANDLE_NAME }: ProgressRow) => splitList(HANDLE_NAME).find((action) => /签名|补正|修改/.test(action))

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

const showLicence = '证照出示'
/** The actions that this app adds to a row. All other actions come from the server. */
const usualActions: Action[] = [
  {
    text: '进度查询',
    // The row is passed in memory, not in the address, because anybody could write false facts about the application into an
    // address.
    tap: (row) => push('pages/mine/jindu/jindudetail', { serial_no: row.SERIAL_NO }, row),
  },
  { text: showLicence, when: ({ NEW_STATE }) => NEW_STATE === 'Permit', tap: ({ SERIAL_NO }) => getlicence(SERIAL_NO) },
]

/** A row's buttons. The buttons that the server names come first. */
export const rowActions = (row: ProgressRow): Action[] => [
  ...splitList(row.HANDLE_NAME).map((text) => ({ text, tap: async () => openOrSay(await pageForAction(row, text), replace) })),
  ...usualActions.filter(({ when }) => when?.(row) ?? true),
]

/** The action that people most likely want: what they still have to do, else the licence, else the first action. */
export function likelyAction(row: ProgressRow) {
  const actions = rowActions(row).map(({ text }) => text)
  return pendingAction(row) ?? actions.find((text) => text === showLicence) ?? actions[0]
}
