import { controlKit } from './controls'
import { createApp } from 'vue'
import App from './App.vue'
import { homePath, pageTable } from './app/page-table'
import { readSession } from './app/session'
import { loadSettings } from './app/settings'
import { explain } from './platform/ask'
import { startPages } from './platform/pages'
import { storage } from './platform/storage'
import './style.css'

const base = import.meta.env.BASE_URL

// Without its settings the app goes on with the defaults it was built with.
await Promise.all([storage.open(), loadSettings(base).catch(() => {})])
readSession()
startPages({ table: pageTable, home: homePath, base, failed: explain })
createApp(App).use(controlKit).mount('#app')

// Pictures of an identity confirmation that was never finished don't stay on the phone.
void import('./toolkit/identity/records').then(({ dropAbandoned }) => dropAbandoned())
