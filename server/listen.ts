import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { createStandIn } from './index.ts'

/** Starts the stand-in server without the app, on a free port of this machine. Tests without a browser use it. */
export async function listen() {
  const standIn = createStandIn()
  const server = createServer((request, response) => {
    void standIn.answer(request, response, () => {
      response.writeHead(404).end()
    })
  })
  server.on('upgrade', standIn.upgrade)
  // By default, idle connections are closed after 5 s. On a busy machine, a test could send its next request at that moment.
  server.keepAliveTimeout = 0
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  return {
    port: String((server.address() as AddressInfo).port),
    close: () => new Promise((resolve) => server.close(resolve)),
  }
}
