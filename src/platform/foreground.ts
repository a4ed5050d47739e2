/** Runs at once and at every return of the app to the foreground. */
export function onForeground(work: () => void) {
  work()
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden) work()
  })
}
