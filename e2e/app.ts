import { AsyncLocalStorage } from 'node:async_hooks'
import { chromium, type Browser, type Page } from 'playwright-core'
import { preview, type PreviewServer } from 'vite'
import { afterAll, aroundEach, beforeAll } from 'vitest'

/** The phones of one test, and what went wrong on them without anybody catching it. */
interface Phones {
  pages: Page[]
  errors: Error[]
}
const phones = new AsyncLocalStorage<Phones>()

/** What a failed road looked like: the open dialog in words, and a picture. */
async function report(page: Page, name: string) {
  const path = `dist/failed/${name.replace(/[^\p{L}\d]+/gu, '-')}.png`
  await page.screenshot({ path }).catch(() => {})
  const said = await page.locator('.van-dialog:visible').allInnerTexts()
  console.error(`${page.url()} says "${said.join()}", see ${path}`)
}

/** The built app beside a stand-in server of its own, in a browser at phone size; `flags` may give it a camera. */
export function useApp(flags: string[] = []) {
  let server: PreviewServer
  let browser: Browser
  const app = {
    url: '',
    /** A phone with an empty storage. */
    async phone(path = '') {
      const context = await browser.newContext({ viewport: { width: 375, height: 740 }, locale: 'zh-CN', hasTouch: true, isMobile: true })
      context.setDefaultTimeout(15_000)
      const page = await context.newPage()
      const mine = phones.getStore()
      mine?.pages.push(page)
      page.on('pageerror', (error) => mine?.errors.push(error))
      await page.goto(app.url + path)
      return page
    },
    /** A phone on which somebody is logged in, at the home page or at another one. */
    async loggedIn(path = '', account = 'geren', name = '陈晓雨') {
      const page = await app.phone('pages/login/login')
      await logIn(page, account)
      await sees(page, name)
      if (path) await page.goto(app.url + path)
      return page
    },
    /** Asks or orders the stand-in's control page. */
    async sandbox<T>(path: string, body?: object): Promise<T> {
      const reply = await fetch(`${app.url}sandbox/${path}`, body && { method: 'POST', body: JSON.stringify(body) })
      return reply.json() as Promise<T>
    },
  }
  beforeAll(async () => {
    server = await preview({
      mode: 'standin',
      build: { outDir: process.env.APP_OUT ?? 'dist/standin' },
      preview: { host: '127.0.0.1', port: 0 },
      logLevel: 'error',
    })
    const address = server.httpServer.address() as { port: number }
    app.url = `http://127.0.0.1:${address.port}/`
    browser = await chromium.launch({
      executablePath: process.env.CHROMIUM || '/usr/bin/chromium',
      args: ['--disable-background-networking', '--disable-component-update', '--disable-sync', '--no-first-run', ...flags],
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
    await server?.close()
  })
  return app
}

/** The page on top; covered pages stay alive beneath it. */
export const top = (page: Page) => page.locator('section.page:visible')

/** A field of a form, by its code. */
export const field = (page: Page, code: string) => top(page).locator(`[data-field="${code}"]`)

export const sees = (page: Page, text: string) => page.getByText(text, { exact: true }).locator('visible=true').first().waitFor()

/** Taps what a person reads. */
export const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).locator('visible=true').last().click()

/** Answers the open dialog with the button of that name, after reading its text. */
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
