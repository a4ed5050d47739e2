import type { Locator, Page } from 'playwright-core'
import { expectUsable } from './app'

/** Values by field code, as in a saved record. The rows of a table are under `zoneData`. */
type Values = Record<string, unknown>

const visible = (root: Page | Locator, selector: string) => root.locator(selector).locator('visible=true')

/** Chooses a place level by level. `names` is one text with the names of all levels. Locked levels are skipped. */
async function choosePlace(page: Page, names: string) {
  const picker = visible(page, '.picker').last()
  const free = picker.locator('nav button:enabled').first()
  await free.click()
  const locked = await picker.locator('nav button:disabled').allInnerTexts()
  let rest = names.slice(locked.join('').length)
  while (rest) {
    await picker.locator('.van-cell').first().waitFor()
    const texts = await picker.locator('.van-cell').allInnerTexts()
    const name = texts.filter((text) => rest.startsWith(text)).sort((a, b) => b.length - a.length)[0]
    if (!name) throw new Error(`no place for "${rest}" among ${texts.slice(0, 5).join(', ')}…`)
    rest = rest.slice(name.length)
    await picker
      .locator('.van-cell', { hasText: new RegExp(`^\\s*${name}\\s*$`) })
      .first()
      .click()
    if (rest) await picker.locator('nav button', { hasText: name }).waitFor()
  }
  await picker.waitFor({ state: 'hidden' })
}

/** Turns to the next month until the calendar shows the right one. */
async function chooseDay(calendar: Locator, day: string) {
  const [year, month, date] = day.split('-').map(Number)
  const heading = calendar.locator('header b')
  while ((await heading.innerText()) !== `${year}年${month}月`) await calendar.getByRole('button', { name: '下个月' }).click()
  await calendar.locator(`[data-value="${date}"]`).click()
}

export async function chooseDate(page: Page, day: string) {
  const picker = visible(page, '.picker').last()
  await picker.locator('.van-picker-column, [data-value]').first().waitFor()
  const columns = picker.locator('.van-picker-column')
  if (!(await columns.count())) return chooseDay(picker, day)
  for (const [at, part] of day.split('-').entries()) {
    await columns.nth(at).locator('.van-picker-column__item').getByText(part, { exact: true }).dispatchEvent('click')
  }
  await picker.getByRole('button', { name: '确认' }).click()
}

const chooseItem = async (page: Page, value: string) => {
  await visible(page, `.picker [data-value="${value}"]`).last().click()
}

/** Opens one group after another until the item shows. */
async function chooseInTree(page: Page, value: string) {
  const picker = visible(page, '.picker').last()
  const item = picker.locator(`[data-value="${value}"]`)
  const walk = async (depth: number): Promise<boolean> => {
    if (await item.count()) return true
    const groups = await picker
      .locator('.van-cell--clickable:has(.van-cell__right-icon)')
      .evaluateAll((all) => all.map((one) => one.getAttribute('data-value')))
    for (const group of groups) {
      await picker.locator(`[data-value="${group}"]`).click()
      if (await walk(depth + 1)) return true
      await picker.locator('nav button').nth(depth).click()
    }
    return false
  }
  await picker.locator('[data-value]').first().waitFor()
  await walk(0)
  await item.click()
}

const pickers: Record<string, (page: Page, value: string) => Promise<void>> = {
  select: chooseItem,
  tree: chooseInTree,
  monthday: (page, day) => chooseItem(page, String(Number(day))),
  date: chooseDate,
  region: choosePlace,
  address: choosePlace,
  domicile: choosePlace,
}

