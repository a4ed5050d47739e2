import { connect } from 'node:net'
import { gzipSync } from 'node:zlib'
import type { Route } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { answer, field, logIn, sees, tap, top, useApp } from './app'

const app = useApp()
beforeEach(() => app.sandbox('reset', {}))

/** Makes the page's timers 60 times as fast. This function runs in the browser. */
function hurry() {
  const wait = window.setTimeout
  Object.assign(window, { setTimeout: (work: () => void, time: number) => wait(work, time / 60) })
}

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

test('the name of the logged-in person shows after a second try, or when the person asks to load it', async () => {
  const page = await app.loggedIn()
  const fail = () => app.sandbox('next', { operation: 'psout.getReginfo', reply: 'break' })
  await fail()
  await page.reload()
  await sees(page, '陈晓雨')
  await fail()
  await fail()
  await page.reload()
  await tap(page, '重新加载用户信息')
  await sees(page, '陈晓雨')
})

test.each([
  ['zhuanjia', '赵敏', '无此权限'],
  ['qiye', 'Kelvar晨光商贸有限公司', '企业账户不支持智能审批'],
  ['xianzhi', '王建国', '限制记录'],
])('the gate refuses %s', async (account, name, words) => {
  const page = await app.loggedIn('', account, name)
  await tap(page, '个体户设立')
  await answer(page, '采集相关人员', '已知晓')
  await answer(page, '提交即确认登记')
  await answer(page, words)
  await sees(page, '业务查询')
})

