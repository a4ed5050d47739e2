import { allControls, controlKit } from './controls'
import { createApp } from 'vue'
import App from './App.vue'
import { homePath, pageTable } from './app/page-table'
import { readSession } from './app/session'
import { loadSettings } from './app/settings'
import { explain } from './platform/ask'
import { startKeyboard } from './platform/keyboard'
import { startKeys } from './platform/keys'
import { startMouse } from './platform/mouse'
import { startPages } from './platform/pages'
import { storage } from './platform/storage'
import { startTaps } from './platform/taps'
import './toolkit/chat/kept'
import './style.css'

const base = import.meta.env.BASE_URL

export async function start() {
  await Promise.all([storage.open(), loadSettings(base)])
  readSession()
  startPages({ table: pageTable, home: homePath, base, failed: explain })
  const app = createApp(App).use(controlKit)
  // If no other code handles an error, the person is still told about it. Otherwise they would wait forever.
  app.config.errorHandler = (error) => void explain(error)
  app.mount('#app')
  startTaps()
  startKeys()
  startKeyboard()
  startMouse()

  // The delay lets the first screen be drawn before other files are loaded.
  setTimeout(() => void prepare().catch(() => {}), 300)
}

/** Loads the controls of all other pages while the person reads the first page. If this fails, those pages load them again. */
async function prepare() {
  // If an identity confirmation was never finished, its pictures must not stay on the phone.
  const [{ dropAbandoned }] = await Promise.all([import('./toolkit/identity/records'), allControls()])
  dropAbandoned()
}
