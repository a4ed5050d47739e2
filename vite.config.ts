import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig, type Connect, type Plugin } from 'vite'
import { createStandIn } from './server/index.ts'

export const alias = { '@': fileURLToPath(new URL('src', import.meta.url)) }

const mobileServer = process.env.MOBILE_SERVER

/** The stand-in server answers on the app's own origin, each running server with a memory of its own. */
const standIn = (): Plugin => {
  const mount = ({ middlewares }: { middlewares: Connect.Server }) => void middlewares.use(createStandIn())
  return { name: 'stand-in', configureServer: mount, configurePreviewServer: mount }
}

/** With a real mobile server behind it, the app still runs on its own origin: the server's paths are forwarded. */
const paths = ['mobileserver', 'through/api', 'olmuout', 'cfileout', 'yrvan', 'gis', 'jyfw', 'mapurl', 'radedeout', 'pdfs', 'ocr', 'face']
const proxy = Object.fromEntries(paths.map((path) => [`/${path}`, { target: mobileServer, changeOrigin: true, secure: true }]))

export default defineConfig(({ mode }) => ({
  resolve: { alias },
  plugins: [vue(), ...(mobileServer ? [] : [standIn()])],
  server: mobileServer ? { proxy } : {},
  build: {
    target: 'es2022',
    // The control pages are built only for the stand-in.
    outDir: process.env.APP_OUT ?? (mode === 'standin' ? 'dist/standin' : 'dist/app'),
    emptyOutDir: true,
    chunkSizeWarningLimit: 2000,
    rolldownOptions: { input: mode === 'standin' ? ['index.html', 'sandbox/index.html', 'sandbox/viewer.html'] : ['index.html'] },
  },
}))
