// The roads walk through what stands now: the stand-in build is made before the first of them.
import { findChromium, run } from '../scripts/setup.js'

export default async function build() {
  process.env.CHROMIUM = await findChromium()
  if (run('npx', ['--no-install', 'vite', 'build', '--mode', 'standin', '--logLevel', 'warn']))
    throw new Error('The stand-in build failed.')
}
