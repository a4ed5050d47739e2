// Makes sure that what the project needs is installed. Runs on a bare Node, before anything else.
import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'

const time = (file) => (existsSync(file) ? statSync(file).mtimeMs : 0)

export function run(command, args, options = {}) {
  const { status, error } = spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32', ...options })
  if (error) throw error
  return status ?? 1
}

export function installPackages() {
  if (time('node_modules/.package-lock.json') >= time('package-lock.json')) return
  console.log('Installing packages…')
  if (run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])) process.exit(1)
}

const found = (name) => {
  const { status, stdout } = spawnSync('which', [name], { encoding: 'utf8' })
  return status === 0 && stdout.trim()
}

export const browsers = ['chromium', 'chromium-browser', 'google-chrome']

/**
 * The browser for the tests: named in CHROMIUM, on the PATH, or installed from the system's packages when that is
 * allowed. The headless shell needs less than half of the processor time.
 */
export function findChromium(names = ['chromium-headless-shell', ...browsers]) {
  const known = process.env.CHROMIUM || names.map(found).find(Boolean)
  if (known) return known
  if (process.getuid?.() === 0 && found('apt-get')) {
    console.log('Installing Chromium…')
    execFileSync('apt-get', ['update', '-qq'], { stdio: 'inherit' })
    execFileSync('apt-get', ['install', '-y', '-qq', names[0], 'fonts-noto-cjk'], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    })
    return found(names[0])
  }
  console.error('The browser tests need Chromium: install it, or set CHROMIUM to its full path.')
  process.exit(1)
}
