/*
 * These tests cover the scope service, which the app shows in an iframe and which hands its result
 * over by a window message. They check which messages and choices the app accepts, how people
 * leave the service, what a hasty second tap hits, and what happens when the service stays silent.
 */
import type { Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { answer, sees, tap, useApp } from './app'

const app = useApp()

test('a business scope is chosen in the scope service, refused, and chosen again', async () => {
  const page = await app.phone('sandbox/forms?form=company/TQ_SCZT_NZGSSL_JYFW&smart=1&name=0')
  await tap(page, '选择')
  const service = page.frameLocator('iframe')
  const choose = async (...items: string[]) => {
    for (const item of items) await service.getByText(item, { exact: true }).click()
    await service.getByRole('button', { name: '确定' }).click()
  }
  await choose('物业管理')
  await answer(page, '多证合一')
  // The app accepts messages only from the service's own window.
  await page.evaluate(() => postMessage({ selectList: [], jyfwStr: 'forged' }, '*'))
  // The service is still open, so the forged message has closed nothing. A tap toggles an item, so
  // this one takes the refused item out of the choice.
  await service.getByText('物业管理', { exact: true }).click()
  const items = ['新鲜水果零售', '文具用品零售', '信息咨询服务（不含许可类信息咨询服务）', '食品销售（仅销售预包装食品）', '餐饮服务']
  await choose(...items)
  await page.locator('iframe').waitFor({ state: 'detached' })
  await tap(page, '收集')
  const saved = JSON.parse((await page.locator('[data-collected]').textContent())!)
  // The first item chosen becomes the main one. Other collected fields are ignored by this
  // comparison.
  expect(saved).toMatchObject({ ZhuYingTiaoMu: '新鲜水果零售', ZhuYingTiaoMuDaiMa: 'F1003', isPerApproveItem: '0' })
  // A long text isn't cut off.
  expect(saved.JingYingFanWei).toMatch(/^一般项目：新鲜水果零售；.*许可项目：餐饮服务。.*）$/)

  // Opening the service again must bring back the earlier choice, here 5 items.
  await tap(page, '选择')
  await service.getByText(`已选 ${items.length} 项`).waitFor()
})

test('back leaves the scope service at once, even from a later page of the service', async () => {
  const page = await app.phone()
  await tap(page, '经营范围规范化表述查询')
  await page.frameLocator('iframe').getByText('日用百货销售').waitFor()
  const service = page.frames()[1]
  // The new hash adds a history entry inside the iframe, so a single step back in history would
  // only leave the detail page.
  await service.evaluate(() => (location.hash = '#/pages/detail/detail'))
  await service.waitForURL('**/detail')
  await page.getByRole('button', { name: '后退' }).click()
  await sees(page, '业务查询')
  await page.reload()
  await sees(page, '业务查询')
})

test('a second tap on "确定" in the scope service hits the loading indicator, not the page beneath', async () => {
  const page = await app.phone('sandbox/forms?form=company/TQ_SCZT_NZGSSL_JYFW&smart=1&name=0')
  await tap(page, '选择')
  const service = page.frameLocator('iframe')
  await service.getByText('新鲜水果零售', { exact: true }).click()
  const confirm = service.getByRole('button', { name: '确定' })
  // The box is measured from the main page's viewport, even for an element in an iframe, so the
  // page can use it for its own hit test.
  const { x, y } = (await confirm.boundingBox())!
  // This isn't awaited yet, because the listener must be in place before the click makes the
  // service send its message.
  const hitsIndicator = page.evaluate(
    ([x, y]) =>
      new Promise((resolve) => {
        const tapAgain = () => resolve(Boolean(document.elementFromPoint(x, y)!.closest('.busy')))
        addEventListener('message', () => setTimeout(tapAgain, 300), { once: true })
      }),
    [x + 5, y + 5],
  )
  await confirm.click()
  expect(await hitsIndicator).toBe(true)
  await page.locator('iframe').waitFor({ state: 'detached' })
})

test('if a service does not answer for a minute, people can load it again; if its page comes late, it still shows', async () => {
  const page = await app.phone()
  const requests: Route[] = []
  await page.route('**/jyfw/**', (route) => void requests.push(route))
  // The clock is replaced before the service is opened, so that the app's timeout runs on it.
  await page.clock.install()
  await tap(page, '经营范围规范化表述查询')
  for (const count of [1, 2]) {
    // Time may only jump once the request is out, or the timeout might not have started.
    await expect.poll(() => requests.length).toBe(count)
    await page.clock.fastForward(60_000)
    await sees(page, '网络异常，请稍后重试')
    if (count === 1) await tap(page, '重新加载')
  }
  // This releases the request of the second attempt, after its error has been shown.
  await requests[1].continue()
  await page.frameLocator('iframe').getByText('日用百货销售').waitFor()
  await page.getByText('重新加载').waitFor({ state: 'detached' })
})
