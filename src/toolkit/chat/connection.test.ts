/*
 * Checks when `Connection` opens a socket again, when it stops, and what it sends and reports. A
 * played line stands in for the socket, and fake timers that start at 0 let the tests compare the
 * moments of the attempts in seconds.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Connection } from './connection'
import { PlayedLine } from './played-line'

beforeEach(() => void vi.useFakeTimers({ now: 0 }))
afterEach(() => void vi.useRealTimers())

const start = () => {
  const line = new PlayedLine()
  const heard: unknown[] = []
  const connection = new Connection(line.connect, {
    opened: () => heard.push('opened'),
    received: ({ msgtype }) => heard.push(msgtype),
    closed: (final) => heard.push(final ? 'ended' : 'broken'),
  })
  return { line, heard, connection }
}
const seconds = (count: number) => vi.advanceTimersByTime(count * 1000)

test('a broken connection is opened again; the pauses get longer, and are short again after a success', () => {
  const { line } = start()
  line.open()
  line.end(1006)
  // Each attempt is ended in the second in which it begins, so the gaps in `begun` are exactly the
  // pauses: three of 3 seconds, then 13 for each further one (9, 22, 35).
  for (let second = 0; second < 40; second++) {
    seconds(1)
    if (line.begun.at(-1) === second + 1) line.end(1006)
  }
  expect(line.begun).toEqual([0, 3, 6, 9, 22, 35])
  // The clock goes from 40 to 48, when the next attempt is due (35 + 13). Its success resets the
  // count, so the next pause is 3 seconds again.
  seconds(8)
  line.open()
  line.end(1005)
  seconds(3)
  expect(line.begun.slice(6)).toEqual([48, 51])
})

test.each<[string, (given: ReturnType<typeof start>) => void]>([
  ['a clean end', ({ line }) => line.end(1000)],
  ['a clean end with the other code', ({ line }) => line.end(10_000)],
  ['an end that the server has announced', ({ line, connection }) => (connection.finish(), line.end(1006))],
  ['leaving', ({ connection }) => connection.leave()],
  ['leaving between two attempts', ({ line, connection }) => (line.end(1006), connection.leave())],
])('no attempt follows after %s', (_, end) => {
  const given = start()
  given.line.open()
  end(given)
  seconds(100)
  expect(given.line.begun).toEqual([0])
  expect(given.line.closedWith).toContain(1000)
})

test('an attempt that takes too long is given up, and its later events are ignored', () => {
  const { line, heard } = start()
  const slow = line.current
  seconds(9)
  expect(line.begun).toEqual([0])
  // The attempt is given up after 10 seconds, and the pause of 3 seconds leads to 13.
  seconds(4)
  expect(line.begun).toEqual([0, 13])
  line.open(slow)
  line.tell({ msgtype: 'initialize' }, slow)
  // If this late event counted, code 1000 would end the talk for good.
  line.end(1000, slow)
  line.open()
  expect(heard).toEqual(['broken', 'opened'])
})

test('commands written before the connection is open are sent first, in their order; an open connection is kept alive', () => {
  const { line, heard, connection } = start()
  connection.send({ a: 'readMessage', data: { record_id: '1' } })
  connection.send({ a: 'getUploadMultipart' })
  expect(line.sent).toEqual([])
  line.open()
  connection.send({ a: 'clear' })
  // Pings are due every 28 seconds, so 57 seconds contain two, at 28 and 56.
  seconds(57)
  expect(line.sent.map(({ a }) => a)).toEqual(['readMessage', 'getUploadMultipart', 'clear', 'ping', 'ping'])
  expect(line.sent[0]).toEqual({ c: 'Message', a: 'readMessage', data: { record_id: '1' } })
  line.tell('no JSON')
  line.tell({ msgtype: 'initialize' })
  expect(heard).toEqual(['opened', 'initialize'])
})