test('a person is told once that the login has expired, and comes back to the same page after the next login', async () => {
  const page = await app.loggedIn()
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

test('a person can log in again, even if the server no longer knows the earlier login; the next day, the login has ended', async () => {
  const page = await app.loggedIn()
  await app.sandbox('reset', {})
  await page.goto(`${app.url}pages/login/login`)
  await logIn(page)
  await sees(page, '陈晓雨')
  await page.clock.setFixedTime(Date.now() + 86_400_000)
  await page.reload()
  await sees(page, '立即登录')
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

test.each([
  ['pages/mine/modify/modify', '清除缓存', '用户协议'],
  // The home page has no earlier page of the app to return to.
  ['', '银行代办', '业务查询'],
])('back on "%s" closes the dialog first, then the page', async (path, entry, stays) => {
  const page = await app.phone(path)
  await tap(page, entry)
  await page.locator('.van-dialog').waitFor()
  await page.goBack()
  await page.locator('.van-dialog').waitFor({ state: 'hidden' })
  await sees(page, stays)
})

test('back pressed twice at once closes a dialog, but not the page beneath it', async () => {
  const page = await app.phone('pages/mine/modify/modify')
  await tap(page, '关于')
  await tap(page, '检测更新')
  await sees(page, '当前已是最新版本')
  await page.evaluate(() => {
    history.back()
    history.back()
  })
  await page.locator('.van-dialog').waitFor({ state: 'hidden' })
  await page.waitForURL('**/about/about')
  await page.goBack()
  await sees(page, '清除缓存')
})

test('back waits for a login that is under way', async () => {
  const page = await app.phone('pages/mine/modify/modify')
  await tap(page, '登录')
  await app.sandbox('next', { operation: 'psout.login', reply: 'late' })
  await logIn(page)
  await sees(page, '登录中')
  await page.evaluate(() => history.back())
  await sees(page, '陈晓雨')
})

test('a person who has zoomed in with two fingers can still reach the title bar and the page’s button', async () => {
  const page = await app.phone('pages/login/forget/forget')
  await sees(page, '忘记密码？')
  const touches = await page.context().newCDPSession(page)
  /** Moves each finger from one height to another. */
  const move = async (...fingers: [from: number, to: number][]) => {
    for (let step = 0; step <= 10; step++) {
      const touchPoints = fingers.map(([from, to], id) => ({ id, x: 150, y: from + ((to - from) * step) / 10 }))
      await touches.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints })
    }
    await touches.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }
  const seen = () => page.evaluate(() => [visualViewport!.offsetTop, visualViewport!.offsetTop + visualViewport!.height].map(Math.round))
  await move([330, 290], [410, 450])
  const [top, bottom] = await seen()
  expect([top > 0, bottom < 740]).toEqual([true, true])
  await expect.poll(async () => (await move([100, 300]).then(seen))[0]).toBeLessThan(2)
  await expect.poll(async () => (await move([300, 100]).then(seen))[1]).toBeGreaterThan(738)
})

test('the first tap on a link opens it, even if an empty field has the focus', async () => {
  const page = await app.phone('pages/login/login')
  await top(page).locator('[name=password]').tap()
  await page.getByText('忘记密码/用户名').tap()
  await sees(page, '忘记密码？')
})

test('a page whose code could not be loaded offers to load again', async () => {
  const page = await app.phone('pages/mine/modify/modify')
  await sees(page, '关于')
  await page.route('**/*.js', (route) => route.abort())
  await tap(page, '关于')
  await sees(page, '网络异常，页面没有打开')
  await page.unroute('**/*.js')
  await tap(page, '重新加载')
  await sees(page, '版本说明')
})

test('a page opens although its code could not be loaded at the first try', async () => {
  const page = await app.phone('pages/mine/modify/modify')
  await page.route('**/about-*.js', (route) => route.abort(), { times: 1 })
  await tap(page, '关于')
  await sees(page, '版本说明')
})

test('if only a picker’s code can’t be loaded, people reopen the app and find the page and their text again', async () => {
  const page = await app.loggedIn('pages/index/bank/bank')
  const name = field(page, 'linkManName').locator('input')
  await name.fill('李思远')
  await page.route('**/ListPicker-*.js', (route) => route.abort())
  await field(page, 'bankCategory').click()
  await page.getByText('网络曾中断，重新打开应用后才能继续').waitFor()
  await page.unroute('**/ListPicker-*.js')
  await tap(page, '重新打开')
  await answer(page, '是否还原')
  expect(await name.inputValue()).toBe('李思远')
})

test('people are not asked to reopen the app if a file is lost that only loads in the background', async () => {
  const page = await app.phone(beforeOpening)
  await page.route('**/divisions-*.js', (route) => route.abort())
  const lost = page.waitForEvent('requestfailed')
  await page.goto(app.url)
  await lost
  await tap(page, '经营范围规范化表述查询')
  await page.waitForURL('**/declare/jyfw')
  // If a question were open, this would only close the question.
  await page.goBack()
  await sees(page, '业务查询')
})

test('if a page’s code never arrives, people can reopen the app on that page', async () => {
  const page = await app.phone('pages/mine/modify/modify')
  await sees(page, '关于')
  // The timers run faster only from now on. Otherwise the app's own start would run out of time on a slow machine.
  await page.evaluate(hurry)
  await page.route('**/about-*.js', () => {})
  await tap(page, '关于')
  await page.getByText('网络曾中断，重新打开应用后才能继续').waitFor()
  await page.route('**/about-*.js', (route) => route.continue())
  await tap(page, '重新打开')
  await sees(page, '版本说明')
})

test('a logout in one window also removes the person’s data from other windows, and the data do not come back', async () => {
  const page = await app.loggedIn()
  const other = await page.context().newPage()
  await other.goto(`${app.url}pages/zixun/kefu`)
  await sees(other, '多久能拿到执照？')
  await top(other).getByRole('textbox').fill('我的手机号是')
  await top(page).getByRole('button', { name: '头像' }).click()
  await tap(page, '退出登录')
  await sees(other, '立即登录')
  await other.goto(`${app.url}pages/zixun/kefu`)
  await sees(other, '您好，我是客服小林，请问有什么可以帮您？')
  expect(await top(other).getByRole('textbox').inputValue()).toBe('')
})

test('if somebody else logs in at another window, nothing that the person before was asked or was doing goes on', async () => {
  const page = await app.loggedIn('pages/mine/modify/security/cancleaccount')
  const other = await page.context().newPage()
  const logInAs = async (account: string, name: string) => {
    await other.goto(`${app.url}pages/login/login`)
    await logIn(other, account)
    await sees(other, name)
    await sees(page, name)
    expect(await page.locator('.van-dialog:visible').count()).toBe(0)
  }
  await sees(page, '将陈晓雨所绑定的账号注销')
  await tap(page, '账户注销')
  await sees(page, '注销后账号将永久失效且不可恢复。确定要注销吗？')
  await logInAs('xinren', '李思远')

  // The answer to this person's request would come only after the next login.
  await page.goto(`${app.url}pages/mine/modify/perziliao/perziliao`)
  await sees(page, '提交修改')
  const held: Route[] = []
  await page.route('**/*', (route) => (route.request().postData()?.includes('updateUser') ? void held.push(route) : route.fallback()))
  await tap(page, '提交修改')
  await expect.poll(() => held.length).toBe(1)
  await logInAs('geren', '陈晓雨')
  await held[0].continue().catch(() => {})
  expect(await held[0].request().response()).toBeNull()
})

test('if the login expires while a page loads, the login page opens once; only the same person gets back to the page', async () => {
  const page = await app.loggedIn()
  const openProfile = async () => {
    await top(page).getByRole('button', { name: '头像' }).click()
    await app.sandbox('next', { operation: 'psout.getReginfo', reply: 'loginPage' })
    await tap(page, '基本资料')
    await answer(page, '登录账户已过期，请重新登录')
    await sees(page, '欢迎登录')
  }
  await openProfile()
  await logIn(page, 'xinren')
  await sees(page, '业务查询')
  await sees(page, '李思远')

  await openProfile()
  await page.goBack()
  await sees(page, '清除缓存')
})

test('after a logout nothing of the person is left, and no earlier page can be reached', async () => {
  const profile = 'pages/mine/modify/perziliao/perziliao'
  const page = await app.loggedIn(profile)
  await field(page, 'CONTACT_ADDRESS').getByRole('textbox').fill('云屏市长宁路18号')
  await page.goBack()
  await top(page).getByRole('button', { name: '头像' }).click()
  await tap(page, '退出登录')
  await sees(page, '登录')
  await page.goBack()
  await sees(page, '立即登录')
  expect(await page.getByText('陈晓雨').count()).toBe(0)
  expect(await page.evaluate(() => document.cookie)).not.toContain('psout_sso_token')

  // If the phone still had the typed address, the page would ask about it before it shows.
  await tap(page, '立即登录')
  await logIn(page)
  await sees(page, '陈晓雨')
  await page.goto(app.url + profile)
  await sees(page, '提交修改')
})

test.each([['清除缓存'], ['退出登录，清除缓存']])(
  'after the database was cut off, typed text is still kept and "%s" still works',
  async (taps) => {
    const page = await app.loggedIn('pages/index/bank/bank')
    const name = field(page, 'linkManName').locator('input')
    // An iPhone cuts off the database of an app that was in the background for a long time.
    const cutOff = () =>
      page.evaluate(() => {
        IDBDatabase.prototype.transaction = () => {
          throw new DOMException('', 'InvalidStateError')
        }
      })
    await cutOff()
    await name.fill('李思远')
    await page.goBack()
    await sees(page, '业务查询')
    await page.goto(`${app.url}pages/index/bank/bank`)
    await answer(page, '是否还原')
    expect(await name.inputValue()).toBe('李思远')

    await page.goto(`${app.url}pages/mine/modify/modify`)
    await sees(page, '退出登录')
    await cutOff()
    for (const text of taps.split('，')) await tap(page, text)
    await answer(page, '您确定要清除缓存吗')
    await sees(page, '登录')
    await page.reload()
    await sees(page, '登录')
  },
)

test('if the database does not answer, the app opens without its entries; the next start has them, but not what was removed', async () => {
  const page = await app.loggedIn()
  const other = await page.context().newPage()
  await other.addInitScript(hurry)
  await other.addInitScript(() => Object.assign(IDBFactory.prototype, { open: () => ({}) }))
  await other.goto(app.url)
  await sees(other, '立即登录')
  await page.reload()
  await sees(page, '陈晓雨')

  await tap(other, '立即登录')
  await logIn(other)
  await sees(other, '陈晓雨')
  await top(other).getByRole('button', { name: '头像' }).click()
  await tap(other, '退出登录')
  await page.reload()
  await tap(page, '立即登录')
  await logIn(page)
  await sees(page, '陈晓雨')

  await other.goto(`${app.url}pages/mine/modify/modify`)
  await tap(other, '清除缓存')
  await answer(other, '您确定要清除缓存吗')
  await page.reload()
  await sees(page, '立即登录')
})

test('without the smart mode the tabs lead to "我的"', async () => {
  await app.sandbox('settings', { znspcheck: 0 })
  const page = await app.phone()
  await tap(page, '事项申办')
  await sees(page, '欢迎登录')
  await page.goBack()
  await tap(page, '我的')
  await tap(page, '立即登录')
  await logIn(page)
  await sees(page, '业务查询')
  await tap(page, '我的')
  await sees(page, '陈晓雨')
  await tap(page, '办理进度')
  await answer(page, /^提示\s*电脑办理的业务请前往电脑端查询/)
  await page.waitForURL('**/jindu/jindu')
})

test('sign-on through the portal takes only a code that this app asked for', async () => {
  await app.sandbox('settings', { zeqcheck: 1 })
  const page = await app.phone('pages/login/login?code=stolen&state={}')
  // The app doesn't use a stranger's code. It opens the portal instead.
  await tap(page, '未注册的账号')
  await answer(page, '您的账号存在异常，登录失败')
  await sees(page, '立即登录')
  await tap(page, '立即登录')
  await tap(page, 'Kelvar晨光商贸有限公司')
  await answer(page, '该模块暂无法人账号可办理功能')
  await tap(page, '立即登录')
  await page.waitForURL('**/authorize?**')
  // The app waits for the portal's answer. But this code comes with the wrong `state`, so the app asks the portal again.
  await page.goto(`${app.url}pages/login/login?code=stolen&state={"mark":"another"}`)
  await tap(page, '陈晓雨')
  await sees(page, '点击头像修改设置')

  // Some portals leave out the `state`. Then the code could also come from a stranger's link, so the person must confirm the
  // account.
  const cookies = await page.context().cookies()
  for (const button of ['取消', '确定']) {
    await page.goto(`${app.url}pages/login/login`)
    await page.waitForURL('**/authorize?**')
    await page.goto(page.url().replace(/&state=[^&]*/, ''))
    await tap(page, '李思远')
    await answer(page, '以“李思远”的账号登录？', button)
    await sees(page, button === '取消' ? '陈晓雨' : '李思远')
    if (button === '取消') expect(await page.context().cookies()).toEqual(cookies)
  }
})

test('a new version is offered once when the app opens, and not again after the person has accepted it', async () => {
  await app.sandbox('version', { version: '1.2.0', note: '优化表单填写' })
  const page = await app.phone()
  await sees(page, '优化表单填写')
  await tap(page, '残忍拒绝')
  await tap(page, '经营范围规范化表述查询')
  await page.goBack()
  await sees(page, '业务查询')
  expect(await page.getByText('发现新版本').count()).toBe(0)

  // After the upgrade, the server still gives out the old app. Even so, the same version must not be offered again.
  await page.reload()
  const asked = page.waitForResponse('**/getNewVersion')
  await tap(page, '立即升级')
  await (await asked).finished()
  await sees(page, '业务查询')
  expect(await page.getByText('发现新版本').count()).toBe(0)
  await app.sandbox('version', { version: '1.3.0', note: '修复问题' })
  await page.reload()
  await sees(page, '修复问题')
})

test('the texts of another region name its own regulator', async () => {
  const region = { provinceName: '远山省', provinceShortName: '远山', capitalName: '明川', regulatorName: '远山省市场监督管理局' }
  await app.sandbox('settings', region)
  const page = await app.phone()
  await tap(page, '银行代办')
  await answer(page, /^提示\s*依据《远山省市场监督管理局中国人民银行明川中心支行.*，省市场监管局先后与/, '取消')
  await page.goto(`${app.url}pages/mine/modify/xieyi/xieyi`)
  await page.getByText('由远山政务服务局运营和管理').waitFor()
  expect(await top(page).innerText()).not.toMatch(/Kelvar(自治区|市场监管|政务)/)
})

test('people learn that their browser is too old, whether the app stops half-way or cannot be read at all', async () => {
  const page = await app.phone()
  page.removeAllListeners('pageerror')
  await page.addInitScript(() => Reflect.deleteProperty(Array.prototype, 'findLast'))
  await page.reload({ waitUntil: 'networkidle' })
  await page.getByText('浏览器版本过低').waitFor()
  await page.route('**/assets/*.js', (route) => route.fulfill({ contentType: 'text/javascript', body: 'import nothing known' }))
  await page.reload()
  await page.getByText('浏览器版本过低').waitFor()
})

/** This picture is a page without any file of the app. So a test can still decide how the app's first files fail. */
const beforeOpening = 'static/icon.svg'

test.each(['index', 'app'])('the app opens although its first file "%s" failed to load', async (name) => {
  const page = await app.phone(beforeOpening)
  // Chromium itself asks a second time for a file that it failed to preload.
  await page.route(`**/assets/${name}-*.js`, (route) => route.fulfill({ status: 503 }), { times: 2 })
  await page.goto(app.url)
  await sees(page, '个体户设立')
})

test('the app gets its styles although they failed to load at first', async () => {
  const page = await app.phone(beforeOpening)
  await page.route('**/assets/app-*.css', (route) => route.fulfill({ status: 503 }), { times: 1 })
  await page.goto(app.url)
  await sees(page, '个体户设立')
  await expect.poll(() => page.evaluate(() => getComputedStyle(document.body).margin)).toBe('0px')
})

test('if a first file of the app fails again or never arrives, people read why the app does not open, and can open it anew', async () => {
  const page = await app.phone(beforeOpening)
  const file = '**/assets/app-*.js'
  await page.route(file, (route) => route.fulfill({ status: 503 }))
  await page.goto(app.url)
  await page.getByText('网络异常，应用没有打开').waitFor()

  await page.unroute(file)
  await page.route(file, () => {})
  await page.addInitScript(hurry)
  await tap(page, '重新打开')
  await page.getByText('正在打开').waitFor()
  await page.getByText('网络异常，应用没有打开').waitFor()

  // If the route were removed, the browser would load the held file, and the app could open by itself before the tap.
  await page.route(file, (route) => route.continue())
  await tap(page, '重新打开')
  await sees(page, '个体户设立')
})

test('if the settings cannot be read, the app names their file', async () => {
  const page = await app.phone()
  await page.route('**/deployment.json', (route) => route.fulfill({ body: '{ "znspcheck": 1, }' }))
  await page.reload()
  await page.getByText('设置文件 deployment.json 无法读取').waitFor()
  await page.unroute('**/deployment.json')
  await tap(page, '重新打开')
  await sees(page, '个体户设立')
})

test('the scripts of the first screen are small enough for half a second on a phone network', async () => {
  const read = async (path: string) => (await fetch(app.url + path)).text()
  const scripts = (await read('')).match(/assets\/[^"]+\.js/g)!
  const sizes = (await Promise.all(scripts.map(read))).map((script) => gzipSync(script).length)
  expect(sizes.reduce((sum, size) => sum + size, 0)).toBeLessThan(110 * 1024)
})

const upgrade = 'Upgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13'

test.each([
  ['a request that breaks off', 'POST /sandbox/next HTTP/1.1', 'Content-Length: 100', '{'],
  ['a WebSocket for an unknown address', 'GET /other HTTP/1.1', upgrade, ''],
  ['a chat message that is no JSON', 'GET /webstock HTTP/1.1', upgrade, '\x81\x81\0\0\0\0x'],
  ['an invalid frame in the chat', 'GET /webstock HTTP/1.1', upgrade, '\xff\xff\xff'],
])('the stand-in keeps running after %s', async (_, line, headers, body) => {
  const socket = connect(Number(new URL(app.url).port), '127.0.0.1').on('error', () => {})
  socket.write(`${line}\r\nHost: 127.0.0.1\r\n${headers}\r\n\r\n${body}`, 'latin1')
  await app.sandbox('messages')
  socket.resetAndDestroy()
  expect((await fetch(`${app.url}sandbox/next`, { method: 'POST', body: 'no record' })).status).toBe(500)
})
