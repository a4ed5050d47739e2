// Builds the app with the stand-in before the first road. So the roads test the current code, in the build that people get.
import { findChromium, run } from '../scripts/setup.js'

export default async function build() {
  process.env.CHROMIUM = await findChromium()
  // The test runner sets NODE_ENV to "test". With it, the kit would give all text fields the same id, and so the same name.
  const env = { ...process.env, NODE_ENV: 'production' }
  if (run('npx', ['--no-install', 'vite', 'build', '--mode', 'standin', '--logLevel', 'warn'], { env }))
    throw new Error('The stand-in build failed.')
}
