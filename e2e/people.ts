import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { answer, tap, top, type useApp } from './app'
import { fillForm } from './robot'

/** Steps that several tests share, mostly on pages where people confirm their identity. */

/** Waits until the page's form is there, and fills it. */
export async function fill(page: Page, values: Record<string, string>) {
  await top(page)
    .locator(`[data-field="${Object.keys(values)[0]}"]`)
    .waitFor()
  await fillForm(page, top(page), values)
}

/** An entry of the app's storage as JSON text, or `undefined` if there is none. */
export const storedEntry = (page: Page, key: string) =>
  page.evaluate(
    (key) =>
      new Promise<string | undefined>((resolve) => {
        const opened = indexedDB.open('app')
        opened.onsuccess = () => {
          const read = opened.result.transaction('entries').objectStore('entries').get(key)
          read.onsuccess = () => resolve(read.result)
        }
      }),
    key,
  )

/** The characters of the captcha, taken from the text for screen readers. */
export async function captcha(page: Page): Promise<string> {
  const letters = /^验证码图片：(\S \S \S \S)，/
  const label = await top(page).getByRole('button', { name: letters }).getAttribute('aria-label')
  return label!.match(letters)![1].replaceAll(' ', '')
}

/** Chooses a picture of a sample card. The `kind` "expired" is the emblem side of an expired card. */
export async function chooseSide(page: Page, number: string, side: 'portrait' | 'emblem', kind: string = side, place = top(page)) {
  const address = new URL(`/sandbox/card.svg?number=${number}&side=${kind}`, page.url())
  const buffer = Buffer.from(await (await fetch(address)).arrayBuffer())
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), place.locator(`[data-side=${side}]`).click()])
  await chooser.setFiles({ name: `${kind}.svg`, mimeType: 'image/svg+xml', buffer })
}

export async function scanCard(page: Page, number: string) {
  for (const side of ['portrait', 'emblem'] as const) {
    await chooseSide(page, number, side)
    await top(page).locator(`[data-side=${side}] img`).waitFor()
  }
}

/** Asks for a code by text message, and reads it on the phone with that number. */
export async function phoneCode(app: ReturnType<typeof useApp>, page: Page, mobileNo: string) {
  await tap(page, '获取验证码')
  await answer(page, '验证码已发送')
  const [message] = await app.sandbox<{ mobileNo: string; code: string }[]>('messages')
  expect(message.mobileNo).toBe(mobileNo)
  return message.code
}

interface File {
  name: string
  mimeType: string
  buffer: Buffer
}

/** Adds a file to a document of an application. */
export async function upload(page: Page, document: string, file: File) {
  const entry = top(page).locator(`[data-document="${document}"]`)
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), entry.getByRole('button', { name: '选择文件' }).click()])
  await chooser.setFiles(file)
  await entry.getByRole('button', { name: '删除' }).last().waitFor()
}

/** Confirms the notice about the camera and shows a sample face instead. */
export async function showFace(page: Page, name: string) {
  await answer(page, '请注意衣着')
  await tap(page, '使用示例人脸')
  await page.getByRole('dialog', { name: '人脸识别' }).getByText(name).click()
}

/** Draws one stroke along the long side of the pad, in the direction of writing. On an upright phone, this is downwards. */
export async function write(page: Page, interrupted = false) {
  const pad = page.getByLabel('签名区域')
  // The pad's position is right only after the page has stopped moving.
  await pad.hover({ trial: true })
  const { x, y, width, height } = (await pad.boundingBox())!
  const across = (part: number) =>
    height > width ? ([x + width / 2, y + height * part] as const) : ([x + width * part, y + height / 2] as const)
  await page.mouse.move(...across(0.2))
  await page.mouse.down()
  await page.mouse.move(...across(0.8), { steps: 20 })
  // A second finger, in a corner of the pad, draws nothing.
  const corner = { isPrimary: false, clientX: x + 5, clientY: y + 5 }
  for (const type of ['pointerdown', 'pointermove', 'pointerup']) await pad.dispatchEvent(type, corner)
  // A phone call cancels the touch. The stroke ends where the finger was.
  if (interrupted) await pad.dispatchEvent('pointercancel', { isPrimary: true })
  await page.mouse.up()
}

/** Hides the page and shows it again, as if the person had confirmed their identity in another app. */
export const comeBack = (page: Page) =>
  page.evaluate(() => {
    for (const value of [true, false]) {
      Object.defineProperty(document, 'hidden', { configurable: true, value })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })
