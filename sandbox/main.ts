import { createApp } from 'vue'
import { controlKit } from '../src/controls'
import { readSession } from '../src/app/session'
import { loadSettings } from '../src/app/settings'
import { storage } from '../src/platform/storage'
import '../src/style.css'
import Control from './Control.vue'
import Forms from './Forms.vue'

await Promise.all([storage.open(), loadSettings('/')])
readSession()
createApp(location.pathname.startsWith('/sandbox/forms') ? Forms : Control).use(controlKit).mount('#app')
