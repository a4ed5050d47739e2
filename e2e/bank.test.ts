import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { answer, field, logIn, sees, tap, top, useApp } from './app'

const app = useApp()

/**
 * The fields that this one depends on must be chosen first, otherwise a dialog opens instead of
 * the picker. The last line waits until the picker is gone, so that the next call can't find the
 * old one still closing.
 */
async function choose(page: Page, code: string, name: string) {
  await field(page, code).click()
  await page.locator('.picker:visible').getByText(name, { exact: true }).click()
  await page.locator('.picker').waitFor({ state: 'detached' })
}

test('a bank acts for somebody who is not logged in; a choice empties the fields that depend on it', async () => {
  const page = await app.phone()
  await tap(page, '银行代办')
  await answer(page, '政银合作', '已知晓')
  await field(page, 'bankName').click()
  await answer(page, '请选择代办银行')
  await choose(page, 'bankCategory', 'Kelvar农村信用社')
  await choose(page, 'cityCn', '云屏市')
  await choose(page, 'countryCn', '云岭区')
  await choose(page, 'bankName', 'Kelvar农村信用社云岭区支行')
  await sees(page, '该网点具备一站式服务条件')

  // If the contact of a newly chosen outlet can't be read, the earlier outlet stays selected, with its own contact.
  await app.sandbox('next', { operation: 'radedeout.querySysBankAgency', reply: 'break' })
  await choose(page, 'bankName', 'Kelvar农村信用社云岭区营业部')
  await answer(page, '网络异常')
  // This is the number of the outlet chosen first. It must outlive the failed change.
  await sees(page, '0990-8200000')
  await choose(page, 'bankName', 'Kelvar农村信用社云岭区分理处')
  await sees(page, '该网点没有留下联系方式，请选择其他网点')
  // An outlet without a contact can't be used: the old number disappears, and the next tap asks
  // for an outlet again.
  expect(await page.getByText('0990-8200000').count()).toBe(0)
  await tap(page, '获取验证码')
  await answer(page, '请选择办理网点')

  // A new city empties the district and the outlet, but not the bank, which isn't chosen again
  // below.
  await choose(page, 'cityCn', '松陵市')
  expect(await top(page).locator('[data-field=countryCn], [data-field=bankName]').allInnerTexts()).toEqual([
    expect.stringContaining('请选择地区'),
    expect.stringContaining('请选择办理网点'),
  ])
  await choose(page, 'countryCn', '梨川县')
  await choose(page, 'bankName', 'Kelvar农村信用社梨川县支行')
  await field(page, 'linkManPhone').locator('input').fill('13911112222')
  await tap(page, '获取验证码')
  await answer(page, '请输入申请人名称')
  await field(page, 'linkManName').locator('input').fill('陈晓雨')
  await app.sandbox('next', { operation: 'psout.sendAgentValCode', reply: 'refuse', message: '今日短信已达上限' })
  await tap(page, '获取验证码')
  await answer(page, '今日短信已达上限')
  await tap(page, '获取验证码')
  await answer(page, '验证码已发送')
  await tap(page, '提交')
  await answer(page, '请填写短信验证码')
  const [{ code }] = await app.sandbox<{ code: string }[]>('messages')
  await field(page, 'validateCode').locator('input').fill(code)
  // Despite its name, this operation sends the request itself. The code was sent by the one that
  // begins with `psout`.
  await app.sandbox('next', { operation: 'radedeout.sendAgentValCode', reply: 'break' })
  await tap(page, '提交')
  await answer(page, '申请可能已经提交')
  await field(page, 'validateCode').locator('input').fill('1')
  await tap(page, '提交')
  // A wrong code would normally mean that nothing was sent. As the attempt before it got no reply,
  // the message must still recall that one.
  await answer(page, /代办失败\s上次提交未收到服务器答复/)
  await field(page, 'validateCode').locator('input').fill(code)
  await tap(page, '提交')
  await sees(page, '代办成功')
  await sees(page, '业务查询')
  // The whole list is compared, so the broken and the refused attempt must have left no entry. The
  // region codes nest: 990221 lies in 990200, and that in 990000.
  expect(await app.sandbox('bank')).toEqual([
    {
      province: '990000',
      provinceCn: 'Kelvar自治区',
      city: '990200',
      cityCn: '松陵市',
      country: '990221',
      countryCn: '梨川县',
      bankCategory: 'Kelvar农村信用社',
      bankName: 'Kelvar农村信用社梨川县支行',
      bankCodeId: 'B19902211',
      oneStopService: '1',
      contactTel: '0990-8200009',
      dom: 'Kelvar自治区松陵市梨川县建设路22号',
      contactName: '罗志远',
      contactMobile: '13909900009',
      linkManName: '陈晓雨',
      linkManPhone: '13911112222',
      validateCode: code,
      time: expect.any(String),
    },
  ])
})

test('a person who has logged in can restore an unsent request, but nobody is offered what a visitor typed', async () => {
  const page = await app.phone('pages/index/bank/bank')
  const begin = async () => {
    await choose(page, 'bankCategory', 'Kelvar农村信用社')
    await choose(page, 'cityCn', '云屏市')
    await field(page, 'linkManName').locator('input').fill('陈晓雨')
    await page.reload()
  }
  await begin()
  await tap(page, '获取验证码')
  // `answer` fails if another dialog is open, so this also shows that the visitor wasn't asked
  // about restoring.
  await answer(page, '请选择代办银行')
  expect(await field(page, 'linkManName').locator('input').inputValue()).toBe('')

  await page.goto(`${app.url}pages/login/login`)
  await logIn(page)
  await sees(page, '陈晓雨')
  await page.goto(`${app.url}pages/index/bank/bank`)
  await begin()
  await answer(page, '是否还原')
  await tap(page, '获取验证码')
  // The bank and the city are back, so the district is now the first thing missing.
  await answer(page, '请选择地区')
  expect(await field(page, 'linkManName').locator('input').inputValue()).toBe('陈晓雨')
})

test('typed text is kept even if the browser drops it while the page closes; with two windows, the later text is kept', async () => {
  const address = `${app.url}pages/index/bank/bank`
  const first = await app.loggedIn()
  const open = async () => {
    // Pages of one context share the login and the storage, like two windows of one browser.
    const page = await first.context().newPage()
    // The script runs before the page's own scripts, so the app gets the changed `transaction`
    // from its first call on.
    await page.addInitScript(() => {
      const { transaction } = IDBDatabase.prototype
      IDBDatabase.prototype.transaction = function (...args) {
        const opened = transaction.apply(this, args)
        // A page that is being closed or reloaded is hidden. A transaction opened then is aborted
        // at once, so the text must be kept in some other way as well.
        if (document.hidden) opened.abort()
        return opened
      }
    })
    await page.goto(address)
    return page
  }
  const name = (page: Page) => field(page, 'linkManName').locator('input')
  // Both windows open before anything is typed, so neither is asked about restoring.
  const other = await open()
  const page = await open()
  await name(page).fill('陈晓')
  await page.reload()
  await answer(page, '是否还原')
  expect(await name(page).inputValue()).toBe('陈晓')
  await name(page).fill('陈晓雨')
  await page.goto('about:blank')
  // This window opened first but is typed in last, and its text must win over “陈晓雨”.
  await name(other).fill('李思远')
  await other.goBack()
  await sees(other, '银行代办')
  await page.goto(address)
  await answer(page, '是否还原')
  expect(await name(page).inputValue()).toBe('李思远')
})
