import vant from 'vant'
import 'vant/lib/index.css'
import { createApp } from 'vue'
import App from './App.vue'
import { homePath, pageTable } from './app/page-table'
import { recogniseCard } from './app/recognition'
import { readSession } from './app/session'
import { loadSettings } from './app/settings'
import { explain } from './platform/ask'
import { startDevice } from './platform/device'
import { startPages } from './platform/pages'
import { storage } from './platform/storage'
import { dropAbandoned } from './toolkit/identity/records'
import './style.css'

const base = import.meta.env.BASE_URL

// Without its settings the app goes on with the defaults it was built with.
await Promise.all([storage.open(), loadSettings(base).catch(() => {})])
readSession()
dropAbandoned()
startDevice({ recognise: recogniseCard })
startPages({ table: pageTable, home: homePath, base, failed: explain })
createApp(App).use(vant).mount('#app')
