/** Runs `work` now, and again whenever the person comes back to the app. */
export function onForeground(work: () => void) {
  work()
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden) work()
  })
}