/** Ticks the items of a business scope in the scope service, in the same order as in the text. */
async function chooseScope(page: Page, scope: string) {
  const service = page.frameLocator('.picker iframe')
  const items = service.locator('label', { has: page.locator('[data-code]') })
  await items.first().waitFor()
  while (await items.locator(':checked').count()) await items.locator(':checked').first().click()
  const names = (await items.locator('span').allInnerTexts()).filter((name) => scope.includes(name))
  for (const name of names.sort((a, b) => scope.indexOf(a) - scope.indexOf(b)))
    await items.filter({ hasText: name }).locator('input').check()
  await service.getByRole('button', { name: '确定' }).click()
  await visible(page, '.picker').waitFor({ state: 'hidden' })
}

/** How to fill in the fields that have a special picker. The key is the text on the field's button. */
const own: Record<string, (page: Page, value: string) => Promise<void>> = {
  选择: chooseScope,
  // The map already marks the address, so the mark only has to be confirmed.
  打开地图: (page) => page.getByRole('button', { name: '确定选点' }).click(),
}

async function fillField(page: Page, field: Locator, value: string) {
  // One question to the browser for each field keeps the robot fast.
  const { kind, isLocked, button } = await field.evaluate((element) => ({
    kind: element.getAttribute('data-kind')!,
    isLocked: element.classList.contains('locked'),
    button: element.querySelector('button')?.innerText ?? '',
  }))
  if (kind === 'locked' || isLocked) return
  if (kind === 'radio') return field.locator(`[data-value="${value}"]`).click()
  if (kind === 'checks') {
    for (const box of await field.locator('[data-value]').all()) {
      const wanted = value.split(',').includes((await box.getAttribute('data-value'))!)
      if ((await box.locator('.van-checkbox__icon--checked').count()) !== Number(wanted)) await box.click()
    }
    return
  }
  if (kind === 'switch') {
    const knob = field.locator('.van-switch')
    const on = (await knob.getAttribute('aria-checked')) === 'true'
    if (on !== ((await knob.getAttribute('data-on')) === value)) await knob.click()
    return
  }
  const picker = pickers[kind] ?? own[button]
  if (!picker) return field.locator('input, textarea').first().fill(value)
  await field.click()
  await picker(page, value)
}

/** Opens all folded sections, because their fields are drawn only then. */
async function unfold(root: Locator) {
  const folded = root.locator('button[aria-expanded="false"]')
  while (await folded.count()) await folded.first().click()
}

/**
 * Fills all visible fields of a form in the order on the screen, also those that appear after a choice. The forms of a
 * container are filled one after another.
 */
export async function fillForm(page: Page, root: Locator, values: Values) {
  for (const [code, record] of Object.entries(values.sonData ?? {})) {
    await unfold(root)
    const son = root.locator(`[data-form=${code}]`)
    if (await son.isVisible()) await fillForm(page, son, record)
  }
  const done = new Set<string>()
  for (;;) {
    await unfold(root)
    const codes = await root
      .locator('[data-field], [data-table]')
      .evaluateAll((all) => all.map((one) => one.getAttribute('data-field') ?? one.getAttribute('data-table')!))
    const next = codes.find((code) => !done.has(code) && values[code])
    if (!next) return
    done.add(next)
    const value = values[next]
    if (typeof value === 'string' || Array.isArray(value)) {
      await fillField(page, root.locator(`[data-field="${next}"]`).first(), String(value))
    } else {
      const table = root.locator(`[data-table="${next}"]`)
      for (const [at, row] of (value as { zoneData: Values[] }).zoneData.entries()) {
        const card = table.locator('article').nth(at)
        if (await card.count()) await card.getByRole('button').first().click()
        else await table.getByRole('button', { name: '新增' }).click()
        const editor = page.locator(`[data-editor="${next}"]`)
        await editor.locator('[data-field]').first().waitFor()
        await expectUsable(page)
        await fillForm(page, editor, row)
        await editor.getByRole('button', { name: '确认' }).click()
        await editor.waitFor({ state: 'detached' }).catch(async () => {
          throw new Error(`row refused: ${await visible(page, '.van-dialog').allInnerTexts()}`)
        })
      }
    }
  }
}
