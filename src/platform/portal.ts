import { relaunch } from './pages'

/** Functions that the government-service app offers to the pages inside it. */
interface PortalBridge {
  closeWebView?: () => void
}

/** Goes back to the government-service app around this one. In a plain browser there is none, so the home page opens. */
export function closeWebView(home: string) {
  const bridge = (globalThis as { yrvanBridge?: PortalBridge }).yrvanBridge
  if (bridge?.closeWebView) bridge.closeWebView()
  else void relaunch(home)
}
