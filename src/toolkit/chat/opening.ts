import { listOrEmpty } from '@/app/operations/row'
import { getUserInfo } from '@/app/profile'
import { myRequest } from '@/app/request'
import { isPerson } from '@/app/session'
import { baseServiceConfig, baseServiceUrl } from '@/app/settings'
import { say } from '@/platform/ask'
import { NoReply, Refused } from '@/platform/http'
import { sound } from '@/platform/sound'
import { chatPicture, onChatHost, socketAddress, storedFile, uploadAddress, type Tokens } from './addresses'
import { isSet, type Socket } from './connection'
import { dismissedNotice, openedWith, visitorToken } from './kept'
import type { ChatRecord, Emoji } from './wording'

/** A tool beside the text input. It offers a list of records to send, or sends a picture. */
interface Tool {
  title: string
  icon_image: string
  data_api?: string
}

interface ChatConfig {
  announcement: string
  wss_switch: string | number
  /** 0: neither side sees that the other side is typing. 2: only customer service sees that the person is typing. */
  input_status_display: string | number
  ringing: string
  __CDN__?: string
  upload: { uploadurl: string; cdnurl: string; multipart?: Record<string, string> }
  toolbar: { expression?: unknown } & Partial<Record<'order' | 'goods' | 'file', Tool>>
}

/** A talk that the chat server has accepted. */
export interface Opened {
  config: ChatConfig
  tokens: Tokens
  expression: Emoji[]
  /** The representative whom the person wanted to talk to when the page was opened. */
  fixed_csr: string
  connect: () => Socket
  ring: () => void
}

/** The chat server has refused the talk. The message holds the server's words for the person. */
export class ChatRefused extends Refused {}

async function whoAsks() {
  const known = await getUserInfo()
  if (!known || !Object.keys(known.userInfo).length) return { userName: '', userId: '' }
  const { ID = '', CONTACTOR = '', ORGAN_NAME = '' } = known.userInfo
  return { userName: isPerson(known.user_login_info) ? CONTACTOR : ORGAN_NAME, userId: ID }
}

export async function openChat(): Promise<Opened> {
  const user = await whoAsks()
  const { token, fixed_csr } = openedWith
  const reply = await myRequest({
    url: baseServiceUrl.main('through/addons/kefu/index/initialize?modulename=index'),
    method: 'GET',
    form: { token, kefu_tourists_token: visitorToken.get(), fixed_csr, ...user },
  }).catch((error) => {
    throw error instanceof NoReply ? new NoReply('在线客服初始化失败,请重试~') : error
  })
  if (Number(reply.code) !== 1) throw new ChatRefused(reply.msg ?? '')
  const { config: sent, token_list, new_msg } = reply.data ?? {}
  const config: ChatConfig = {
    announcement: '',
    ringing: '',
    ...sent,
    upload: { uploadurl: '', cdnurl: '', ...sent?.upload },
    toolbar: { ...sent?.toolbar },
  }
  const tokens: Tokens = { ...token_list }
  if (tokens.kefu_tourists_token) visitorToken.set(tokens.kefu_tourists_token)
  if (config.announcement === dismissedNotice.get()) config.announcement = ''
  const ring = sound(storedFile(config.upload.cdnurl, config.ringing))
  if (isSet(new_msg)) ring()
  return {
    config,
    tokens,
    expression: baseServiceConfig.chat.expression.map(({ src, title }) => ({ title, picture: chatPicture(src) })),
    fixed_csr,
    connect: () => new WebSocket(socketAddress(Number(config.wss_switch) === 1, tokens, user.userName)),
    ring,
  }
}

const sayRefusal = async (words: string) => void (await say(words, { title: '温馨提示' }))

/** Uploads a picture. Gives its path on the server, or `undefined` after a refusal. */
export async function uploadPicture({ config: { upload }, tokens }: Opened, file: File): Promise<string | undefined> {
  const parts = new FormData()
  for (const [name, value] of Object.entries(upload.multipart ?? {})) parts.append(name, value)
  parts.append('file', file)
  const reply = await myRequest({ url: uploadAddress(upload.uploadurl, tokens), parts })
  return Number(reply.code) === 1 ? reply.data.url : sayRefusal(reply.msg || '上传失败，请稍后重试')
}

/** The records that a tool offers, or `undefined` after a refusal. */
export async function toolRecords({ data_api = '' }: Tool): Promise<ChatRecord[] | undefined> {
  const request = { url: onChatHost(data_api), method: 'GET', form: { token: openedWith.token } } as const
  const reply = await myRequest(request).catch((error) => {
    if (error instanceof NoReply) return {}
    throw error
  })
  return Number(reply.code) === 1 ? listOrEmpty(reply.data) : sayRefusal(reply.msg || '网络请求失败，请重试！')
}
