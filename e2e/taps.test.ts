/*
 * Drives the app in a real browser and checks that quick repeated taps and clicks act once where
 * the first one changes the screen, but count in full where people mean them. The helpers work
 * with places, not elements: middle measures a target once, and tapFast then hits that spot again,
 * whatever lies there by then. Its time variable is shared by the tests and only grows, so one
 * series of taps can't run into the next. clicksAre disguises the browser's clicks, and must run
 * before the pages that a test wants to examine.
 */
import type { Locator, Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { record as family } from '../sandbox/samples/change/TQ_SCZT_GTHJTCYBGBADJ'
import { answer, field, openMatter, sees, tap, top, useApp } from './app'
import { fillForm } from './robot'

const app = useApp()
// Some tests change sandbox settings or submit forms, so each test starts from a fresh state.
beforeEach(() => app.sandbox('reset', {}))

test('the second tap of a double tap does not reach what the first one opened', async () => {
  const page = await app.phone()
  // The place is read before the first tap, because afterwards a dialog may cover the entry.
  const entry = (await page.getByText('银行代办').boundingBox())!
  // The dialog's "取消" appears at this place, so the second tap could hit it.
  const tapped = [entry.x + 20, entry.y + 10] as const
  // Both taps are sent without waiting for the first one's effect. The dialog must still be there
  // to be answered, and its answer must lead to the bank page.
  await Promise.all([page.touchscreen.tap(...tapped), page.touchscreen.tap(...tapped)])
  await answer(page, '政银合作', '已知晓')
  await page.waitForURL('**/bank/bank')
})

/**
 * The ways in which phones report a finger's clicks. iPhones report every click as a first click, even in a double click. On
 * some iPhones, the `pointerType` is "mouse" or missing.
 */
const clicks: { count?: 1; pointerType?: string }[] = [
  {},
  { count: 1, pointerType: 'touch' },
  { count: 1, pointerType: 'mouse' },
  { count: 1, pointerType: undefined },
]

/**
 * Replaces getters on the event prototypes, so the app's listeners read the disguised values while
 * the browser still creates the events itself.
 */
async function clicksAre(page: Page, told: (typeof clicks)[0]) {
  await page.addInitScript((told) => {
    const change = (of: object, name: string, next: (event: Event, value: unknown) => unknown) => {
      const { get } = Object.getOwnPropertyDescriptor(of, name)!
      Object.defineProperty(of, name, {
        get(this: Event) {
          return next(this, get!.call(this))
        },
      })
    }
    // The first case has no count. It keeps the browser's own values and so tests an ordinary
    // double tap.
    if (!told.count) return
    // Only clicks from the browser are capped: a detail of 2 becomes 1, and 0 stays 0. Clicks made
    // by a script keep their value, so they can still be told apart.
    change(UIEvent.prototype, 'detail', (event, value) => (event.isTrusted ? Math.min(1, value as number) : value))
    // Only the click gets another pointer type. The pointer events before it still report the real
    // one.
    change(PointerEvent.prototype, 'pointerType', ({ type }, value) => (type === 'click' ? told.pointerType : value))
    // If the document listens for double clicks, an iPhone clicks twice at the first of two neighbouring places.
    const { addEventListener } = document
    document.addEventListener = (type: string, ...rest: [EventListener]) => {
      // reportError raises an error event on the window but doesn't throw, so the listener is
      // still added and the app runs on.
      if (type === 'dblclick') reportError(new Error('the whole document listens for double clicks'))
      addEventListener.call(document, type, ...rest)
    }
  }, told)
  // An init script runs only in documents that load after it was added, so the page that is
  // already open has to load again.
  await page.reload()
}

/**
 * Scrolls the target to the middle of the screen, then returns its centre in viewport coordinates:
 * a box at x 100 with a width of 40 gives 120. The result is outdated as soon as the page scrolls
 * or its layout changes. A target without a box makes this throw.
 */
const middle = async (target: Locator) => {
  await target.evaluate((element) => element.scrollIntoView({ block: 'center' }))
  const { x, y, width, height } = (await target.boundingBox())!
  return { x: x + width / 2, y: y + height / 2 }
}

/**
 * The time of the next touch in seconds. It must never go back. The browser gets this time with each touch, so the taps are
 * equally fast on a slow machine.
 */
let time = 0

/** Taps with a finger every fifth of a second. After the first tap, `seen` waits for its effect. */
async function tapFast(page: Page, places: { x: number; y: number }[], seen?: () => Promise<unknown>) {
  const finger = await page.context().newCDPSession(page)
  // Leaves a pause of more than a second after the last series. Three taps from second 100 on
  // start at 100, 100.2 and 100.4 and leave the time at 100.6, so the next series starts at 101.6
  // or later and can't count as a continuation.
  time = Math.max(time + 1, Date.now() / 1000)
  for (const [at, place] of places.entries()) {
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [place], timestamp: time })
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp: time + 0.05 })
    time += 0.2
    // Waiting here takes real time, but the timestamps stay 0.2 seconds apart. So the app sees a
    // fast second tap, even though the new screen is already there to be hit.
    if (!at) await seen?.()
  }
}

