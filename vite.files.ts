import { existsSync, readFileSync } from 'node:fs'
import { basename, join, resolve } from 'node:path'
import type { Plugin, Rolldown } from 'vite'

/** Decides which files the built app has. A phone on a slow network should wait only for a few small ones. */

const library = /\/node_modules\/(?!vue|@vue|vant|@vant|@noble)/
/** True if a module, or a component's script, imports a library that only some pages need. */
function bringsLibrary(id: string, context: Rolldown.ChunkingContext): boolean {
  const imported = context.getModuleInfo(id)?.importedIds ?? []
  return imported.some((other) => library.test(other) || (other.startsWith(`${id}?`) && bringsLibrary(other, context)))
}

/**
 * The app's script files. There is one file for the start of the app, one for the modules that several pages share, and one for
 * each family of forms. Pages, large lists and modules that import a library keep their own files. If a module fits two groups,
 * it goes into the group with the higher priority.
 */
export const filesOfScripts: Rolldown.CodeSplittingGroup[] = [
  { name: 'app', test: /\/src\/main\.ts$/, priority: 2 },
  {
    name: (id, context) => (bringsLibrary(id, context) ? null : 'shared'),
    debugName: 'shared',
    test: /\/src\/(?!data|forms)/,
    minShareCount: 2,
    priority: 1,
  },
  { name: (id) => /\/src\/forms\/(\w+)\//.exec(id)?.[1] ?? null, debugName: 'forms' },
]

/**
 * Adds only the styles of controls that the app uses. They are all loaded with the first screen, because the app's own styles
 * must come after them. The kit's icons get a separate file, so that texts can show before the icons are loaded.
 */
export const controlStyles = (): Plugin => ({
  name: 'control-styles',
  enforce: 'pre',
  transform: {
    filter: { id: /\/src\/controls\.ts$/ },
    handler(code) {
      const lists = ['first', 'others'].map((name) => readFileSync(new URL(`src/controls/${name}.ts`, import.meta.url), 'utf8'))
      const names = lists.flatMap((list) => list.match(/(?<=\{)[^}]+/)![0].match(/\w+/g)!)
      const folders = names.map((name) => name.replace(/\B[A-Z]/g, '-$&').toLowerCase())
      return [code, ...folders.map((folder) => `import 'vant/es/${folder}/style/index'`)].join('\n')
    },
  },
  generateBundle(_, bundle) {
    for (const file of Object.values(bundle)) {
      if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
      file.source = String(file.source).replace(/url\("?data:font\/woff2[^,]*,([^)"]+)[^;}]*/g, (_, font: string) => {
        const icons = this.emitFile({ type: 'asset', name: 'icons.woff2', source: Buffer.from(font, 'base64') })
        // If a browser can't read this icon file, the kit would load icons from a foreign host. So that host's address is
        // removed.
        return `url(${basename(this.getFileName(icons))})`
      })
    }
  },
})

/** If a file in `assets` changes, its name changes too. So a phone needs to load each of these files only once. */
export const lastingFiles = (): Plugin => ({
  name: 'lasting-files',
  configurePreviewServer({ middlewares, config }) {
    const folder = resolve(config.root, config.build.outDir)
    middlewares.use((request, response, next) => {
      const path = new URL(request.url!, 'http://app').pathname.slice(config.base.length)
      if (path.startsWith('assets/') && existsSync(join(folder, path))) {
        response.setHeader('Cache-Control', 'public, max-age=31536000, immutable')
      }
      next()
    })
  },
})
