import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'
import { createStandIn } from './server/index.ts'
import { controlStyles, filesOfScripts, lastingFiles } from './vite.files.ts'

export const alias = { '@': fileURLToPath(new URL('src', import.meta.url)) }

const mobileServer = process.env.MOBILE_SERVER

/** The stand-in server answers on the app's own origin, each running server with a memory of its own. */
const standIn = (): Plugin => {
  const mount = ({ middlewares, httpServer }: ViteDevServer | PreviewServer) => {
    const { answer, upgrade } = createStandIn()
    // A call that breaks off or can't be read ends nothing but itself.
    middlewares.use((request, response, next) => void answer(request, response, next).catch(next))
    httpServer?.on('upgrade', upgrade)
  }
  return { name: 'stand-in', configureServer: mount, configurePreviewServer: mount }
}

/** How the app's own addresses begin. All others are the mobile server's: each server names its folders as it likes. */
const ownAddresses = ['$', '\\?', 'pages/', 'assets/', 'static/', 'hybrid/', 'deployment.json', 'manifest.webmanifest']
const whileDeveloping = ['@', 'src/', 'node_modules/', 'package.json']

/**
 * With another mobile server behind it, the app still runs on its own origin: the server's addresses are forwarded, and
 * the app learns by which address that server names its documents.
 */
export const inFront = (server: string, settings: object = {}): Plugin => {
  const forwardAllBut = (own: string[]) => ({
    proxy: { [`^/(?!${own.join('|')})`]: { target: server, changeOrigin: true, secure: true, ws: true } },
  })
  const answer = ({ middlewares }: ViteDevServer | PreviewServer) =>
    void middlewares.use('/deployment.json', (_, response) => {
      const own = JSON.parse(readFileSync(new URL('public/deployment.json', import.meta.url), 'utf8'))
      const all = { ...own, ...settings }
      // That server may stand behind a proxy itself.
      response.end(JSON.stringify({ ...all, serverAddresses: [server, ...(all.serverAddresses ?? [])] }))
    })
  return {
    name: 'in-front',
    config: () => ({ server: forwardAllBut([...ownAddresses, ...whileDeveloping]), preview: forwardAllBut(ownAddresses) }),
    configureServer: answer,
    configurePreviewServer: answer,
  }
}

/** The app, and the documents of their own beside it. */
const documents = ['index.html', 'hybrid/html/sxsbform.html', 'hybrid/html/bmp.html']

export default defineConfig(({ mode }) => ({
  resolve: { alias },
  plugins: [vue(), controlStyles(), lastingFiles(), mobileServer ? inFront(mobileServer) : standIn()],
  // Neither the app nor its controls are written with component options.
  define: { __VUE_OPTIONS_API__: 'false' },
  build: {
    // The oldest phones that people still deal with an office on; nothing newer is called in `src` either, and
    // `public/static/too-old.js` tells whoever has an older one.
    target: ['safari15.4', 'chrome97'],
    // The control pages are built only for the stand-in.
    outDir: process.env.APP_OUT || (mode === 'standin' ? 'dist/standin' : 'dist/app'),
    emptyOutDir: true,
    chunkSizeWarningLimit: 2000,
    rolldownOptions: {
      input: [...documents, ...(mode === 'standin' ? ['sandbox/index.html', 'sandbox/viewer.html'] : [])],
      output: { codeSplitting: { groups: filesOfScripts } },
    },
  },
}))
