/*
 * Follows an application after its form: card photos, identity checks, materials, submission, and
 * later the licence, the signatures and the search in the progress list. `open` puts an
 * application into the sandbox and then logs in straight to the page under test. Many tests use
 * the sandbox's `next` to spoil the reply to a named operation, so it must be called before the
 * tap or page load that sends the request. They then check what people are told and that they can
 * go on from there.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { record } from '../sandbox/samples/individual/TQ_SCZT_GTHSL_WW'
import { answer, sees, tap, top, useApp } from './app'
import { chooseSide, comeBack, upload } from './people'
import { chooseDate } from './robot'

const app = useApp()
const number = '11010119900307168X'
/**
 * `serialNo` must be the one that `open` gives to the application, or the page would ask for a
 * different one.
 */
const query = 'infoflowId=a1f0c3d2b4e54f6a8b7c9d0e1f2a3b4c&serialNo=3c5e&ywlx=20&opeType=GT'
const applyType = 'pages/index/matter/business/applyType'

/** Opens a page of an application whose form has already been submitted. */
async function open(path: string, asked = query) {
  await app.sandbox('applications', { serialNo: '3c5e', state: 'WaitSignNotAccept', formData: { M: {}, S: record.sonData } })
  const page = await app.loggedIn(`${path}?${asked}`)
  return page
}
beforeEach(() => app.sandbox('reset', {}))

const document = (page: Page, name: string) => top(page).locator(`[data-document="${name}"]`)

test('from the card photos through confirmation and materials to the final submission', async () => {
  const page = await open(`${applyType}/idCard`)
  await chooseSide(page, '120101199506123113', 'portrait')
  await answer(page, '证件号码与填写的证件号码不一致')
  // The refused photo must not count, so the person is still reported as having uploaded nothing.
  await tap(page, '下一步')
  await answer(page, '陈晓雨未上传身份证照片')
  await chooseSide(page, number, 'emblem', 'expired')
  await top(page).locator('[data-side=emblem] img').waitFor()
  // The connection breaks while the photos are being sent. 重新上传 must then work with the photos
  // already chosen, and the result must outlast a reload.
  await app.sandbox('next', { operation: 'radede.uploadCerAndOcr', reply: 'break' })
  await chooseSide(page, number, 'portrait')
  await answer(page, '网络异常')
  await tap(page, '重新上传')
  await sees(page, '已上传')
  await page.reload()
  await sees(page, '已上传')
  await tap(page, '下一步')

  await sees(page, '未认证')
  await tap(page, '下一步')
  await answer(page, '陈晓雨尚未完成实名认证')
  // The identity check happens outside this page, which looks again when the person comes back to
  // it.
  await app.sandbox('verified', { cerNo: number })
  await comeBack(page)
  await sees(page, '已认证')
  // The first reply is lost, so the page cannot know whether the server took the request. The
  // second is declined as already submitted, which suggests that it did. The page must therefore
  // offer to go on instead of leaving people stuck.
  await app.sandbox('next', { operation: 'radede.realNameSubmit', reply: 'lost' })
  await tap(page, '下一步')
  await answer(page, '网络异常')
  await app.sandbox('next', { operation: 'radede.realNameSubmit', reply: 'decline', message: '业务已提交' })
  await tap(page, '下一步')
  await answer(page, /业务已提交\s+上次提交可能已成功，是否继续下一步？/)

  await document(page, '经营场所使用证明').waitFor()
  await tap(page, '提交')
  await answer(page, '请上传经营场所使用证明文件')
  await document(page, '经营场所使用证明').getByText('请上传文件').waitFor()
  const picture = Buffer.from(await (await fetch(`${app.url}static/icon-192.png`)).arrayBuffer())
  // The capital extension is deliberate: .PNG must be accepted like .png.
  await upload(page, '经营场所使用证明', { name: '合同.PNG', mimeType: 'image/png', buffer: picture })
  await document(page, '经营场所使用证明').getByRole('button', { name: '实例查看' }).click()
  const opened = page.getByRole('dialog', { name: '图片' })
  await opened.locator('img').waitFor()
  await opened.getByRole('button', { name: '关闭' }).click()
  // The next button is tapped after the picture has closed, since the dialog could otherwise catch
  // the tap.
  await opened.waitFor({ state: 'hidden' })
  await document(page, '个体工商户登记申请书').getByRole('button', { name: '查看' }).click()
  await page.frameLocator('iframe').locator('canvas').waitFor()
  await page.goBack()
  await tap(page, '提交')
  await answer(page, '提交即确认登记', '知晓并提交')
  await answer(page, '提交成功')
  await page.waitForURL('**/jindu/jindu')
  // The page's message alone would not prove the submission, so the sandbox's own state is checked
  // too. Other applications and further fields do not matter here.
  expect(await app.sandbox('applications')).toContainEqual(expect.objectContaining({ serialNo: '3c5e', state: 'WaitSign' }))
})

