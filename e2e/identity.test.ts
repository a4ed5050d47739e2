/*
 * Walks people and enterprises through confirming who they are: typed details, a phone code,
 * photos of the card and a face in front of the camera, then the switch and the deadline that
 * permit use of the result. The browser's camera reads one picture file, so a test changes who is
 * standing there by rewriting that file. `app.sandbox('next', …)` prepares the reply to a named
 * operation, so it must come before the tap that sends the request. The sandbox is reset before
 * each test, while the picture file stays.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeEach, expect, test } from 'vitest'
import { todayInChina } from '@/app/text'
import { answer, sees, tap, top, useApp } from './app'
import { captcha, chooseSide, fill, phoneCode, scanCard, showFace, storedEntry } from './people'
import { translate } from './translation'

/** The browser's camera shows the picture in `view`. */
const folder = mkdtempSync(join(tmpdir(), 'camera-'))
/**
 * The path has to be fixed before `useApp` is called, because it becomes part of a browser flag.
 * The picture itself can be written later.
 */
const view = join(folder, 'face.mjpeg')
afterAll(() => rmSync(folder, { recursive: true }))

/**
 * The first flag replaces the real camera, the second grants the camera permission without a
 * prompt, and the third makes the fake camera play the file at `view`.
 */
const app = useApp({
  flags: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream', `--use-file-for-fake-video-capture=${view}`],
})
beforeEach(() => app.sandbox('reset', {}))

/**
 * The sandbox delivers each picture as a data URL, and the image is the base64 text after the
 * comma: `data:image/jpeg;base64,AAAA` gives `AAAA`. A name that the sandbox doesn't know makes
 * this throw. Call it before the tap that leads to the camera.
 */
async function inFrontOfCamera(name: string) {
  const faces = await app.sandbox<{ name: string; picture: string }[]>('faces')
  writeFileSync(view, Buffer.from(faces.find((face) => face.name === name)!.picture.split(',')[1], 'base64'))
}

/**
 * Only the given fields are typed, so `enter(page, {})` sends the form again with its earlier
 * contents and a fresh captcha. `code` stands after the spread and therefore wins over a `code` in
 * `values`. The captcha is typed in lower case, so the form has to accept it regardless of case.
 */
const enter = async (page: Page, values: Record<string, string>) => {
  await fill(page, { ...values, code: (await captcha(page)).toLowerCase() })
  await tap(page, '进入')
}

/**
 * The captcha goes in first, then `phoneCode` obtains the code from the text message. `typed`
 * replaces that code, for example '1' for a wrong one, but the message is requested all the same.
 */
async function confirmPhone(page: Page, phone: string, typed?: string) {
  await fill(page, { phone, code: await captcha(page) })
  const code = await phoneCode(app, page, phone)
  await fill(page, { sendcode: typed ?? code })
  await tap(page, '下一步')
}

