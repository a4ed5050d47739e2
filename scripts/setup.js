// Installs missing packages and a browser. At first, it imports only Node's own modules, because the packages can be missing.
import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const modifiedAt = (file) => (existsSync(file) ? statSync(file).mtimeMs : 0)

export function run(command, args, options = {}) {
  const { status, error } = spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32', ...options })
  if (error) throw error
  return status ?? 1
}

export function installPackages() {
  // Node has this feature in exactly the versions that the build tool needs.
  if (!process.features.require_module) {
    console.error(`The app needs Node 20 (from 20.19) or Node 22.12 or later. This is Node ${process.versions.node}.`)
    process.exit(1)
  }
  if (modifiedAt('node_modules/.package-lock.json') >= modifiedAt('package-lock.json')) return
  console.log('Installing packages…')
  // With NODE_ENV=production, npm would leave out the build tool.
  if (run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error'])) process.exit(1)
}

/** The full path of a program on the PATH. */
function onPath(name) {
  const file = process.platform === 'win32' ? `${name}.exe` : name
  const folders = (process.env.PATH ?? '').split(delimiter)
  return folders.map((folder) => join(folder, file)).find(existsSync)
}

/** The oldest Chromium that the app is built for (`vite.config.ts`). In an older one, every test would wait until its time is up. */
const oldestChromium = 97

/** The main version of a browser, or 0 if it doesn't start. Some are broken, or a library of the system is missing. */
async function versionOf(executablePath) {
  // Imported here because this file also runs before any package is installed.
  const { chromium } = await import('playwright-core')
  try {
    const browser = await chromium.launch({ executablePath, timeout: 30_000 })
    await browser.close()
    return parseInt(browser.version())
  } catch {
    return 0
  }
}

/** Gives the first of these browsers that starts and isn't too old. */
async function firstUsable(...paths) {
  for (const path of paths.filter(Boolean)) if ((await versionOf(path)) >= oldestChromium) return path
}

export const browsers = ['chromium', 'chromium-browser', 'google-chrome']

/**
 * Gives the full path of a browser for the tests. First it tries the browser in `CHROMIUM`, then those on the PATH, then
 * Playwright's. If none can be used, it installs one. The headless shell is preferred, because it needs less than half of the
 * processor time of a complete browser.
 */
export async function findChromium(names = ['chromium-headless-shell', ...browsers]) {
  const { chromium } = await import('playwright-core')
  const named = process.env.CHROMIUM
  const playwrightPath = chromium.executablePath()
  const found = await firstUsable(named, ...names.map(onPath), playwrightPath)
  if (named && found !== named) {
    const fault = (await versionOf(named)) ? `it is older than version ${oldestChromium}` : 'no browser starts there'
    console.error(`CHROMIUM names ${named}, but ${fault}. Looking for another one…`)
  }
  if (found) return found

  console.log('Installing Chromium…')
  const mayInstallPackages = process.getuid?.() === 0 && onPath('apt-get')
  if (mayInstallPackages) {
    run('apt-get', ['update', '-qq'])
    run('apt-get', ['install', '-y', '-qq', names[0], 'fonts-noto-cjk'], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    })
    const packaged = await firstUsable(onPath(names[0]))
    if (packaged) return packaged
  }
  // Some systems have no package for the browser. There, Playwright downloads a browser, which needs some system libraries.
  const playwright = (...args) => run('npx', ['--no-install', 'playwright-core', ...args, 'chromium'])
  if (mayInstallPackages) playwright('install-deps')
  playwright('install', '--no-shell')
  const downloaded = await firstUsable(playwrightPath)
  if (downloaded) return downloaded

  console.error(`The browser tests need Chromium ${oldestChromium} or later: install it, or set CHROMIUM to its full path.`)
  if (existsSync(playwrightPath)) {
    console.error(`${playwrightPath} is there but doesn't start. On Linux it may lack libraries, which this installs:`)
    console.error('npx playwright-core install-deps chromium')
  }
  process.exit(1)
}
