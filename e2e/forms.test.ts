import { expect, test } from 'vitest'
import { formNames } from '@/forms'
import { entered, givenIn, queryOf, sample } from '../sandbox/samples'
import { answer, sees, tap, expectUsable, useApp } from './app'
import { fillForm } from './robot'

const app = useApp()

/** Leaves out the fields in `given`, because neither a person nor the phone fills them in. */
const without = (given: string[], record: unknown) =>
  JSON.parse(JSON.stringify(record, (name, value) => (given.includes(name) ? undefined : value)))

/** Contrast is checked on these forms alone, because together they have every kind of field. */
const contrasts = ['individual/TQ_SCZT_GTHSL_WW', 'company/TQ_SCZT_NZGSSL_WW', 'opening/TQ_SCZT_QYKB_SBDJ']

test.concurrent.each(formNames)('a person fills %s', async (name) => {
  const page = await app.phone(`sandbox/forms?form=${name}&operation=1&smart=0&${await queryOf(name)}`)
  const form = page.locator('[data-loaded]')
  await form.waitFor()
  await fillForm(page, form, await entered(name))
  await expectUsable(page, contrasts.includes(name))
  await tap(page, '校验')
  await answer(page, '校验通过')
  const collected = JSON.parse(await page.locator('[data-collected]').innerText())
  const given = ['SUB_TBL_PK', 'cf_recordState', ...(await givenIn(name))]
  expect(without(given, collected)).toMatchObject(without(given, await sample(name)))
})

test('the list of places follows the latest choice, even if the answer to an earlier one comes later', async () => {
  const page = await app.phone('sandbox/forms?form=opening/TQ_SCZT_QYKB_YhYYKH&operation=2')
  await page.locator('[data-field="KaihuBank_all"]').click()
  await sees(page, '锦溪区')
  await tap(page, 'Kelvar自治区')
  await app.sandbox('next', { operation: 'sc.getDictItemByDictCode', reply: 'late' })
  const late = page.waitForResponse((reply) => Boolean(reply.request().postData()?.includes('130000')))
  await tap(page, '河北省')
  await tap(page, '河北省')
  await tap(page, '山西省')
  await sees(page, '太原市')
  await (await late).finished()
  expect(await page.locator('.picker nav button').allInnerTexts()).toEqual(['山西省', '请选择'])
  await tap(page, '太原市')
  await tap(page, '小店区')
  await sees(page, '山西省太原市小店区')
})

test('if the premises are on record, their address can be changed only below the district', async () => {
  const page = await app.phone('sandbox/forms?form=individual/TQ_SCZT_GTH_JBXX&operation=2')
  // This choice is locked. If its picker opened, it would be in the way of the next one.
  await page.locator('[data-field="JingYingZheSuoZaiDi"].locked').click()
  await page.locator('[data-field="ZhuSuoJingYingChan_show"]').click()
  await sees(page, '红旗街道')
  expect(await page.locator('.picker nav button:disabled').allInnerTexts()).toEqual(['Kelvar自治区', '云屏市', '云岭区'])
  await tap(page, '振兴街道')
  await sees(page, 'Kelvar自治区云屏市云岭区振兴街道')
})

test('an address ends with its street, or with its district if that has no streets, but not if the streets could not be loaded', async () => {
  const page = await app.phone('sandbox/forms?form=change/TQ_SUB_SCZTBG_GTH_JYCS')
  const address = page.locator('[data-field="JingYingChangSuoNO_show"]')
  await address.click()
  for (const place of ['Kelvar自治区', '云屏市']) await tap(page, place)
  await app.sandbox('next', { operation: 'sc.getDictItemByDictCode', reply: 'refuse' })
  for (const text of ['云岭区', '重新加载', '振兴街道']) await tap(page, text)
  await sees(page, 'Kelvar自治区云屏市云岭区振兴街道')
  await address.click()
  for (const place of ['云屏市', '沃川地区', '沃川农场管理区']) await tap(page, place)
  await sees(page, 'Kelvar自治区沃川地区沃川农场管理区')
})

test('if a list of a form could not be loaded, people can load it again', async () => {
  await app.sandbox('next', { operation: 'sc.getDictItemByDictCode', reply: 'refuse' })
  const page = await app.phone('sandbox/forms?form=individual/TQ_SCZT_GTH_JBXX&operation=2')
  await tap(page, '重新加载')
  await page.getByText('部分选项没有加载').waitFor({ state: 'detached' })
})

test('if people typed an amount in yuan, they can go back and correct it', async () => {
  const page = await app.phone('sandbox/forms?form=individual/TQ_SCZT_GTH_JBXX&operation=2')
  const field = page.locator('[data-field="ZiJinShuE"]')
  const amount = field.locator('input')
  await amount.fill('100000')
  await tap(page, '校验')
  await answer(page, '如出资100000元应填写数字10', '返回修改')
  await expect.poll(() => field.evaluate((box) => box.contains(document.activeElement))).toBe(true)
  await amount.fill('10')
  await tap(page, '校验')
  await answer(page, '校验通过')
})

