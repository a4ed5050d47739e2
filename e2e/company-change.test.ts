/*
 * Drives a company's change application in a browser, from opening the matter to reading back what
 * was filed. `beforeEach` resets the sandbox, then each test logs in, opens the matter and fills
 * the sections that its switches have opened. Afterwards the buttons on the matter's entry in the
 * list, found by `title`, lead to the draft or the read-only view, where the entered values must
 * turn up again.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { entered } from '../sandbox/samples'
import { answer, field, openMatter, sees, tap, top, useApp } from './app'
import { fillForm } from './robot'

const app = useApp()
beforeEach(async () => {
  await app.sandbox('reset', {})
  await app.sandbox('settings', { znspcheck: 0 })
})

/** Keeps `count` rows from the register as they are, and adds the sample's row after them. */
const behind = (count: number, { zoneData: [row] }: { zoneData: object[] }) => ({ zoneData: [...Array(count).fill({}), row] })
const title = '内资公司变更登记'
const tapAction = (page: Page, action: string) =>
  top(page).locator('article').filter({ hasText: title }).getByRole('button', { name: action }).click()

test('a company changes its type, scope and domicile, and takes in a shareholder and a manager who represents it', async () => {
  const page = await app.loggedIn('', 'qiye', 'Kelvar晨光商贸有限公司')
  await openMatter(page, '企业变更', title)
  const toggle = (code: string) => field(page, code).locator('.van-switch').click()
  await sees(page, '有限责任公司（自然人投资或控股）')
  // Just this one switch is on when 提交 is tapped, so the message shows that an opened section
  // demands its value.
  await toggle('cf_swithcheckboxH_QYXXBG04')
  await tap(page, '提交')
  await answer(page, '企业类型不能为空')
  for (const code of ['JingYingFanWei_new', 'ZhuSuo_new', 'GuDongXinXi_new', 'ZhuYaoRenYuan_new']) await toggle(code)
  await sees(page, 'Kelvar自治区云屏市云岭区红旗街道')

  const { BG_QiYeLeiXing, sonData } = await entered('change/TQ_SCZT_NZGSBGX')
  const { TQ_SUB_SCZT_BG_JYFW, TQ_SUB_SCZT_WGQY_BG_ZS, TQ_SUB_SCZT_BG_ZCZB, TQ_SUB_SCZT_GSBG_FDDBR } = sonData
  // `behind(2, …)` yields `[{}, {}, row]`: the two empty objects carry no values for the first two
  // rows, and the sample becomes the third.
  const TQ_SUB_SCZT_BG_GDZRR = { TQ_SUB_GDZRR: behind(2, sonData.TQ_SUB_SCZT_BG_GDZRR.TQ_SUB_GDZRR) }
  const persons = sonData.TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR.XinZengZhuYaoRenYuan
  await fillForm(page, top(page), {
    BG_QiYeLeiXing,
    sonData: {
      TQ_SUB_SCZT_BG_JYFW,
      TQ_SUB_SCZT_WGQY_BG_ZS,
      TQ_SUB_SCZT_BG_GDZRR,
      TQ_SUB_SCZT_BG_ZCZB,
      TQ_SUB_SCZT_WGQY_BG_ZYRYHFDDBR: { XinZengZhuYaoRenYuan: behind(2, persons) },
      TQ_SUB_SCZT_GSBG_FDDBR,
    },
  })
  await tap(page, '暂存')

  await tapAction(page, '编辑')
  await sees(page, '30.3')
  for (const text of ['有限责任公司（国有控股）', 'Kelvar自治区云屏市云岭区振兴街道', '赵敏(经理)']) await sees(page, text)
  // This test leaves the contact switch alone. The locator matches it in the off position, so the
  // wait fails if the draft comes back with it on.
  await top(page).getByRole('switch', { name: '变更联络员', checked: false }).waitFor()
  await tap(page, '提交')
  await tapAction(page, '查看')
  await sees(page, '陈晓雨')
  for (const text of ['原住所', '变更后住所', '长宁路88号']) await sees(page, text)
  // `count` does not wait. The texts awaited above prove that the view has been drawn; on an empty
  // page, zero buttons would mean nothing.
  expect(
    await top(page)
      .getByRole('button', { name: /新增|修改|删除|暂存|提交/ })
      .count(),
  ).toBe(0)
})

test('a domicile that was switched on, off and on again is filed as the screen shows it', async () => {
  const page = await app.loggedIn('', 'qiye', 'Kelvar晨光商贸有限公司')
  await openMatter(page, '企业变更', title)
  const knob = top(page).getByRole('switch', { name: '变更住所' })
  // Switch and section must agree. The `^` keeps out names where 住所 comes later, such as 变更住所.
  const stands = (on: boolean) =>
    Promise.all([
      page.getByRole('switch', { checked: on }).and(knob).waitFor(),
      top(page).getByRole('button', { name: /^住所/, expanded: on }).waitFor(),
    ])
  for (const on of [true, false, true]) {
    await knob.click()
    await stands(on)
  }
  await field(page, 'YingYeMianJiPingFangMi').locator('input').fill('130')
  // The section now holds typed text, so switching it off raises a question. Cancelling must leave
  // both the switch and the 130 in place.
  await knob.click()
  await answer(page, '已填写的内容将被清除', '取消')
  await stands(true)
  const domicile = top(page).locator('[data-form=TQ_SUB_SCZT_WGQY_BG_ZS]')
  /** The typed or chosen text of each field. */
  const shown = () =>
    domicile
      .locator('[data-field]')
      .evaluateAll((fields) =>
        fields.map(
          (one) => one.querySelector<HTMLInputElement>('textarea, input')?.value ?? one.querySelector('.van-field__control')!.textContent,
        ),
      )
  await fillForm(page, domicile, { ZhuSuoBianGengHHH_show: 'Kelvar自治区云屏市云岭区和平街道' })
  const seen = await shown()
  expect(seen).toEqual(['Kelvar自治区云屏市云岭区和平街道', '长宁路66号', '租赁', '130', '5'])
  await tap(page, '提交')
  await tapAction(page, '查看')
  await sees(page, '变更后住所')
  // `domicile` is a locator and is looked up afresh, so the same function now reads the read-only
  // view.
  expect(await shown()).toEqual(seen)
  // In the read-only view, the switch does nothing. Otherwise a question would now cover the page.
  await knob.click({ force: true })
  await tap(page, '返回')
})
