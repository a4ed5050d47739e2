// Prints sizes and times of the app. A bad figure doesn't make this script fail.
import { readdirSync, readFileSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { browsers, findChromium, installPackages, run } from './setup.js'

installPackages()
const executablePath = await findChromium(browsers)
for (const mode of ['production', 'standin'])
  if (run('npx', ['--no-install', 'vite', 'build', '--mode', mode, '--logLevel', 'warn'])) process.exit(1)

const { chromium } = await import('playwright-core')
const { preview } = await import('vite')
const server = await preview({
  mode: 'standin',
  build: { outDir: 'dist/standin' },
  preview: { host: '127.0.0.1', port: 0 },
  logLevel: 'error',
})
// Otherwise an idle connection could be closed just when this script sends its next request.
server.httpServer.keepAliveTimeout = 0
const url = `http://127.0.0.1:${server.httpServer.address().port}/`
const browser = await chromium.launch({ executablePath })

const kilobytes = (bytes) => `${(bytes / 1024).toFixed(0)} KB`
const middle = (figures) => figures.sort((a, b) => a - b)[figures.length >> 1]
const say = (what, figure) => console.log(`${what.padEnd(62)} ${figure}`)

async function newPhone() {
  const context = await browser.newContext({ viewport: { width: 375, height: 740 }, isMobile: true, hasTouch: true })
  // The machine can be busy.
  context.setDefaultTimeout(120_000)
  return context
}

/** Opens a page that runs four times slower than on this machine, as on a phone. */
async function slowed(path, context) {
  const page = await (context ?? (await newPhone())).newPage()
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  if (path !== undefined) await page.goto(url + path)
  return { page, session }
}

/**
 * The milliseconds until the home page shows. The page measures them itself, because requests from this script would keep the
 * slow processor busy.
 */
async function untilUsable(page) {
  await page.addInitScript(() => {
    const look = new MutationObserver(() => {
      if (!document.querySelector('.page')?.textContent.includes('个体户设立')) return
      look.disconnect()
      requestAnimationFrame(() => setTimeout(() => (globalThis.usable = performance.now())))
    })
    look.observe(document, { childList: true, subtree: true })
  })
  await page.goto(url, { waitUntil: 'commit' })
  await page.waitForLoadState('networkidle')
  return (await page.waitForFunction(() => globalThis.usable)).jsonValue()
}

/** Two visits to the home page on a phone network. At the second visit, the browser already has the files. */
async function onPhoneNetwork() {
  const context = await newPhone()
  const visits = []
  for (let visit = 0; visit < 2; visit++) {
    const { page, session } = await slowed(undefined, context)
    await session.send('Network.enable')
    const speed = { downloadThroughput: 1.6e6 / 8, uploadThroughput: 0.75e6 / 8 }
    await session.send('Network.emulateNetworkConditions', { offline: false, latency: 150, ...speed })
    visits.push(await untilUsable(page))
    await page.close()
  }
  await context.close()
  return visits
}

/** The time until the home page can be used on a fast network, and the size of the scripts that it needs for this. */
async function firstScreen() {
  const { page } = await slowed()
  const scripts = new Map()
  page.on('response', (response) => {
    if (response.request().resourceType() === 'script') scripts.set(response.url(), response)
  })
  const usable = await untilUsable(page)
  const needed = await page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .filter(({ startTime }) => startTime < globalThis.usable)
      .map(({ name }) => name),
  )
  const bodies = await Promise.all(needed.flatMap((name) => scripts.get(name)?.body() ?? []))
  await page.context().close()
  return { usable, size: bodies.reduce((sum, body) => sum + gzipSync(body).length, 0) }
}

const screens = [await firstScreen(), await firstScreen(), await firstScreen()]
// Scripts that are loaded ahead are counted too if they begin early enough. The smallest size has the fewest of them.
say('First screen, compressed JavaScript', kilobytes(Math.min(...screens.map(({ size }) => size))))
say('Home page usable, processor slowed four times', `${middle(screens.map(({ usable }) => usable)).toFixed(0)} ms`)

