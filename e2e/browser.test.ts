import { beforeEach, expect, test } from 'vitest'
import { field, sees, tap, useApp } from './app'
import { translate } from './translation'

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

test('while the browser translates the page, people choose what they read', async () => {
  await app.sandbox('settings', { znspcheck: 0 })
  const page = await app.phone('pages/index/matter/designa/domestic/domestic')
  const sheet = page.locator('.picker:visible').last()
  await field(page, 'industryName').click()
  await sees(page, '百货（百货零售）')
  await translate(sheet)
  await page.getByPlaceholder('搜索行业用语').fill('软件')
  await tap(page, '软件（应用软件开发）')
  await tap(page, '确认')
  await expect.poll(() => field(page, 'industryName').innerText()).toContain('软件')

  await field(page, 'organizationWord').click()
  await sees(page, '查询组织形式')
  await translate(sheet)
  await tap(page, '企业类型')
  await tap(page, '内资企业')
  await sees(page, '合伙企业')
  await translate(sheet)
  await page.getByRole('tab').first().click()
  await tap(page, '外资企业')
  await tap(page, '投资合伙企业')
  await sees(page, '查询组织形式')
  await sees(page, '投资合伙企业')

  await page.goto(`${app.url}sandbox/forms?form=individual/TQ_SCZT_GTH_JBXX&operation=2&smart=0`)
  await tap(page, '打开地图')
  const map = page.getByRole('dialog', { name: '选择经营场所位置' })
  const search = map.getByRole('searchbox')
  await search.fill('锦溪')
  await search.press('Enter')
  await sees(page, '锦溪区')
  await translate(map)
  await search.fill('望湖')
  await search.press('Enter')
  await tap(page, '望湖区')
  await expect.poll(() => search.inputValue()).toBe('望湖区')
})
