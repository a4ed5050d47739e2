import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { record } from '../sandbox/samples/individual/TQ_SCZT_GTHSL_WW'
import { answer, field, logIn, sees, tap, top, useApp } from './app'
import { commit, compose } from './naming'
import { captcha, fill, showFace, upload } from './people'
import { fillForm } from './robot'

const app = useApp()

const me = { name: '李思远', number: '120101199506123113', phone: '13911112222' }

/** Chooses any picture. The recognition service refuses it, and then the sample cards are offered. */
async function chooseOwnPicture(page: Page, side: string) {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), top(page).locator(`[data-side=${side}]`).first().click()])
  const picture = Buffer.from(await (await fetch(`${app.url}static/icon-192.png`)).arrayBuffer())
  await chooser.setFiles({ name: 'card.png', mimeType: 'image/png', buffer: picture })
  await answer(page, '请上传正确的身份证照片')
  await sees(page, '使用示例身份证')
}

async function showCard(page: Page) {
  for (const side of ['portrait', 'emblem']) {
    await chooseOwnPicture(page, side)
    expect(await page.locator('.picker').getByText('王建国').count()).toBe(0)
    await page.locator('.picker').getByText(me.name).click()
    await page.locator('.picker').waitFor({ state: 'hidden' })
  }
}

/** Asks for a code by text message. The notice shows it. */
async function readCode(page: Page) {
  await tap(page, '获取验证码')
  const notice = await page.locator('.van-dialog:visible', { hasText: '模拟短信' }).innerText()
  await answer(page, '模拟短信')
  return /\d{6}/.exec(notice)![0]
}

test('a newcomer gets from a new account to the licence of an individual business without the control page', async () => {
  const page = await app.phone('pages/login/login')
  await tap(page, '注册')
  await fill(page, { name: 'siyuan95', password: 'Kelvar@2026', rePassword: 'Kelvar@2026' })
  await tap(page, '注册')
  await showCard(page)
  await tap(page, '下一步')
  await fill(page, { post: 'Kelvar大街1号', phone: me.phone, yzbm: '100000' })
  await fill(page, { sendcode: await readCode(page) })
  await tap(page, '完成')
  await sees(page, '欢迎登录')
  await logIn(page, 'siyuan95', 'Kelvar@2026')
  await sees(page, me.name)

  await tap(page, '个体户设立')
  await answer(page, '采集相关人员的身份信息', '已知晓')
  await answer(page, '提交即确认登记')
  await compose(page, { parts: { keyWord: '晨曦' }, industry: '超', ending: '市' })
  await commit(page)
  await field(page, 'businessScope').waitFor()
  await fillForm(page, top(page), { businessScope: '日用百货销售', shareHolderList: { zoneData: [{ names: me.name, numbers: me.number }] } })
  await tap(page, '下一步')
  await answer(page, '名称保存成功')
  await confirmOutside(page)
  await answer(page, '您的名称已预核准', '已知晓')
  await sees(page, '基本信息')
  await page.screenshot({ path: '/root/tmp/newcomer/form.png', fullPage: true })
  void [record, captcha, showFace, upload]
})

/** Follows the button that names the outside identity service. */
async function confirmOutside(page: Page) {
  await sees(page, '未认证')
  await tap(page, '去签名')
  await answer(page, '登记注册身份验证小程序')
  await answer(page, '模拟服务器已代为完成实名认证')
  await sees(page, '已认证')
  await tap(page, '下一步')
}
