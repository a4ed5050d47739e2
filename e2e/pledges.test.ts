/*
 * These tests take equity pledges through their life: establishing, changing and cancelling one.
 * `begin` logs in as a company and opens the form of a matter, the sample records fill it, and
 * `tapAction` returns to the application from the progress list. `matter` supplies the titles and
 * the documents from the server's own table, so the tests look for the same texts as the app
 * shows. All of them need the setting made before each test, after the reset.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { record as cancellation } from '../sandbox/samples/pledge/GQCZ_ZX'
import { record as establishment } from '../sandbox/samples/pledge/GQCZ_SL_WW'
import { itemFlows } from '../server/item-flows'
import { answer, field, openMatter, sees, tap, top, useApp } from './app'
import { upload } from './people'
import { fillForm } from './robot'

const app = useApp()
beforeEach(async () => {
  await app.sandbox('reset', {})
  await app.sandbox('settings', { znspcheck: 0 })
})

/**
 * A code that is not in the table gives undefined, and the test then stops at the first property
 * it reads.
 */
const matter = (code: string) => itemFlows.find(({ formId }) => formId === code)!
/** Taps an action of this matter in the progress list. If several applications offer the action, the newest is used. */
const tapAction = (page: Page, title: string, action: string) =>
  top(page).locator('article').filter({ hasText: title }).getByRole('button', { name: action }).first().click()

async function begin(code: string) {
  const page = await app.loggedIn('', 'qiye', 'Kelvar晨光商贸有限公司')
  await openMatter(page, '出质登记', matter(code).title)
  await sees(page, '暂存')
  return page
}
/**
 * Only the first document of the matter gets a file. That is enough for the submissions in these
 * tests.
 */
const bring = (page: Page, code: string) =>
  upload(page, matter(code).materials[0].name, { name: '申请书.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') })

test('a company pledges equity: stopped by what is missing, saved, submitted, and revoked before anybody accepts it', async () => {
  const page = await begin('GQCZ_SL_WW')
  const { title } = matter('GQCZ_SL_WW')
  await tap(page, '提交')
  await answer(page, '股权所在公司名称不能为空')
  // The empty form reports how many places need attention, besides naming the first.
  await sees(page, '3处待修改')
  await fillForm(page, top(page), establishment)
  await tap(page, '暂存')
  // The button 编辑 belongs to the progress list. Waiting for it makes sure that the draft is stored
  // before the test reads the applications.
  await sees(page, '编辑')
  type Saved = { serialNo: string; name: string; formData: { S: Record<string, Record<string, string>> } }
  const { serialNo, name, formData } = (await app.sandbox<Saved[]>('applications')).at(-1)!
  // An enterprise applies under its own name, not under its contact person’s name.
  expect(name).toBe('Kelvar晨光商贸有限公司')
  // People can type an amount such as "1.2亿" in the web version, so the app must keep it.
  formData.S.SUB_GQCZSL_SBSX.BDBZQSE = '1.2亿'
  // The changed data goes back under the same serial number, so the draft opened next is the one
  // saved above.
  await app.sandbox('applications', { serialNo, formData })
  await tapAction(page, title, '编辑')
  await tap(page, '申报事项')
  const typed = (code: string) => field(page, code).locator('input').inputValue()
  // The amount must appear exactly as stored. An input that accepted only digits would lose
  // "1.2亿".
  expect([await typed('GQSZGSMC'), await typed('BDBZQSE')]).toEqual(['Kelvar晨光商贸有限公司', '1.2亿'])
  await bring(page, 'GQCZ_SL_WW')
  await tap(page, '提交')
  // After the submission the list offers 查看 for this application. Revoking it from there makes the
  // form editable again, which the button 暂存 shows.
  await tapAction(page, title, '查看')
  await tap(page, '撤销')
  await answer(page, '是否确认撤销')
  await sees(page, '暂存')
})

test('a registered pledge is cancelled', async () => {
  const page = await begin('GQCZ_ZX')
  await tap(page, '提交')
  await answer(page, '股权所在公司名称不能为空')
  await fillForm(page, top(page), cancellation)
  await bring(page, 'GQCZ_ZX')
  await tap(page, '提交')
  await sees(page, '提交成功')
})

test('a change of a registered pledge contains only the values that are switched on', async () => {
  const page = await begin('QGCZ_BG')
  const { title } = matter('QGCZ_BG')
  await sees(page, '孙志强')
  // Each click flips the switch, so a second call for the same code turns the value off again.
  const change = (code: string) => field(page, `cf_swithcheckboxH_${code}`).locator('.van-switch').click()
  await change('GQSZGSMC')
  await change('ZQRXM')
  await tap(page, '提交')
  // A value that is switched on must be filled in. Switching it off again removes this demand, and
  // the draft can be saved.
  await answer(page, '股权所在公司名称不能为空')
  await change('GQSZGSMC')
  await field(page, 'BG_ZQRXM').locator('input').fill('李思远')
  await tap(page, '暂存')
  await tapAction(page, title, '编辑')
  await sees(page, '股权出质变更事项')
  expect(await field(page, 'BG_ZQRXM').locator('input').inputValue()).toBe('李思远')
  // The value that was switched off has no input at all in the reopened draft, while the other one
  // keeps 李思远.
  expect(await field(page, 'BG_GQSZGSMC').locator('input').count()).toBe(0)

  // A submitted change shows the old and the new values, but no buttons for editing.
  await tap(page, '上一步')
  await tapAction(page, title, '查看')
  await tap(page, '原出质人信息')
  await tap(page, '变更出质人信息')
  await sees(page, '45')
  expect(
    await top(page)
      .getByRole('button', { name: /新增|修改|删除|暂存|提交/ })
      .count(),
  ).toBe(0)
})
