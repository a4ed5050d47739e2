import { createApp } from 'vue'
import { controlKit } from '@/controls'
import { readSession } from '@/app/session'
import { loadSettings } from '@/app/settings'
import { storage } from '@/platform/storage'
import '@/style.css'
import Control from './Control.vue'
import Forms from './Forms.vue'

await Promise.all([storage.open(), loadSettings('/')])
readSession()
createApp(location.pathname.startsWith('/sandbox/forms') ? Forms : Control)
  .use(controlKit)
  .mount('#app')