const visits = []
for (let run = 0; run < 5; run++) visits.push(await onPhoneNetwork())
for (const [at, time] of ['first', 'second'].entries()) {
  say(`The same with 1.6 Mbit/s and 150 ms, ${time} visit`, `${middle(visits.map((times) => times[at])).toFixed(0)} ms`)
}

// The time until a typed character shows in the longest form. Each table of the form has a hundred rows.
{
  const { page } = await slowed('sandbox/forms?form=company/TQ_SCZT_NZGSSL_WW&operation=2&smart=0&rows=100')
  const field = page.locator('[data-field=ZhuSuoJingYingChan] textarea')
  await field.waitFor()
  await field.click()
  await page.evaluate(() => {
    globalThis.times = []
    const drawn = ({ timeStamp }) => requestAnimationFrame(() => setTimeout(() => globalThis.times.push(performance.now() - timeStamp)))
    addEventListener('keydown', drawn, { capture: true })
  })
  for (const key of 'abcdefghijk') await page.keyboard.press(key, { delay: 50 })
  const times = await page.evaluate(() => globalThis.times)
  say('Key press drawn in the longest form with 100 rows a table', `${middle(times).toFixed(0)} ms`)
  await page.context().close()
}

const order = (path, body) => fetch(`${url}sandbox/${path}`, { method: 'POST', body: JSON.stringify(body) })
const applications = [
  {
    name: '云岭区晨曦便利店',
    form: 'TQ_SCZT_GTHSL_WW',
    basics: 'TQ_SCZT_GTH_JBXX',
    field: 'GeTiMingChen',
    kind: 'GT',
    says: 'Individual business',
  },
  {
    name: '晨曦软件有限公司',
    form: 'TQ_SCZT_NZGSSL_WW',
    basics: 'TQ_SUB_SCZT_NZGSSL_JBXX',
    field: 'QiYeMingChen',
    kind: 'GS',
    says: 'Company',
  },
]

// The time from the tap on an application until its form is filled in. Each reply of the server takes 50 ms.
await order('settings', { znspcheck: 0 })
for (const { name, form, basics, field, kind, says } of applications) {
  const S = { [basics]: { [field]: name, QiYeDaLei: kind, YeWuLeiXing: '20' } }
  await order('applications', { serialNo: `bench${kind}`, formData: { M: { [form]: {} }, S } })
  const { page } = await slowed('pages/login/login')
  await page.locator('[name=name]').fill('geren')
  await page.locator('[name=password]').fill('Kelvar2026')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.getByText('办理进度').click()
  await page.getByRole('button', { name: '确定' }).click()
  const row = page.locator('article').filter({ hasText: name })
  await row.waitFor()

  // Counts the rounds of requests. A request after a reply belongs to the next round, because it can depend on that reply.
  let rounds = 0
  await page.route('**/mobileserver/**', async (route) => {
    const round = answered + 1
    rounds = Math.max(rounds, round)
    await new Promise((resolve) => setTimeout(resolve, 50))
    await route.continue()
    await route.request().response()
    answered = Math.max(answered, round)
  })
  let answered = 0
  const start = performance.now()
  await row.getByRole('button', { name: '编辑' }).click()
  await page.locator(`[data-field=${field}]`).getByText(name).waitFor()
  say(`${says} opened, 50 ms a reply, processor slowed four times`, `${(performance.now() - start).toFixed(0)} ms`)
  say('Rounds of requests that it waits for', rounds)
  await page.unrouteAll({ behavior: 'ignoreErrors' })
  await page.context().close()
}

const files = readdirSync('dist/app', { recursive: true })
  .map((name) => join('dist/app', name))
  .filter((name) => statSync(name).isFile())
say('Whole build', kilobytes(files.reduce((sum, name) => sum + readFileSync(name).length, 0)))

await browser.close()
await server.close()
process.exit(0)
