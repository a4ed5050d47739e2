// Everything that has to hold before work lands: types, format, lint, build, unit tests, the roads in a real browser.
import { findChromium, installPackages, run } from './setup.js'

installPackages()
const env = { ...process.env, CHROMIUM: findChromium() }
const steps = [
  ['vue-tsc', '--noEmit'],
  ['prettier', '--check', '--log-level', 'warn', '.'],
  ['eslint', '.', '--max-warnings', '0'],
  ['vite', 'build', '--logLevel', 'warn'],
  ['vitest', 'run', ...process.argv.slice(2)],
]
for (const [name, ...args] of steps) {
  console.log(`\n> ${name} ${args.join(' ')}`)
  const status = run('npx', ['--no-install', name, ...args], { env })
  if (status) process.exit(status)
}
