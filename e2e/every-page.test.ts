import { expect, test } from 'vitest'
import { pageTable } from '@/app/page-table'
import { top, useApp } from './app'

const app = useApp({ behind: true })
const phones = [0, 1, 2, 3]

test('every page opens by its address; a page that needs data from another page says so or leads there', async () => {
  const failed = phones.map(async (phone) => {
    const page = await app.loggedIn()
    const failed: string[] = []
    for (const { path } of pageTable.filter((_, at) => at % phones.length === phone)) {
      await page.goto(app.url + path)
      await top(page).locator('.scroll > :not(.van-loading)').first().waitFor()
      // A page with a frame may never count as idle.
      await page.waitForLoadState('networkidle', { timeout: 10_000 }).catch(() => {})
      // The app shows these words for an unexpected error.
      if (await page.getByText('操作失败').count()) failed.push(path)
    }
    return failed
  })
  expect((await Promise.all(failed)).flat()).toEqual([])
})
