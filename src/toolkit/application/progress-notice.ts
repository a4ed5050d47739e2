import { loginPath, progressPath } from '@/app/page-table'
import { login } from '@/app/session'
import { smartMode } from '@/app/settings'
import { act, say } from '@/platform/ask'
import { push } from '@/platform/pages'

const elsewhere = '电脑办理的业务请前往电脑端查询'
const onlySmart = `此处仅能查询智能登记业务进度（${elsewhere}）`

/** The progress list has only the applications that were begun in this app. A message says so before the list opens. */
export const openProgress = () =>
  act('', async () => {
    if (!login.value) return push(loginPath)
    const known = await say(smartMode() ? onlySmart : elsewhere)
    if (known) await push(progressPath)
  })
