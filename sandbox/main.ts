/*
 * Opens the storage and loads the settings before the session is read, mounts the page for forms
 * or for controls depending on the path, and starts taps and keys last.
 */
import { createApp } from 'vue'
import { allControls, controlKit } from '@/controls'
import { readSession } from '@/app/session'
import { loadSettings } from '@/app/settings'
import { startKeys } from '@/platform/keys'
import { storage } from '@/platform/storage'
import { startTaps } from '@/platform/taps'
import '@/style.css'

await Promise.all([storage.open(), loadSettings('/')])
readSession()
const { default: page } = await (location.pathname.startsWith('/sandbox/forms') ? import('./Forms.vue') : import('./Control.vue'))
const app = createApp(page).use(controlKit)
await allControls()
app.mount('#app')
startTaps()
startKeys()
