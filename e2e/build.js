// Builds the app with the stand-in before the first road, so that the roads test the current code.
import { findChromium, run } from '../scripts/setup.js'

export default async function build() {
  process.env.CHROMIUM = await findChromium()
  if (run('npx', ['--no-install', 'vite', 'build', '--mode', 'standin', '--logLevel', 'warn']))
    throw new Error('The stand-in build failed.')
}
