import { withoutNull, type Reply } from '@/app/operations/row'

/** What the chat server is told, and what it tells. */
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

/** Some servers write a truth value as text. */
export const isSet = (flag: unknown) => !['', '0', 'false'].includes(String(flag ?? ''))

export type Socket = Pick<WebSocket, 'send' | 'close' | 'onopen' | 'onmessage' | 'onclose'>

interface Listener {
  opened: () => void
  received: (event: ChatEvent) => void
  /** `final`: no further attempt follows. */
  closed: (final: boolean) => void
}

/** How long after an unclean end the next attempt begins; the last pause holds for all further ones. */
const pauses = [3000, 3000, 3000, 13_000]
/** How long an attempt, and an answer that has to come, may take. */
const patience = 10_000
const keepAlive = 28_000

/** The server and the app end a talk with 1000; some servers write 10000. */
const cleanEnds = [1000, 10_000]

/** The line to the chat server: one socket at a time, opened again whenever it breaks. */
export class Connection {
  open = false
  private readonly connect: () => Socket
  private readonly listener: Listener
  private socket?: Socket
  private timer?: ReturnType<typeof setTimeout>
  /** Written while nothing was open; goes out first. */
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

  /** A line may be dead although nothing has closed it: without the answer in time it counts as broken. */
  expect(answered: () => boolean) {
    setTimeout(() => this.open && !answered() && this.onEnd(), patience)
  }

  /** The next end is the last one. */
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

  /** What a dropped socket still reports doesn't count. */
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
