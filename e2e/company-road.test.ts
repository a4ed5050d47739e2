/*
 * Plays through the founding of a company in a browser, once by two people with an enterprise and
 * once by a single person. The first test starts from a name the sandbox already holds and goes on
 * through the form, card photos, identity checks and materials to the submission. The second
 * begins with the questions and the name, and stops once the form is accepted. Both take sample
 * values through `form`; `rowOf` turns a sample row into one for another person.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import type { NameRecord } from '../server/names'
import { entered } from '../sandbox/samples'
import { answer, field, sees, tap, top, useApp } from './app'
import { company as name, compose, declare, operator, submitName } from './naming'
import { chooseSide, upload } from './people'
import { fillForm } from './robot'

const app = useApp()
beforeEach(() => app.sandbox('reset', {}))

const company = 'Kelvar云屏市云岭区青穗果蔬有限公司'
/**
 * `born` repeats digits 7 to 14 of `number`: 19900307 gives 1990-03-07. Whoever changes one must
 * change the other.
 */
const chen = { name: '陈晓雨', number: '11010119900307168X', born: '1990-03-07' }
const zhao = { name: '赵敏', number: '140105197511202027', born: '1975-11-20' }
const zhou = { name: '周文博', number: '110105198510150535', born: '1985-10-15' }
const sun = { name: '孙志强', number: '110105197904162315', born: '1979-04-16' }
type Person = typeof chen

/** The sample values that a person enters in one of the company's forms. */
const form = (code: string) => entered(`company/${code}`)

/** The same row for another person. `codes` are the form's own codes for the name, the number and the birth date. */
const rowOf = (row: object, codes: string[], { name, number, born }: Person, more: object = {}) => ({
  ...row,
  ...Object.fromEntries(codes.map((code, at) => [code, [name, number, born][at]])),
  ...more,
})

/** The company's own row in the progress list. */
const row = (page: Page) => top(page).locator('article').filter({ hasText: company })
const tapAction = (page: Page, action: string) => row(page).getByRole('button', { name: action }).click()

/**
 * A notice comes up on the way to the list. It has to be answered before the company's row can be
 * used.
 */
async function openList(page: Page) {
  await tap(page, '办理进度')
  await answer(page, '请前往电脑端查询')
  await row(page).waitFor()
}

