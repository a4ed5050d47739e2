import type { WebSocket } from 'ws'
import { clock } from './values.ts'

/** One message of a talk. Its sender is the person ("me") or a representative. */
export interface ChatRecord {
  id: number
  sender: string
  message: string
  /** 0 text, 1 picture, 2 file, 4 goods, 5 order. */
  message_type: number
  /** 0 not read yet, 1 read. */
  status: number
  time: number
}

/** All messages between one person and customer service. */
export interface Talk {
  id: number
  /** A visitor isn't logged in, and can read messages but not write any. */
  visitor: boolean
  records: ChatRecord[]
}

export const representatives = [
  { id: 'csr_1', nickname: '小林' },
  { id: 'csr_2', nickname: '小周' },
]

/** Questions and answers of earlier days. */
const earlier: [daysAgo: number, question: string, answer: string][] = [
  [9, '你好，我想开一家茶叶店，需要办什么？', '您好，可以办理个体工商户设立登记，在首页点“个体户设立”即可。'],
  [9, '需要去大厅吗？', '不需要，全程在手机上办理。'],
  [9, '要准备哪些材料？', '身份证和经营场所的使用证明，例如房产证或租赁合同。'],
  [9, '租的房子可以吗？', '可以，请拍摄完整的租赁合同。'],
  [9, '名称怎么取？', '名称由行政区划、字号、行业和组织形式组成，系统会检查是否重名。'],
  [2, '名称通过了，下一步做什么？', '请继续填写设立登记信息，填写后由经营者签名。'],
  [2, '签名在哪里？', '在“办理进度”中找到这项业务，点“签名”。'],
  [2, '多久能拿到执照？', '材料齐全的，一般一个工作日内办结。'],
]

const day = 86_400_000

/** The earlier talk of a sample person. It is longer than one page, so that there are older messages to load. */
function earlierTalk(): ChatRecord[] {
  const lines = earlier.flatMap(([daysAgo, question, answer]) => [
    { daysAgo, sender: 'me', message: question },
    { daysAgo, sender: representatives[0].id, message: answer },
  ])
  const begun = Date.parse(`${clock().slice(0, 10)}T09:30:00+08:00`)
  return lines.map(({ daysAgo, ...line }, at) => ({ id: at + 1, ...line, message_type: 0, status: 1, time: begun - daysAgo * day }))
}

/** The chat server's memory at the start. */
export const firstChat = () => ({
  onDuty: true,
  representative: representatives[0],
  /** The keys are ids of people's registration records, or visitors' tokens. */
  talks: new Map<string, Talk>([['R-geren', { id: 1, visitor: false, records: earlierTalk() }]]),
  /** The key of the talk for each connection's token. Upload policies (codes that permit one upload) are kept here too. */
  tokens: new Map<string, string>(),
  wires: new Map<WebSocket, Talk>(),
  /** Messages that people left while no representative was on duty. */
  left: [] as Record<string, string>[],
  files: new Map<string, { type: string; body: Buffer }>(),
  lastId: 1000,
})
export type Chat = ReturnType<typeof firstChat>

export function talkOf({ talks }: Chat, owner: string, visitor: boolean): Talk {
  const talk = talks.get(owner) ?? { id: talks.size + 1, visitor, records: [] }
  talks.set(owner, talk)
  return talk
}

const pageSize = 10

/**
 * One page of a talk, with its messages grouped by minute. Page 1 has the newest messages, in the order in which they were
 * written. On all other pages, each group begins with its newest message.
 */
export function chatPage({ records }: Talk, page: number) {
  const end = records.length - (page - 1) * pageSize
  const shown = records.slice(Math.max(0, end - pageSize), Math.max(0, end))
  const groups = new Map<string, ChatRecord[]>()
  for (const record of shown) {
    const datetime = clock(record.time).slice(0, 16)
    groups.set(datetime, [...(groups.get(datetime) ?? []), record])
  }
  const chat_record = [...groups].map(([datetime, data]) => ({ datetime, data: page > 1 ? data.reverse() : data }))
  return { page, next_page: end > pageSize ? page + 1 : 'done', chat_record }
}
