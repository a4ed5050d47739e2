import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'
import { createStandIn } from './server/index.ts'
import { controlStyles, filesOfScripts, lastingFiles } from './vite.files.ts'

export const alias = { '@': fileURLToPath(new URL('src', import.meta.url)) }

const mobileServer = process.env.MOBILE_SERVER

/** Puts the stand-in server on the app's own origin. Each running server has its own data. */
const standIn = (): Plugin => {
  const mount = ({ middlewares, httpServer }: ViteDevServer | PreviewServer) => {
    const { answer, upgrade } = createStandIn()
    // If a call is cut off or can't be parsed, only this call fails. The server keeps running.
    middlewares.use((request, response, next) => void answer(request, response, next).catch(next))
    httpServer?.on('upgrade', upgrade)
  }
  return { name: 'stand-in', configureServer: mount, configurePreviewServer: mount }
}

/** Beginnings of the app's own addresses. All other addresses go to the mobile server, whose folders can have any name. */
const ownAddresses = ['$', '\\?', 'pages/', 'assets/', 'static/', 'hybrid/', 'deployment.json', 'manifest.webmanifest']
const whileDeveloping = ['@', 'src/', 'node_modules/', 'package.json']

/**
 * Connects the app to another mobile server. The app keeps its own origin, and requests to the server are forwarded. The app also
 * gets the server's own address, because the server's documents are under that address.
 */
export const inFront = (server: string, settings: object = {}): Plugin => {
  const forwardAllBut = (own: string[]) => ({
    proxy: { [`^/(?!${own.join('|')})`]: { target: server, changeOrigin: true, secure: true, ws: true } },
  })
  const answer = ({ middlewares }: ViteDevServer | PreviewServer) =>
    void middlewares.use('/deployment.json', (_, response) => {
      const own = JSON.parse(readFileSync(new URL('public/deployment.json', import.meta.url), 'utf8'))
      const all = { ...own, ...settings }
      // If the server is itself behind a proxy, the settings already name other addresses of the server. These are still needed.
      response.end(JSON.stringify({ ...all, serverAddresses: [server, ...(all.serverAddresses ?? [])] }))
    })
  return {
    name: 'in-front',
    config: () => ({ server: forwardAllBut([...ownAddresses, ...whileDeveloping]), preview: forwardAllBut(ownAddresses) }),
    configureServer: answer,
    configurePreviewServer: answer,
  }
}

/** The app's own document, and the separate documents beside it. */
const documents = ['index.html', 'hybrid/html/sxsbform.html', 'hybrid/html/bmp.html']

export default defineConfig(({ mode }) => ({
  resolve: { alias },
  plugins: [vue(), controlStyles(), lastingFiles(), mobileServer ? inFront(mobileServer) : standIn()],
  // Leaves out Vue's code for component options, because neither the app nor its controls use them.
  define: { __VUE_OPTIONS_API__: 'false' },
  build: {
    // The oldest browsers that people still use for official business. The build doesn't add functions that these browsers lack,
    // so `src` must not use such functions. If a browser is older, `public/static/not-opened.js` tells the person.
    target: ['safari15.4', 'chrome97'],
    // The control pages are built only for the stand-in.
    outDir: process.env.APP_OUT || (mode === 'standin' ? 'dist/standin' : 'dist/app'),
    emptyOutDir: true,
    chunkSizeWarningLimit: 2000,
    // The licences of the libraries. Browsers keep files in `assets/` for a year, so this file isn't there.
    license: { fileName: 'static/licenses.md' },
    rolldownOptions: {
      input: [...documents, ...(mode === 'standin' ? ['sandbox/index.html', 'sandbox/viewer.html'] : [])],
      output: { codeSplitting: { groups: filesOfScripts } },
    },
  },
}))