test('a person without an account confirms their identity with the camera, then permits its use until a chosen day', async () => {
  const li = { name: '李思远', zjNum: '120101199506123113' }
  const page = await app.phone('pages/index/renzheng/sfrz/sfrz')
  await tap(page, '个人身份确认')
  await tap(page, '记住登录信息')
  // The name differs from the card in its last character, while the number is right. The form
  // can't notice this yet; the difference comes up below, once the portrait side has been read.
  await enter(page, { ...li, name: '李思圆' })
  await tap(page, '知道了')
  // A wrong code still leads on to the card. It is used in each pass up to the face check, where
  // the refusal is expected.
  await confirmPhone(page, '13900000009', '1')
  await chooseSide(page, '11010119900307168X', 'portrait')
  await answer(page, '证件号码与填写的证件号码不一致')
  await chooseSide(page, li.zjNum, 'emblem', 'expired')
  await answer(page, '身份证已过期')
  await chooseSide(page, li.zjNum, 'portrait')
  // The photo of the expired card wasn't kept.
  expect(await top(page).locator('[data-side=emblem] img').count()).toBe(0)
  await answer(page, '您输入的姓名可能与身份证不一致', '修改姓名')
  // Waiting for the unticked box also makes sure that the form is back before anything is typed.
  // Only the name is entered again, so the card number must have stayed in the form.
  await top(page).getByRole('checkbox', { name: '记住登录信息', checked: false }).waitFor()
  await enter(page, { name: li.name })
  await tap(page, '知道了')
  await confirmPhone(page, '13900000009', '1')
  await scanCard(page, li.zjNum)
  await tap(page, '识别')
  await sees(page, '人脸识别扫描')
  // The person goes back to take better photos of the card.
  await page.goBack()
  await tap(page, '知道了')
  await confirmPhone(page, '13900000009', '1')
  await scanCard(page, li.zjNum)
  await tap(page, '识别')
  await sees(page, '人脸识别扫描')

  await inFrontOfCamera('王建国')
  await tap(page, '识别')
  await answer(page, '请注意衣着')
  const shutter = page.getByRole('button', { name: '拍摄' })
  // In landscape, the button shows without scrolling.
  await page.setViewportSize({ width: 740, height: 375 })
  // 375 - 44 = 331: with its top edge above that, the button has at least 44 pixels of room inside
  // the screen. The position is polled because the layout may settle a moment after the resize.
  await expect.poll(async () => (await shutter.boundingBox())!.y).toBeLessThan(375 - 44)
  await page.setViewportSize({ width: 375, height: 740 })
  await shutter.click()
  await answer(page, '人脸识别失败')
  await inFrontOfCamera('李思远')
  await tap(page, '识别')
  await answer(page, '请注意衣着')
  await shutter.click()
  // The server checks the code from the text message only at this step. If the code is wrong, the scanned card is kept.
  await answer(page, '短信验证码错误', '重新验证手机')
  // Without a third argument the real code is typed. The next tap leads to the camera, with no new
  // scan of the card in between.
  await confirmPhone(page, '13900000009')
  await tap(page, '识别')
  await showFace(page, '李思远')
  await sees(page, '认证通过')
  const kept = await storedEntry(page, 'identity_authentication')
  expect(kept).toContain(li.zjNum)
  // The stored entry may name the card, but it must hold neither picture data nor the code from
  // the text message.
  expect(kept).not.toMatch(/data:image|validateCode/)

  await tap(page, '结束认证')
  // A locator looks for its element anew at each use, so this one still works after the reload at
  // the end of the test.
  const permission = top(page).getByRole('switch')
  await permission.click()
  await showFace(page, '赵敏')
  await answer(page, '人脸识别失败')
  await permission.click()
  await showFace(page, '李思远')
  await answer(page, '修改成功')
  // The new day must show in a translated page too.
  await translate(top(page))
  await tap(page, '办理截止日期：')
  // Cancelling at this notice must leave the date as it was and let the person start again with
  // the next tap.
  await answer(page, '请注意衣着', '取消')
  await tap(page, '办理截止日期：')
  await showFace(page, '李思远')
  const last = todayInChina()
  // `setDate` carries days over into later months: 10 March plus 40 gives day 50, which is 19
  // April. From 31 January it passes over February altogether, so the loop below may have to turn
  // more than one page.
  last.setDate(last.getDate() + 40)
  const month = `${last.getFullYear()}年${last.getMonth() + 1}月`
  const dates = page.locator('.picker')
  await dates.locator('header b').waitFor()
  // `count()` answers at once instead of waiting, which is why the calendar's header is awaited
  // first.
  while (!(await dates.getByText(month, { exact: true }).count())) await dates.getByRole('button', { name: '下个月' }).click()
  // Without `exact`, day 1 would match 10 or 21 as well.
  await dates.getByRole('button', { name: String(last.getDate()), exact: true }).click()
  await answer(page, '修改成功')
  await sees(page, `${month}${last.getDate()}日`)

  // The server refuses to withdraw the permission, so the switch must still be on.
  await app.sandbox('next', { operation: 'radede.updateRealNameAuth', reply: 'decline', message: '系统繁忙' })
  await permission.click()
  await answer(page, '系统繁忙')
  expect(await permission.getAttribute('aria-checked')).toBe('true')
  // With 'lost' the change is made and just the reply goes missing. The app must still report
  // success, and the reload shows that the new state doesn't merely live in the page.
  await app.sandbox('next', { operation: 'radede.updateRealNameAuth', reply: 'lost' })
  await permission.click()
  await answer(page, '修改成功')
  await page.reload()
  await sees(page, '提交时间：')
  expect(await permission.getAttribute('aria-checked')).toBe('false')
})

