/*
 * These browser tests drive the application for an individual business through the app against a
 * sandbox that is reset before each test. One follows a single application from its approved name
 * to submission, permit and withdrawal, and the other lets the login expire in the middle of a
 * submission. Both reach the form through the progress list and let the robot fill it. State lives
 * in the sandbox, on the page and in the form that the app keeps, so the steps build on each other
 * and can't be reordered.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { record } from '../sandbox/samples/individual/TQ_SCZT_GTHSL_WW'
import { answer, field, logIn, sees, tap, top, useApp } from './app'
import { chooseSide, upload } from './people'
import { fillForm } from './robot'

const app = useApp({ behind: true })
beforeEach(() => app.sandbox('reset', {}))

const shop = '云岭区百合水果店（个体工商户）'
const number = '11010119900307168X'
/**
 * The locator is evaluated anew at each use, so the same call finds the row after a reload or a
 * change of state. The name matches as a part of the row's text.
 */
const row = (page: Page, name = shop) => top(page).locator('article').filter({ hasText: name })
const tapAction = (page: Page, action: string) => row(page).getByRole('button', { name: action }).click()

/**
 * The notice covers each visit to the list, so it's answered before the row is awaited. Callers
 * that are already back on the list use `tapAction` directly.
 */
async function openList(page: Page) {
  await tap(page, '办理进度')
  await answer(page, '此处仅能查询智能登记业务进度')
  await row(page).waitFor()
}

/** Opens the form of an approved name from the progress list. */
async function openForm() {
  const page = await app.loggedIn()
  await openList(page)
  await tapAction(page, '继续办理')
  await tap(page, '下一步')
  await sees(page, '基本信息')
  return page
}

/** What the test types into the form. The fields that the approved name has filled already are left as they are. */
const { sonData } = record
/**
 * Both address texts become that of the business premises. The spreads build new objects, so the
 * imported record stays unchanged.
 */
const typed: Record<string, Record<string, unknown>> = {
  ...sonData,
  TQ_SCZT_GTH_JBXX: { ...sonData.TQ_SCZT_GTH_JBXX, ZhuSuoJingYingChan_show: sonData.TQ_SCZT_GTH_JBXX.JingYingChangSuo_show },
}
/**
 * `fillForm` looks up each key of `sonData` as a form code and skips forms that aren't visible.
 */
const fillIn = (page: Page) => fillForm(page, top(page), { sonData: typed })

