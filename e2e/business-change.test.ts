/*
 * Takes one change of an individual business from a refused attempt through a draft to the
 * submitted form, and checks what can be read at each stage. The values come from the sample
 * `record`, and `fillForm` enters them after the switches have opened their sections.
 */
import { beforeEach, expect, test } from 'vitest'
import { record } from '../sandbox/samples/change/TQ_SCZT_GTHBG'
import { answer, field, openMatter, sees, tap, top, useApp } from './app'
import { fillForm } from './robot'

const app = useApp()
beforeEach(async () => {
  await app.sandbox('reset', {})
  await app.sandbox('settings', { znspcheck: 0 })
})

test('an individual business changes its name, composition, premises, operator and family', async () => {
  const page = await app.loggedIn('', 'gehu', '云岭区山岚茶庄（个体工商户）')
  await openMatter(page, '个体工商户变更', '个体工商户变更登记')
  const toggle = (code: string) => field(page, code).locator('.van-switch').click()
  await sees(page, '云岭区山岚茶庄（个体工商户）')
  await toggle('cf_swithcheckboxH_QYXXBG1')
  await tap(page, '提交')
  // Only the name's switch is on and its section is empty, so the submission must stop here.
  await answer(page, '名称不能为空')
  await toggle('cf_swithcheckboxH_ZuChengX05')
  for (const code of ['JingYingZheXinXi_new', 'JingYingChangSuo_new']) await toggle(code)
  const { TQ_SCZT_GTH_JYZXXBG, TQ_SUB_SCZTBG_GTH_JYCS, TQ_SCZT_GTHJTCYBGBADJ } = record.sonData
  // Only these three parts of the sample are passed on, and the other parts are left out.
  const sonData = { TQ_SCZT_GTH_JYZXXBG, TQ_SUB_SCZTBG_GTH_JYCS, TQ_SCZT_GTHJTCYBGBADJ }
  await fillForm(page, top(page), { BianGengHouMingChen: record.BianGengHouMingChen, ZuChengXingShi: '2', sonData })
  await tap(page, '暂存')

  const tapAction = (action: string) => top(page).locator('article').getByRole('button', { name: action }).click()
  await tapAction('编辑')
  await sees(page, '李思远')
  // This switch was never touched, so it must still be off when the draft is opened again.
  await top(page).getByRole('switch', { name: '变更经营范围', checked: false }).waitFor()
  await tap(page, '提交')
  await tapAction('查看')
  await sees(page, '李思远')
  await tap(page, '原经营者信息')
  await sees(page, '陈晓雨')
  // `count` doesn't wait, so the texts above must show first. Otherwise a page still loading would
  // also give 0.
  expect(
    await top(page)
      .getByRole('button', { name: /新增|修改|删除|暂存|提交/ })
      .count(),
  ).toBe(0)
})
