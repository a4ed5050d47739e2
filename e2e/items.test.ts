/*
 * Takes item applications from the catalogue through saving, submitting and the office's
 * decisions, then covers the web form, matters ordered on their own, certificates and maps. The
 * forms are filled from the sandbox's sample records, and `filed` reads back what arrived there.
 * The tests also play the office by changing an application's state in the sandbox, after which
 * the list offers different actions. The first test is one long chain in which each step needs the
 * state left by the step before.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { record as fund } from '../sandbox/samples/alone/TQ_SCZT_QYKB_GJJDJ'
import { record as seals } from '../sandbox/samples/alone/TQ_SCZT_QYKB_KZYZ'
import { record as insurance } from '../sandbox/samples/alone/TQ_SCZT_QYKB_SBDJ'
import { record as taxes } from '../sandbox/samples/alone/TQ_SCZT_QYKB_SWDJ'
import { record } from '../sandbox/samples/pledge/GQCZ_CX'
import type { Application } from '../server/applications'
import { itemFlows } from '../server/item-flows'
import { answer, field, openMatter, sees, tap, top, useApp } from './app'
import { upload } from './people'
import { fillForm } from './robot'

const app = useApp()
beforeEach(async () => {
  await app.sandbox('reset', {})
  await app.sandbox('settings', { znspcheck: 0 })
})

/**
 * Title and materials come from the server's own definition, so the texts expected below follow it
 * when it changes.
 */
const { title, materials } = itemFlows.find(({ formId }) => formId === 'GQCZ_CX')!
/**
 * The list can hold several applications with equal buttons, so the card is chosen by its text
 * first. If two cards with that text offer the same action, the click fails rather than picking
 * one.
 */
const tapAction = (page: Page, action: string, matter = title) =>
  top(page).locator('article').filter({ hasText: matter }).getByRole('button', { name: action }).click()
/** The item application that the person on the phone has just filed. */
async function filed(owner = 'geren') {
  const all = await app.sandbox<Application[]>('applications')
  // Takes the last match, which relies on the sandbox listing newer applications after older ones.
  // Entries without a `taskState` are passed over. If nothing matches, the callers fail when they
  // take the result apart.
  return all.findLast((one) => one.owner === owner && one.taskState)!
}
const proof = { name: '申请书.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') }

test('a pledge is revoked: saved, found in the list, submitted, taken back and submitted again', async () => {
  const page = await app.loggedIn()
  await tap(page, '事项申办')
  await sees(page, '出质登记')
  // The catalogue has more industries, but a person can use only this one.
  expect(await top(page).locator('[aria-expanded]').allInnerTexts()).toEqual(['登记注册'])
  await tap(page, '出质登记')
  await sees(page, '为您找到了 4 条相关结果')
  await page.getByPlaceholder('请输入您要查询的关键字').fill('撤销')
  await page.keyboard.press('Enter')
  await sees(page, '为您找到了 1 条相关结果')
  await tap(page, '办理')
  await sees(page, '委托授权')
  await fillForm(page, top(page), record)
  await tap(page, '暂存')
  await tapAction(page, '编辑')
  await sees(page, '委托授权')
  expect(await field(page, 'WTDLR').locator('input').inputValue()).toBe('陈晓雨')
  // Submitted without a file on purpose: the draft's fields have come back, but the first material
  // is still missing and must be named in the refusal.
  await tap(page, '提交')
  await answer(page, `${materials[0].name}不能为空`)
  // The answer to the upload gets lost. But the list shows the file, so the person doesn't send it again.
  await app.sandbox('next', { operation: 'olmu.out.uploadInfoflowResource', reply: 'lost' })
  await upload(page, materials[0].name, proof)
  await answer(page, '请查看文件是否已上传')
  // Cuts off the downloads to provoke the error message. `unrouteAll` below lifts this again, so
  // that later requests for files aren't cut off too.
  await page.route('**/cfileout/**', (route) => route.abort())
  await top(page).getByRole('button', { name: '下载' }).first().click()
  await answer(page, '文件下载失败')
  await page.unrouteAll()
  await tap(page, '提交')
  await tapAction(page, '查看')
  await tap(page, '撤销')
  await answer(page, '是否确认撤销')
  await tap(page, '提交')
  await tapAction(page, '查看')
  await sees(page, '撤销')

  // The office has accepted the application.
  const { serialNo } = await filed()
  // The operation `applications` lists when called without a body, as in `filed`, and changes one
  // application when given its serial number.
  const set = (state: object) => app.sandbox('applications', { serialNo, ...state })
  await set({ taskState: 'TODO' })
  await tap(page, '返回')
  await tapAction(page, '查看')
  await tap(page, '申请撤回')
  // Serves both the sheet for the withdrawal and, later, the one with the reasons for a
  // correction, because the locator is resolved anew at each use.
  const sheet = page.locator('.picker:visible')
  // The empty reason is refused, and the sheet must stay open so that the reason can be typed into
  // it.
  await sheet.getByRole('button', { name: '提交' }).click()
  await answer(page, '撤回原因不能为空')
  await sheet.locator('textarea').fill('委托代理人已更换')
  await sheet.getByRole('button', { name: '提交' }).click()
  await sees(page, '申请撤回成功')

  await set({ state: 'Supply', taskState: 'SUPPLY' })
  await tapAction(page, '补正')
  await tap(page, '补齐补正原因')
  await sheet.getByText('请补充指定代表').waitFor()
  await sheet.getByRole('button', { name: '返回' }).click()
  await tap(page, '补齐补正提交')
  await sees(page, '补齐补正提交成功')

  await set({ taskState: 'REJECT' })
  await tapAction(page, '查看')
  await tap(page, '另存为新业务')
  await answer(page, '是否另存为新业务')
  // The rejected application offers 查看, so 编辑 leads to the copy that has just been saved as a new
  // draft.
  await tapAction(page, '编辑')
  await sees(page, '暂存')
})

