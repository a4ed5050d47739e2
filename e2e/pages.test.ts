/*
 * These tests cover pages beside the registration itself: choosing a site, the postal address,
 * outside services and the server's form engine. Each test opens its page directly by its address
 * and without a login. Where a setting of the sandbox matters, it is changed first and the page is
 * loaded again, so that the app starts with the new value.
 */
import { beforeEach, expect, test } from 'vitest'
import { answer, field, sees, tap, top, useApp } from './app'

const app = useApp()
beforeEach(() => app.sandbox('reset', {}))

test('a site is chosen: a city shows its counties, and itself as the first of them', async () => {
  const page = await app.phone('pages/index/swichCity/swichCity')
  // Many screen readers read out a new text only if the element around the text was already on the page.
  const notices = (await page.getByRole('status').elementHandle())!
  await tap(page, '云屏市')
  await tap(page, '松陵市')
  // The last section holds the entries of the city tapped last. The order is compared too, so 松陵市
  // must come before its counties.
  expect(await top(page).locator('section').last().getByRole('button').allInnerTexts()).toEqual(
    '松陵市 松泉区 北岭区 石桥区 梨川县 枫林县 松陵高新技术产业开发区'.split(' '),
  )
  // The notice goes by itself, so the test already waits for it when it taps.
  await Promise.all([notices.waitForSelector('text="已切换到石桥区"'), tap(page, '石桥区')])
  await sees(page, '业务查询')
})

test('after the postal address is filled in, the page that asked for it opens', async () => {
  // The target has a query of its own. Encoding keeps `?forgetNum=0` inside the one value of
  // `url`.
  const page = await app.phone(`pages/zixun/fill?url=${encodeURIComponent('/pages/login/forget/forget?forgetNum=0')}`)
  // Everything except `name` is filled in, so the refusal can only concern the address.
  for (const code of ['company', 'xym', 'post']) await field(page, code).getByRole('textbox').fill('甲乙')
  await tap(page, '提交')
  await answer(page, '请输入邮寄地址')
  await field(page, 'name').getByRole('textbox').fill('云屏市')
  await tap(page, '提交')
  await sees(page, '忘记密码？')
  // A target outside the app is not opened, even with a complete form. The person gets a notice
  // instead.
  await page.goto(`${app.url}pages/zixun/fill?url=https://example.com`)
  for (const code of ['company', 'xym', 'post', 'name']) await field(page, code).getByRole('textbox').fill('甲乙')
  await tap(page, '提交')
  await answer(page, '功能暂未开放')
})

test('outside services are shown in a frame if the deployment has them', async () => {
  const page = await app.phone('pages/index/mail/mail')
  await sees(page, '邮寄进度查询服务暂未开通')
  await app.sandbox('settings', { liveChatUrl: '/static/sample.svg' })
  await page.goto(`${app.url}pages/zixun/zixun`)
  await page.frameLocator('iframe[title=在线咨询]').locator('svg').waitFor()
})

test('the server’s form engine draws its form, and is loaded from nowhere else', async () => {
  // `%26` stands for `&`. The id must arrive whole as `a&b` and not be cut at the `&`.
  const shell = 'hybrid/html/sxsbform.html?infoflowId=a%26b'
  const page = await app.phone(shell)
  await sees(page, '食品经营许可开办')
  const calls = await page.locator('#calls li').allInnerTexts()
  // The first word of each entry is the name of the call. The three calls must come in exactly
  // this order.
  expect(calls.map((call) => call.split(' ')[0])).toEqual(['loadDatasBind', 'loadFormsData', 'loadActFormAcl'])
  // A string is evaluated in the page's global scope, so the bare names reach the variables of the
  // form page. `serialNo` is absent from the address and therefore null.
  expect(await page.evaluate('[infoflowId, serialNo, formId, cformUrl]')).toEqual(['a&b', null, 'M_TQ_SPJYXK_KB', '/cform'])
  // An address that starts with `//` leads to another host, so the form must fail to load with a
  // message.
  await app.sandbox('settings', { formEngineScripts: ['//example.com/engine.js'] })
  await page.goto(app.url + shell)
  await sees(page, '加载表单出现异常!')
})