test('the account’s data are offered; after six wrong faces the person can choose a check at the counter', async () => {
  const page = await app.loggedIn('', 'xinren', '李思远')
  await top(page).getByRole('button', { name: '头像' }).click()
  await tap(page, '认证管理')
  await answer(page, '采集相关人员的身份信息', '取消')
  await tap(page, '认证管理')
  await answer(page, '采集相关人员的身份信息', '已知晓')
  await tap(page, '身份确认')
  await tap(page, '个人身份确认')
  // Declining the account's data opens the form for typing. Accepting them, below, leads straight
  // to the notice, so `enter` isn't needed in this test.
  await answer(page, '证件号码：120101199506123113', '否')
  await sees(page, '记住登录信息')
  await page.goBack()
  await tap(page, '个人身份确认')
  await answer(page, '证件号码：120101199506123113', '是')
  await tap(page, '知道了')
  await confirmPhone(page, '13800000002')
  await scanCard(page, '120101199506123113')
  await tap(page, '识别')
  // Runs five times, for failures 1 to 5, and each wrong face gets the ordinary advice. The sixth
  // comes from `chooseCounter` and gets a different question.
  for (let failures = 1; failures < 6; failures++) {
    await tap(page, '识别')
    await showFace(page, '赵敏')
    await answer(page, '请勿遮挡面部')
  }
  // Needs the five failures before it, since the offer appears from the sixth on. Each call adds
  // one more wrong face, declines another upload and then answers the question about the counter.
  // Neither a refusal by the person nor one by the server may use up the offer, so the calls below
  // repeat it.
  const chooseCounter = async (button: '确定' | '取消') => {
    await tap(page, '识别')
    await showFace(page, '赵敏')
    await answer(page, '是否尝试重新上传', '取消')
    await answer(page, '是否前往登记机关窗口进行人工核验', button)
  }
  await chooseCounter('取消')
  await app.sandbox('next', { operation: 'radede.realName', reply: 'decline', message: '系统繁忙' })
  await chooseCounter('确定')
  await answer(page, '系统繁忙')
  await chooseCounter('确定')
  await answer(page, '身份信息已提交')
  await sees(page, '业务查询')
})

test('an address alone shows nobody’s portrait and confirms nobody', async () => {
  const page = await app.phone('pages/index/renzheng/sfrz/rzcg?name=陈晓雨&zjNum=11010119900307168X')
  await page.waitForURL('**/sfrz/sfqr')
  // `goto` leaves the page reached by the first redirect, so the wait below can't be satisfied by
  // the old address.
  await page.goto(`${app.url}pages/index/renzheng/sfrz/sbjg?status=1`)
  await page.waitForURL('**/sfrz/sfqr')
})

test('people confirm their identity without a login, so nobody is told that a login has expired', async () => {
  const page = await app.loggedIn('pages/index/renzheng/sfrz/sfrz', 'xinren', '李思远')
  await sees(page, '个人身份确认')
  await app.sandbox('next', { operation: 'psout.queryUgRelation', reply: 'loginPage' })
  await tap(page, '个人身份确认')
  await sees(page, '记住登录信息')
  // Counted only after the form has shown, because `count()` doesn't wait and could give 0 before
  // a dialog had time to open.
  expect(await page.locator('.van-dialog:visible').count()).toBe(0)
})

