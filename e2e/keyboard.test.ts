/*
 * Logs in, fills the form for a bank's help and edits a row by moving the focus and pressing keys.
 * `press` and `type` both rely on `reach`, so a control that the focus can't get to makes the test
 * fail. `confirm` builds on `press` to close a dialog. The last test also follows the focus
 * itself: it must stay inside an open editor and return to the control that opened it.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { field, sees, top, expectUsable, useApp } from './app'

/** These tests use the app by keyboard alone. */
const app = useApp()

/** Presses the key until the focus is in the target. */
async function reach(page: Page, target: Locator, key = 'Tab') {
  await target.waitFor()
  // The focus is checked before the key is pressed, so a target that already has it costs no key.
  // `contains` also accepts the focus on an element inside the target. The limit turns an
  // unreachable target into an error instead of an endless loop.
  for (let tries = 0; tries < 60; tries++) {
    if (await target.evaluate((element) => element.contains(document.activeElement))) return
    await page.keyboard.press(key)
  }
  throw new Error(`${key} never leads to ${target}`)
}

async function press(page: Page, target: Locator, key = 'Enter') {
  await reach(page, target)
  await page.keyboard.press(key)
}

async function type(page: Page, target: Locator, text: string) {
  await reach(page, target)
  // `insertText` enters the text in one go without key events, which also works for Chinese
  // characters.
  await page.keyboard.insertText(text)
}

const dialog = (page: Page, name: string | RegExp) => page.getByRole('dialog', { name })

/**
 * Takes the dialog's last button as the one that agrees. Waiting until the dialog is hidden keeps
 * the next keys from landing in it.
 */
async function confirm(page: Page, name: string | RegExp) {
  await dialog(page, name).waitFor()
  await expectUsable(page)
  await press(page, dialog(page, name).getByRole('button').last())
  await dialog(page, name).waitFor({ state: 'hidden' })
}

test('a person logs in and asks a bank to act for them', async () => {
  const page = await app.phone('pages/login/login')
  await type(page, top(page).locator('[name=name]'), 'geren')
  await type(page, top(page).locator('[name=password]'), 'Kelvar2026')
  await page.keyboard.press('Enter')
  await press(page, top(page).getByRole('button', { name: '银行代办' }))
  await confirm(page, /政银合作/)

  const choices = { bankCategory: 'Kelvar农村信用社', cityCn: '云屏市', countryCn: '云岭区', bankName: 'Kelvar农村信用社云岭区支行' }
  // The entries come in the order written above, from the kind of bank down to the branch. Space
  // chooses the item here, whereas Enter opens the list, so both keys are covered. The list must
  // be gone before the next field is sought.
  for (const [code, name] of Object.entries(choices)) {
    await press(page, field(page, code))
    await press(page, page.locator('.picker').getByRole('button', { name }).first(), ' ')
    await page.locator('.picker').waitFor({ state: 'detached' })
  }
  // If a list is opened again, the chosen item is marked.
  await press(page, field(page, 'cityCn'))
  await page.getByRole('button', { name: choices.cityCn, pressed: true }).waitFor()
  await page.keyboard.press('Escape')
  await type(page, field(page, 'linkManName'), '陈晓雨')
  await type(page, field(page, 'linkManPhone'), '13911112222')
  await press(page, field(page, 'validateCode').getByRole('button'))
  await confirm(page, /验证码已发送/)
  const [{ code }] = await app.sandbox<{ code: string }[]>('messages')
  // People paste the whole text message. The phone perhaps puts the caret in front of an old code.
  await reach(page, field(page, 'validateCode').getByRole('textbox'), 'Shift+Tab')
  await page.keyboard.insertText('112233')
  await page.keyboard.press('Home')
  // Home has put the caret in front, so the field receives the whole message followed by the old
  // 112233. The new code must be picked out despite those digits and the 5 in the sentence.
  await page.keyboard.insertText(`您的验证码是${code}，5分钟内有效`)
  await press(page, top(page).getByRole('button', { name: '提交' }))
  await sees(page, '代办成功')
})

test('a person chooses a date in the editor of a row, and leaves the editor with Escape', async () => {
  const page = await app.phone('sandbox/forms?form=opening/TQ_SCZT_QYKB_SBDJ&operation=1&smart=0')
  await press(page, page.getByRole('button', { name: /员工参保信息/ }))
  const add = page.getByRole('button', { name: '新增' })
  await press(page, add)
  const editor = page.locator('[data-editor]')
  const day = editor.locator('[data-kind=date]').first()
  await press(page, day)
  const wheel = page.locator('.van-picker-column').first()
  const before = Number(await wheel.locator('.van-picker-column__item--selected').innerText())
  await expectUsable(page)
  await reach(page, wheel)
  // Each press moves one year back, so a wheel that stood at 2026 ends at 2023. The status text
  // must announce that year, and it must be the one item marked as pressed.
  for (let year = 0; year < 3; year++) await page.keyboard.press('ArrowUp')
  await page
    .getByRole('status')
    .filter({ hasText: `${before - 3}年` })
    .waitFor()
  expect(await wheel.getByRole('button', { pressed: true }).allInnerTexts()).toEqual([String(before - 3)])
  await press(page, page.getByRole('button', { name: '确认' }).last())
  await expect.poll(() => day.innerText()).toContain(String(before - 3))
  // The focus is back on the date, and Tab doesn't leave the editor.
  expect(await day.evaluate((element) => element === document.activeElement)).toBe(true)
  for (let tries = 0; tries < 40; tries++) await page.keyboard.press('Tab')
  expect(await editor.evaluate((element) => element.contains(document.activeElement))).toBe(true)
  await page.keyboard.press('Escape')
  await editor.waitFor({ state: 'detached' })
  // Closing the editor must give the focus back to the button that opened it, so that the person
  // can go on from there.
  expect(await add.evaluate((element) => element === document.activeElement)).toBe(true)
})
