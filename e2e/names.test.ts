/*
 * These tests work on the name pages field by field, for individual businesses and companies, with
 * and without a login. `choose` and `type` fill one field each, in the order in which a person
 * would, and the tests then check the name, save it or delete it. Unsaved input is also followed
 * through reloads. The sandbox is shared and is reset before each test, since one test changes its
 * settings.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { answer, field, sees, tap, useApp } from './app'

const app = useApp()
beforeEach(() => app.sandbox('reset', {}))

/** Chooses an item by its code or by its text. */
async function choose(page: Page, code: string, value: string) {
  await field(page, code).click()
  // Several pickers can be visible at once, so the last one in the document is used.
  const sheet = page.locator('.picker:visible').last()
  // The text must match exactly, or a short value such as 店 could also hit longer entries that
  // contain it.
  const item = sheet.locator(`[data-value="${value}"]`).or(sheet.getByText(value, { exact: true }))
  await item.first().click()
  // A tap on an industry only marks it. The choice counts after 确认, which is tapped once the mark
  // is visible.
  if (code === 'industryName') {
    await sheet.getByRole('button', { name: value, pressed: true }).waitFor()
    await sheet.getByRole('button', { name: '确认' }).click()
  }
  // If the old sheet were still visible, the next call could take it for its own.
  await sheet.waitFor({ state: 'hidden' })
}

const type = (page: Page, code: string, text: string) => field(page, code).locator('input').fill(text)

/** Waits for the table of reasons against the name, and closes it. */
async function refused(page: Page, name: string) {
  await sees(page, `企业名称：${name}`)
  // Going back closes the table and keeps the page below it, so the test can go on with the same
  // form.
  await page.goBack()
  await page.locator('.picker').waitFor({ state: 'hidden' })
}

test('an individual business: from the home page to its declared name, and back to it', async () => {
  const page = await app.loggedIn()
  await tap(page, '个体户设立')
  await answer(page, '采集相关人员', '已知晓')
  await answer(page, '提交即确认登记')
  await sees(page, '请选择城市')

  await choose(page, 'city', '990100')
  await choose(page, 'district', '990102')
  await type(page, 'keyWord', '乐行')
  // Nothing is saved yet. City, district and 乐行 must come back from the cache, as the test doesn't
  // enter them again.
  await page.reload()
  await answer(page, '检测此事项有缓存数据，是否还原！')
  await choose(page, 'industryName', '超')
  await choose(page, 'organizationWord', '市')
  await choose(page, 'regorg', '990102000')
  await tap(page, '下一步')
  // 乐行 can be read in more than one way, so the person has to pick the pronunciation before the
  // name is saved.
  await tap(page, 'yuè xíng')
  await page.getByRole('button', { name: 'yuè xíng', pressed: true }).waitFor()
  await tap(page, '确认')
  await tap(page, '承诺信息')
  // The first 确认 comes without the agreement and is turned down. The second one, after the
  // agreement, saves the name.
  await tap(page, '确认')
  await answer(page, '请勾选承诺书')
  await tap(page, '我已同意上述内容')
  await tap(page, '确认')
  await answer(page, '名称保存成功')
  await page.waitForURL('**/handle/handle')

  // The full name is made of the district, 乐行, 超 and 市, followed by the kind of business. The city
  // doesn't appear in it.
  await sees(page, '锦溪区乐行超市（个体工商户）')
  await tap(page, '下一步')
  await answer(page, '请填写经营范围')
  // An operator whom the person has not confirmed yet is still there after a reload.
  const operator = page.locator('[data-editor] [data-field=names] input')
  await tap(page, '新增')
  // The editor is left open without confirming, so the reload must bring back the input of the
  // editor as well as the page.
  await operator.fill('陈晓雨')
  await page.reload()
  await answer(page, '检测此事项有缓存数据，是否还原！')
  await tap(page, '新增')
  expect(await operator.inputValue()).toBe('陈晓雨')
  await tap(page, '取消')
  await tap(page, '上一步')
  await page.waitForURL('**/permanage/permanage')
  await sees(page, '锦溪区乐行超市（个体工商户）')
  await tap(page, '保存')
  await answer(page, '【业务查询】-【办理进度】')
  await page.waitForURL('**/jindu/jindu')
})

