import type { Locator, Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { answer, field, logIn, sees, tap, top, useApp } from './app'
import { captcha, fill, phoneCode, scanCard, storedEntry } from './people'

/**
 * `useApp` registers its hooks with the test runner, so it is called here and not inside a test.
 * `app.url` is empty until the hook has started the server, so only tests may read it.
 */
const app = useApp()
// One server serves the whole file. The reset keeps an account that one test registers or changes
// from reaching the next test.
beforeEach(() => app.sandbox('reset', {}))

/** What the page of the account's details holds after a reload, without the locked values. */
async function savedProfile(page: Page) {
  // The reload makes the page build its form again, so the values can't simply be left over from
  // typing.
  await page.reload()
  // `evaluateAll` doesn't wait for elements. Without this line it could read an empty list while
  // the form is still loading.
  await field(page, 'MOBILE_NO').waitFor()
  // The values come in the order of the document, so the expected lists must follow the order of
  // the fields on the page.
  const inputs = top(page).locator('[data-field]').locator('input, textarea')
  return inputs.evaluateAll((all) => all.map((input) => (input as HTMLInputElement).value))
}

test('a person registers, edits the profile, changes the password and cancels the account', async () => {
  const page = await app.phone('pages/login/login')
  // The eye only shows the password. If it also sent the login, a message would now cover the page.
  await top(page).getByRole('button', { name: '显示密码' }).click()
  await tap(page, '注册')
  // The passwords differ in the last digit. After the correction, the same tap meets the next
  // obstacle, the user name that is already taken.
  await fill(page, { name: 'xinren', password: 'Kelvar@2026', rePassword: 'Kelvar@2025' })
  await tap(page, '注册')
  await answer(page, '两次输入的密码不相等')
  await fill(page, { rePassword: 'Kelvar@2026' })
  await tap(page, '注册')
  await answer(page, '该用户名已被注册')
  await fill(page, { name: 'geren01' })
  await tap(page, '注册')
  await scanCard(page, '11010119900307168X')
  await fill(page, { name: '吴晓梅' })
  await tap(page, '下一步')
  await sees(page, '完善用户信息')
  // The sex agrees with the scanned number: its 17th digit is 8, and an even digit there means
  // female.
  await sees(page, '女')
  // 32 hexadecimal digits are the written form of an MD5 hash. The history state isn't part of the
  // address, so it is appended as text, and one pattern covers both.
  expect(page.url() + (await page.evaluate(() => JSON.stringify(history.state)))).not.toMatch(/[0-9a-f]{32}/)

  await fill(page, { post: 'Kelvar大街1号', phone: '13911112222', yzbm: '100000' })
  // The real code is requested first and kept. A wrong code is tried before it, which shows that a
  // refusal doesn't use up the real one.
  const code = await phoneCode(app, page, '13911112222')
  await fill(page, { sendcode: '000000' })
  await tap(page, '完成')
  await answer(page, '短信验证码错误')
  await fill(page, { sendcode: code })
  // With "lost", the server does its work but the reply never arrives. The login that follows
  // succeeds only if the account exists.
  await app.sandbox('next', { operation: 'psout.register', reply: 'lost' })
  await tap(page, '完成')
  await sees(page, '欢迎登录')
  await logIn(page, 'geren01', 'Kelvar@2026')
  await sees(page, '吴晓梅')

  await top(page).getByRole('button', { name: '头像' }).click()
  // The order applies to one call. The page therefore fails to load once, and the tap on “重新加载”
  // gets the details.
  await app.sandbox('next', { operation: 'psout.getReginfo', reply: 'refuse' })
  await tap(page, '基本资料')
  await tap(page, '重新加载')
  await fill(page, { CONTACTOR: '吴小梅' })
  await tap(page, '提交修改')
  // No email address was given at the registration, so the first attempt to save any change is
  // stopped here.
  await answer(page, '请填写邮箱')
  await fill(page, { EMAIL: 'xiaomei@example.com' })
  await app.sandbox('next', { operation: 'psout.updateUser', reply: 'refuse', message: '系统繁忙' })
  await tap(page, '提交修改')
  await answer(page, '系统繁忙')
  await page.goBack()
  await tap(page, '基本资料')
  // The refused changes were never saved, but the page offers them again. They are submitted
  // without retyping, so the saved values below prove that the restoring worked.
  await answer(page, '是否还原')
  await tap(page, '提交修改')
  await answer(page, '修改成功')
  expect(await savedProfile(page)).toEqual(['吴小梅', 'Kelvar大街1号', '100000', '13911112222', 'xiaomei@example.com'])
  await page.goBack()

  await tap(page, '清除缓存')
  await answer(page, '您确定要清除缓存吗', '取消')
  await tap(page, '修改密码')
  await fill(page, { oldPassword: 'Kelvar@2026', password: 'Neu@2027', rePassword: 'Neu@2027' })
  await tap(page, '提交修改')
  await answer(page, '密码修改成功')
  await app.sandbox('next', { operation: 'psout.updatePwd', reply: 'lost' })
  await fill(page, { oldPassword: 'Neu@2027', password: 'Neu@2028', rePassword: 'Neu@2028' })
  await tap(page, '提交修改')
  // The password is already “Neu@2028” here, although the app can't know it. That is why sending
  // the same form again fails with “原密码错误”.
  await answer(page, '未收到服务器答复，密码可能已经修改')
  await tap(page, '提交修改')
  await answer(page, '原密码错误')
  // An empty answer doesn't prove that the change failed.
  await app.sandbox('next', { operation: 'psout.updatePwd', reply: 'empty' })
  await tap(page, '提交修改')
  // The pattern lets nothing but white space stand between the title and the sentence. The words
  // about a missing reply, shown after the lost reply above, would therefore not match.
  await answer(page, /^提示\s*密码可能已经修改/)
  await page.goBack()
  await tap(page, '退出登录')
  await tap(page, '登录')
  await logIn(page, 'geren01', 'Neu@2028')
  await sees(page, '吴小梅')

  await top(page).getByRole('button', { name: '头像' }).click()
  await tap(page, '账号与安全')
  await tap(page, '账户注销')
  await sees(page, '将吴小梅所绑定的账号注销')
  await tap(page, '账户注销')
  await answer(page, '确定要注销吗', '取消')
  await tap(page, '账户注销')
  // The call is made when the question is confirmed, not when it opens, so the order can still be
  // sent between the tap and the answer.
  await app.sandbox('next', { operation: 'psout.delete', reply: 'refuse', message: '系统繁忙' })
  await answer(page, '确定要注销吗')
  await answer(page, '系统繁忙')
  await tap(page, '账户注销')
  // The account is deleted although the reply is lost. The app goes to the login page, and the
  // refused login at the end confirms the deletion.
  await app.sandbox('next', { operation: 'psout.delete', reply: 'lost' })
  await answer(page, '确定要注销吗')
  await sees(page, '欢迎登录')
  expect(await top(page).locator('[name=name]').inputValue()).toBe('')
  await logIn(page, 'geren01', 'Neu@2028')
  await answer(page, '用户名或密码错误')
})

/**
 * Fills in the first step of the registration and returns when the second step shows. The
 * registration page must be on top. The user name stays the same because the typed text is stored
 * under it.
 */
async function beginEnterprise(page: Page) {
  await tap(page, '企业用户')
  await fill(page, { name: 'yuanshan', password: 'Kelvar@2026', rePassword: 'Kelvar@2026' })
  await tap(page, '注册')
  await sees(page, '企业基本信息')
}
/**
 * The key joins the user name and the path of the page. The result is undefined when nothing is
 * stored, which the login test below relies on.
 */
const keptEnterprise = (page: Page) => storedEntry(page, 'yuanshan@pages/login/qyinfor/qyinfor')

test('an enterprise can open an account only with the details on the register, and change its contact details', async () => {
  const page = await app.phone('pages/login/zhuce/zhuce')
  await beginEnterprise(page)
  await fill(page, {
    // The register writes this name with wide brackets.
    company: '云岭区山岚茶庄(个体工商户)',
    xym: '92990101KELYAR030Q',
    post: 'Kelvar大街2号',
    name: '周文博',
    zjhm: '11010119900307168X',
    phone: '13911113333',
    jbname: '林小禾',
    jbzjhm: '110101199203150024',
    jbphone: '13911114444',
    code: 'none',
  })
  // After a reload, the person must fill in the first step again. Then they get back what they typed in the second step, except for
  // the identity numbers.
  await page.reload()
  await sees(page, '请重新填写注册信息')
  // The stored text must hold neither a hash of the password, nor the typed picture code “none”,
  // nor the two identity numbers.
  expect(await keptEnterprise(page)).not.toMatch(/[0-9a-f]{32}|none|11010119900307168X|110101199203150024/)
  await beginEnterprise(page)
  await answer(page, '是否还原')
  // Only what was left out of the stored text is typed again. The other fields must come from the
  // restoring, or the registration could not go on.
  await fill(page, { zjhm: '11010119900307168X', jbzjhm: '110101199203150024', code: 'none' })
  const first = await captcha(page)
  // The characters are darker than the dots around them.
  const hasCharacters = (picture: HTMLCanvasElement) => {
    // This function runs in the browser, so it can't use variables of the test. The data is a flat
    // list of bytes from 0 to 255, four for each pixel, and a single byte below 150 is enough.
    const { data } = picture.getContext('2d')!.getImageData(0, 0, picture.width, picture.height)
    return data.some((value) => value < 150)
  }
  expect(await top(page).locator('canvas').evaluate(hasCharacters)).toBe(true)
  await tap(page, '完成')
  await answer(page, '验证码不正确')
  // A refused code brings a new picture, so the text read before is useless and must be read
  // again. It is then typed in small letters, which must count as equal.
  expect(await captcha(page)).not.toBe(first)
  await fill(page, { code: (await captcha(page)).toLowerCase() })
  await tap(page, '完成')
  await answer(page, '法定代表人信息不一致')
  // Only the name is corrected. The picture code typed before still serves after this refusal.
  await fill(page, { name: '陈晓雨' })
  await tap(page, '完成')
  await sees(page, '欢迎登录')
  await logIn(page, 'yuanshan', 'Kelvar@2026')
  // The brackets were typed narrow but are shown wide, so the name was matched in spite of the
  // difference and taken from the register.
  await sees(page, '云岭区山岚茶庄（个体工商户）')

  await page.goto(`${app.url}pages/mine/modify/ziliao/ziliao`)
  await fill(page, { MOBILE_NO: '13911115555', PHONE_NUM: '010-88886666', FAX: '010-88887777' })
  await tap(page, '提交修改')
  await answer(page, '修改成功')
  // The second number was given at the registration as `jbphone` and is unchanged, while the first
  // replaces the number from then.
  const saved = ['13911115555', '13911114444', 'Kelvar大街2号', '010-88886666', '010-88887777', '', '']
  expect(await savedProfile(page)).toEqual(saved)
})

test('a login deletes what somebody typed at a registration; the user name is kept only if “记住用户” is on', async () => {
  const page = await app.phone('pages/login/zhuce/zhuce')
  await beginEnterprise(page)
  await fill(page, { company: 'Kelvar远山商贸有限公司' })
  await page.goto(`${app.url}pages/login/login`)
  // The text is stored with a delay. Without this wait, the check after the login could pass
  // because nothing had been stored yet.
  await expect.poll(() => keptEnterprise(page)).toContain('Kelvar远山商贸有限公司')
  // This tap turns the option off, so the name field must be empty at the end.
  await tap(page, '记住用户')
  // Another account logs in here than the one being registered, and the stored text must go all
  // the same.
  await logIn(page)
  await sees(page, '陈晓雨')
  expect(await keptEnterprise(page)).toBeUndefined()
  await page.goto(`${app.url}pages/login/login`)
  expect(await top(page).locator('[name=name]').inputValue()).toBe('')
})

test('a forgotten user name is found, and a new password set for it', async () => {
  const page = await app.phone('pages/login/login')
  await tap(page, '忘记密码/用户名')
  await tap(page, '忘记用户名')
  await tap(page, '个人')
  await fill(page, { name: '陈小雨' })
  await top(page).locator('[data-field=idCard] input').tap()
  for (const key of '11010119900307168X') await page.locator('.van-key').getByText(key, { exact: true }).tap()
  await page.getByText('完成', { exact: true }).tap()
  await fill(page, { imgcode: await captcha(page) })
  await tap(page, '下一步')
  await sees(page, '无此用户')
  await fill(page, { name: '陈晓雨' })
  await tap(page, '下一步')

  // The number 13800000001 is shown with its first three and last three digits. Four stars stand
  // for the five digits between them.
  await sees(page, '138****001')
  await top(page).getByRole('listitem').filter({ hasText: '1.填用户名' }).getByLabel('已完成').waitFor()
  const code = await phoneCode(app, page, '13800000001')
  await fill(page, { code: '000000' })
  await tap(page, '下一步')
  await fill(page, { password: 'Neu2027', rePassword: 'Neu2027' })
  await tap(page, '下一步')
  // The wrong code is noticed only when the new password is sent, because the step before lets it
  // pass.
  await answer(page, '短信验证码错误')
  // If a code is refused, the person returns to the step where they can request a new code.
  await sees(page, '138****001')
  await fill(page, { code })
  await tap(page, '下一步')
  await app.sandbox('next', { operation: 'psout.findPass', reply: 'refuse', message: '系统繁忙' })
  await tap(page, '下一步')
  await answer(page, '系统繁忙')
  // After this refusal too, the person is back at the code. This tap only leads to the password,
  // so the next order is still in time for the tap after it.
  await tap(page, '下一步')
  await app.sandbox('next', { operation: 'psout.findPass', reply: 'lost' })
  await tap(page, '下一步')
  await sees(page, '密码修改成功')
  await tap(page, '去登录')
  await logIn(page, 'geren', 'Neu2027')
  await sees(page, '陈晓雨')
})

test('a tap on a field for an identity number opens the app’s own keys; a screen reader uses the phone’s keyboard', async () => {
  const page = await app.phone('pages/login/forgetname/forgetname')
  await tap(page, '个人')
  const [name, number] = ['name', 'idCard'].map((code) => field(page, code).getByRole('textbox'))
  // The delete key stands for the whole set of keys: if it is on the page, the app's keys are
  // open.
  const keys = page.getByRole('button', { name: '删除' })
  /** Whether the box has the focus, and its `inputmode`. If `inputmode` is "none", the phone shows no keyboard. */
  const typesInto = (box: Locator) => box.evaluate((input) => [document.activeElement === input, input.getAttribute('inputmode') ?? 'any'])

  // After the message about a fault, the field already has the focus. A tap must still open the app's own keys.
  await name.fill('陈晓雨')
  await tap(page, '下一步')
  await answer(page, '请输入身份证号码')
  await number.tap()
  // The box goes from “1” to “1X”, back to “1” and then to “12”.
  for (const key of ['1', 'X', '删除', '2']) await page.getByRole('button', { name: key, exact: true }).tap()
  expect([await number.inputValue(), ...(await typesInto(number))]).toEqual(['12', true, 'none'])
  // One tap on another field closes the app's keys and moves the focus to that field.
  await name.tap()
  await keys.waitFor({ state: 'detached' })
  expect(await typesInto(name)).toEqual([true, 'any'])

  // A focus and a click from a script come without touch events, as when a screen reader activates
  // a field. The app's keys must then stay closed and `inputmode` must not be "none".
  await number.evaluate((input: HTMLInputElement) => {
    input.focus()
    input.click()
  })
  expect([await keys.count(), ...(await typesInto(number))]).toEqual([0, true, 'any'])
})

test('the keys for an identity number leave the number in sight on a phone that lies on its side', async () => {
  const page = await app.phone('pages/index/renzheng/sfrz/sfqr')
  await field(page, 'zjNum').getByRole('textbox').tap()
  await page.locator('.van-key').first().waitFor()
  const look = () =>
    page.evaluate(() => {
      const box = (selector: string) => document.querySelector(selector)!.getBoundingClientRect()
      const widths = [...document.querySelectorAll('.van-key')].map((key) => key.getBoundingClientRect().width)
      // The upper edge of the keys is worked out from their height, as they stand at the bottom of
      // the window. With keys 150 high in a window of 232, the number would have to end at 82 or
      // above.
      return {
        isLabelBelowTitleBar: box('.page > header').bottom <= box('[data-field=zjNum] .van-field__label').top,
        isNumberAboveKeys: box('[data-field=zjNum] input').bottom <= innerHeight - box('.van-number-keyboard').height,
        areKeysWideEnough: Math.min(...widths) >= 40,
      }
    })
  // The phone is turned while the keys are open. The last size is that of a small phone whose browser shows its own bars.
  for (const [width, height] of [
    [740, 375],
    [320, 454],
    [568, 232],
  ]) {
    await page.setViewportSize({ width, height })
    // Layout and scrolling follow the new size with a delay, so the check is repeated until all
    // three rules hold.
    await expect.poll(look).toEqual({ isLabelBelowTitleBar: true, isNumberAboveKeys: true, areKeysWideEnough: true })
  }
})

test('a person without an account is led to the registration', async () => {
  const page = await app.phone('pages/login/forget/forget')
  await sees(page, '忘记密码？')
  await fill(page, { name: 'nobody', imgcode: await captcha(page) })
  await tap(page, '下一步')
  // This message needs no answer. The registration page then opens without another tap.
  await sees(page, '无此用户，请先注册')
  await sees(page, '欢迎注册')
})