test('if another person’s card was photographed by mistake, its emblem side is not kept beside the right portrait side', async () => {
  const page = await open(`${applyType}/idCard`)
  const other = '140105197511202027'
  await chooseSide(page, number, 'portrait')
  await top(page).locator('[data-side=portrait] img').waitFor()
  // The emblem side of a card bears no number, so this photo of the wrong card is accepted for
  // now.
  await chooseSide(page, other, 'emblem')
  await sees(page, '已上传')
  await chooseSide(page, other, 'portrait')
  await answer(page, '证件号码与填写的证件号码不一致')
  // The refused portrait reveals that the wrong card was in use. The emblem photo is newer than
  // the right portrait, so it probably shows that wrong card and has to go.
  await top(page).locator('[data-side=emblem] img').waitFor({ state: 'detached' })
  // Leaving the page and returning must not bring the dropped side back.
  await page.goBack()
  await page.goForward()
  await tap(page, '下一步')
  await answer(page, '陈晓雨的身份证照片尚未上传成功，请拍齐两面或重新上传')
  await chooseSide(page, number, 'emblem')
  await top(page).locator('[data-side=emblem] img').waitFor()
  await chooseSide(page, number, 'portrait')
  await sees(page, '已上传')
  // Now the right portrait side is the newer photo, so the emblem side stays.
  await chooseSide(page, other, 'portrait')
  await answer(page, '证件号码与填写的证件号码不一致')
  await sees(page, '已上传')
})

test('if the agent has mistyped a name, a phone shell that reads the right one warns, but takes the photo', async () => {
  const page = await open(`${applyType}/idCard`)
  await sees(page, '【陈晓雨】身份证正面照片')
  // The round trip through JSON makes a copy, so the shared sample keeps the right name for the
  // other tests.
  const formData = JSON.parse(JSON.stringify({ M: {}, S: record.sonData }).replaceAll('陈晓雨', '陈小雨')) as object
  await app.sandbox('applications', { serialNo: '3c5e', formData })
  await page.reload()
  await sees(page, '【陈小雨】身份证正面照片')
  // Imitates the phone shell's card reader, which reports the right number but a different name
  // from the form's. It is installed after the reload, which would have wiped it out. `number` is
  // passed in because the function runs in the browser and cannot see the test's variables.
  await page.evaluate((idNumber) => {
    const startOcr = (_: object, done: (read: object) => void) => done({ data: { jpgData: 'data:,', idNumber, name: '陈晓雨' } })
    Object.assign(globalThis, { '3in1Module': { startOcr } })
  }, number)
  await top(page).locator('[data-side=portrait]').click()
  await answer(page, '您输入的姓名可能与身份证不一致')
  // The reader's `data:,` contains no picture, so the image might never count as visible. Being
  // attached is enough.
  await top(page).locator('[data-side=portrait] img').waitFor({ state: 'attached' })
})

test('if a list could not be read, people can load it again; if this page cannot replace a file, it asks before deleting the file', async () => {
  const page = await open(`${applyType}/applyType`)
  await upload(page, '补充材料', { name: '说明.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') })
  // The list is refused once, as the new page loads. 重新加载 then gets the real list.
  await app.sandbox('next', { operation: 'radedeout.queryArchiveDoc', reply: 'refuse' })
  await page.goto(`${app.url}${applyType}/sciencefile?${query}`)
  await sees(page, '获取文件材料失败')
  await page.getByRole('alert').filter({ hasText: '获取文件材料失败' }).waitFor()
  await tap(page, '重新加载')
  const remove = document(page, '补充材料').getByRole('button', { name: '删除' })
  await remove.click()
  // Cancelling must leave the file alone; its delete button is needed again below.
  await answer(page, '删除后无法在此页面重新上传', '取消')
  await app.sandbox('next', { operation: 'radedeout.deleteArchiveFile', reply: 'refuse' })
  await remove.click()
  await answer(page, '删除后无法在此页面重新上传')
  await answer(page, '删除失败')
  // After the server's refusal the file is still listed, so the same deletion can be tried again,
  // and this time it succeeds.
  await remove.click()
  await answer(page, '删除后无法在此页面重新上传')
  await answer(page, '删除成功')
  await document(page, '补充材料').getByText('暂无文件').waitFor()
})

test('a file is uploaded, even if the button for it was tapped twice; people are told if it perhaps did not arrive', async () => {
  const page = await open(`${applyType}/applyType`)
  const choose = async () => {
    const button = document(page, '补充材料').getByRole('button', { name: '选择文件' })
    // The wait for the chooser starts before the taps, or the event could be missed. The double
    // click stands for an impatient person.
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button.dblclick()])
    await chooser.setFiles({ name: '说明.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') })
  }
  await app.sandbox('next', { operation: 'radedeout.upArchiveFile', reply: 'break' })
  await choose()
  await answer(page, '请查看文件是否已上传')
  // After the broken upload the same button must work again. The delete button then shows that a
  // file is there.
  await choose()
  await document(page, '补充材料').getByRole('button', { name: '删除' }).waitFor()
})

