import { beforeEach, expect, test } from 'vitest'
import { useApp } from './app'

/** Settings of people's browsers that change how the app's pages look or read. */

const app = useApp()
beforeEach(() => app.sandbox('reset', {}))

test.each([
  ['radio', '企业', 'sandbox/forms'],
  ['switch', '', 'sandbox/forms'],
  ['checkbox', '公章', 'sandbox/forms?form=alone/TQ_SCZT_QYKB_KZYZ'],
  ['button', '松陵市', 'pages/index/swichCity/swichCity'],
  ['tab', '企业用户', 'pages/login/zhuce/zhuce'],
] as const)('in a high-contrast theme, a %s looks different when it is chosen', async (role, name, path) => {
  const page = await app.phone(path)
  await page.emulateMedia({ forcedColors: 'active', colorScheme: 'dark' })
  // On a screen of this height, nothing scrolls after the tap.
  await page.setViewportSize({ width: 375, height: 1500 })
  const control = page.getByRole(role, { name }).first()
  // The control's position is right only after the page has stopped moving.
  await control.click({ trial: true })
  const { x, y, width, height } = (await control.boundingBox())!
  // Only the lower edge is compared, because an open tab has its line there. The tab's bold text alone is too little to notice.
  const lowerEdge = async () => (await page.screenshot({ clip: { x, y: y + height - 3, width, height: 3 } })).toString('base64')
  const before = await lowerEdge()
  await control.click()
  await expect.poll(lowerEdge).not.toBe(before)
})
