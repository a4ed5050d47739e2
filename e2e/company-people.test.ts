/*
 * Tests the founders' and officers' forms one at a time on a sandbox page, without logging in.
 * `open` loads a form and waits until it is ready; `rows` finds a table in it, while `type` and
 * `confirm` work on the row editor that 修改 opens. The tests enter wrong or incomplete data, look
 * for the message, then correct the data and run the form's own check, 校验.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { answer, sees, tap, useApp } from './app'

const app = useApp()

/**
 * `more` adds query parameters for a single test. Waiting for `data-loaded` keeps the first tap
 * from reaching a form that is still loading.
 */
const open = async (form: string, more = '') => {
  const page = await app.phone(`sandbox/forms?form=company/${form}&kind=GS&smart=0&${more}`)
  await page.locator('[data-loaded]').waitFor()
  return page
}
const rows = (page: Page, table: string) => page.locator(`[data-table="${table}"]`)
const type = (page: Page, code: string, text: string) => page.locator(`[data-editor] [data-field="${code}"] input`).fill(text)
const confirm = (page: Page) => page.getByRole('button', { name: '确认' }).click()

test('founders: contributions are asked for, and a company of one enterprise takes no second founder', async () => {
  const page = await open('TQ_SUB_SCZT_NZGSSL_GDXX')
  await tap(page, '校验')
  await answer(page, '请完善自然人股东信息')
  await tap(page, '修改')
  await confirm(page)
  await answer(page, '认缴出资总额必须大于0')
  const editor = page.locator('[data-editor]')
  // One refused confirmation marks several places: the contributions table and the empty field in
  // the editor. Neither reading waits for its text, so both must follow the answer.
  expect(await rows(page, 'ChuZiQingKuang_list').innerText()).toContain('认缴出资总额必须大于0')
  expect(await editor.getByText('民族不能为空').isVisible()).toBe(true)

  const ofOne = await open('TQ_SUB_SCZT_NZGSSL_GDXX', 'operation=2&type=1152')
  const words = '自然人独资或法人独资类型只能增加一条投资人信息'
  await tap(ofOne, '校验')
  await answer(ofOne, words)
  const people = rows(ofOne, 'ZiRanRenGuDongXinXi')
  expect(await people.innerText()).toContain(words)
  await people.getByRole('button', { name: '删除' }).click()
  await people.waitFor({ state: 'detached' })
  await tap(ofOne, '非自然人股东')
  // The limit's message must come back on 新增. Nothing is entered after it, and the form still
  // passes its check.
  await tap(ofOne, '新增')
  await sees(ofOne, words)
  await tap(ofOne, '校验')
  await answer(ofOne, '校验通过')
})

test('twelve taps in one place turn a calendar forward by a year', async () => {
  const page = await open('TQ_SUB_SCZT_NZGSSL_GDXX', 'operation=2')
  await tap(page, '修改')
  await rows(page, 'ChuZiQingKuang_list').getByRole('button', { name: '新增' }).click()
  await page.locator('[data-field="ChuZiShiJianZRRGD"]').last().click()
  const next = page.getByRole('button', { name: '下个月' })
  // With `trial`, nothing is tapped. The call only waits until the sheet has stopped moving.
  await next.click({ trial: true })
  // The position is measured once and the raw touches do not look for the button again. If the
  // button moved as the months change, later taps would miss it.
  const { x, y } = (await next.boundingBox())!
  const heading = page.locator('.picker header b')
  // A heading of 2026年3月 splits into 2026 and 3月, so 2027年3月 is expected. Polling allows for a
  // heading that lags behind the taps.
  const [year, month] = (await heading.innerText()).split('年')
  for (let turned = 0; turned < 12; turned++) await page.touchscreen.tap(x + 22, y + 22)
  await expect.poll(() => heading.innerText()).toBe(`${Number(year) + 1}年${month}`)
})

test('officers: a director cannot be a supervisor, and a person with a restriction cannot represent the company', async () => {
  const page = await open('TQV_SCZT_NZGSSL_RYXX', 'operation=2')
  await tap(page, '监事')
  const supervisors = rows(page, 'JianShiRenYuanXinXi')
  await supervisors.getByRole('button', { name: '修改' }).click()
  // The small x at the end must not hide the clash. The reopened editor shows it as a capital X.
  await type(page, 'ZhengJianHaoMaJSZS', '11010119900307168x')
  await confirm(page)
  await answer(page, '董事、高级管理人员不能兼任监事！')
  await sees(page, '董事、高级管理人员不能兼任监事！')
  // A tap beside the editor closes it, but keeps what was typed.
  await page.touchscreen.tap(180, 20)
  await supervisors.getByText('修改未确认').waitFor()
  await supervisors.getByRole('button', { name: '修改' }).click()
  expect(await page.locator('[data-editor] [data-field="ZhengJianHaoMaJSZS"] input').inputValue()).toBe('11010119900307168X')
  await page.getByRole('button', { name: '取消' }).click()

  const manager = rows(page, 'DongShiRenYuanXinXi').locator('article').nth(1)
  await manager.getByRole('button', { name: '修改' }).click()
  await type(page, 'MingChenDSZS', '高志远')
  // Escape does the same as the phone's back button. It also keeps what was typed.
  await page.keyboard.press('Escape')
  await manager.getByText('修改未确认').waitFor()
  await manager.getByRole('button', { name: '修改' }).click()
  await type(page, 'ZhengJianHaoMaDSZS', '130102198206110031')
  // The delay is set before confirming, because the confirmation sends the query. It keeps 处理中 on
  // screen long enough to be seen.
  await app.sandbox('next', { operation: 'radedeout.paramquery', reply: 'late' })
  await confirm(page)
  await sees(page, '处理中')
  await sees(page, '人员有变动，请重新选择法定代表人')
  await tap(page, '法定代表人')
  await page.locator('[data-field="FaDingDaiBiaoRen"]').click()
  await tap(page, '高志远(经理)')
  await answer(page, '不能担任法定代表人')
  // The refused choice must not stay in the field, so the check still finds it empty.
  await tap(page, '校验')
  await answer(page, '法定代表人不能为空')
  await page.locator('[data-field="FaDingDaiBiaoRen"]').click()
  await tap(page, '陈晓雨(董事)')
  await tap(page, '校验')
  await answer(page, '校验通过')
})
