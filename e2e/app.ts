import { AsyncLocalStorage } from 'node:async_hooks'
import { readFileSync } from 'node:fs'
import type * as Axe from 'axe-core'
import { chromium, type Browser, type Page } from 'playwright-core'
import { preview, type InlineConfig, type PreviewServer } from 'vite'
import { afterAll, aroundEach, beforeAll } from 'vitest'
import type { AskInTest } from '../sandbox/ask'
import { inFront } from '../vite.config'

/** The phones of one test, and their uncaught errors. */
interface Phones {
  pages: Page[]
  errors: Error[]
}
const phones = new AsyncLocalStorage<Phones>()

/** Prints the text of the open dialog after a road has failed, and saves a screenshot. */
async function report(page: Page, name: string) {
  const path = `dist/failed/${name.replace(/[^\p{L}\d]+/gu, '-')}.png`
  await page.screenshot({ path }).catch(() => {})
  const said = await page.locator('.van-dialog:visible').allInnerTexts()
  console.error(`${page.url()} says "${said.join()}", see ${path}`)
}

/** Some deployments set this content security policy, so the app must work with it. */
const policy = "default-src 'self'; img-src 'self' data: blob:; font-src 'self' data:; frame-ancestors 'self'"

/**
 * The built app with its own stand-in server, in a browser at phone size. `flags` are options for the browser, for example to
 * simulate a camera. If `behind` is set, a proxy stands between the browser and the stand-in, as in a deployment.
 */
export function useApp({ flags = [], behind = false }: { flags?: string[]; behind?: boolean } = {}) {
  const servers: PreviewServer[] = []
  let browser: Browser
  const app = {
    url: '',
    /** A phone with an empty storage. */
    async phone(path = '') {
      const context = await browser.newContext({ viewport: { width: 375, height: 740 }, locale: 'zh-CN', hasTouch: true, isMobile: true })
      context.setDefaultTimeout(120_000)
      const page = await context.newPage()
      const mine = phones.getStore()
      mine?.pages.push(page)
      page.on('pageerror', (error) => mine?.errors.push(error))
      page.on('console', (message) => {
        if (message.text().includes('Content Security Policy')) mine?.errors.push(new Error(message.text()))
      })
      await page.goto(app.url + path)
      return page
    },
    /** A phone on which somebody is logged in. It shows the page at `path`, or the home page if there is no `path`. */
    async loggedIn(path = '', account = 'geren', name = '陈晓雨') {
      const page = await app.phone('pages/login/login')
      await logIn(page, account)
      if (!path) await sees(page, name)
      else {
        await page.getByText('登录成功').waitFor()
        await page.goto(app.url + path)
      }
      return page
    },
    /** Reads from the stand-in's control page, or sends an order to it. */
    sandbox: (async (path: string, order?: object): Promise<unknown> => {
      const reply = await fetch(`${app.url}sandbox/${path}`, order && { method: 'POST', body: JSON.stringify(order) })
      return reply.json()
    }) as AskInTest,
  }
  async function serve(more: InlineConfig = {}, headers = {}) {
    const server = await preview({
      mode: 'standin',
      build: { outDir: process.env.APP_OUT || 'dist/standin' },
      preview: { host: '127.0.0.1', port: 0, headers },
      logLevel: 'error',
      ...more,
    })
    servers.push(server)
    // Otherwise an idle connection could be closed just when a test that was held up sends its next request.
    Object.assign(server.httpServer, { keepAliveTimeout: 0 })
    return `http://127.0.0.1:${(server.httpServer.address() as { port: number }).port}/`
  }
  beforeAll(async () => {
    app.url = await serve()
    if (behind) {
      const settings = (await (await fetch(`${app.url}deployment.json`)).json()) as object
      const front = inFront(app.url.slice(0, -1), settings)
      app.url = await serve({ configFile: false, plugins: [front] }, { 'Content-Security-Policy': policy })
    }
    browser = await chromium.launch({
      executablePath: process.env.CHROMIUM,
      args: ['--disable-background-networking', '--disable-component-update', '--disable-sync', '--no-first-run', ...flags],
      // Without a UTF-8 locale, the browser can't save a file under a Chinese name.
      env: { ...process.env, LC_ALL: 'C.UTF-8' },
    })
  })
  aroundEach(async (walk, { task }) => {
    const mine: Phones = { pages: [], errors: [] }
    await phones.run(mine, walk)
    if (task.result?.state === 'fail') for (const page of mine.pages) await report(page, task.name)
    for (const page of mine.pages) await page.context().close()
    if (mine.errors.length) throw mine.errors[0]
  })
  afterAll(async () => {
    await browser?.close()
    for (const server of servers) await server.close()
  })
  return app
}

const axeSource = readFileSync(new URL('../node_modules/axe-core/axe.min.js', import.meta.url), 'utf8')
declare const axe: typeof Axe
const looked = new Set<string>()

/**
 * Checks that everybody can use the screen, also with a screen reader or a keyboard. A page is checked only once, and once more
 * if it shows a different number of dialogs. Contrast is checked only on request, because that takes long.
 */
export async function expectUsable(page: Page, contrast = false) {
  // The server's own documents aren't part of the app, so they aren't checked.
  if (!(await page.locator('#app').count())) return
  const lies = await page.locator('[role=dialog]:visible').count()
  const screen = `${page.url()} ${lies}`
  if (looked.has(screen)) return
  looked.add(screen)
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axeSource)
  const faults = await page.evaluate(async (contrast) => {
    const { violations } = await axe.run({ resultTypes: ['violations'], rules: { 'color-contrast': { enabled: contrast } } })
    const grave = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical')
    return grave.flatMap(({ help, nodes }) => nodes.map(({ html }) => `${help}: ${html}`))
  }, contrast)
  if (faults.length) throw new Error(`Not everybody can use ${screen}\n${faults.join('\n')}`)
}

/** The page that the person sees. Earlier pages stay in the document, but they are hidden. */
export const top = (page: Page) => page.locator('section.page:visible')

/** A field of a form, by its code. */
export const field = (page: Page, code: string) => top(page).locator(`[data-field="${code}"]`)

export async function sees(page: Page, text: string) {
  await page.getByText(text, { exact: true }).locator('visible=true').first().waitFor()
  await expectUsable(page)
}

/** Taps the visible element with this text. If several elements have this text, the last one is tapped. */
export const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).locator('visible=true').last().click()

/** Opens a matter from the home page. The catalogue lists the matters by type. */
export async function openMatter(page: Page, type: string, matter: string) {
  await tap(page, '事项申办')
  await tap(page, type)
  await top(page).locator('.van-cell', { hasText: matter }).getByRole('button', { name: '办理' }).click()
}

/** Waits for a dialog with this text, and taps the named button. */
export async function answer(page: Page, text: string | RegExp, button = '确定') {
  const dialog = page.locator('.van-dialog:visible').filter({ hasText: text })
  await dialog
    .getByRole('button', { name: button })
    .click()
    .catch(async () => {
      const said = await page.locator('.van-dialog:visible').allInnerTexts()
      throw new Error(`expected "${text}", the app says "${said}" on ${page.url()}`)
    })
  await dialog.waitFor({ state: 'hidden' })
}

export async function logIn(page: Page, name = 'geren', password = 'Kelvar2026') {
  await top(page).locator('[name=name]').fill(name)
  await top(page).locator('[name=password]').fill(password)
  await top(page).getByRole('button', { name: '登录', exact: true }).click()
}
