/*
 * These browser tests follow a business name from the questions and the name page to the form or
 * to the progress list. The steps from `./naming` put a name together, save it and submit it, and
 * each of them leaves the page where the next step expects it. The tests share one sandbox server,
 * where `next` decides how a coming call of an operation is answered, so a failure must be
 * arranged before the tap that causes the call. The ids in the page query show which application
 * and which stored name the form belongs to.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import type { NameRecord } from '../server/names'
import { answer, field, openMatter, sees, tap, top, useApp } from './app'
import { commit, company, compose, declare, operator, submitName } from './naming'
import { fillForm } from './robot'

const app = useApp()
// Tests here store names and change settings in the shared sandbox, so each one starts with a
// reset.
beforeEach(() => app.sandbox('reset', {}))

/**
 * `compose` joins these parts: 晨曦, 超 and 市 give 晨曦超市, the text by which the draft is later found
 * in the progress list.
 */
const shop = { parts: { keyWord: '晨曦' }, industry: '超', ending: '市' }

/** The query with which the form page was opened. */
async function formQuery(page: Page) {
  // Without this wait, `history.state` could still belong to the page before. The last entry of
  // its stack is the page that is open now.
  await page.waitForURL('**/shixiang/subject')
  return page.evaluate(() => history.state.stack.at(-1).query)
}
/**
 * New ids differ from run to run, so only their shape is compared: 32 hexadecimal digits in lower
 * case.
 */
const id = expect.stringMatching(/^[\da-f]{32}$/)

test('an individual business: from the home page through its name to its form', async () => {
  const page = await app.loggedIn()
  await tap(page, '个体户设立')
  await answer(page, '采集相关人员的身份信息', '已知晓')
  await answer(page, '提交即确认登记')
  await compose(page, shop)
  await declare(page)
  await tap(page, '返回填写页面')
  // Cancelling must leave the person on this page, because the next step taps the same button
  // again.
  await answer(page, '已认证人员状态将清空', '取消')
  await tap(page, '返回填写页面')
  await answer(page, '已认证人员状态将清空')
  // The saved scope and person are shown again.
  await field(page, 'businessScope').waitFor()
  await top(page).locator('article', { hasText: operator.numbers }).waitFor()
  const rename = (names: string) => fillForm(page, top(page), { shareHolderList: { zoneData: [{ names }] } })
  await rename('陈晓')
  // The changed name has not been saved, so after the reload it can come only from the cached
  // input.
  await page.reload()
  await answer(page, '检测此事项有缓存数据，是否还原！')
  await sees(page, '陈晓')
  // The app offers to restore the typed text even if the business name was corrected in between.
  await tap(page, '上一步')
  await field(page, 'keyWord').locator('input').fill('晨露')
  await commit(page)
  await answer(page, '检测此事项有缓存数据，是否还原！')
  await sees(page, '陈晓')
  // If the person types the saved value again, there is nothing left to restore.
  await rename(operator.names)
  await page.reload()
  await sees(page, operator.names)
  // The refusal applies to one call. The second tap on the same button gets through without
  // anything being typed again.
  await app.sandbox('next', { operation: 'napout.saveOtherInfo', reply: 'refuse', message: '系统维护中' })
  await tap(page, '下一步')
  await answer(page, '系统维护中')
  await tap(page, '下一步')
  await answer(page, '名称保存成功')
  await submitName(app, page)
  const query = await formQuery(page)
  // `toEqual` allows no further keys. This test began on the home page without a serial number, so
  // any well-formed one will do.
  expect(query).toEqual({ infoflowId: id, serialNo: id, did: id, ywlx: '20' })
  // The `did` of the query is the id of the stored name, which ties the form to its name.
  const stored = (await app.sandbox<NameRecord[]>('names')).find((name) => name.id === query.did)!
  // `declare` enters only the text of the scope. The record must also hold its code, once with a
  // trailing comma and once without.
  expect(stored.info).toMatchObject({ jyfwCno: '01', jyfwCode: 'F1001,', jyfwMainCode: 'F1001', jyfwMainText: '日用百货销售' })
})

test('a company whose name is not registered yet, and whose form opens only at the second try', async () => {
  const page = await app.loggedIn('pages/index/matter/business/business?serial_no=5e1f0000000000000000000000000001')
  await field(page, 'isapplyname').waitFor()
  await fillForm(page, top(page), { isapplyname: '0' })
  // Only this one opinion is declined. It must arrive as `isformwrong: '0'`, while the answers
  // that the test leaves alone arrive as '1'.
  await top(page).getByRole('radiogroup', { name: '修改有关表格的填写错误。' }).getByText('不同意').click()
  // The wait starts before the tap and is awaited after it. Otherwise the request could be over
  // before anybody listens.
  const saves = page.waitForRequest((request) => Boolean(request.postData()?.includes('saveHandleBusiness')))
  await tap(page, '申请营业执照')
  const saved = new URLSearchParams((await saves).postData()!).get('cmdParams')!
  expect(JSON.parse(saved)).toMatchObject({ ischeckopinion: '1', isfilewrong: '1', isformwrong: '0', isbusinesslicense: '1' })
  await tap(page, '企业名称')
  await answer(page, '仅能办理自然人独资公司')
  await compose(page, company)
  await declare(page)
  // This is arranged before the name is submitted, because the refused save follows the
  // submission. The name is then submitted, but the form stays closed.
  await app.sandbox('next', { operation: 'radedeout.saveHandleBusiness', reply: 'refuse', message: '系统维护中' })
  await submitName(app, page)
  await answer(page, '系统维护中')
  // The name has already been submitted, so the app doesn't submit it again.
  await tap(page, '下一步')
  // The serial number from the address must survive the whole way. Only the other two ids are new.
  expect(await formQuery(page)).toEqual({ infoflowId: id, serialNo: '5e1f0000000000000000000000000001', did: id, ywlx: '20' })
})

