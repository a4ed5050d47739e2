import type { Page } from 'playwright-core'
import { answer, field, sees, tap, top, type useApp } from './app'
import { fillForm } from './robot'

/** The steps in which a person declares a name. */

export const operator = { names: '陈晓雨', numbers: '11010119900307168X' }

interface Name {
  parts: Record<string, string>
  industry: string
  ending: string
}

/** Puts together a name in 云岭区 and chooses its registration organ. */
export async function compose(page: Page, { parts, industry, ending }: Name) {
  await field(page, 'city').waitFor()
  await fillForm(page, top(page), { ...parts, city: '990100', district: '990101' })
  await field(page, 'industryName').click()
  await page.getByPlaceholder('搜索行业用语').fill(industry)
  await page.locator(`.picker [data-value="${industry}"]`).click()
  await tap(page, '确认')
  await field(page, 'organizationWord').click()
  await tap(page, ending)
  await fillForm(page, top(page), { regorg: '990101000' })
}
export const company = { parts: { province: '990000_1', keyWord: '晨曦' }, industry: '软件', ending: '有限公司' }

/** Agrees to the terms and saves the name. */
export async function commit(page: Page) {
  await tap(page, '下一步')
  await tap(page, '我已同意上述内容')
  await tap(page, '确认')
  await answer(page, '名称保存成功')
}

/** Saves the name, its business scope and its person. After that, the person still has to confirm their identity. */
export async function declare(page: Page) {
  await commit(page)
  await field(page, 'businessScope').waitFor()
  await fillForm(page, top(page), { businessScope: '日用百货销售', shareHolderList: { zoneData: [operator] } })
  await tap(page, '下一步')
  await answer(page, '名称保存成功')
  await sees(page, '未认证')
}

/**
 * Submits the name. Before that, the person must confirm their identity and sign, both outside this app. The server refuses the
 * first submission.
 */
export async function submitName(app: ReturnType<typeof useApp>, page: Page) {
  await tap(page, '下一步')
  await answer(page, '陈晓雨尚未完成实名认证和签名')
  await app.sandbox('verified', { cerNo: operator.numbers })
  await tap(page, '刷新列表')
  await sees(page, '已认证')
  await app.sandbox('next', { operation: 'napout.submit', reply: 'decline', message: '该名称已被他人使用' })
  await tap(page, '下一步')
  await answer(page, '该名称已被他人使用')
  await tap(page, '下一步')
  await answer(page, '您的名称已预核准', '已知晓')
}