test.each(clicks)('a second and a third tap do not reach what the first one has opened, if clicks are %o', async (told) => {
  // The middle is measured once, before the first tap. The later taps go to the same spot even if
  // the target is gone.
  const thrice = async (target: Locator, seen: () => Promise<unknown>) => tapFast(page, Array(3).fill(await middle(target)), seen)
  const page = await app.loggedIn('', 'gehu', '云岭区山岚茶庄（个体工商户）')
  await clicksAre(page, told)
  const dialog = (text: string) => page.locator('.van-dialog').filter({ hasText: text })
  await tap(page, '个体户设立')
  // Taps two and three fall when the next dialog is already open. It must survive them, since the
  // following line still has to answer it.
  await thrice(dialog('采集相关人员').getByRole('button', { name: '已知晓' }), () => dialog('提交即确认登记').waitFor())
  await answer(page, '提交即确认登记')
  await answer(page, '企业账户不支持智能审批')

  await page.goto(`${app.url}pages/zixun/kefu`)
  await top(page).getByRole('textbox').fill('您好')
  const more = top(page).getByRole('button', { name: '更多' })
  await thrice(top(page).getByRole('button', { name: '发送' }), () => more.waitFor())
  await sees(page, '您好')
  // The button for more appears once the message is sent. If a later tap had reached it, its menu
  // would be expanded now.
  expect(await more.getAttribute('aria-expanded')).toBe('false')

  await app.sandbox('settings', { znspcheck: 0 })
  await page.goto(app.url)
  await openMatter(page, '企业开办', '登记机关位置')
  const map = page.getByRole('dialog', { name: '地图' })
  await map.locator('.pin').waitFor()
  // The first tap closes the map and shows the form again. A later tap that got through would
  // leave the form as well.
  await thrice(map.getByRole('button', { name: '后退' }), () => sees(page, '登记机关位置'))
  await sees(page, '登记机关位置')
  await page.goBack()

  await openMatter(page, '个体工商户变更', '个体工商户变更登记')
  await field(page, 'cf_swithcheckboxH_ZuChengX05').locator('.van-switch').click()
  await tap(page, '家庭成员信息')
  const [person] = family.JiaTiCheYuanXinXi.zoneData
  // Four equal rows are enough to tell one deletion from two or three.
  const JiaTiCheYuanXinXi = { zoneData: Array(4).fill(person) }
  await fillForm(page, top(page), { ZuChengXingShi: '2', sonData: { TQ_SCZT_GTHJTCYBGBADJ: { JiaTiCheYuanXinXi } } })
  const cards = top(page).locator('[data-table=JiaTiCheYuanXinXi] article')
  await cards.first().getByRole('button', { name: '修改' }).click()
  const editor = page.locator('[data-editor]')
  // The page's "提交" lies beneath this button, so the second and third tap could hit it.
  await thrice(editor.getByRole('button', { name: '确认' }), () => editor.waitFor({ state: 'detached' }))
  // nth counts from 0, so the fourth card disappears with the first deletion. The next card then
  // moves up beneath the finger, and the two remaining taps must not delete it.
  await thrice(cards.first().getByRole('button', { name: '删除' }), () => cards.nth(3).waitFor({ state: 'detached' }))
  await cards.first().getByRole('button', { name: '修改' }).click()
  await editor.getByRole('button', { name: '取消' }).click()
  // Three of four cards are left, so just one tap deleted something. The editor was opened and
  // cancelled first, which also shows that a later click on a card still works.
  expect(await cards.count()).toBe(3)
})

