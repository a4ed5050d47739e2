import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { record } from '../sandbox/samples/individual/TQ_SCZT_GTHSL_WW'
import { answer, field, logIn, sees, tap, top, useApp } from './app'
import { commit, compose } from './naming'
import { captcha, fill, showFace, upload, write } from './people'
import { fillForm } from './robot'

/** The whole way of somebody who knows only the app. Nobody helps on the control page. */

const app = useApp()

/** The account is opened with the card of a sample person. The operator is somebody whom only this test knows. */
const account = '李思远'
const operator = { name: '林小禾', number: '110101199203150024', phone: '13911112222' }
const shop = '云岭区晨曦超市（个体工商户）'

/** The sample record of the form, with this operator. */
const typed = JSON.parse(
  JSON.stringify(record.sonData).replaceAll('陈晓雨', operator.name).replaceAll('11010119900307168X', operator.number),
) as typeof record.sonData
Object.assign(typed.TQ_SCZT_GTH_JBXX, { ZhuSuoJingYingChan_show: typed.TQ_SCZT_GTH_JBXX.JingYingChangSuo_show })

/** Chooses a picture that shows no card. After its refusal, the sample cards are offered. */
async function showCard(page: Page, name: string) {
  const buffer = Buffer.from(await (await fetch(`${app.url}static/icon-192.png`)).arrayBuffer())
  for (const side of ['portrait', 'emblem']) {
    const place = top(page).locator(`[data-side=${side}]`)
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), place.click()])
    await chooser.setFiles({ name: 'cat.png', mimeType: 'image/png', buffer })
    await answer(page, '请上传正确的身份证照片')
    await sees(page, '使用示例身份证')
    expect(await page.locator('.picker').innerText()).not.toContain('王建国')
    await tap(page, name)
    await place.locator('img').waitFor()
  }
}

/** Asks for a code by text message, and types the code that the notice shows. */
async function typeCode(page: Page) {
  await tap(page, '获取验证码')
  const notice = await page.locator('.van-dialog', { hasText: '模拟短信' }).innerText()
  await answer(page, '模拟短信')
  await fill(page, { sendcode: /\d{6}/.exec(notice)![0] })
}

/** Follows the button that names the outside identity service. */
async function confirmOutside(page: Page) {
  await sees(page, '未认证')
  await tap(page, '去签名')
  await answer(page, '登记注册身份验证小程序')
  await answer(page, '模拟服务器已代为完成实名认证')
  await sees(page, '已认证')
  await tap(page, '下一步')
}

async function enter(page: Page) {
  await fill(page, { name: operator.name, zjNum: operator.number, code: await captcha(page) })
  await tap(page, '进入')
}

async function openList(page: Page) {
  await tap(page, '办理进度')
  await answer(page, '此处仅能查询智能登记业务进度')
}

test('a newcomer opens an account, and gets the licence of an individual business', async () => {
  const page = await app.phone('pages/login/login')
  await tap(page, '注册')
  await fill(page, { name: 'siyuan95', password: 'Kelvar@2026', rePassword: 'Kelvar@2026' })
  await tap(page, '注册')
  await showCard(page, account)
  await tap(page, '下一步')
  await fill(page, { post: 'Kelvar大街1号', phone: operator.phone, yzbm: '100000' })
  await typeCode(page)
  await tap(page, '完成')
  await sees(page, '欢迎登录')
  await logIn(page, 'siyuan95', 'Kelvar@2026')
  await sees(page, account)

  // The business name
  await tap(page, '个体户设立')
  await answer(page, '采集相关人员的身份信息', '已知晓')
  await answer(page, '提交即确认登记')
  await compose(page, { parts: { keyWord: '晨曦' }, industry: '超', ending: '市' })
  await commit(page)
  await field(page, 'businessScope').waitFor()
  await fillForm(page, top(page), {
    businessScope: '日用百货销售',
    shareHolderList: { zoneData: [{ names: operator.name, numbers: operator.number }] },
  })
  await tap(page, '下一步')
  await answer(page, '名称保存成功')
  await confirmOutside(page)
  await answer(page, '您的名称已预核准', '已知晓')

  // The form
  await sees(page, '基本信息')
  await fillForm(page, top(page), { sonData: typed })
  // A business can't lose its only operator.
  expect(await page.locator('[data-table=GeTiHuJingYingZhe]').getByText('删除').count()).toBe(0)
  await tap(page, '提交')
  await sees(page, '返回填写页面')
  await showCard(page, operator.name)
  await tap(page, '下一步')
  await confirmOutside(page)
  await upload(page, '经营场所使用证明', { name: '合同.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') })
  await tap(page, '提交')
  await answer(page, '提交即确认登记', '知晓并提交')
  await answer(page, '提交成功')

  // The identity, which has to be confirmed before the signature
  await tap(page, '签名')
  await tap(page, '去签名')
  await tap(page, '个人业务确认')
  await enter(page)
  await answer(page, '您还未进行身份确认', '去认证')
  await enter(page)
  await tap(page, '知道了')
  await fill(page, { phone: operator.phone, code: await captcha(page) })
  await typeCode(page)
  await tap(page, '下一步')
  await showCard(page, operator.name)
  await tap(page, '识别')
  await sees(page, '人脸识别扫描')
  await tap(page, '识别')
  await showFace(page, operator.name)
  await tap(page, '结束认证')
  await top(page).getByRole('switch').click()
  await showFace(page, operator.name)
  await answer(page, '修改成功')
  await tap(page, '返回')

  // The signature
  await openList(page)
  await tap(page, '签名')
  await tap(page, '去签名')
  await tap(page, '个人业务确认')
  await enter(page)
  await tap(page, '知道了')
  await tap(page, shop)
  await tap(page, '确认提交')
  await tap(page, '识别')
  await showFace(page, operator.name)
  await write(page)
  await tap(page, '提交')
  await sees(page, '更换签名')
  await tap(page, '确认提交')
  await sees(page, '业务查询')

  await page.goto(app.url)
  await openList(page)
  await Promise.all([page.waitForEvent('download'), tap(page, '证照出示')])
})