test('a number copied from a spreadsheet is taken over whole, and the caret keeps its place', async () => {
  const page = await app.phone('sandbox/forms?form=company/TQ_SCZT_NZGSSL_BCXX')
  const count = page.locator('[data-field] input').first()
  for (const [copied, left] of [
    [' 12,000 ', '12000'],
    ['３，４５０ 人', '3450'],
    ['12.00', '12'],
  ]) {
    await count.evaluate((input: HTMLInputElement) => input.select())
    await page.keyboard.insertText(copied)
    expect(await count.inputValue()).toBe(left)
  }
  await page.keyboard.press('ArrowLeft')
  await page.keyboard.insertText('3,4')
  await page.keyboard.insertText('5')
  await count.blur()
  await expect.poll(() => count.inputValue()).toBe('13452')

  // The field takes five digits. A sixth one that is typed is ignored. Copied digits all stay, because a different number would remain.
  await count.press('End')
  await count.press('6')
  expect(await count.inputValue()).toBe('13452')
  await count.fill('12000-15000人')
  expect(await count.inputValue()).toBe('12000-15000人')
  await count.fill('')
  await page.keyboard.insertText('123,456')
  await count.blur()
  const fault = page.getByText('从业人员最多5位数字')
  await fault.waitFor()
  await count.press('End')
  await count.press('Backspace')
  await fault.waitFor({ state: 'detached' })
  expect(await count.inputValue()).toBe('12345')
})

test('a typed number never becomes another one', async () => {
  const page = await app.phone('sandbox/forms?form=company/TQ_SUB_SCZT_NZGSSL_JBXX')
  const years = page.locator('[data-field="ZhuSuoShiYongQiXian"]')
  const type = async (text: string) => {
    await years.locator('input').fill('')
    await years.locator('input').pressSequentially(text)
    await years.locator('input').blur()
  }
  for (const text of ['1.5', '1。5', '1.2E+01', '6个月', '5，10年']) {
    await type(text)
    await years.getByText('请输入住所使用期限1-99之间的整数').waitFor()
    expect(await years.locator('input').inputValue()).toBe(text)
  }
  await type('12.00 年')
  await expect.poll(() => years.locator('input').inputValue()).toBe('12')
})

test('a person takes back a choice in an optional list, also with the keyboard', async () => {
  const page = await app.phone('sandbox/forms?form=opening/TQ_SCZT_QYKB_SWDJ')
  await tap(page, '其他登记信息')
  const tax = page.locator('[data-field="DaiShouDaiJiaoShuiZhong"]')
  const choose = async () => {
    await tax.click()
    await page.locator('.picker').getByRole('button', { name: '增值税' }).click()
    await page.locator('.picker').waitFor({ state: 'detached' })
  }
  const empty = tax.getByText('请选择代收代缴税种')
  await choose()
  await tax.locator('.van-icon-clear').click()
  await empty.waitFor()
  await choose()
  await tax.focus()
  // The empty field gets the focus again, so a screen reader reads it out.
  await tax.evaluate((field) => field.addEventListener('focus', () => field.setAttribute('data-read', field.textContent!)))
  await page.keyboard.press('Delete')
  await expect.poll(() => tax.getAttribute('data-read')).toContain('请选择代收代缴税种')
})

test('if a long address is typed in landscape, all its lines show in portrait', async () => {
  const page = await app.phone('sandbox/forms?form=change/TQ_SUB_SCZT_WGQY_BG_ZS')
  const address = page.locator('[data-field="ZhuSuoBianGengHou"] textarea')
  await page.setViewportSize({ width: 740, height: 375 })
  await address.fill('长宁路66号晨光商务中心北楼'.repeat(5))
  await page.setViewportSize({ width: 375, height: 740 })
  await page.waitForFunction((lines) => innerWidth === 375 && lines!.scrollHeight <= lines!.clientHeight, await address.elementHandle())
})

test('after a check the field or table with the fault comes into view, even out of a folded section', async () => {
  const page = await app.phone('sandbox/forms?form=individual/TQ_SCZT_GTHSL_WW&operation=2&smart=0')
  const check = async (words: string) => {
    await page.evaluate(() => scrollTo(0, 0))
    await tap(page, '校验')
    await answer(page, words)
  }
  const inView = (selector: string) =>
    page.waitForFunction((found) => {
      const { top = -1, bottom = 0 } = document.querySelector(found)?.getBoundingClientRect() ?? {}
      return top >= 0 && bottom > top && top < innerHeight
    }, selector)
  const family = page.locator('[data-table="JiaTingChengYuan"]')
  await tap(page, '家庭成员')
  await family.getByRole('button', { name: '删除' }).click()
  await tap(page, '家庭成员')
  await check('至少有一条家庭成员信息')
  await inView('[data-table="JiaTingChengYuan"]')
  await page.locator('[data-field="ZuChengXingShi"]').click()
  await page.locator('.picker [data-value="1"]').click()

  await tap(page, '刻制印章')
  for (const seal of ['公章', '财务专用章']) await tap(page, seal)
  await tap(page, '刻制印章')
  await check('印章种类不能为空')
  await inView('[data-field="XuanZeYinZhangZhongLei"]')
})