test.each(clicks)('every intended tap counts, if clicks are %o', async (told) => {
  const page = await app.loggedIn()
  await clicksAre(page, told)
  await page.goto(`${app.url}pages/zixun/kefu`)
  await top(page).getByRole('button', { name: '表情' }).click()
  const [smile, laugh] = await Promise.all(['微笑', '大笑'].map((name) => middle(top(page).getByRole('button', { name }))))
  // The taps fall close to the border between two neighbouring buttons. With centres at 40 and 80,
  // the border is 60 and the taps go to 50, 70 and 70. They are near enough to look like a double
  // tap, but each must type the face beneath it.
  const border = (smile.x + laugh.x) / 2
  const places = [border - 10, border + 10, border + 10].map((x) => ({ x, y: smile.y }))
  await tapFast(page, places)
  await expect.poll(() => top(page).getByRole('textbox').inputValue()).toBe('[微笑][大笑][大笑]')

  const often = async (target: Locator, times: number, seen?: () => Promise<unknown>) =>
    tapFast(page, Array(times).fill(await middle(target)), seen)
  await page.goto(`${app.url}pages/mine/modify/modify`)
  await tap(page, '修改密码')
  // Each tap switches between shown and hidden, so three taps end with a visible password. If one
  // of them were lost, it would be hidden again and the next line would wait in vain.
  await often(top(page).getByRole('button', { name: '显示密码' }).first(), 3)
  await top(page).getByRole('button', { name: '隐藏密码' }).waitFor()
  // Here both taps are meant, although the first one changes the page: the first goes back to the
  // settings, the second to the page before them.
  await often(top(page).getByRole('button', { name: '后退' }), 2, () => sees(page, '清除缓存'))
  await sees(page, '业务查询')

  await page.goto(`${app.url}pages/login/forgetname/forgetname`)
  await tap(page, '个人')
  await often(field(page, 'idCard').getByRole('textbox'), 1)
  await often(page.locator('.van-key').getByText('1', { exact: true }), 3)
  await expect.poll(() => field(page, 'idCard').getByRole('textbox').inputValue()).toBe('111')

  await page.goto(`${app.url}sandbox/forms?form=opening/TQ_SCZT_QYKB_SBDJ&operation=2&smart=0`)
  await page.getByRole('button', { name: /员工参保信息/ }).click()
  await tap(page, '修改')
  await page.locator('[data-editor] [data-kind=date]').first().click()
  const years = page.locator('.van-picker-column').first().getByRole('button')
  const chosen = () => page.locator('.van-picker-column__item--selected').first().innerText()
  const year = Number(await chosen())
  // All three taps hit the place just below the chosen year. The column moves up by one each time,
  // so from 2026 the taps choose 2027, 2028 and 2029.
  await often(years.getByText(`${year + 1}`), 3)
  await expect.poll(chosen).toBe(`${year + 3}`)
})

test('the map shows a place at the same zoom after one tap and after two', async () => {
  const page = await app.phone('sandbox/forms?form=individual/TQ_SCZT_GTH_JBXX&operation=2&smart=0')
  await tap(page, '打开地图')
  const map = page.getByRole('dialog', { name: '选择经营场所位置' })
  await map.getByRole('searchbox').fill('锦溪')
  await tap(page, '搜索')
  const place = map.locator('.van-cell--clickable').first()
  // The list of results is gone before the second tap, so that tap falls on what was beneath the
  // list.
  await tapFast(page, Array(2).fill(await middle(place)), () => place.waitFor({ state: 'detached' }))
  await map.getByRole('button', { name: '缩小' }).click()
  // The zoom is part of a tile's address. After one step out it must be 17, which an additional
  // zoom by the second tap would change.
  await map.locator('.leaflet-tile[src*="/17/"]').first().waitFor()
})

