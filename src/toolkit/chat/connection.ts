import { withoutNull, type Reply } from '@/app/operations/row'

/** The app sends commands to the chat server and gets events from it. */
export interface ChatCommand {
  a: string
  data?: Record<string, unknown>
}
export interface ChatEvent {
  msgtype: string
  code?: number | string
  msg?: string
  data: Reply
  user_id?: string | number
  modulename?: string
}

/** Some servers write a boolean as text. */
export const isSet = (flag: unknown) => !['', '0', 'false'].includes(String(flag ?? ''))

export type Socket = Pick<WebSocket, 'send' | 'close' | 'onopen' | 'onmessage' | 'onclose'>

interface Listener {
  opened: () => void
  received: (event: ChatEvent) => void
  /** If `final`, the connection is not opened again. */
  closed: (final: boolean) => void
}

/** The pauses between a broken connection and the next attempt. The last pause is repeated for all further attempts. */
const pauses = [3000, 3000, 3000, 13_000]
/** The longest time to wait for a connection, or for an expected answer. */
const patience = 10_000
const keepAlive = 28_000

/** If the connection closes with one of these codes, the talk is over. The usual code is 1000, but some servers write 10000. */
const cleanEnds = [1000, 10_000]

/** The connection to the chat server. It uses one socket at a time. If the socket breaks, a new one is opened. */
export class Connection {
  open = false
  private readonly connect: () => Socket
  private readonly listener: Listener
  private socket?: Socket
  private timer?: ReturnType<typeof setTimeout>
  /** Commands that wait until a socket is open. They are sent first. */
  private waiting: string[] = []
  private attempts = 0
  private final = false

  constructor(connect: () => Socket, listener: Listener) {
    this.connect = connect
    this.listener = listener
    this.attempt()
  }

  send({ a, data }: ChatCommand) {
    const frame = JSON.stringify({ c: 'Message', a, data })
    if (this.open) this.socket!.send(frame)
    else this.waiting.push(frame)
  }

  /**
   * A connection can be dead although nobody has closed it. If `answered` isn't true in time, the connection counts as broken.
   */
  expect(answered: () => boolean) {
    setTimeout(() => this.open && !answered() && this.onEnd(), patience)
  }

  /** The connection isn't opened again after it ends. */
  finish() {
    this.final = true
  }

  leave() {
    this.finish()
    clearTimeout(this.timer)
    this.drop()
  }

  private after(ms: number, work: () => void) {
    clearTimeout(this.timer)
    this.timer = setTimeout(work, ms)
  }

  /** Later events of a dropped socket are ignored. */
  private drop() {
    const { socket } = this
    this.socket = undefined
    this.open = false
    socket?.close(1000)
  }

  private attempt() {
    const socket = this.connect()
    this.socket = socket
    const current =
      <Given>(work: (given: Given) => void) =>
      (given: Given) =>
        this.socket === socket && work(given)
    socket.onopen = current(() => {
      this.open = true
      this.attempts = 0
      for (const frame of this.waiting.splice(0)) socket.send(frame)
      this.stayAlive()
      this.listener.opened()
    })
    socket.onmessage = current(({ data }: MessageEvent) => this.receive(data))
    socket.onclose = current(({ code }: CloseEvent) => this.onEnd(code))
    this.after(patience, () => this.onEnd())
  }

  private receive(frame: string) {
    let event: ChatEvent
    try {
      event = withoutNull(frame) ?? {}
    } catch {
      return
    }
    this.listener.received({ ...event, data: event.data ?? {} })
  }

  private stayAlive() {
    this.after(keepAlive, () => {
      this.send({ a: 'ping' })
      this.stayAlive()
    })
  }

  private onEnd(code?: number) {
    this.drop()
    const final = this.final || cleanEnds.includes(code ?? 0)
    if (final) clearTimeout(this.timer)
    else this.after(pauses[Math.min(this.attempts++, pauses.length - 1)], () => this.attempt())
    this.listener.closed(final)
  }
}
