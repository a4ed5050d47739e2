import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { answer, logIn, sees, tap, top, useApp } from './app'

const app = useApp()
beforeEach(() => app.sandbox('reset', {}))

/**
 * Each order is answered with the state of the chat. An empty order changes nothing and only asks
 * for that state, such as the number of open talks.
 */
const order = (body: object) => app.sandbox<{ open: number; left: object[] }>('chat', body)
const greeted = (page: Page) => sees(page, '您好，我是客服小林，请问有什么可以帮您？')

async function write(page: Page, text: string) {
  await top(page).getByRole('textbox').fill(text)
  await tap(page, '发送')
}

/** The texts of the talk, beginning with the one that contains `from`. */
const talk = async (page: Page, from = '') => {
  const texts = await top(page).locator('.bubble').allInnerTexts()
  // With the texts “a”, “b”, “c” and “b” as `from`, this gives “b” and “c”. An empty `from` gives
  // the whole talk. If no text matches, the index is -1 and only the last text is left.
  return texts.slice(texts.findIndex((text) => text.includes(from)))
}

test('a person sends text with an emoji and a link, a picture and an application, and gets answers', async () => {
  await app.sandbox('settings', { znspcheck: 0 })
  const page = await app.loggedIn()
  await tap(page, '咨询')
  await tap(page, '联系在线客服')
  await greeted(page)
  await sees(page, '客服 小林 为您服务')
  await top(page).getByRole('button', { name: '表情' }).click()
  await page.getByAltText('[微笑]').click()
  // The caret goes to the end, so that the typed text follows the emoji.
  await top(page).getByRole('textbox').press('End')
  await top(page).getByRole('textbox').pressSequentially(' <b>几点</b>下班？见 http://example.com')
  await tap(page, '发送')
  await sees(page, '未读')
  await sees(page, '人工服务时间为工作日 8:30 至 17:30。')
  // The mark “未读” must disappear from the text once the representative has answered.
  expect(await top(page).getByText('未读').count()).toBe(0)
  const asked = top(page).locator('.bubble', { hasText: '<b>几点</b>下班？' })
  expect(await asked.getByRole('link').getAttribute('href')).toBe('http://example.com')
  // A picture that failed to load has a natural width of 0.
  expect(await asked.locator('img').evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)

  await top(page).getByRole('button', { name: '更多' }).click()
  // The wait must begin before the tap, or the event could pass unnoticed.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), tap(page, '图片')])
  // 1006 is the WebSocket code for a connection that broke off. It breaks while the person is
  // choosing a file, so the picture can be sent only over a new connection.
  await order({ close: 1006 })
  await chooser.setFiles('public/static/icon-192.png')
  await sees(page, '图片已收到。')
  await top(page).getByRole('button', { name: '查看图片' }).click()
  const opened = page.getByRole('dialog', { name: '图片' }).locator('img')
  await opened.waitFor()
  // The file is 192 pixels wide, so the picture is shown in its full size and not as a small copy.
  expect(await opened.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(192)
  // Going back closes only the picture, and the chat stays open for the next upload.
  await page.goBack()

  // Each upload needs new form fields from the server. They arrive only after the connection is back.
  await order({ close: 1006 })
  await top(page).getByRole('button', { name: '更多' }).click()
  const [another] = await Promise.all([page.waitForEvent('filechooser'), tap(page, '图片')])
  await another.setFiles('public/static/icon-192.png')
  await top(page).getByText('图片已收到。').nth(1).waitFor()

  await top(page).getByRole('button', { name: '更多' }).click()
  await tap(page, '我的办件')
  await page.getByText('草稿').click()
  await top(page).locator('dl', { hasText: '个体工商户变更登记' }).waitFor()
})

test('a text is sent once, even if the keyboard still offers other characters for it; chosen characters are sent as chosen', async () => {
  const page = await app.loggedIn('pages/zixun/kefu')
  await greeted(page)
  await top(page).getByRole('textbox').focus()
  // This session lets the test act as an input method, which plain typing can't do.
  const keyboard = await page.context().newCDPSession(page)
  // Puts the text into the box as a composition that isn't confirmed yet, with the caret behind
  // it.
  const compose = (text: string) =>
    keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  await compose('Hello')
  await tap(page, '发送')
  const reply = '这个问题请咨询当地的登记机关。'
  await sees(page, reply)
  // The composition is replaced by the chosen characters, so the letters typed for them must not
  // be sent.
  await compose("ni'hao")
  await keyboard.send('Input.insertText', { text: '你好' })
  await tap(page, '发送')
  await expect.poll(() => talk(page, 'Hello')).toEqual(['Hello', reply, '你好', reply])
  expect(await top(page).getByRole('textbox').inputValue()).toBe('')
})

test('a message from a representative can neither run scripts nor look like a part of the app', async () => {
  const page = await app.loggedIn('pages/zixun/kefu')
  await greeted(page)
  // Each script in the message would set the same title, so one check at the end covers them.
  const harm = `document.title='harmed'`
  const { host } = new URL(app.url)
  await order({
    say: `<p class="van-overlay" style="position:fixed">看这里</p><img src="x" onerror="${harm}"><script>${harm}</script>
      <form action="/psout"><input name="password"></form><a href="javascript:${harm}">一</a><a href="https://example.com/a" onclick="${harm}">二</a>
      <a href="//${host}/through/assets/harm.html">三</a><a href="../mine/mine">四</a>`,
  })
  // The third link leads to the app's own server, where a document could act as a part of the app.
  // It is answered with HTML here, and must still be downloaded instead of opened.
  await page.route('**/harm.html', (route) => route.fulfill({ contentType: 'text/html', body: '三' }))
  const bubble = top(page).locator('.bubble', { hasText: '看这里' })
  // The link with a script has lost its address. The tap on its text must do nothing.
  await bubble.getByText('一', { exact: true }).click()
  expect(await bubble.locator('[class*=van-], [style], form, input, script, [onerror], [onclick]').count()).toBe(0)
  // Only two links are left. The relative address “../mine/mine” is resolved from
  // `pages/zixun/kefu` and gives `pages/mine/mine`. The third text isn't a link any more, but can
  // still be tapped below.
  expect(
    await bubble.getByRole('link').evaluateAll((links) => links.map((link) => [link.getAttribute('href'), link.getAttribute('rel')])),
  ).toEqual([
    ['https://example.com/a', 'noopener noreferrer'],
    [`${app.url}pages/mine/mine`, 'noopener noreferrer'],
  ])
  const [file] = await Promise.all([page.waitForEvent('download'), bubble.getByText('三', { exact: true }).click()])
  expect(file.suggestedFilename()).toBe('harm.html')
  expect(await page.title()).not.toBe('harmed')
})

test('the messages on the screen keep their place when older ones are loaded', async () => {
  const page = await app.loggedIn('pages/zixun/kefu')
  await greeted(page)
  const first = top(page).locator('.bubble').first()
  // `first` is looked up anew at each use and would mean another message after the loading. The
  // text is noted to find the same message again.
  const text = await first.innerText()
  await top(page).getByText('查看更早的消息').scrollIntoViewIfNeeded()
  await sees(page, '你好，我想开一家茶叶店，需要办什么？')
  const place = top(page).locator('.bubble', { hasText: text })
  const [talkBox, bubble] = [await top(page).locator('.talk').boundingBox(), await place.boundingBox()]
  expect(bubble!.y - talkBox!.y).toBeGreaterThan(0)
  // The message that was on top before must now begin less than 120 pixels below the upper edge,
  // with room above it for older ones.
  expect(bubble!.y - talkBox!.y).toBeLessThan(120)
  expect(await top(page).getByText('查看更早的消息').count()).toBe(0)
  // A screen reader says who wrote each message. The hidden words for this must not make the page longer.
  expect(await page.getByRole('log').ariaSnapshot()).toMatch(/我： 你好，我想开一家茶叶店，需要办什么？.*客服： /)
  expect(
    await top(page)
      .locator('.scroll')
      .evaluate(({ scrollHeight, clientHeight }) => scrollHeight - clientHeight),
  ).toBe(0)
})

test('after a broken connection each message shows once; a talk that has ended can be started again', async () => {
  const page = await app.loggedIn('pages/zixun/kefu')
  await greeted(page)
  await write(page, '第一句')
  await sees(page, '这个问题请咨询当地的登记机关。')
  await order({ close: 1006 })
  // This is said while the connection is down, so it must be fetched after the connection is back.
  await order({ say: '您还在吗？' })
  await write(page, '第二句')
  await sees(page, '网络连接异常，请稍后重试~')
  await sees(page, '您还在吗？')
  // The failed text has stayed in the box, so one more tap sends it. That is why “第二句” comes after
  // the representative's question in the expected list.
  await tap(page, '发送')
  const all = ['第一句', '这个问题请咨询当地的登记机关。', '您还在吗？', '第二句']
  await expect.poll(() => talk(page, '第一句')).toEqual([...all, '这个问题请咨询当地的登记机关。'])

  await top(page).getByRole('textbox').fill('还没说完')
  // 1000 is the WebSocket code for a normal end. Unlike after 1006, the person must start the talk
  // again, and the unfinished text must still be in the box.
  await order({ close: 1000 })
  await sees(page, '会话已结束')
  await tap(page, '重新加载')
  await write(page, await top(page).getByRole('textbox').inputValue())
  await expect.poll(() => talk(page, '第二句')).toContain('还没说完')
})

test('a talk does not start if the person has left the page before the server answers', async () => {
  const page = await app.loggedIn()
  let arrive = () => {}
  // The function given to `Promise` runs at once, so `arrive` already releases the request when
  // the route is set up.
  const slow = new Promise<void>((resolve) => (arrive = resolve))
  // Only the first request is held back. The one made after the person returns goes through.
  await page.route('**/initialize*', (route) => slow.then(() => route.continue()), { times: 1 })
  const asked = page.waitForRequest('**/initialize*')
  await page.goto(`${app.url}pages/zixun/kefu`)
  // The person may leave only when the request is on its way, otherwise there would be no late
  // reply to test.
  await asked
  await page.goBack()
  await sees(page, '业务查询')
  const late = page.waitForResponse('**/initialize*')
  arrive()
  // The whole reply has arrived after this line, so a talk wrongly started by it would be counted
  // below as a second one.
  await (await late).finished()
  await page.goForward()
  await greeted(page)
  expect((await order({})).open).toBe(1)
})

test('people can leave a message while no representative is on duty, and chat when a representative comes', async () => {
  const page = await app.loggedIn('pages/zixun/kefu')
  await greeted(page)
  await order({ duty: false })
  await sees(page, '客服离线~')
  await page.reload()
  await sees(page, '当前无客服在线哦~')
  // The form is sent empty first, to show that a way to reach the person is required.
  await tap(page, '确认留言')
  await answer(page, '联系方式不能为空哦~')
  await top(page).locator('[data-field=contact] input').fill('13800000001')
  await top(page).locator('[data-field=message] textarea').fill('请回电')
  await tap(page, '确认留言')
  await sees(page, '留言成功，我们会尽快与您联系')
  const { left } = await app.sandbox<{ left: object[] }>('chat')
  expect(left).toEqual([{ name: '', contact: '13800000001', message: '请回电' }])
  // The form is emptied after it was sent, so the same message can't be sent twice by mistake.
  expect(await top(page).locator('[data-field=contact] input').inputValue()).toBe('')
  await top(page).locator('[data-field=message] textarea').fill('还有一个问题')
  await order({ duty: true })
  await greeted(page)
  // The unfinished message moves from the form into the box of the chat, and it also survives
  // leaving the page.
  expect(await top(page).getByRole('textbox').inputValue()).toBe('还有一个问题')
  await page.goto(app.url)
  await sees(page, '业务查询')
  await page.goto(`${app.url}pages/zixun/kefu`)
  await greeted(page)
  expect(await top(page).getByRole('textbox').inputValue()).toBe('还有一个问题')
  await order({ transfer: true })
  await sees(page, '客服 小周 为您服务')
})

test('a visitor can read, and is asked to log in before anything is sent', async () => {
  const page = await app.phone('pages/zixun/kefu')
  await greeted(page)
  await write(page, '你好')
  await answer(page, '请登录后发送消息', '取消')
  // The box is emptied, so the next question can only come from the picture.
  await top(page).getByRole('textbox').fill('')
  await top(page).getByRole('button', { name: '更多' }).click()
  await tap(page, '图片')
  await answer(page, '请登录后发送消息', '去登录')
  await sees(page, '欢迎登录')
})

test('if the login expires, an unfinished text is shown to nobody else, and to its writer after the next login', async () => {
  const page = await app.loggedIn('pages/zixun/kefu')
  await greeted(page)
  await top(page).getByRole('textbox').fill('我的问题')
  await order({ close: 1000 })
  await sees(page, '会话已结束')
  await app.sandbox('next', { operation: 'psout.getReginfo', reply: 'loginPage' })
  await tap(page, '重新加载')
  await answer(page, '登录账户已过期，请重新登录')
  await sees(page, '欢迎登录')
  await page.goBack()
  // The box must be empty at the start of both rounds. The first round reloads the page and looks
  // again, and the second writes as a visitor and is asked to log in.
  for (const again of [() => page.reload(), () => write(page, '访客的话')]) {
    await greeted(page)
    expect(await top(page).getByRole('textbox').inputValue()).toBe('')
    await again()
  }
  await answer(page, '请登录后发送消息', '去登录')
  await logIn(page)
  await sees(page, '多久能拿到执照？')
  // Neither text replaces the other: the writer's own comes first, then what was typed as a
  // visitor, on a new line.
  expect(await top(page).getByRole('textbox').inputValue()).toBe('我的问题\n访客的话')
})

test('a chat that does not start offers to try again; an announcement is dismissed once', async () => {
  const page = await app.loggedIn()
  await page.route('**/initialize*', (route) => route.abort())
  await page.goto(`${app.url}pages/zixun/kefu`)
  await sees(page, '在线客服初始化失败,请重试~')
  await page.unroute('**/initialize*')
  await tap(page, '重新加载')
  await greeted(page)
  await tap(page, '不再显示')
  // The reload shows that the dismissal is remembered and not just a state of the page.
  await page.reload()
  await greeted(page)
  expect(await top(page).getByText('不再显示').count()).toBe(0)

  // Here the server does answer, but with a refusal. The app shows its message and leaves the chat
  // instead of offering another try.
  await page.route('**/initialize*', (route) => route.fulfill({ json: { code: 0, msg: '客服系统维护中' } }))
  await page.reload()
  await answer(page, '客服系统维护中')
  await sees(page, '业务查询')
})
