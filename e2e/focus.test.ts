import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { logIn, tap, top, useApp } from './app'
import { captcha, fill } from './people'

/** These tests check what a screen reader reads after each step. */
const app = useApp()

/** The role and the name of the focused element. */
const focused = (page: Page) =>
  page.evaluate(() => {
    const element = document.activeElement as HTMLElement
    return `${element.role ?? element.tagName} ${element.ariaLabel ?? element.innerText}`
  })
const reads = (page: Page, text: string | RegExp) => expect.poll(() => focused(page)).toMatch(text)
const hasFocus = (control: Locator) => expect.poll(() => control.evaluate((element) => element === document.activeElement)).toBe(true)

/** People hear what a dialog says before they answer. A key that is pressed sooner has no effect. */
const hear = (page: Page) => page.waitForTimeout(400)

/** From now on, Enter is pressed again at once whenever the app has moved the focus. */
const pressTwice = (page: Page) =>
  page.evaluate(() =>
    addEventListener('focusin', ({ target }) =>
      target!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true })),
    ),
  )

test('a key that is pressed twice neither answers the question that it has opened nor opens it again', async () => {
  const page = await app.phone('pages/mine/modify/modify')
  await pressTwice(page)
  const clear = top(page).getByRole('button', { name: '清除缓存' })
  await clear.press('Enter')
  await reads(page, /^dialog 清除缓存/)
  await hear(page)
  await page.keyboard.press('Enter')
  await page.getByText('缓存清理完成').waitFor()
  await hasFocus(clear)
  expect(await page.locator('.van-dialog').count()).toBe(0)
})

test('a dialog after loading is read out, and the key that closes it does not press the button behind', async () => {
  const page = await app.phone('pages/login/login')
  await logIn(page, 'geren', 'wrong')
  await reads(page, /^dialog 提示 用户名或密码错误/)
  let asked = 0
  page.on('request', (request) => void (asked += Number(request.method() === 'POST')))
  await hear(page)
  await page.keyboard.press('Enter')
  await hasFocus(top(page).getByRole('button', { name: '登录', exact: true }))
  await top(page).locator('[name=name]').fill('')
  await top(page).getByRole('button', { name: '登录', exact: true }).press('Enter')
  await reads(page, /^dialog 提示 请输入用户名/)
  await hear(page)
  await page.keyboard.press('Enter')
  await page.locator('.van-dialog').waitFor({ state: 'detached' })
  expect(asked).toBe(0)
})

test('Enter that is pressed twice or held down on "用户名或密码错误" does not send the wrong password again', async () => {
  const page = await app.phone('pages/login/login')
  await top(page).locator('[name=name]').fill('geren')
  const password = top(page).locator('[name=password]')
  await password.fill('wrong')
  await password.press('Enter')
  await reads(page, /^dialog 提示 用户名或密码错误/)
  await hear(page)
  // These are two keys, because a second "Enter" at the same time would count as the first one held down.
  await Promise.all([page.keyboard.press('Enter'), page.keyboard.down('NumpadEnter')])
  await hasFocus(password)
  await page.keyboard.down('NumpadEnter')
  await tap(page, '忘记密码/用户名')
  await reads(page, /^region 忘记密码？$/)
})

test('a new page is read out by its name; on the way back the control that was tapped has the focus', async () => {
  const page = await app.loggedIn()
  await page.getByText('我的身份证').tap()
  await reads(page, /^region 操作步骤$/)
  await page.goBack()
  await hasFocus(top(page).getByRole('button', { name: '我的身份证' }))
})

test('after a dialog the button that opened it has the focus, also on an iPhone, which does not focus tapped buttons', async () => {
  const page = await app.loggedIn()
  await reads(page, /^region 首页$/)
  const progress = top(page).getByRole('button', { name: '办理进度' })
  await progress.dispatchEvent('click')
  await reads(page, /^dialog 提示/)
  await page.keyboard.press('Escape')
  await hasFocus(progress)
})

test('a page that opens has no visible focus ring', async () => {
  const page = await app.phone('pages/login/login')
  await reads(page, /^region 欢迎登录$/)
  expect(await top(page).evaluate((element) => getComputedStyle(element).outlineStyle)).toBe('none')
})

test('the next step of a page is read out', async () => {
  const page = await app.phone('pages/login/forget/forget')
  await fill(page, { name: 'geren', imgcode: await captcha(page) })
  await tap(page, '下一步')
  await reads(page, /^group 2.验证身份$/)
})

test('no keyboard comes up when a person returns to a page on which a text field had the focus', async () => {
  const page = await app.phone('pages/login/login')
  await top(page).locator('[name=name]').tap()
  await page.keyboard.type('geren')
  await page.goBack()
  await reads(page, /^region 首页$/)
  await page.goForward()
  await reads(page, /^region 欢迎登录$/)
})

test('after the message about a fault its field has the focus, and no keyboard comes up', async () => {
  const page = await app.phone('pages/login/forgetname/forgetname')
  await top(page).getByRole('button', { name: '下一步' }).tap()
  await reads(page, /^dialog/)
  await hear(page)
  await page.keyboard.press('Enter')
  await reads(page, /^group 企业名称\s+请输入企业名称$/)
})

test('a person who has read past "确认" of an open row gets back to the table', async () => {
  const page = await app.phone('sandbox/forms?form=company/TQ_SUB_SCZT_NZGSSL_GDXX&operation=2&smart=0')
  await page.getByRole('button', { name: '修改' }).first().click()
  await page.locator('[data-editor] [data-field=XingMingZRRGDZS] input').fill('李思')
  await page.getByRole('button', { name: '校验' }).press('Enter')
  await reads(page, /^dialog 提示 .*未确认/)
  await hear(page)
  await page.keyboard.press('Enter')
  await reads(page, /^group 自然人股东信息$/)
})

test('the focus stays near a deleted row, and in the dialog when the next level of places replaces the chosen one', async () => {
  const page = await app.phone('sandbox/forms?form=company/TQ_SUB_SCZT_NZGSSL_GDXX&operation=2&smart=0&rows=3')
  const remove = page.getByRole('button', { name: '删除' })
  // On an iPhone, a tapped button doesn't get the focus, so the focus is still on the first button.
  await remove.nth(0).focus()
  await remove.nth(1).dispatchEvent('click')
  await expect.poll(() => remove.count()).toBe(2)
  await reads(page, /^group 序号\s+2\s+姓名/)
  for (const name of ['修改', '删除']) {
    await page.keyboard.press('Tab')
    await reads(page, `BUTTON ${name}`)
  }
  await page.keyboard.press('Enter')
  await reads(page, /^group 自然人股东信息$/)
  await page.getByRole('button', { name: '新增' }).tap()
  await page.locator('[data-editor] [data-field=HuJiDengJiDiZhi]').tap()
  await page.getByRole('button', { name: '北京市' }).tap()
  await page.getByRole('button', { name: '北京市' }).nth(1).waitFor()
  await reads(page, /^dialog 请选择户籍登记区域地址$/)
})

test('after more rows are loaded, the last of the earlier rows has the focus', async () => {
  const page = await app.loggedIn('pages/index/matter/nameDeclare')
  const rows = top(page).locator('.van-cell')
  await rows.first().waitFor()
  const last = await rows.last().innerText()
  await top(page).getByRole('button', { name: '加载更多' }).press('Enter')
  await reads(page, `group ${last}`)
})