test('an enterprise’s change goes to the web form with all its details', async () => {
  const page = await app.loggedIn('', 'qiye', 'Kelvar晨光商贸有限公司')
  await openMatter(page, '企业变更', '商事主体变更登记')
  await sees(page, '周文博')
  await tap(page, '下一步')
  const form = page.frameLocator('iframe')
  await form.getByText('网页表单 alteration').waitFor()
  expect(await form.locator('[data-key=ra_mer_base_id]').innerText()).toBe('91990101KELYAR0120')
  // Without the encoding, the `&` would end the parameter and the form would receive just 甲.
  // Encoded as `%26`, it arrives as part of the name.
  await page.goto(`${app.url}pages/index/shixiang/webform?ywlx=52&entName=${encodeURIComponent('甲&乙')}`)
  await form.getByText('网页表单 cancellation').waitFor()
  expect(await form.locator('[data-key=entName]').innerText()).toBe('甲&乙')
})

test.each([
  ['公章刻制备案', seals],
  ['涉税事项登记', taxes],
  ['企业社会保险登记', insurance],
  ['住房公积金缴存登记', fund],
])('%s is ordered on its own', async (matter, values) => {
  const page = await app.loggedIn()
  await openMatter(page, '企业开办', matter)
  await sees(page, '暂存')
  await fillForm(page, top(page), values)
  await tap(page, '暂存')
  await tapAction(page, '编辑', matter)
  await tap(page, '提交')
  await sees(page, '申请营业执照')
  const { formData } = await filed()
  // Only plain texts are compared; values of other kinds in the sample are left out.
  // `toMatchObject` accepts further fields in what was filed, so the sample needn't list
  // everything that the app adds.
  const texts = Object.entries(values).filter(([, value]) => typeof value === 'string')
  expect(Object.values(formData!.M)[0]).toMatchObject(Object.fromEntries(texts))
})

test('a map shows the regulator, certificates are downloaded, and the page with only a map finds places', async () => {
  const page = await app.loggedIn()
  await openMatter(page, '企业开办', '登记机关位置')
  await page.getByRole('dialog', { name: '地图' }).locator('.pin').waitFor()
  await tap(page, '关闭')
  await sees(page, '登记机关位置')

  const [{ serialNo }] = await app.sandbox<{ serialNo: string }[]>('applications')
  // The certificates are asked for after the state has been changed to `Permit`, so this must come
  // before the page is opened.
  await app.sandbox('applications', { serialNo, newState: 'Permit' })
  await page.goto(`${app.url}pages/mine/jindu/licence?serial_no=${serialNo}`)
  await sees(page, '02、营业执照（副本）')
  // The wait for the download starts before the tap. Started afterwards, it could miss a download
  // that begins at once.
  const [file] = await Promise.all([page.waitForEvent('download'), tap(page, '出示')])
  expect(file.suggestedFilename()).toBe('营业执照.pdf')

  await page.goto(`${app.url}hybrid/html/bmp.html`)
  // A loaded tile shows that the map has been drawn, so the click below meets a working map.
  await page.locator('#allmap .leaflet-tile-loaded').first().waitFor()
  await page.locator('#allmap').click()
  // Accepts longitudes from 100 to just under 110 with exactly six decimals: 103.250000 passes,
  // 99.250000 and 103.25 don't. The field is polled because it is filled after the click.
  await expect.poll(() => page.getByLabel('经度').inputValue()).toMatch(/^10\d\.\d{6}$/)
  await page.getByLabel('搜索城市或地点').fill('锦溪')
  await page.keyboard.press('Enter')
  await sees(page, '找到 8 处')
})
