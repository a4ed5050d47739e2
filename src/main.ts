import { allControls, controlKit } from './controls'
import { createApp } from 'vue'
import App from './App.vue'
import { homePath, pageTable } from './app/page-table'
import { readSession } from './app/session'
import { loadSettings } from './app/settings'
import { explain } from './platform/ask'
import { startKeys } from './platform/keys'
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
  // The person is also told about an error that nobody caught. Otherwise they would wait for something that never comes.
  app.config.errorHandler = (error) => void explain(error)
  app.mount('#app')
  startTaps()
  startKeys()

  // The first screen is drawn before anything else is asked for.
  setTimeout(() => void prepare().catch(() => {}), 300)
}

/** While the person reads the first page, this loads what every other page needs. If that fails, those pages load it again. */
async function prepare() {
  // Pictures of an identity confirmation that was never finished don't stay on the phone.
  const [{ dropAbandoned }] = await Promise.all([import('./toolkit/identity/records'), allControls()])
  dropAbandoned()
}