test('a company: its first name is refused, and another one is saved and deleted', async () => {
  const page = await app.loggedIn('pages/index/matter/declare/commonly/manage/manage?serialNo=a1')
  await answer(page, '智能登记业务仅能办理自然人独资公司')
  await choose(page, 'province', '990000_1')
  await choose(page, 'city', '990100')
  await choose(page, 'district', '990102')
  await type(page, 'keyWord', '启明')
  await choose(page, 'industryName', '商贸')
  await choose(page, 'organizationWord', '有限公司')
  await choose(page, 'regorg', '990102000')
  await tap(page, '检查')
  await refused(page, 'Kelvar启明商贸有限公司')
  // Only this word changes. The other choices must outlast the refusal, because the next check
  // runs without choosing them again.
  await type(page, 'keyWord', '晨曦')
  await tap(page, '检查')
  await tap(page, '我已同意上述内容')
  await tap(page, '确认')
  await answer(page, '名称保存成功')
  await sees(page, 'Kelvar云屏市锦溪区晨曦商贸有限公司')
  await tap(page, '上一步')
  await page.waitForURL('**/manage/manage')
  await tap(page, '删除')
  await answer(page, '确认要进行删除吗？')
  await answer(page, '名称删除成功')
  await page.waitForURL('**/jindu/jindu')
})

test('anyone tries out a name from the home page', async () => {
  // `phone` opens the app without logging in, as trying out a name needs no account.
  const page = await app.phone()
  await tap(page, '个体户名称自主查询')
  await choose(page, 'district', '990102')
  await type(page, 'keyWord', '晨曦')
  await choose(page, 'industryName', '百货')
  await choose(page, 'organizationWord', '店')
  await choose(page, 'regorg', '990102000')
  await tap(page, '检查')
  await answer(page, '您的名称检查通过')
  await tap(page, '返回')

  await tap(page, '企业名称自主查询')
  await choose(page, 'city', '990100')
  await type(page, 'keyWord', '启明')
  await choose(page, 'industryName', '商贸')
  await choose(page, 'organizationWord', '有限公司')
  await choose(page, 'addrDistrict', '990102')
  await choose(page, 'regorg', '990102000')
  await tap(page, '检查')
  await refused(page, 'Kelvar启明商贸有限公司')
  // The icon beside the city clears the city and the domicile. A second click doesn't open the list of cities.
  await field(page, 'city').locator('.van-icon-clear').dblclick()
  // Industry and ending are not chosen again, so clearing the city must leave them alone.
  await choose(page, 'district', '990101')
  await type(page, 'keyWord', '宏达')
  await choose(page, 'regorg', '990101000')
  await tap(page, '检查')
  await answer(page, '您的名称检查通过')
})

test('outside the smart mode the kind of company decides how its name ends', async () => {
  await app.sandbox('settings', { znspcheck: 0 })
  const page = await app.phone('pages/index/matter/designa/domestic/domestic')
  // The ending depends on the kind of company. With no kind chosen, the app asks for it instead of
  // offering endings.
  await field(page, 'organizationWord').click()
  await sees(page, '请先选择企业类型')
  await tap(page, '企业类型')
  // The kinds form a tree, and each tap goes one level down. The endings are offered after the
  // last level.
  for (const kind of ['内资企业', '股份有限公司', '上市']) await tap(page, kind)
  await page.locator('.picker [data-value="股份公司"]').click()
  // If the person chooses another ending for the same kind of company, the app doesn't ask for the kind again.
  await field(page, 'organizationWord').click()
  await page.locator('.picker [data-value="股份有限公司"]').click()
  await choose(page, 'city', '990100')
  await type(page, 'keyWord', '晨曦')
  // This layout puts the city in brackets within the name, which is what the last step looks for.
  await choose(page, 'layout', '1')
  await sees(page, '（云屏市）')
})
