import type { Locator, Page } from 'playwright-core'

/** Values by field code, as a saved record holds them; a sub-table's rows stand under `zoneData`. */
type Values = Record<string, unknown>

const visible = (root: Page | Locator, selector: string) => root.locator(selector).locator('visible=true')

/** Walks down the levels of a place by its joined names. */
async function choosePlace(page: Page, names: string) {
  const picker = visible(page, '.picker').last()
  let rest = names
  while (rest) {
    await picker.locator('.van-cell').first().waitFor()
    const texts = await picker.locator('.van-cell').allInnerTexts()
    const name = texts.filter((text) => rest.startsWith(text)).sort((a, b) => b.length - a.length)[0]
    if (!name) throw new Error(`no place for "${rest}" among ${texts.slice(0, 5).join(', ')}…`)
    rest = rest.slice(name.length)
    await picker.locator('.van-cell', { hasText: new RegExp(`^\\s*${name}\\s*$`) }).first().click()
    if (rest) await picker.locator('nav button', { hasText: name }).waitFor()
  }
  await picker.waitFor({ state: 'hidden' })
}

async function chooseDate(page: Page, day: string) {
  const columns = visible(page, '.van-picker-column')
  for (const [at, part] of day.split('-').entries()) {
    await columns.nth(at).locator('.van-picker-column__item').getByText(part, { exact: true }).dispatchEvent('click')
  }
  await visible(page, '.van-picker__confirm').click()
}

async function fillField(page: Page, field: Locator, value: string) {
  const kind = await field.getAttribute('data-kind')
  if (kind === 'locked') return
  if (kind === 'radio') return field.locator(`[data-value="${value}"]`).click()
  if (kind === 'checks') {
    for (const box of await field.locator('[data-value]').all()) {
      const wanted = value.split(',').includes((await box.getAttribute('data-value'))!)
      if ((await box.locator('.van-checkbox__icon--checked').count()) !== Number(wanted)) await box.click()
    }
    return
  }
  const input = field.locator('input, textarea').first()
  if (!['select', 'date', 'region', 'address'].includes(kind!)) return input.fill(value)
  if (await field.evaluate((element) => element.classList.contains('locked'))) return
  await input.click()
  if (kind === 'select') await visible(page, `.picker [data-value="${value}"]`).last().click()
  else if (kind === 'date') await chooseDate(page, value)
  else await choosePlace(page, value)
}

/** Opens the folded section around an element. */
async function unfold(element: Locator) {
  const folded = element.locator('xpath=ancestor::section[contains(@class,"part")]/button[@aria-expanded="false"]')
  while (await folded.count()) await folded.first().click()
}

/** Fills whatever shows of a form, in the order on the screen; fields that a choice brings up are filled too. */
export async function fillForm(page: Page, root: Locator, values: Values) {
  const done = new Set<string>()
  for (;;) {
    const codes = await root.locator('[data-field], [data-table]').evaluateAll((all) =>
      all.map((one) => one.getAttribute('data-field') ?? one.getAttribute('data-table')!),
    )
    const next = codes.find((code) => !done.has(code) && values[code])
    if (!next) return
    done.add(next)
    const value = values[next]
    if (typeof value === 'string') {
      const field = root.locator(`[data-field="${next}"]`).first()
      await unfold(field)
      await fillField(page, field, value)
    } else {
      const table = root.locator(`[data-table="${next}"]`)
      await unfold(table)
      for (const [at, row] of (value as { zoneData: Values[] }).zoneData.entries()) {
        const card = table.locator('article').nth(at)
        if (await card.count()) await card.getByRole('button').first().click()
        else await table.getByRole('button', { name: '新增' }).click()
        const editor = page.locator(`[data-editor="${next}"]`)
        await fillForm(page, editor, row)
        await editor.getByRole('button', { name: '确认' }).click()
        await editor.waitFor({ state: 'detached' })
      }
    }
  }
}
