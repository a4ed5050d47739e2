import { storage } from '@/platform/storage'

/** The user name that the login page fills in. The password is never kept. */
const key = 'set_login_info'

export const rememberedName = () => storage.get<{ name?: string }>(key)?.name ?? ''
export const rememberName = (name: string) => (name ? storage.set(key, { name }) : storage.remove(key))
