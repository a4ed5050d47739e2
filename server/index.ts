import type { IncomingMessage, ServerResponse } from 'node:http'
import { findAccount, sampleSalt } from './accounts.ts'
import { files, uploadTest } from './archive.ts'
import { declined, readArgs, Refusal } from './operation.ts'
import { materials } from './materials.ts'
import { operations } from './operations/index.ts'
import { expression } from './pictures/chat.ts'
import { controls } from './sandbox.ts'
import type { Address } from './services/address.ts'
import { chatService, chatSocket } from './services/chat.ts'
import { formEngine, formEngineScripts } from './services/form-engine.ts'
import { knowledge } from './services/knowledge.ts'
import { maps } from './services/map.ts'
import { authorisePage } from './services/portal.ts'
import { recognition } from './services/recognition.ts'
import { scopeAuthCode, scopeService } from './services/scope-page.ts'
import { webForms } from './services/web-forms.ts'
import { createWorld, type World } from './world.ts'

/** Addresses that aren't operations, by the beginning of their path. */
const addresses: Record<string, Address> = {
  ...chatService,
  ...files,
  ...formEngine,
  ...knowledge,
  ...maps,
  ...materials,
  ...recognition,
  ...scopeService,
  ...webForms,
}

const dispatcher = '/mobileserver/command/dispatcher/com.ostrel.vordex.mobileServer.command.VordexMobileAPICommandDispatch'
const loginPage = '<html><form action="/psout/jsp/vordex/psout/network/login.jsp"></form></html>'

/** The deployment settings that the app gets from the stand-in server. The control page can change them. */
const deployment = {
  passwordSalt: sampleSalt,
  appkey: '0a1b2c3d4e',
  zeqClientId: '00000000-0000-4000-8000-000000000000',
  supportHotline: '12345',
  scopeAuthCode,
  chat: { baseURL: '', https_switch: false, expression },
  formEngineScripts,
  foodLicenceProcess: '0f1e2d3c4b5a69788796a5b4c3d2e1f0',
  h5webviewUrl: '/webforms/app/',
  standIn: true,
  uploadTestDocId: uploadTest,
}

const script = { code: '0', result: '<script>top.location="/psout/"</script>' }

async function readBody(request: IncomingMessage) {
  const parts: Buffer[] = []
  for await (const part of request) parts.push(part as Buffer)
  return Buffer.concat(parts)
}

const session = (request: IncomingMessage) => /psout_sso_token=(\w+)/.exec(request.headers.cookie ?? '')?.[1] ?? ''

/**
 * Whether a page of another origin has sent the request. A proxy can change the host. Then only the browser's own header says that
 * the origin is the same.
 */
function isForeign({ headers }: IncomingMessage) {
  const { origin, host } = headers
  return origin !== undefined && origin.split('//')[1] !== host && headers['sec-fetch-site'] !== 'same-origin'
}

/** Carries out one operation, as the mobile server's dispatcher does. */
async function dispatch(world: World, form: URLSearchParams, token: string, origin: string) {
  const code = form.get('serviceCode') ?? ''
  const operation = operations[code]
  if (!operation) return { code: '404', errMsg: `未知的服务${code}`, result: '', status: 'false' }
  const user = findAccount(world, world.sessions.get(token) ?? '')
  if (operation.login && !user) return script
  const args = readArgs(code, operation, form)
  if (typeof args === 'string' && operation.args) {
    console.warn(`stand-in: ${args}`)
    return { code: '400', errMsg: args, result: '', status: 'false' }
  }
  const result = await operation.run(args, { world, user: user!, origin })
  const envelope = { code: '0', status: 'true', errMsg: '', result: result instanceof Refusal ? '' : JSON.stringify(result) }
  return result instanceof Refusal ? { ...envelope, ...result.envelope } : envelope
}

/** Closes the connection in the middle of the reply. If it closed before the reply, the browser would repeat the call. */
function breakOff(response: ServerResponse) {
  response.writeHead(200, { 'Content-Length': '1000' })
  response.write('{', () => response.destroy())
}

