import { loginPath, progressPath } from '@/app/page-table'
import { login } from '@/app/session'
import { act, say } from '@/platform/ask'
import { push } from '@/platform/pages'

/** The progress list knows only what was begun in this app; people are told so before it opens. */
export const openProgress = () =>
  act('', async () => {
    if (!login.value) return push(loginPath)
    const known = await say('此处仅能查询智能登记业务进度（电脑办理的业务请前往电脑端查询）')
    if (known) await push(progressPath)
  })