test('an enterprise is confirmed once', async () => {
  const enterprise = { name: 'Kelvar远山商贸有限公司', zjNum: '91990101KELYAR020T', legalName: '孙志强' }
  const page = await app.phone('pages/index/renzheng/sfrz/qyrz')
  await enter(page, { ...enterprise, legalCertNo: '110105198510150535' })
  await answer(page, '信息不一致')
  await app.sandbox('next', { operation: 'radede.realName', reply: 'decline', message: '系统繁忙' })
  await enter(page, { legalCertNo: '110105197904162315' })
  await answer(page, '系统繁忙')
  // The details were right and the server merely declined, so the same form with a new captcha
  // must now go through.
  await enter(page, {})
  await sees(page, '认证通过')
  await page.goBack()
  await enter(page, {})
  await sees(page, '已完成身份认证')
  await sees(page, '业务查询')
})

test('card photos on file are replaced', async () => {
  const page = await app.phone('pages/index/card/sfrzlc')
  await tap(page, '已知晓')
  await enter(page, { name: '陈晓雨', zjNum: '11010119900307168X' })
  await sees(page, '2026年3月2日')
  const permission = top(page).getByRole('switch')
  await app.sandbox('next', { operation: 'radede.updateRealNameAuth', reply: 'break' })
  await permission.click()
  await answer(page, '网络异常')
  expect(await permission.getAttribute('aria-checked')).toBe('true')
  // Switching off asks for no face; switching on again, below, does.
  await permission.click()
  await answer(page, '修改成功')
  await app.sandbox('next', { operation: 'radede.updateRealNameAuth', reply: 'lost' })
  await permission.click()
  await showFace(page, '陈晓雨')
  await answer(page, '修改成功')
  expect(await permission.getAttribute('aria-checked')).toBe('true')
  await tap(page, '重新上传')
  await scanCard(page, '11010119900307168X')
  await tap(page, '识别')
  await app.sandbox('next', { operation: 'radede.uploadIdCardRealName', reply: 'decline', message: '上流服务返回信息：未开通' })
  await tap(page, '识别')
  await showFace(page, '陈晓雨')
  await answer(page, '请使用读卡方式开通CTID', '取消')
  await sees(page, '返回')
  await tap(page, '返回')
  // After the refusal, one tap leads back to the camera: the scanned card has been kept and isn't
  // photographed again.
  await tap(page, '识别')
  await showFace(page, '陈晓雨')
  await sees(page, '上传成功')
  // The day is taken in China's time zone, since the machine that runs the tests may already be on
  // another date.
  const today = todayInChina()
  await sees(page, `${today.getFullYear()}年${today.getMonth() + 1}月${today.getDate()}日`)
})

test('a card scanned in one window is never added to the person who came in at another window', async () => {
  const page = await app.phone('pages/index/card/sfqr')
  await enter(page, { name: '李思远', zjNum: '120101199506123113' })
  await scanCard(page, '120101199506123113')
  // A page from the same context shares its storage with the first one, so the second person's
  // entry replaces the first person's while the first window still shows the old card.
  const other = await page.context().newPage()
  await other.goto(`${app.url}pages/index/card/sfqr`)
  await enter(other, { name: '王建国', zjNum: '130102198001010117' })
  await sees(other, '识别')
  await tap(page, '识别')
  // The first window must notice the change and return to the form instead of sending its scan
  // under the second person's entry.
  await page.waitForURL('**/card/sfqr')
  const kept = await storedEntry(page, 'identity_authentication_card')
  expect(kept).toContain('王建国')
  expect(kept).not.toContain('data:image')
  await scanCard(other, '130102198001010117')
  await tap(other, '识别')
  await sees(other, '人脸识别扫描')
})
