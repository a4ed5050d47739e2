// Starts the app together with the stand-in server and prints the address to open.
import { installPackages } from './setup.js'

installPackages()
const { createServer } = await import('vite')
const host = process.argv.includes('--host')
const server = await createServer({ server: { host: host ? '0.0.0.0' : '127.0.0.1' }, clearScreen: false })
await server.listen()
const { local, network } = server.resolvedUrls
console.log(`\n  On this machine:  ${local[0]}`)
for (const url of network) console.log(`  On phones nearby: ${url}`)
if (!process.env.MOBILE_SERVER) console.log(`  Control page:     ${local[0]}sandbox`)
console.log('\n  Sample account: geren, password Kelvar2026\n')
