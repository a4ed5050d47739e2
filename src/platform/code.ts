import { NoReply } from './http'

/**
 * Loads a part of the app's code, which `load` imports. If a preloaded file fails to load, Safari keeps the failure and never
 * requests the file again. So before the second try, all preloaded files are fetched anew.
 */
export async function loadCode<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load()
  } catch {
    const files = document.querySelectorAll<HTMLLinkElement>('link[rel=modulepreload]')
    await Promise.allSettled([...files].map(({ href }) => fetch(href, { cache: 'reload' })))
  }
  try {
    return await load()
  } catch (error) {
    console.error(error)
    throw new NoReply()
  }
}