test('from the approved name to the final submission, and taken back', async () => {
  const [name] = await app.sandbox<{ name: string; serialNo: string }[]>('names')
  const services = ['applySeal', 'applyInvoice', 'inSured', 'accumulationFund', 'bankappoint']
  await app.sandbox('applications', { serialNo: name.serialNo, services })
  const page = await openForm()
  expect(await field(page, 'GeTiMingChen').innerText()).toContain(shop)
  expect(await app.sandbox('applications')).toContainEqual(expect.objectContaining({ name: shop, state: 'DraftOut' }))
  // The address from the approved name isn't complete yet.
  await sees(page, '请选择到街道')
  await sees(page, '待完善')

  // No address is typed yet. So the map shows the district, and nobody can confirm a point that they haven't chosen.
  const openMap = field(page, 'GeTiJingDu').getByRole('button', { name: '打开地图' })
  await openMap.click()
  await page.locator('.leaflet-tile').first().waitFor()
  expect(await page.getByRole('button', { name: '确定选点' }).isDisabled()).toBe(true)
  await page.goBack()

  // If the geocoder doesn't answer, people find the place themselves.
  await page.route('**/geocoding/**', () => {})
  // The handler above neither answers nor aborts, so the geocoder's requests stay pending instead
  // of failing.
  await openMap.click()
  await page.getByPlaceholder('搜索').fill('锦溪')
  await page.keyboard.press('Enter')
  await tap(page, '锦溪区')
  await page.getByRole('button', { name: '确定选点' }).click()
  await answer(page, '登记机关')
  // The robot only confirms a point that the map has marked already, so the geocoder must be
  // reachable again before the form is filled.
  await page.unrouteAll()
  await fillIn(page)
  await tap(page, '暂存')
  await answer(page, '暂存成功', '是')

  // The app is closed and opened again.
  await page.goto(app.url)
  await openList(page)
  await tapAction(page, '编辑')
  await sees(page, '基本信息')
  expect(await field(page, 'JingYingChangSuo').getByRole('textbox').inputValue()).toBe('长宁路18号')
  await tap(page, '提交')

  await chooseSide(page, number, 'emblem')
  // The refusal is queued after the first side has been uploaded, so it hits the portrait. It's
  // used up by then, and the second attempt succeeds.
  await app.sandbox('next', { operation: 'radede.uploadCerAndOcr', reply: 'decline', message: '照片不清晰' })
  await chooseSide(page, number, 'portrait')
  await answer(page, '照片不清晰')
  await tap(page, '重新上传')
  await sees(page, '已上传')
  await tap(page, '下一步')
  await sees(page, '未认证')

  // The app is closed and opened again. It goes on with this step.
  await page.goto(app.url)
  await openList(page)
  await tapAction(page, '继续办理')
  await tap(page, '下一步')
  await sees(page, '未认证')
  // The identity check is completed in the sandbox, not on the page, so the list must be refreshed
  // to show it.
  await app.sandbox('verified', { cerNo: number })
  await tap(page, '刷新列表')
  await sees(page, '已认证')
  await tap(page, '下一步')

  const picture = Buffer.from(await (await fetch(`${app.url}static/icon-192.png`)).arrayBuffer())
  await upload(page, '经营场所使用证明', { name: '合同.png', mimeType: 'image/png', buffer: picture })
  await upload(page, '经营场所使用证明', { name: '合同.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') })
  await tap(page, '提交')
  await answer(page, '提交即确认登记', '取消')
  await tap(page, '提交')
  await answer(page, '提交即确认登记', '知晓并提交')
  await answer(page, '提交成功')

  await tapAction(page, '进度查询')
  await sees(page, '提交申请')
  await sees(page, '智能审核')
  await page.goBack()
  await tapAction(page, '签名')
  await sees(page, '未签名')
  await tap(page, '申请材料')
  await page.frameLocator('iframe').locator('canvas').waitFor()

  await app.sandbox('applications', { serialNo: name.serialNo, newState: 'Permit' })
  await page.goto(app.url)
  await openList(page)
  // The wait for the download starts together with the tap. If it started afterwards, a quick
  // download could be missed.
  await Promise.all([page.waitForEvent('download'), tapAction(page, '证照出示')])
  await app.sandbox('applications', { serialNo: name.serialNo, newState: '' })

  await page.goto(app.url)
  await openList(page)
  await tapAction(page, '查看')
  await tap(page, '申请撤回')
  await answer(page, '是否执行撤回操作')
  await tapAction(page, '编辑')
  await tap(page, '提交')
  await page.waitForURL('**/idCard')

  // A correction that the person hasn't submitted is offered again before the next step.
  await tap(page, '返回填写页面')
  // Cancelling must leave the person on this step, which is why the same button can be tapped
  // again.
  await answer(page, '需要重新进行身份认证', '取消')
  await tap(page, '返回填写页面')
  await answer(page, '需要重新进行身份认证')
  await field(page, 'JingYingChangSuo').getByRole('textbox').fill('长宁路19号')
  await tap(page, '上一步')
  await tapAction(page, '继续办理')
  await tap(page, '下一步')
  await answer(page, '检测此事项有缓存数据')
  await sees(page, '基本信息')
  expect(await field(page, 'JingYingChangSuo').getByRole('textbox').inputValue()).toBe('长宁路19号')
})

// The second kind of reply brings no message, so its `words` are undefined and that step is
// skipped. Both kinds must end at the login page.
test.each([
  ['loginPage', '登录账户已过期'],
  ['script', undefined],
] as const)('if the login expires during the submission (%s), everything that was typed is kept', async (reply, words) => {
  const page = await openForm()
  await fillIn(page)
  await app.sandbox('next', { operation: 'radedeout.saveRadede', reply })
  await tap(page, '提交')
  if (words) await answer(page, words)
  await sees(page, '欢迎登录')
  await logIn(page)
  await sees(page, '基本信息')
  expect(await field(page, 'JingYingChangSuo').getByRole('textbox').inputValue()).toBe('长宁路18号')

  // The phone has kept the form, so a reload doesn't lose it.
  await page.reload()
  await answer(page, '检测此事项有缓存数据')
  await sees(page, '基本信息')
  expect(await field(page, 'JingYingChangSuo').getByRole('textbox').inputValue()).toBe('长宁路18号')
  await tap(page, '提交')
  await page.waitForURL('**/idCard')
})