test('a button works again as soon as its action has ended', async () => {
  const page = await app.loggedIn('pages/index/matter/business/radedeSign/radedeSign?serialNo=1')
  const again = top(page).getByRole('button', { name: '重新加载' })
  // The locator finds whichever button is there now. The handle stays with this one element, so
  // the test can notice that it was replaced.
  const drawn = (await again.elementHandle())!
  let asked = 0
  let answer = () => {}
  // Requests wait for the promise that this variable holds when they arrive. It starts out
  // resolved, so replies come at once until the test puts a pending promise here.
  let answered = Promise.resolve()
  const answers = () =>
    page.route('**/*', async (route) => {
      // Other requests go on to their usual handling. Only the list of names is answered here, and
      // counted.
      if (!route.request().postData()?.includes('getRealNameList')) return route.fallback()
      asked++
      await answered
      const recordSet = [{ data: { CER_NO: '140105197511202027', REAL_STATE: '0' } }]
      return route.fulfill({ json: { code: 0, result: JSON.stringify({ Status: '01', Data: { recordSet } }) } })
    })
  const retry = await middle(again)
  // Loading fails once more, and a new button replaces the old one.
  await tapFast(page, [retry, retry], async () => {
    await drawn.waitForElementState('hidden')
    await again.waitFor()
    // The replies are set up only after the first retry has failed, so it is the second tap, on
    // the new button, that loads the list.
    await answers()
  })
  await sees(page, '未认证')

  const refresh = await middle(top(page).getByRole('button', { name: '刷新列表' }))
  const busy = page.locator('.busy')
  // Holds back the next reply, so that the loading indicator stays until the test calls answer.
  answered = new Promise((resolve) => (answer = resolve))
  await tapFast(page, [refresh])
  await busy.waitFor()
  // The first of these taps hits the loading indicator, so it has no effect.
  await tapFast(page, [refresh, refresh], async () => {
    answer()
    await busy.waitFor({ state: 'detached' })
  })
  // One successful retry, the refresh that was held back and the refresh after it make three
  // requests. The tap on the indicator adds none.
  await expect.poll(() => asked).toBe(3)
})

test('the second click of a double click does not reach the next dialog; single clicks and a screen reader do', async () => {
  const page = await app.loggedIn('', 'gehu', '云岭区山岚茶庄（个体工商户）')
  const button = (text: string) => page.locator('.van-dialog').filter({ hasText: text }).getByRole('button').last()
  // A click count of 2 marks the click as the second one of a double click, whatever time has
  // passed.
  const click = async (clickCount: number) => {
    await page.mouse.down({ clickCount })
    await page.mouse.up({ clickCount })
  }
  await tap(page, '个体户设立')
  const { x, y } = await middle(button('采集相关人员'))
  await page.mouse.move(x, y)
  await click(1)
  await button('提交即确认登记').waitFor()
  // The pointer hasn't moved, so this click lands on the new dialog and must be ignored. The
  // single click after it must answer that dialog.
  await click(2)
  await click(1)
  await answer(page, '企业账户不支持智能审批')

  await tapFast(page, [await middle(page.getByText('个体户设立'))])
  // Clicks made by script come without any pointer events, much like those of a screen reader.
  // They must count even directly after a finger's tap.
  for (const text of ['采集相关人员', '提交即确认登记']) await button(text).evaluate((element: HTMLElement) => element.click())
  await answer(page, '企业账户不支持智能审批')
})

