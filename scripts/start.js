// Builds the app, starts it and prints the address to open. The stand-in server runs too, unless `MOBILE_SERVER` names another.
import { readFileSync } from 'node:fs'
import { installPackages } from './setup.js'

installPackages()
/**
 * Imported only after the installation, because a static import would fail while the package is
 * missing.
 */
const { build, preview } = await import('vite')
/**
 * Build and preview share these options, so the preview serves the folder that was just built.
 */
const shared = { mode: process.env.MOBILE_SERVER ? 'production' : 'standin', build: { outDir: 'dist/start' }, logLevel: 'warn' }
console.log('\n  Building…')
await build(shared)
const host = process.argv.includes('--host') ? '0.0.0.0' : '127.0.0.1'
const server = await preview({ ...shared, preview: { host, port: 5173 } })
const { local, network } = server.resolvedUrls
console.log(`\n  On this machine:  ${local[0]}`)
// Prints nothing without `--host`, because a loopback server has no network addresses.
for (const url of network) console.log(`  On phones nearby: ${url}`)
if (!process.env.MOBILE_SERVER) {
  console.log(`  Control page:     ${local[0]}sandbox`)
  console.log(`
  Sample accounts, all with the password Kelvar2026:
    geren  陈晓雨, identity number 11010119900307168X, to start a new business
    qiye   a company, to change its registration or to pledge its equity
    gehu   an individual business, to change its registration

  For companies, changes and pledges, follow the steps in README.md.
`)
} else if (!JSON.parse(readFileSync('public/deployment.json', 'utf8')).passwordSalt) {
  // An empty salt leads here just like an absent one. This only warns: the server keeps running.
  console.log('\n  public/deployment.json names no passwordSalt: the server will refuse every login.\n')
}
