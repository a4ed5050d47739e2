import { relaunch } from './pages'

/** What the government-service app offers to the pages that it shows. */
interface PortalBridge {
  closeWebView?: () => void
}

/** Leaves the app for the government-service app around it; in a plain browser there is none, and home follows. */
export function closeWebView(home: string) {
  const bridge = (globalThis as { yrvanBridge?: PortalBridge }).yrvanBridge
  if (bridge?.closeWebView) bridge.closeWebView()
  else void relaunch(home)
}