test('a double tap on a field for an identity number types nothing, although the keys appear beneath the finger; then a screen reader and a finger type', async () => {
  const page = await app.phone('pages/login/forgetname/forgetname')
  // This size puts the keys where the field was tapped.
  await page.setViewportSize({ width: 375, height: 620 })
  await tap(page, '个人')
  const number = field(page, 'idCard').getByRole('textbox')
  const key = page.locator('.van-key').getByText('1', { exact: true })
  await tapFast(page, Array(2).fill(await middle(number)), () => key.waitFor())
  await key.evaluate((element: HTMLElement) => element.click())
  await tapFast(page, [await middle(key)])
  // One digit comes from the scripted click and one from the finger. A third one would come from
  // the double tap.
  await expect.poll(() => number.inputValue()).toBe('11')
})

test('on a slow network, a picker opens once although people tap twice and press Enter', async () => {
  const page = await app.phone('sandbox/forms?form=opening/TQ_SCZT_QYKB_SBDJ&operation=2&smart=0')
  let arrive = () => {}
  const arrives = new Promise<void>((resolve) => (arrive = resolve))
  // The picker's code is in a file of its own. Its request is held until arrive is called, so the
  // second tap and Enter both come while it loads.
  await page.route('**/DatePicker-*.js', (route) => arrives.then(() => route.continue()))
  await page.getByRole('button', { name: /员工参保信息/ }).click()
  await tap(page, '修改')
  const day = page.locator('[data-editor] [data-kind=date]').first()
  const loading = page.getByRole('status').getByText('加载中')
  await tapFast(page, Array(2).fill(await middle(day)), () => loading.waitFor())
  await day.press('Enter')
  arrive()
  const picker = page.locator('.picker')
  await picker.getByRole('button', { name: '确认' }).click()
  await picker.waitFor({ state: 'detached' })
  // Confirming has closed one picker. If another had opened, more than one dialog would be
  // visible.
  expect(await page.locator('[role=dialog]:visible').count()).toBe(1)
})

test('a second tap on a kind of enterprise does not choose one of the next level', async () => {
  await app.sandbox('settings', { znspcheck: 0 })
  const page = await app.phone('pages/index/matter/designa/domestic/domestic')
  await field(page, 'organizationWord').click()
  await tap(page, '企业类别')
  const kind = page.getByRole('menuitemradio', { name: '内资企业' })
  const next = page.getByRole('menuitemradio', { name: '合伙企业' })
  // A trial click checks that the item could be clicked, but doesn't click it. So the second tap
  // comes when the next level can really be hit.
  await tapFast(page, Array(2).fill(await middle(kind)), () => next.first().click({ trial: true }))
  await sees(page, '合伙企业')
  expect(await page.getByRole('tab').count()).toBe(2)
})

test('a quick second tap chooses nothing in a service; a later tap chooses an item, and the service scrolls', async () => {
  const page = await app.phone('sandbox/forms?form=company/TQ_SCZT_NZGSSL_JYFW&smart=1&name=0')
  await page.getByText('选择', { exact: true }).tap()
  const service = page.frameLocator('iframe')
  const item = service.getByText('新鲜水果零售', { exact: true })
  // Both places are measured before any tap. For an element inside the frame, the box is still
  // relative to the whole page's viewport, so the touchscreen can use it directly.
  const [title, first] = [await middle(page.getByText('经营范围', { exact: true }).last()), await middle(item)]
  await Promise.all([title, first].map(({ x, y }) => page.touchscreen.tap(x, y)))
  await service.getByText('文具用品零售', { exact: true }).tap()
  // A count of 1 covers only the later tap. The quick one on the first item must have added
  // nothing.
  await service.getByText('已选 1 项').waitFor()

  // The wheel scrolls what lies beneath the pointer, so the pointer has to be over the list.
  await page.mouse.move(first.x, first.y)
  const scroll = async () => {
    await page.mouse.wheel(0, 400)
    return (await item.boundingBox())!.y
  }
  // After one turn of the wheel, the browser sometimes goes on reporting the old position, although the list has moved.
  await expect.poll(scroll).toBeLessThan(first.y - 100)
})
