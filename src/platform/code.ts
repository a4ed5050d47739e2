import { say } from './ask'
import { inTime, NoReply } from './http'
import { top } from './pages'

/**
 * Loads a part of the app's code, which `load` imports. If a preloaded file fails to load, Safari keeps the failure and never
 * requests the file again. So before the second try, all preloaded files are fetched anew. This doesn't help in Chrome up to 150,
 * where the file loads only after the person has reopened the app. The person is asked to do so only while `page` is on top,
 * because what they have typed on another page could be lost.
 */
export async function loadCode<T>(load: () => Promise<T>, page = top()): Promise<T> {
  try {
    return await inTime(load())
  } catch {
    // The second try follows.
  }
  /** Whether any file has arrived, which shows that the network works again. */
  let online = false
  const fetchAnew = async ({ href }: HTMLLinkElement) => {
    await fetch(href, { cache: 'reload' })
    online = true
  }
  try {
    const preloaded = document.querySelectorAll<HTMLLinkElement>('link[rel=modulepreload]')
    return await inTime(Promise.allSettled([...preloaded].map(fetchAnew)).then(load))
  } catch (error) {
    console.error(error)
  }
  if (online && top() === page && (await say('网络曾中断，重新打开应用后才能继续', { ok: '重新打开' }))) {
    location.reload()
    // The caller must not report a failure while the app closes.
    await new Promise(() => {})
  }
  throw new NoReply()
}
