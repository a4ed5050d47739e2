import { beforeEach, expect, test } from 'vitest'
import { answer, logIn, sees, tap, top, useApp } from './app'

const app = useApp()
beforeEach(() => app.sandbox('reset', {}))

test('from the home page through the gate to the name page', async () => {
  const page = await app.phone()
  await tap(page, '个体户设立')
  await sees(page, '欢迎登录')
  await logIn(page, 'geren', 'wrong')
  await answer(page, '用户名或密码错误')
  await app.sandbox('next', { operation: 'psout.login', reply: 'break' })
  await logIn(page)
  await answer(page, '登录失败')
  await logIn(page)
  await sees(page, '陈晓雨')
  await sees(page, '个人')

  await tap(page, '个体户设立')
  await answer(page, '采集相关人员的身份信息', '取消')
  await tap(page, '个体户设立')
  await answer(page, '采集相关人员的身份信息', '已知晓')
  await answer(page, '提交即确认登记')
  await page.waitForURL('**/permanage/permanage')
})

test.each([
  ['zhuanjia', '赵敏', '无此权限'],
  ['qiye', 'Kelvar晨光商贸有限公司', '企业账户不支持智能审批'],
  ['xianzhi', '王建国', '限制记录'],
])('the gate refuses %s', async (account, name, words) => {
  const page = await app.phone('pages/login/login')
  await logIn(page, account)
  await sees(page, name)
  await tap(page, '个体户设立')
  await answer(page, '采集相关人员', '已知晓')
  await answer(page, '提交即确认登记')
  await answer(page, words)
  await sees(page, '业务查询')
})

test('a lapse is told once, and the same person comes back to the page as it was left', async () => {
  const page = await app.phone('pages/login/login')
  await logIn(page)
  await sees(page, '陈晓雨')
  await app.sandbox('next', { operation: 'psout.queryUgRelation', reply: 'loginPage' })
  await app.sandbox('next', { operation: 'psout.getReginfo', reply: 'loginPage' })
  await tap(page, '个体户设立')
  await answer(page, '采集相关人员', '已知晓')
  await answer(page, '提交即确认登记')
  await answer(page, '登录账户已过期，请重新登录')
  await sees(page, '欢迎登录')
  expect(await page.locator('.van-dialog:visible').count()).toBe(0)
  await page.goBack()
  await sees(page, '立即登录')
  await tap(page, '立即登录')
  await logIn(page)
  await sees(page, '陈晓雨')
})

test('reload, back and forward keep the pages', async () => {
  const page = await app.phone('pages/mine/modify/modify')
  await sees(page, '用户协议')
  await tap(page, '关于')
  await page.reload()
  await page.waitForURL('**/about/about')
  await page.goBack()
  await sees(page, '清除缓存')
  await page.goForward()
  await page.waitForURL('**/about/about')
  await page.goBack()
  await page.goBack()
  await sees(page, '业务查询')
})

test('back closes the dialog first, then the page', async () => {
  const page = await app.phone('pages/mine/modify/modify')
  await tap(page, '清除缓存')
  await sees(page, '您确定要清除缓存吗？')
  await page.goBack()
  await page.locator('.van-dialog').waitFor({ state: 'hidden' })
  await sees(page, '用户协议')
})

test('after a logout nothing of the person is left, and no earlier page can be reached', async () => {
  const page = await app.phone('pages/login/login')
  await logIn(page)
  await sees(page, '陈晓雨')
  await top(page).getByRole('button', { name: '头像' }).click()
  await tap(page, '退出登录')
  await sees(page, '登录')
  await page.goBack()
  await sees(page, '立即登录')
  expect(await page.getByText('陈晓雨').count()).toBe(0)
  expect(await page.evaluate(() => document.cookie)).not.toContain('psout_sso_token')
})

test('without the smart mode the tabs lead to "我的"', async () => {
  await app.sandbox('settings', { znspcheck: 0 })
  const page = await app.phone()
  await tap(page, '我的')
  await tap(page, '立即登录')
  await logIn(page)
  await sees(page, '业务查询')
  await tap(page, '我的')
  await sees(page, '陈晓雨')
  await tap(page, '办理进度')
  await answer(page, '此处仅能查询智能登记业务进度')
  await page.waitForURL('**/jindu/jindu')
})

test('sign-on through the portal takes only a code that this app asked for', async () => {
  await app.sandbox('settings', { zeqcheck: 1 })
  const page = await app.phone('pages/login/login?code=stolen&state={}')
  // A stranger's code leads to the portal, not into an account.
  await tap(page, '未注册的账号')
  await answer(page, '您的账号存在异常，登录失败')
  await sees(page, '立即登录')
  await tap(page, '立即登录')
  await tap(page, 'Kelvar晨光商贸有限公司')
  await answer(page, '该模块暂无法人账号可办理功能')
  await tap(page, '立即登录')
  await tap(page, '陈晓雨')
  await sees(page, '点击头像修改设置')
})

test('a new version is offered once and can be asked for', async () => {
  await app.sandbox('version', { version: '1.2.0', note: '优化表单填写' })
  const page = await app.phone()
  await sees(page, '优化表单填写')
  await tap(page, '残忍拒绝')
  await tap(page, '经营范围规范化表述查询')
  await page.goBack()
  await sees(page, '业务查询')
  expect(await page.getByText('发现新版本').count()).toBe(0)
})
