/*
 * Stands in for a WebSocket: `connect` hands out sockets that record what is sent and closed, and
 * the test fires their events through `open`, `tell` and `end`.
 */
import type { ChatCommand, Socket } from './connection'

/** For tests: a chat server that does only what the test tells it. */
export class PlayedLine {
  /** When each attempt began, in seconds. */
  readonly begun: number[] = []
  readonly sent: ChatCommand[] = []
  readonly closedWith: unknown[] = []
  current!: Socket

  readonly connect = () => {
    this.begun.push(Math.round(performance.now() / 1000))
    this.current = {
      send: (text) => void this.sent.push(JSON.parse(String(text))),
      // Only notes the code. `onclose` runs when the test calls `end`.
      close: (code) => void this.closedWith.push(code),
      onopen: null,
      onmessage: null,
      onclose: null,
    }
    return this.current
  }

  /**
   * Without an argument this is the newest socket. Pass an earlier one to fire a late event on it.
   */
  open(socket = this.current) {
    socket.onopen!.call(socket as WebSocket, {} as Event)
  }

  end(code: number, socket = this.current) {
    socket.onclose!.call(socket as WebSocket, { code } as CloseEvent)
  }

  /**
   * A string goes out unchanged, so a test can also send text that isn't JSON.
   */
  tell(event: object | string, socket = this.current) {
    const data = typeof event === 'string' ? event : JSON.stringify(event)
    socket.onmessage!.call(socket as WebSocket, { data } as MessageEvent)
  }
}