test('two people and an enterprise found a company: from its approved name to the signatures', async () => {
  await app.sandbox('settings', { znspcheck: 0 })
  const { serialNo } = (await app.sandbox<NameRecord[]>('names')).find(({ info }) => info.enterpriseName === company)!
  // The application gets this service before it is opened. Further down, the form refuses to be
  // submitted until the question about seals is answered.
  await app.sandbox('applications', { serialNo, services: ['applySeal'] })
  const page = await app.loggedIn()
  await openList(page)
  await tapAction(page, '继续办理')
  await tap(page, '下一步')
  await sees(page, '基本信息')
  expect(await field(page, 'QiYeLeiXing').innerText()).toContain('其他有限责任公司')
  expect(await field(page, 'ZhuSuoJingYingChan_show').innerText()).toContain('云屏市云岭区')

  const founders = await form('TQ_SUB_SCZT_NZGSSL_GDXX')
  const officers = await form('TQV_SCZT_NZGSSL_RYXX')
  const [founder] = founders.ZiRanRenGuDongXinXi.zoneData
  const [contribution] = founder.ChuZiQingKuang_list.zoneData
  // `rowOf` spreads `more` last, so this list replaces the first founder's contributions as a
  // whole. The second founder ends up with a single contribution of 39.1.
  const one = { ChuZiQingKuang_list: { zoneData: [{ ...contribution, ChuZiEZRRGD: '39.1' }] } }
  const second = rowOf(founder, ['XingMingZRRGDZS', 'ShenFenZhengHaoMaZRRGDZS', 'ChuShengRiQi_Lie_gd'], zhao, one)
  const officer = (person: Person, ZhiWuDSZS: string) =>
    rowOf(officers.DongShiRenYuanXinXi.zoneData[0], ['MingChenDSZS', 'ZhengJianHaoMaDSZS', 'ChuShengRiQiDSZS'], person, { ZhiWuDSZS })
  // One person may hold two posts, each in a row of its own: zhao is here with 432A and again
  // below with 436A. `FaDingDaiBiaoRen` joins name, number and post with semicolons, and so points
  // at the 436A row.
  const board = [officer(chen, '431A'), officer(zhao, '432A'), officer(zhou, '432A')]
  await fillForm(page, top(page), {
    sonData: {
      TQ_SUB_SCZT_NZGSSL_JBXX: await form('TQ_SUB_SCZT_NZGSSL_JBXX'),
      TQ_SUB_SCZT_NZGSSL_GDXX: { ...founders, ZiRanRenGuDongXinXi: { zoneData: [founder, second] } },
      TQV_SCZT_NZGSSL_RYXX: {
        ...officers,
        ShiFuSheDongShiHui: '1',
        DongShiRenYuanXinXi: { zoneData: [...board, officer(zhao, '436A'), officer(sun, '490B')] },
        FaDingDaiBiaoRen: `${zhao.name};${zhao.number};436A`,
        FDDBR_YiDongDianHua: undefined,
      },
      TQ_SUB_SCZT_QYSL_LLY: await form('TQ_SUB_SCZT_QYSL_LLY'),
      TQ_SCZT_NZGSSL_BCXX: await form('TQ_SCZT_NZGSSL_BCXX'),
    },
  })
  // One founder pays 30.1 and 0.2, the other founder 39.1, and the enterprise 60.6. The total is 130.
  expect(await field(page, 'TouZiZongEWanYuan').innerText()).toMatch(/\D130\s*$/)
  // The fill was given `undefined` here in place of the sample's value, so the form itself must
  // have supplied this number.
  expect(await field(page, 'FDDBR_YiDongDianHua').locator('input').inputValue()).toBe('13800000001')
  await tap(page, '暂存')
  await answer(page, '暂存成功', '是')

  // The app is closed and opened again.
  await page.goto(app.url)
  await openList(page)
  await tapAction(page, '编辑')
  await sees(page, '基本信息')
  // The total must survive the reopening. `\D` rejects a longer number such as 1130, and the end
  // of the pattern rejects a rounding remainder such as 130.00000000000001.
  expect(await field(page, 'TouZiZongEWanYuan').innerText()).toMatch(/\D130\s*$/)
  // The question about seals was left out of the big fill on purpose for this check, and the next
  // fill answers nothing else.
  await tap(page, '提交')
  await answer(page, '是否申请刻章不能为空')
  await fillForm(page, top(page), { sonData: { TQ_SCZT_QYKB_KZYZ: { ShiFuShenQingKeZhang: '0' } } })
  await tap(page, '提交')

  // Photos are given for the two founders, and the step then lets the application go on. `place`
  // confines each choice to one person's section, since both sections have the same two sides.
  for (const { name, number } of [zhao, chen]) {
    const place = top(page).locator(`[data-person="${name}"]`)
    await chooseSide(page, number, 'emblem', 'emblem', place)
    await chooseSide(page, number, 'portrait', 'portrait', place)
    await place.getByText('已上传').waitFor()
  }
  await tap(page, '下一步')
  await sees(page, 'Kelvar晨光商贸有限公司')
  // The enterprise has to be verified as well as the two people. The page learns of it through
  // 刷新列表.
  for (const cerNo of [zhao.number, chen.number, '91990101KELYAR0120']) await app.sandbox('verified', { cerNo })
  await tap(page, '刷新列表')
  await sees(page, '已认证')
  await tap(page, '下一步')

  // Submitting before the way of filing is chosen must be refused. The choice and the upload
  // follow.
  await tap(page, '提交')
  await answer(page, '请选择企业登记受理')
  await tap(page, '是(全流程网上办理)')
  // The app's own icon serves as a real PNG, so no picture file has to be kept for the test.
  const picture = Buffer.from(await (await fetch(`${app.url}static/icon-192.png`)).arrayBuffer())
  await upload(page, '经营场所使用证明', { name: '合同.png', mimeType: 'image/png', buffer: picture })
  await tap(page, '提交')
  await answer(page, '提交即确认登记', '知晓并提交')
  await answer(page, '提交成功')
  await row(page).getByText('待签名').waitFor()
  await tapAction(page, '查看')
  await sees(page, '刻制印章')
})

test('one person founds a company alone, beginning with its name', async () => {
  const page = await app.loggedIn('pages/index/matter/business/business?serial_no=5e1f0000000000000000000000000001')
  await field(page, 'isapplyname').waitFor()
  const questions = ['isapplyname', 'isseal', 'isreceipt', 'isinsured', 'isaccumulation', 'isbankappoint']
  // Gives each question the answer `'0'`, as in `{ isapplyname: '0', isseal: '0', … }`.
  await fillForm(page, top(page), Object.fromEntries(questions.map((code) => [code, '0'])))
  await tap(page, '申请营业执照')
  await tap(page, '企业名称')
  await answer(page, '仅能办理自然人独资公司')
  await compose(page, name)
  await declare(page)
  await submitName(app, page)
  await sees(page, '基本信息')

  const founders = await form('TQ_SUB_SCZT_NZGSSL_GDXX')
  const officers = await form('TQV_SCZT_NZGSSL_RYXX')
  // The only officer holds two posts: the sample row is used once as it is and once with the post
  // 490B.
  const [director] = officers.DongShiRenYuanXinXi.zoneData
  await fillForm(page, top(page), {
    sonData: {
      TQ_SUB_SCZT_NZGSSL_JBXX: await form('TQ_SUB_SCZT_NZGSSL_JBXX'),
      TQ_SUB_SCZT_NZGSSL_GDXX: founders,
      TQV_SCZT_NZGSSL_RYXX: {
        ...officers,
        DongShiRenYuanXinXi: { zoneData: [director, { ...director, ZhiWuDSZS: '490B' }] },
        FDDBR_YiDongDianHua: undefined,
        ShiFuSheJianShiHui: '3',
      },
      TQ_SUB_SCZT_QYSL_LLY: await form('TQ_SUB_SCZT_QYSL_LLY'),
      TQ_SCZT_NZGSSL_BCXX: await form('TQ_SCZT_NZGSSL_BCXX'),
    },
  })
  await tap(page, '提交')
  // The section for a person's card photos belongs to the step after the form, so its arrival
  // shows that the form was accepted.
  await top(page).locator(`[data-person="${operator.names}"]`).waitFor()
})