test('a branch: the person puts its name together, and learns where to file it', async () => {
  const page = await app.loggedIn('pages/index/matter/business/business?serial_no=s1')
  await field(page, 'isapplyname').waitFor()
  await fillForm(page, top(page), { isapplyname: '0' })
  await tap(page, '申请营业执照')
  await tap(page, '分支机构名称')
  await field(page, 'qyName').waitFor()
  await tap(page, '检查')
  await answer(page, '请选择企业名称')
  await field(page, 'qyName').getByRole('button', { name: '选择' }).click()
  // The parent company is entered in a picker above the page, so `fillForm` searches the picker
  // instead of the page.
  const parent = page.locator('.picker:visible')
  await parent.locator('[data-field]').first().waitFor()
  await fillForm(page, parent, { subEntname: '晨光商贸有限公司', subEnttype: '1100', subUnscid: '91990101KELYAR0120' })
  await tap(page, '确定')
  const place = 'Kelvar自治区云屏市云岭区'
  await fillForm(page, top(page), { region: place, zihao: '晨露', industry: '零售', formality: '03', home: place, organ: '990101000' })
  // The app builds the name itself: parent company, place, 晨露, 零售 and the ending 分公司.
  await sees(page, `晨光商贸有限公司${place}晨露零售分公司`)
  await tap(page, '检查')
  await tap(page, '下一步')
  await field(page, 'intro').waitFor()
  await tap(page, '提交')
  await answer(page, '该业务暂不能在手机端提交，请前往电脑端办理')
  await sees(page, '示例内容')
})

test('a company that chooses one of its approved names', async () => {
  await app.sandbox('settings', { znspcheck: 0 })
  const page = await app.loggedIn()
  await openMatter(page, '设立登记', '市场主体设立登记')
  // At first the answers can't be saved, neither on this page nor before the form opens.
  for (const button of ['申请营业执照', '申请设立']) {
    // A broken call shows the app's own network message, unlike a refusal, which brings its
    // message along. It is arranged anew for each button.
    await app.sandbox('next', { operation: 'radedeout.saveHandleBusiness', reply: 'break' })
    await tap(page, button)
    await answer(page, '网络异常')
  }
  // Opens the form for an approved name, returns to the list and gives back the serial number.
  // `asked` tells whether the app is expected to offer the services chosen for an earlier name.
  const begin = async (name: string, asked = false) => {
    await top(page).locator('article', { hasText: name }).getByText('申请设立').click()
    if (asked) await answer(page, '是否也用于该名称的申请', '继续使用')
    // The services were ordered before the first name was chosen. The second name takes them too.
    await sees(page, '刻制印章')
    await sees(page, `Kelvar云屏市云岭区${name}`)
    const query = await formQuery(page)
    expect(query).toEqual({ infoflowId: id, serialNo: id, did: id, ywlx: '20' })
    await page.goBack()
    // A phone can drop a page from its memory, so the app must also work after a reload.
    await page.reload()
    return query.serialNo as string
  }
  // The calls run one after the other. Only the second one can be asked about services, since the
  // first has chosen them by then.
  const [first, second] = [await begin('星河软件有限公司'), await begin('青穗果蔬有限公司', true)]
  // Each name has an application of its own and keeps it.
  expect(second).not.toBe(first)
  expect([await begin('星河软件有限公司'), await begin('青穗果蔬有限公司')]).toEqual([first, second])
  // The person also goes on with it after answering the questions anew.
  await page.goBack()
  await tap(page, '申请营业执照')
  expect(await begin('星河软件有限公司')).toBe(first)
})

test('a draft is found again in the progress list, changed and deleted', async () => {
  const page = await app.loggedIn('pages/index/matter/declare/personal/permanage/permanage?serialNo=s1')
  // The locator is evaluated at each use, so it also finds rows that appear after a save.
  const row = (name: string) => top(page).locator('article', { hasText: name })
  await compose(page, shop)
  await tap(page, '保存')
  await answer(page, '名称保存成功')
  await row('晨曦超市').getByText('编辑').click()
  await field(page, 'keyWord').locator('input').fill('晨露')
  await tap(page, '保存')
  await answer(page, '名称保存成功')
  await row('晨露超市').getByText('编辑').click()
  await field(page, 'keyWord').waitFor()
  await tap(page, '删除')
  await answer(page, '确认要进行删除吗')
  await answer(page, '名称删除成功')
  // `count` doesn't wait. Without this row as a sign that the list is loaded, a list that is still
  // empty would also give 0.
  await row('百合水果店').waitFor()
  expect(await row('超市').count()).toBe(0)
})

test('the progress list shows the rows of the tab that was tapped last', async () => {
  const page = await app.loggedIn('pages/mine/jindu/jindu')
  await top(page).locator('article').first().waitFor()
  // The first list is already there, so the late reply goes to the query of 办理中. It arrives when
  // 已办结 is selected, and its rows must not replace the empty list.
  await app.sandbox('next', { operation: 'psout.queryYwList', reply: 'late' })
  await tap(page, '办理中')
  await tap(page, '已办结')
  await sees(page, '数据为空')
  // A person without any business gets a different text from the one for an empty tab.
  await sees(await app.loggedIn('pages/mine/jindu/jindu', 'xinren', '李思远'), '您还没有开始办理业务')
})