type Next = (error?: unknown) => void

/** A stand-in of the regulator's mobile server, with a memory of its own. */
export function createStandIn() {
  const world = createWorld()

  const answer = async (request: IncomingMessage, response: ServerResponse, next: Next) => {
    const origin = `http://${request.headers.host}`
    const url = new URL(request.url ?? '/', origin)
    const send = (type: string, body: string | Buffer, status = 200) => {
      response.writeHead(status, { 'Content-Type': `${type};charset=UTF-8`, 'Cache-Control': 'no-store' })
      response.end(body)
    }
    const json = (value: unknown) => send('application/json', JSON.stringify(value))

    // Otherwise any website that a developer visits could change the app's settings, and so run its scripts in the app.
    if (url.pathname.startsWith('/sandbox') && isForeign(request)) return send('text/plain', '', 403)
    const control = controls[`${request.method} ${url.pathname}`]
    if (control) return json(control(world, request.method === 'POST' ? JSON.parse(String(await readBody(request)) || '{}') : {}))
    if (url.pathname.startsWith('/sandbox') && !url.pathname.includes('.')) {
      request.url = '/sandbox/index.html'
      return next()
    }
    if (url.pathname === '/pdfs/web/viewer.html') {
      request.url = '/sandbox/viewer.html'
      return next()
    }
    const address = Object.keys(addresses).find((start) => url.pathname.startsWith(start))
    if (address) {
      const body = await readBody(request)
      const headers = { 'Content-Type': request.headers['content-type'] ?? '' }
      const form = () => new Response(body, { headers }).formData()
      const found = await addresses[address]({ world, url, body: String(body), form })
      return found ? send(found.type, found.body) : send('text/plain', '', 404)
    }
    // If the app is served from a subfolder, the path begins with that folder. So only the end of the path is compared.
    if (url.pathname.endsWith('/deployment.json')) return json({ ...deployment, ...world.settings })
    switch (url.pathname) {
      case '/through/api/version/getNewVersion':
        return json({ code: 0, data: world.version ?? {} })
      case '/yrvan/auth2.0/authorize': {
        const answer = authorisePage(world, url.searchParams, origin)
        if ('page' in answer) return send('text/html', answer.page)
        response.writeHead(302, { Location: answer.to })
        return response.end()
      }
      case dispatcher: {
        const form = new URLSearchParams(String(await readBody(request)))
        const at = world.next.findIndex(({ operation }) => operation === form.get('serviceCode'))
        const [ending] = at < 0 ? [] : world.next.splice(at, 1)
        // Both replies mean that the login has expired. So the login must also be invalid for all later calls.
        if (ending?.reply === 'loginPage' || ending?.reply === 'script') world.sessions.delete(session(request))
        if (ending?.reply === 'break') return breakOff(response)
        if (ending?.reply === 'loginPage') return send('text/html', loginPage)
        if (ending?.reply === 'script') return json(script)
        if (ending?.reply === 'refuse') return json({ code: '1', status: 'false', errMsg: ending.message ?? '操作失败', result: '' })
        if (ending?.reply === 'empty') return json({ code: '0', status: 'true', errMsg: '', result: '{}' })
        if (ending?.reply === 'decline')
          return json({ code: '0', status: 'true', errMsg: '', result: JSON.stringify(declined(ending.message ?? '')) })
        if (ending?.reply === 'late') await new Promise((resolve) => setTimeout(resolve, 1500))
        const token = session(request)
        // Every call with the cookie of an expired login gets the login page, even the call that logs in.
        if (token && !findAccount(world, world.sessions.get(token) ?? '')) return send('text/html', loginPage)
        const reply = await dispatch(world, form, token, origin)
        if (ending?.reply === 'lost') return breakOff(response)
        return json(reply)
      }
    }
    next()
  }
  return { answer, upgrade: chatSocket(world) }
}
