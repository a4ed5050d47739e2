// Runs all checks that a change must pass: types, format, lint, build, unit tests, and the tests in a real browser.
import { spawn } from 'node:child_process'
import { findChromium, installPackages, run } from './setup.js'

installPackages()

/**
 * Runs a check beside the others. Its output is printed only when it has ended, so that the outputs don't mix. Gives the check's
 * name if it failed.
 */
const check = (name, ...args) =>
  new Promise((resolve, reject) => {
    const child = spawn('npx', ['--no-install', name, ...args], { stdio: ['ignore', 'pipe', 'pipe'], shell: process.platform === 'win32' })
    let written = ''
    for (const stream of [child.stdout, child.stderr]) stream.setEncoding('utf8').on('data', (text) => (written += text))
    child.on('error', reject)
    child.on('close', (status) => {
      console.log(`\n> ${name} ${args.join(' ')}\n${written}`)
      resolve(status === 0 ? undefined : name)
    })
  })
const wanted = ['--passWithNoTests', ...process.argv.slice(2)]
const checks = [
  check('vitest', 'run', '--project', 'units', ...wanted),
  check('vue-tsc', '--noEmit'),
  check('prettier', '--check', '--log-level', 'warn', '.'),
  check('eslint', '.', '--max-warnings', '0'),
  check('vite', 'build', '--logLevel', 'warn'),
]
// If there is no browser, one is installed while the checks run.
const env = { ...process.env, CHROMIUM: await findChromium() }
const failed = (await Promise.all(checks)).filter(Boolean)
if (failed.length) {
  console.error(`Failed: ${failed.join(', ')}`)
  process.exit(1)
}

const tests = ['vitest', 'run', '--project', 'roads', ...wanted]
console.log(`\n> ${tests.join(' ')}`)
process.exit(run('npx', ['--no-install', ...tests], { env }))
