import type { App, Plugin } from 'vue'
import { loadCode } from './platform/code'
import * as first from './controls/first'

let app: App
const add = (controls: Record<string, Plugin>) => Object.values(controls).forEach((control) => app.use(control))

export function controlKit(to: App) {
  app = to
  add(first)
}

let others: Promise<void> | undefined
/** Loads the controls that the first screen doesn't need. Every later page and picker waits for all of them. */
export const allControls = () =>
  (others ??= import('./controls/others').then(add, (error) => {
    others = undefined
    throw error
  }))

/** Loads the code of a page or picker, and waits until all controls are loaded too. */
export const withControls =
  <T>(load: () => Promise<T>) =>
  async () =>
    (await loadCode(() => Promise.all([load(), allControls()])))[0]