test('if people go back to the form and only the answer gets lost, the page shows that their papers are gone', async () => {
  const page = await open(`${applyType}/applyType`)
  await upload(page, '经营场所使用证明', { name: '合同.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') })
  await tap(page, '返回填写页面')
  await answer(page, '已上传的材料将被删除', '取消')
  // The server does delete the papers here, and just its answer goes missing. The page has to find
  // out for itself, or it would go on listing files that are gone.
  await app.sandbox('next', { operation: 'radedeout.deleteApplyArchiveDoc', reply: 'lost' })
  await tap(page, '返回填写页面')
  await answer(page, '已上传的材料将被删除')
  await answer(page, '网络异常')
  await document(page, '经营场所使用证明').getByText('暂无文件').waitFor()
})

test('if an application was rejected in the meantime, it is not shown as submitted', async () => {
  await app.sandbox('settings', { znspcheck: 0 })
  await app.sandbox('next', { operation: 'radedeout.queryIsfullFlow', reply: 'refuse' })
  const page = await open(`${applyType}/applyType`)
  await sees(page, '查询失败')
  // `count` does not wait, so the failure message has to be on screen first. Until the way of
  // filing is known, there must be nothing to submit with.
  expect(await top(page).getByText('提交', { exact: true }).count()).toBe(0)
  await tap(page, '重新加载')
  await tap(page, '否(窗口办理)')
  // The state changes behind the page's back, so the page still offers 提交. The refusal must show
  // in place of a success.
  await app.sandbox('applications', { serialNo: '3c5e', state: 'RADEDE_RejectTermination' })
  await tap(page, '提交')
  await answer(page, '提交即确认登记', '知晓并提交')
  await answer(page, '当前状态不能提交')
})

test('documents are opened only from the configured servers', async () => {
  const page = await open('pages/index/renzheng/ywrz/openpdf', 'pdfurl=https://example.com/a.pdf')
  await sees(page, '该文件不在登记服务器上，无法打开')
  // The message alone is not enough: no frame may have been created for the foreign address.
  expect(await page.locator('iframe').count()).toBe(0)
})

test('a licence is downloaded, or people read that this failed; if the server sends a web page, the browser opens it after a question', async () => {
  await app.sandbox('applications', { serialNo: '3c5e', newState: 'Permit' })
  const page = await app.loggedIn('pages/mine/jindu/jindu')
  const licence = () => top(page).getByRole('button', { name: '证照出示' }).click()
  // The wait for the download starts together with the tap, so a quick download is not missed.
  const [file] = await Promise.all([page.waitForEvent('download'), licence()])
  expect(file.suggestedFilename()).toBe('营业执照.pdf')
  await app.sandbox('next', { operation: 'olmu.out.getElectronicLicense', reply: 'empty' })
  await licence()
  await answer(page, '电子证照尚未生成')
  // Here the licence's address is obtained, but the file behind it is JSON and not a PDF. `times:
  // 1` uses this route up, so that the next one answers afterwards.
  await page.context().route('**/licence.pdf', (route) => route.fulfill({ json: { code: '500' } }), { times: 1 })
  await licence()
  await answer(page, '电子证照下载失败')
  // The route is set on the whole context, so it holds for the new tab as well as for this page.
  await page.context().route('**/licence.pdf', (route) => route.fulfill({ contentType: 'text/html;charset=UTF-8', body: '营业执照' }))
  await licence()
  const [tab] = await Promise.all([page.waitForEvent('popup'), answer(page, '在浏览器中查看', '打开')])
  await sees(tab, '营业执照')
})

test('a person sees who has signed, what they sign, and how the application was handled', async () => {
  const page = await open('pages/mine/jindu/stepsign')
  await sees(page, '未签名')
  await tap(page, '申请材料')
  await page.frameLocator('iframe').locator('canvas').waitFor()
  await app.sandbox('next', { operation: 'olmu.out.queryApplyItemDetail', reply: 'refuse', message: '查询失败' })
  await page.goto(`${app.url}pages/mine/jindu/jindudetail?serial_no=3c5e`)
  await sees(page, '查询失败')
  await tap(page, '重新加载')
  // After the failed query, an empty history must read as having no records, not as another
  // failure.
  await sees(page, '暂无办理记录')
})

test('an application is found by its number, matter and day, even if blanks were copied with them', async () => {
  const page = await app.loggedIn('pages/mine/jindu/jindu')
  const rows = top(page).locator('article')
  // The number is taken from the second row, so a search that does nothing would leave that row in
  // place and fail below.
  const copied = await rows.nth(1).getByText(/^K\d/).innerText()
  await tap(page, '更多查询')
  await top(page).getByPlaceholder('请填写事项名称').fill(' 登记\u3000')
  const number = top(page).getByPlaceholder('网上申请号')
  await number.fill(` ${copied} `)
  await tap(page, '起始日')
  await chooseDate(page, '2026-01-01')
  await tap(page, '截止日')
  await chooseDate(page, '2099-12-31')
  await number.press('Enter')
  // The second row vanishes once the search has narrowed the list. Checking for the number earlier
  // would prove nothing, as it was in the full list too.
  await rows.nth(1).waitFor({ state: 'detached' })
  await rows.getByText(copied).waitFor()
  // The blanks are left out of the search, while the field keeps what the person entered.
  expect(await number.inputValue()).toBe(` ${copied} `)
})
